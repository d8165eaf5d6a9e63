import type { FightActor } from '@/battle/fight/FightActor';
import { RoleTrain } from '@/battle/fight/roles/RoleTrain';
import { GameController } from '@/battle/stage/GameController';
import { type ATTRIBUTE, DETECTION_GROUP, GAME_MODE, type HURT_TYPE } from '@/config/Const';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { BattleLoader } from '@/systems/rules/BattleLoader';
import { ViewManager } from '@/ui/ViewManager';
import type { Game } from '../../tools/headless/Game';
import { type GameOptions, startGame } from '../../tools/headless/startGame';
import { adoptPet, wearAllRuneStones } from '../systems/growHero';
import { present } from '../systems/startManagers';

export type Numbers = Partial<Record<ATTRIBUTE, number>>;

/** Round numbers, and nothing that is left to chance. */
const HERO: Numbers = { HP: 1000, ATTACK: 100, ATTACK_SPEED: 1, CRITICAL_DAMAGE: 2, RANGE: 110, SPEED: 240 };
const DUMMY: Numbers = { HP: 10000, ATTACK: 50, DEFENSE: 0 };

export function give(fighter: FightActor, numbers: Numbers): void {
  fighter.setBaseAttribute({ ...fighter.getBaseAttribute(), ...numbers });
}

export const lostBy = (fighter: FightActor) => fighter.HP - fighter.hp;

/** Waits until the battle that was asked for shows its hero. */
export async function battleBegins(game: Game) {
  await game.until(() => game.panels.length > 0 && GameController.ins?.role?.roleAvatar?.isResourceLoaded() === true);
  const battle = present(GameController.ins);
  return { battle, hero: present(battle.role) };
}

/** The training ground, where nobody moves until he is told to. `prepare` may grow the hero before he enters. */
export async function enterGround(prepare?: () => void, options?: GameOptions) {
  const game = await startGame(options);
  prepare?.();
  BattleLoader.load({ mapUrl: 'cfg/stages/MapTest', stageId: 3 }, stageMapJson => {
    ViewManager.openPanel('PanelGame', { stageMapJson, stageId: 3, gameMode: GAME_MODE.TRAINING });
  });
  const { battle, hero } = await battleBegins(game);
  if (!(hero instanceof RoleTrain)) throw new Error('The training ground has the wrong hero');
  hero.setBaseAttribute({
    ...HERO,
    DETECTION_GROUP: DETECTION_GROUP.ROLE,
    TARGET_DETECTION_GROUP: DETECTION_GROUP.ENEMY,
  });
  hero.hp = hero.HP;

  const shown: [kinds: string, value: number][] = [];
  const note = ({ hurtTypes, value }: { hurtTypes: readonly HURT_TYPE[]; value: number }) =>
    shown.push([hurtTypes.join(), Math.round(value)]);
  MsgHandler.registerListeners({ bCallerValid: true }, { [MESSAGE.SHOW_HURT_VALUE]: note });

  return {
    game,
    battle,
    hero,
    /** The damage numbers so far. */
    shown,
    /** A monster that has arrived, so far to the right of the hero. */
    async summon(ahead: number, numbers: Numbers = {}, id = 'small') {
      const monster = present(battle.addMonster(id, id, { x: hero.x + ahead, y: hero.y }, 0, GAME_MODE.TRAINING, 3));
      give(monster, { ...DUMMY, ...numbers });
      await game.until(() => !monster.database.getData('fall'));
      return monster;
    },
    /** Gives a fighter a skill with these parameters, in place of any that he has of it. Answers its trigger. */
    learn(fighter: FightActor, entryId: string, ...params: (number | string)[]) {
      fighter.createEntryWithUUID({ entryId, params: params.map(String) }, fighter.getEntryObj(entryId)?.UUID);
      return () => fighter.triggerSkill(entryId);
    },
  };
}

/** A pet with a plain attack of 100, whose gauge fills only when the test says so. */
export async function enterWithPet(petId: string, skillIds: string[] = [], options?: GameOptions) {
  const prepare = () => {
    wearAllRuneStones();
    adoptPet(petId).param.skillIds = skillIds;
  };
  const ground = await enterGround(prepare, options);
  const pet = present(ground.hero.pet);
  await ground.game.until(() => pet.petConfig !== undefined);
  pet.petConfig = { ...present(pet.petConfig), addPowerSpeed: 0 };
  give(pet, { ATTACK: 100 });
  return { ...ground, pet, fire: () => pet.addFinalSkillPower(100) };
}
