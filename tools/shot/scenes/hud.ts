/*
 * Brings real battles to the point where the battle screen, or a panel above it, is worth a
 * picture. The scenes prepare records and cheats first, then start a stage, realm, duel or
 * training, and wait until the screen has its game controller. After that they tap a button, open
 * a settlement or let the fight run until a condition holds. Screen and battle are looked up anew
 * at each use, because neither exists before the start. Settings such as invincibility belong
 * before the start, so that they hold from the first moment.
 */
import type { FightActor } from '@/battle/fight/FightActor';
import { MonsterBase } from '@/battle/fight/monsters/MonsterBase';
import { battleDebug } from '@/battle/stage/battleDebug';
import { GameController } from '@/battle/stage/GameController';
import { GAME_MODE, ITEM_ID } from '@/config/Const';
import type { ItemData } from '@/config/ItemData';
import { GUIDE_ID } from '@/config/ids/guides';
import type { StageMapJson } from '@/config/maps/StageMapJson';
import { Panels } from '@/config/Panels';
import { Storage } from '@/foundation/Storage';
import { Timer } from '@/foundation/Timer';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGame } from '@/systems/mgrGame';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { BattleLoader } from '@/systems/rules/BattleLoader';
import { GuideManager } from '@/ui/guide/GuideManager';
import { ViewManager } from '@/ui/ViewManager';
import { type Scene, step, tap, until } from '../scene';

/**
 * Undefined while no such panel is open. Callers use it without a check after the battle has been
 * entered.
 */
const screen = () => ViewManager.findPanel(Panels.PanelGame)[0];
const battle = () => GameController.ins;

/**
 * The limit is strict: a boss with 1000 full health matches from just under 800 downwards.
 */
const isHurtBoss = (fighter: FightActor) =>
  fighter instanceof MonsterBase && fighter.config?.category === 'BOSS' && fighter.hp < fighter.HP * 0.8;

function isInCrowd(): boolean {
  // The first fighter in the list is taken to be the hero. Without a battle the list is empty and
  // so are the monsters, so the missing hero is never read and the answer is false.
  const [hero, ...monsters] = battle()?.getAllShowFightActors() ?? [];
  const isNear = ({ position: { x, y } }: FightActor) => Math.hypot(x - hero.position.x, y - hero.position.y) < 280;
  // At least three monsters must stand closer than 280 to the hero.
  return monsters.filter(isNear).length > 2;
}

async function enter(start: () => void): Promise<void> {
  start();
  // Starting returns before the screen is ready, since maps may load in between. The wait ends
  // when the panel is open and holds its controller.
  await until(() => screen()?.gameController);
}

const enterStage = (stageId: number) =>
  enter(() => {
    mgrGameStage.selectStage(stageId);
    mgrGameStage.startStage();
  });

const enterRealm = () =>
  enter(() => {
    mgrSecretRealm.tryTriggerSecretRealm(mgrGameStage.curStage);
    mgrSecretRealm.startStage();
  });

function openTraining(stageMapJson: StageMapJson): void {
  ViewManager.openPanel(Panels.PanelGame, { stageMapJson, stageId: 1, gameMode: GAME_MODE.TRAINING });
}

const enterTraining = () => enter(() => BattleLoader.load({ mapUrl: 'cfg/stages/MapTest' }, openTraining));

function sampleDrops(): ItemData[] {
  const parts = ['WEAPON', 'HEADWEAR', 'BOOTS', 'RING', 'BOTTOMS', 'TOP', 'NECKLACE'];
  // The last number falls from 6 for the weapon to 2 for the bottoms and then stays at 1 for the
  // top and the necklace, where 6 - index would give 1 and 0.
  const pieces = parts.map((part, index) => `equip_${part}_3_${Math.max(1, 6 - index)}`);
  // The equipment and the relic are also added to their managers, whose results become the param
  // of the drops. Each call therefore changes the player's stock, so call it inside a scene and
  // not while the scenes are being defined.
  return [
    ...pieces.map(itemId => ({ itemId, amount: 1, param: mgrEquipment.addEquipment(itemId) })),
    { itemId: 'relic_RING_4', amount: 1, param: mgrRelic.addRelic('relic_RING_4') },
    { itemId: 'pet_egg_1', amount: 1 },
    { itemId: '11', amount: 18 },
    { itemId: '2', amount: 3200 },
  ];
}

async function overBattle(button: string, drops: ItemData[] = []): Promise<void> {
  await enterStage(3);
  // The drops go into the list of the running battle, so this has to come after entering it and
  // before the tap that opens the panel.
  battle()?.accumulateDropItems.push(...drops);
  await tap(button);
}

/** Guides are switched off for pictures, so this one is started past its manager. */
async function coached(stageId: number, guideId: number): Promise<void> {
  await enterStage(stageId);
  // An id without a guide starts nothing, and the scene still waits its seven seconds.
  GuideManager.guides.get(guideId)?.start();
  await step(7);
}

async function settle(
  bWin: boolean,
  gameMode: GAME_MODE,
  accumulateDropItems: ItemData[],
  bTellOfWayBack = false,
): Promise<void> {
  // Any mode other than the main one enters a secret realm.
  await (gameMode === GAME_MODE.MAIN ? enterStage(3) : enterRealm());
  await step(1);
  // The battle is stopped first, so that it does not play on behind the settlement.
  screen().pauseBattle();
  ViewManager.openPanel(Panels.PanelGameSettlement, { accumulateDropItems, bWin, gameMode, bTellOfWayBack });
}

export default {
  PanelGame: async () => {
    mgrGame.setGameSpeedTimeLevel2(520);
    await enterStage(12);
    await tap('CC_buttonGameSpeed');
    await until(() => battle()?.bWaitingSelectPath, 120);
  },
  'PanelGame-boss': async () => {
    // The fight must last until the boss has lost a fifth of its health, so the hero must not fall
    // before that.
    battleDebug.bInvincible = true;
    await enterStage(20);
    await until(() => battle()?.getAllShowFightActors().some(isHurtBoss), 300);
    // The picture is taken a second later.
    Timer.callLater(0.5, () => {
      // Half a second after the scene ends the marks fire and the banner plays, which leaves
      // another half second for both to be seen at their height.
      battle()?.role?.markSystem?.triggerSkill(0, 3);
      screen().playAttackSkillBanner();
    });
  },
  'PanelGame-crowd': async () => {
    battleDebug.bInvincible = true;
    // The current stage is moved to 32 before that stage is selected and started.
    mgrGameStage._debugSetCurStage(32);
    await enterStage(32);
    await until(isInCrowd, 300);
    Timer.callLater(0.5, () => battle()?.role?.triggerSkill('SKILL_ATTACK_3'));
  },
  'PanelGame-guide-attack': () => coached(3, GUIDE_ID.ATTACK_COMBO),
  'PanelGame-guide-defence': async () => {
    await coached(5, GUIDE_ID.DEFENCE_COMBO);
    Timer.callLater(0.5, () => screen().effDefenceWord.play());
  },
  'PanelGame-first': async () => {
    // An empty stage record and no worn treasures give the first stage as a beginner meets it. The
    // record is reloaded, because the manager would otherwise keep its old progress.
    Storage.setData('mgrGameStage', {});
    mgrGameStage.loadRecord();
    mgrTreasure.wearedTreasures = {};
    await enterStage(1);
    await until(() => screen().rune1.visible, 120);
  },
  'PanelGame-realm': async () => {
    battleDebug.bInvincible = true;
    // The remaining time is granted before auto skill is switched on.
    mgrGame.setRestAutoSkillTime(400);
    mgrGame.setOpenAutoSkill(true);
    await enterRealm();
    await until(() => screen().bossComing.visible, 240);
  },
  'PanelGame-arena': async () => {
    mgrItems.addItemAmount(ITEM_ID.PVP_CHALLENGE_ITEM, 1);
    // The opponent is drawn through the manager by rank id 20, after one challenge item has been
    // added.
    await enter(() => mgrPVP.startStage(mgrPVP.randomOneRankItemByRankId(20)));
    await step(2.8);
  },
  'PanelGame-training': async () => {
    await enterTraining();
    await step(6);
    await tap('CC_mark2');
    await step(3);
  },
  'CustomTrain-hidden': async () => {
    await enterTraining();
    await tap('cc_markSwitch');
    await tap('cc_hide');
  },
  PanelGameSpeed: () => overBattle('CC_buttonGameSpeed'),
  PanelGameAutoSkill: () => overBattle('CC_buttonAdAuto'),
  PanelGameBag: () => overBattle('CC_buttonBag', sampleDrops()),
  'PanelGameBag-empty': () => overBattle('CC_buttonBag'),
  PanelGameSettlement: () => settle(true, GAME_MODE.SECRET_REALM, sampleDrops()),
  'PanelGameSettlement-lost': () => settle(false, GAME_MODE.MAIN, sampleDrops().slice(4)),
  'PanelGameSettlement-lost-again': () => settle(false, GAME_MODE.MAIN, sampleDrops().slice(4), true),
  'PanelGameSettlement-empty-realm': () => settle(false, GAME_MODE.SECRET_REALM, []),
  'PanelGameSettlement-empty': () => settle(false, GAME_MODE.MAIN, []),
} satisfies Record<string, Scene>;
