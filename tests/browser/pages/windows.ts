// The page's side of the windows test: it opens a fight, and holds each frame against the area inside the border.
import { MonsterBase } from '@/battle/fight/monsters/MonsterBase';
import type { GameController } from '@/battle/stage/GameController';
import { DropItem } from '@/battle/stage/loot/DropItem';
import { RuneItem } from '@/battle/stage/loot/RuneItem';
import type { HurtValueMessage } from '@/battle/stage/numbers/HurtValues';
import { FRAME_SECONDS } from '@/engine/director';
import { type Point, Vec2 } from '@/engine/math/Vec2';
import { screen } from '@/engine/screen';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { StageCamera } from '@/sidegame/arena/StageCamera';
import { StageGame } from '@/sidegame/arena/StageGame';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { ViewManager } from '@/ui/ViewManager';
import { OPENERS } from '../../../tools/battle/openBattle';
import { openMelee } from '../../../tools/battle/openMelee';
import { toScreen } from '../../../tools/headless/findObjects';
import { growToMidGame } from '../../../tools/shot/midGame';
import { passLoading } from '../../../tools/shot/passLoading';
import { step, until } from '../../../tools/shot/scene';

export { look, spotOf } from './firstMinutes';

/** In design units. A number stands a little beside its fighter, and a rune has flown for a frame when it is seen. */
const NEAR = 16;
const BOSS_STAGE = 20;

const seen = new Set<string>();
const astray = new Set<string>();
const flownRunes = new Set<RuneItem>();
let isProlonged = false;

function note(thing: string, isInPlace: boolean): void {
  (isInPlace ? seen : astray).add(thing);
}

const battleScreen = () => ViewManager.findPanel('PanelGame').at(0);
const isNear = (one: Point, other: Point) => Vec2.distance(one, other) < NEAR * screen.scale;

const OPENINGS = {
  boss: () => OPENERS.main(BOSS_STAGE),
  realm: () => OPENERS.realm(mgrGameStage.curStage),
  duel: OPENERS.arena,
  melee: () => openMelee(until),
};

export async function open(fight: keyof typeof OPENINGS): Promise<void> {
  await passLoading();
  growToMidGame();
  // Growing raises dialogs about what the hero got, one after the other.
  do {
    ViewManager.closeAllPanels(true);
    await step(1);
  } while (ViewManager.getPanels().length > 0);
  isProlonged = true;
  await OPENINGS[fight]();
  await until(() => battleScreen()?.gameController ?? StageGame.instance);
}

function checkNumber({ screenPos }: HurtValueMessage): void {
  const number = battleScreen()?.getHurtValueRoot().children.at(-1);
  if (number) note('number', isNear(toScreen(number.localToGlobal()), screenPos));
}

/** The boss, once the hero has hurt him. */
function bossOf({ role }: GameController): MonsterBase | undefined {
  const enemy = role?.getCurAttackEnemy();
  return enemy instanceof MonsterBase && enemy.config?.category === 'BOSS' && enemy.hp < enemy.HP ? enemy : undefined;
}

/** A fight must last through all the windows. */
function keepAlive(battle: GameController): void {
  for (const fighter of [battle.role, battle.roleEnemy, bossOf(battle)]) {
    if (fighter) fighter.hp = Math.max(fighter.hp, 0.9 * fighter.HP);
  }
}

function checkBattle(battle: GameController): void {
  const { viewport } = screen;
  const { xMin, yMin, xMax, yMax } = battle.mapRect;
  const [low, high] = [battle.toScreen({ x: xMin, y: yMin }), battle.toScreen({ x: xMax, y: yMax })];
  const gaps = [low.x - viewport.xMin, low.y - viewport.yMin, viewport.xMax - high.x, viewport.yMax - high.y];
  note('map', Math.max(...gaps) < 0.5);
  if (battle.role) note('hero', viewport.contains(battle.toScreen(battle.role)));
  const boss = bossOf(battle);
  if (boss) note('boss', viewport.contains(battle.toScreen(boss)));
  for (const actor of battle.registry.actorsMap.values()) {
    // Loot may set out from beyond the view, but it arrives in it.
    if (actor instanceof DropItem && actor.bCanFly && viewport.contains(battle.toScreen(actor))) seen.add('loot');
  }
  for (const { arrowNode } of battle.road?.bWaitingSelectPath ? battle.road.pathArrows : []) {
    if (arrowNode) note('arrow', viewport.contains(battle.camera.worldToScreen(arrowNode.worldPosition)));
  }
}

/** The screen's picture of a rune sets out from where the stone lay. */
function checkRune(battle: GameController): void {
  const panel = battleScreen();
  const picture = [panel?.rune1, panel?.rune2, panel?.rune3].find(rune => rune?.visible);
  for (const stone of picture ? battle.registry.actorsMap.values() : []) {
    if (!picture || !(stone instanceof RuneItem) || stone.scaleX > 0 || flownRunes.has(stone)) continue;
    flownRunes.add(stone);
    note('rune', isNear(toScreen(picture.localToGlobal()), battle.toScreen(stone)));
  }
}

function checkFrame(): void {
  if (!ViewManager.bInited) return;
  const battle = battleScreen()?.gameController;
  if (battle) {
    checkBattle(battle);
    checkRune(battle);
    if (isProlonged) keepAlive(battle);
  }
  const brawler = StageGame.instance?.getPlayerHero().node;
  const spot = brawler && StageCamera.camera?.worldToScreen(brawler.worldPosition);
  if (spot) note('hero', screen.viewport.contains(spot));
}

/** Lets the fight go on, and tells what there was to see. */
export async function watch(seconds: number) {
  const watcher = { bCallerValid: true };
  seen.clear();
  MsgHandler.registerListeners(watcher, { [MESSAGE.SHOW_HURT_VALUE]: checkNumber });
  for (let frame = 0; frame < seconds / FRAME_SECONDS; frame++) {
    await step(FRAME_SECONDS);
    checkFrame();
  }
  MsgHandler.removeAllListeners(watcher);
  return { seen: [...seen], astray: [...astray] };
}

export const brawlerX = () => StageGame.instance?.getPlayerHero().node.x ?? 0;
