/*
 * Walks the hero along the road of a stage and checks what may stop, turn or end his way: the fall
 * at the start, forks, chests, fights beside the path, the result and the camera. The road object
 * holds the element where he stands and the one that comes next, and most tests compare these two.
 * They bring the battle to the moment in question with watch, change something by hand, and step
 * on.
 */
import { expect, test } from 'vitest';
import type { Actor } from '@/battle/actor/Actor';
import { battleDebug } from '@/battle/stage/battleDebug';
import type { GameController } from '@/battle/stage/GameController';
import { ITEM_ID } from '@/config/Const';
import { ROAD_NODE_TYPE } from '@/config/maps/StageMapJson';
import { Rect } from '@/engine/math/Rect';
import { toRadians } from '@/engine/math/scalar';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { world } from '@/engine/world';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrItems } from '@/systems/mgrItems';
import { ViewManager } from '@/ui/ViewManager';
import { startGame } from '../../tools/headless/startGame';
import { present } from '../systems/startManagers';
import { enter, enterIn } from './enter';

async function reachFork(stage: number) {
  const entered = await enter(stage);
  const road = present(entered.battle.road);
  entered.watch(() => road.bWaitingSelectPath);
  const fork = road.curPathElement;
  // The check also narrows the type, since roadSegment is read from the element as a fork.
  if (fork.type !== ROAD_NODE_TYPE.road_fork) throw new Error('He waits where there is no fork');
  return { ...entered, road, fork, branches: fork.roadSegment.map(({ elements }) => elements[0]) };
}

test('only the very first battle begins with a fall from the sky', async () => {
  const game = await startGame({ record: { mgrGameStage: { stageRevengeCount: 0 } } });
  const first = await enterIn(game, 1);
  const ground = present(first.battle.road).curPathElement.pos.y;
  expect(first.hero.y).toBeGreaterThan(ground + 900);
  game.step(1.1);
  expect(first.hero).toMatchObject({ y: ground, bFall: false, bGetUp: true });
  // The same game enters the stage again, and this time he stands on the ground at once.
  expect((await enterIn(game, 1)).hero).toMatchObject({ y: ground, bFall: false });
});

test('a fork takes the branch whose arrow is tapped, and no second choice', async () => {
  const { game, road, fork, branches, tapMap } = await reachFork(4);
  const tapArrow = (index: number) => {
    const heading = toRadians(road.pathArrows[index].angle);
    // The tap lands 180 units from the fork, in the direction of the arrow. An angle of 0 gives
    // the point straight above it, and 90 the point to its left.
    return tapMap({ x: fork.pos.x - 180 * Math.sin(heading), y: fork.pos.y + 180 * Math.cos(heading) });
  };
  game.step(0.5);
  // This spot near the fork has no arrow, so the tap must leave the choice open.
  await tapMap({ x: fork.pos.x, y: fork.pos.y - 150 });
  expect(road.getNextPathElement()).toBeUndefined();
  await tapArrow(1);
  // The first tap has settled the way, so a tap on the other arrow must change nothing.
  await tapArrow(0);
  expect(road.getNextPathElement()).toBe(branches[1]);
});

test('a fork that is left alone takes its first branch after five battle seconds', async () => {
  const { battle, road, branches, watch } = await reachFork(4);
  const arrival = battle._curTime_;
  battleDebug.gameTimeScale = 2;
  watch(() => !road.bWaitingSelectPath);
  // At double speed the wait is shorter for the player, but _curTime_ counts battle time and still
  // shows five seconds.
  expect(battle._curTime_ - arrival).toBeCloseTo(5, 1);
  expect(road.getNextPathElement()).toBe(branches[0]);
});

test('a hero who whirls up to a fork spins on there, and then walks the branch that he is sent to', async () => {
  const { game, battle, hero, watch } = await enter(4);
  const road = present(battle.road);
  let arrival = Infinity;
  watch(() => {
    if (!hero.bSkillingAttack) hero.markSystem?.triggerSkill(0, 3);
    // The minimum keeps the first moment of waiting, because this line runs again in every frame
    // after it.
    if (road.bWaitingSelectPath) arrival = Math.min(arrival, battle._curTime_);
    // The whirl has to go on for 0.2 s at the fork. If no fight is going on there, the watch waits
    // until 0.5 s have passed.
    return battle._curTime_ > arrival + 0.2 && (hero.bFighting || battle._curTime_ > arrival + 0.5);
  });
  const fork = road.curPathElement;
  expect(hero.roleAvatar?.skeleton?.animation).toBe('skill1_3');
  road.selectPath(0);
  game.step(0.1);
  // A tenth of a second after the choice he must still belong to the fork, and not have been moved
  // a point ahead by the whirl.
  expect(road.curPathElement.uid).toBe(fork.uid);
});

test('a chest beside which he has fought brings him one point further, not two', async () => {
  const { game, battle, hero, watch } = await enter(3);
  const road = present(battle.road);
  const chest = present([...battle.registry.boxes].find(box => box.id === 'road'));
  watch(() => chest.bInOpenning);
  const next = road.getNextPathElement();
  // The end of a fight and the end of the opening can both send him on. Here they meet, and he may
  // still advance by one point only.
  hero.bFighting = true;
  watch(() => !chest.bInOpenning);
  game.step(0.1);
  expect(road.curPathElement.uid).toBe(next?.uid);
});

test.each([
  ['a road point', 'nothing', 'on'],
  ['a sharp bend', 'nothing', 'on'],
  ['a road point', 'a foe', 'back'],
  ['a road point', 'a chest', 'back'],
])('a fight carries him past %s with %s behind it, and he walks %s', async (place, left, way) => {
  const { game, battle, hero, watch } = await enter(3);
  const road = present(battle.road);
  const { elements } = present(battle.stageMapJson.roadPath);
  const fork = present(elements.find(element => element.type === ROAD_NODE_TYPE.road_fork));
  const branch = place === 'a sharp bend' ? fork.roadSegment[0].elements.slice(-2) : [];
  // The third element is the point that he has passed. For the bend the list starts with the last
  // two points of the branch, so that this is the first point after the fork.
  const [start, , passed, next] = [...branch, ...elements.slice(elements.indexOf(fork) + 1)];
  // A share of 0 is the passed point and 1 the next one, so 0.3 lies beyond it and negative shares
  // lie behind it.
  const beyond = (share: number) => ({
    x: passed.pos.x + share * (next.pos.x - passed.pos.x),
    y: passed.pos.y + share * (next.pos.y - passed.pos.y),
  });
  watch(() => !hero.bComeOn);
  for (const monster of battle.getMonsters()) monster.position = hero.position;
  if (left === 'a foe') battle.getMonsters()[0].position = beyond(-1.9);
  if (left === 'a chest') [...battle.registry.boxes][0].position = beyond(-1.1);
  road.curPathElement = start;
  hero.position = beyond(0.3);
  hero.bFighting = true;
  // The fight was only claimed, so this frame ends it and makes the road choose his next point.
  game.step();
  expect(road.getNextPathElement()?.uid).toBe(way === 'on' ? next.uid : passed.uid);
});

test('an opened chest looks opened when it comes back into view', async () => {
  const { game, battle, watch } = await enter(3);
  const chest = present([...battle.registry.boxes].find(box => box.id === 'road'));
  // The chest has to be opened and out of view, so that its picture must be set up again on
  // return.
  watch(() => chest.bOpened && !chest.active);
  expect(battle.loot.openedBoxIds).toContain('road');

  // Without manual control the camera would go back to the hero and leave the chest out of sight.
  battle.bInManualCamera = true;
  battle.camera.node.setPosition(chest.x, chest.y);
  game.step(0.2);
  expect(chest.resNode?.getComponentInChildren(Skeleton)?.animation).toBe('idle2');
  expect(chest.resNode?.findDescendant('idle1')?.active).toBe(false);
});

test('a chest whose picture never comes gives its loot, and holds nobody up', async () => {
  const loseChests = () => {
    const { read } = world.files;
    // For a chest the expression stops at true and done is not called, so the read neither
    // succeeds nor fails.
    world.files.read = (file, done) => file.includes('chest') || read(file, done);
  };
  const { battle, watch } = await enter(3, 'main', loseChests);
  watch();
  expect(battle.bWin).toBe(true);
  expect(battle.loot.openedBoxIds).toContain('road');
});

test('a hero who whirls past a chest still gets its loot', async () => {
  const { battle, hero, watch } = await enter(12);
  watch(() => {
    // The skill is started again as soon as it ends, so he whirls along the whole road.
    if (!hero.bSkillingAttack) hero.markSystem?.triggerSkill(0, 3);
    return false;
  });
  expect(battle.loot.openedBoxIds).toContain('road');
});

test('the road chest opens in every battle, a side chest only in one', async () => {
  const first = await enter(4, 'main', () => mgrGameStage.selectStage(4));
  const withChest = present([...first.battle.registry.boxes].find(box => box.id !== 'road')).id;
  // Both chests are reported as opened, so the next battle shows which of the two the game
  // remembers.
  mgrGameStage.endStage(false, 0, [], 1, 4, ['road', withChest]);

  const { battle } = await enterIn(first.game, 4);
  const spent = [...battle.registry.boxes].filter(box => box.bOpened).map(box => box.id);
  expect(spent).toEqual([withChest]);
});

test('a won battle pays once, and nothing starts it again', async () => {
  const { game, battle, hero, watchResult } = await enter(3);
  await watchResult();
  const end = battle._curTime_;
  expect(hero.roleAvatar?.skeleton?.animation).toBe('idle');
  expect(mgrGameStage.curStage).toBe(4);
  expect(mgrItems.getItemAmount(ITEM_ID.EXP)).toBe(battle.loot.accumulateExp);

  // The pause is lifted and the hero is killed in two ways, and none of it may move the clock,
  // turn the win or pay again.
  battle.bPause = false;
  hero.hp = 0;
  battle.roleDie();
  game.step(3);
  expect(battle).toMatchObject({ _curTime_: end, bWin: true });
  expect(game.panels.filter(name => name === 'PanelGameSettlement')).toHaveLength(1);
  expect(mgrItems.getItemAmount(ITEM_ID.EXP)).toBe(battle.loot.accumulateExp);
  expect(game.errors).toEqual([]);
});

test('a lost battle keeps its loot, but does not pass the stage', async () => {
  const { battle, hero, watch } = await enter(3);
  watch(() => battle.loot.openedBoxIds.length > 0);
  // The coins are counted with a chest already open but before the end, since loot is paid out
  // only then.
  const coins = mgrItems.getItemAmount(ITEM_ID.COIN);
  hero.hp = 0;
  watch();
  expect(battle.bWin).toBe(false);
  expect(mgrGameStage.curStage).toBe(3);
  expect(mgrItems.getItemAmount(ITEM_ID.COIN)).toBeGreaterThan(coins);
});

/** Whether the player sees only the map inside the screen's border, and all the scenery that stands there. */
function isViewWhole({ mapRect, camera: { node }, registry }: GameController): boolean {
  const { width, height } = ViewManager;
  const view = new Rect(node.x - width / 2, node.y - height / 2, width, height);
  // Actors that move are left out. Scenery counts as missing if it is switched off while its
  // rectangle touches the view.
  const isMissing = (actor: Actor) => actor.type !== 'DYNAMIC' && !actor.active && actor.rect.intersects(view);
  return mapRect.containsRect(view) && ![...registry.actorsMap.values()].some(isMissing);
}

test('the camera stays inside the map and all that it sees is shown, also when the window grows in a pause', async () => {
  const { game, battle, watch } = await enter(5);
  watch(() => !isViewWhole(battle) || battle._curTime_ > 0.5);
  battle.bPause = true;
  for (const [width, height] of [
    [1920, 950],
    [360, 900],
    [720, 1280],
  ]) {
    game.resize(width, height);
    // The battle is paused, so the camera and the scenery have to adapt in a single frame without
    // its clock.
    game.step();
    expect(isViewWhole(battle)).toBe(true);
  }
  battle.bPause = false;
  watch(() => !isViewWhole(battle));
  // The watch stops at the first frame with a gap, and then the battle is not won yet. So the win
  // proves that every frame was whole.
  expect(battle.bWin).toBe(true);
});
