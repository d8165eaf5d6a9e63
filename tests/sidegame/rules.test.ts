/*
 * Plays small staged fights in the side game's arena and checks their numbers: hit points, attack,
 * slots, scores and the final ranking. Each test gets a fresh Ring, where soldiers do not spawn
 * and rivals stand far off with their updates switched off, so that only what the test places
 * takes part. Time moves only by ring.game.step, in seconds, and the expected values depend on how
 * much of it has passed. Orders reach the player as messages or key events, as they would in play.
 * After each test the game must have logged no errors.
 */
import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { input } from '@/engine/input/input';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { pDistance } from '@/foundation/helpers/geometry';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import type { Hero } from '@/sidegame/arena/Hero';
import { runApart } from '@/sidegame/arena/rivalTactics';
import { StageCamera } from '@/sidegame/arena/StageCamera';
import { mgrSecondaryGame } from '@/sidegame/mgrSecondaryGame';
import { mgrTip } from '@/ui/tips/mgrTip';
import { Ring } from './Ring';

let ring: Ring;
let player: Hero;

beforeEach(async () => {
  ring = await Ring.open();
  player = ring.player;
});

afterEach(() => expect(ring.game.errors).toEqual([]));

/**
 * The player is hero '1'. This is the damage the manager knows of, which can differ from what the
 * hero himself has counted.
 */
const published = () => mgrSecondaryGame.getHeroInfo('1')?.totalAtkVal;

describe('a train', () => {
  // Finds the place a soldier stands on by position, and gives -1 while he is still on his way, so
  // time must be stepped first.
  const slotOf = ({ node }: { node: Hero['node'] }) =>
    player.soldierHolderArr.findIndex(holder => pDistance(holder.worldPosition, node) < 0.1);

  test('fills in its own order, keeps two places for elites and turns the rest into hit points', () => {
    // Ten lanterns fit. The eleventh is removed at once and its 40 hit points go to the player:
    // 200 + 40 = 240.
    const lanterns = Array.from({ length: 11 }, () => ring.give(player));
    expect(lanterns.pop()?.node.isValid).toBe(false);
    expect(player.getHp()).toBe(240);
    // Two elites fit and the third becomes 120 hit points: 240 + 120 = 360. Only the two who
    // stayed are kept for the slot check.
    const elites = [1, 2, 3].map(() => ring.give(player, 'bigLantern')).slice(0, 2);
    expect(player.getHp()).toBe(360);
    ring.game.step(1);
    // The first ten numbers are the lanterns' slots in the order they came; the last two show the
    // elites in slots 0 and 1.
    expect([...lanterns, ...elites].map(slotOf)).toEqual([4, 3, 5, 2, 6, 9, 8, 10, 7, 11, 0, 1]);
    expect(elites[0].spineNode?.getComponent(Skeleton)?.skin).toBe('normal3');

    // This lantern held slot 5, so the next one to come must fill that gap.
    lanterns[2].doDead();
    ring.game.step();
    const next = ring.give(player);
    ring.game.step(1);
    expect(slotOf(next)).toBe(5);
  });

  test('a free soldier goes to the player first, then to the latest rival', () => {
    const [earlier, later] = [ring.dummy(0, 100), ring.dummy(1, 110)];
    // The soldier at 50 is as far from the player at 0 as from the rival at 100, and goes to the
    // player.
    const [shared, farther] = [ring.scatter(50), ring.scatter(150)];
    ring.game.step();
    expect([shared.getTargetHero(), farther.getTargetHero()].map(hero => hero?.getHeroId())).toEqual([
      '1',
      later.getHeroId(),
    ]);
    expect(earlier.getFollowSoldierArr()).toHaveLength(0);
  });

  test('a slain elite drops a soldier, whom nobody takes in the air; one who falls with his hero drops none', () => {
    const rival = ring.dummy(0, 900);
    // The elite dies at 0, at the player's own place, so a soldier dropped beside him would be
    // taken at once if he could be.
    ring.give(rival, 'bigLantern', 0).hurt(999, player);
    const faithful = ring.give(rival, 'bigLantern');
    // The rival's update must run again for him to fall and take his soldier with him.
    rival.enabled = true;
    rival.hurt(999, faithful);
    ring.game.step(0.4);
    expect(faithful.isDead()).toBe(true);
    // The single entry is the slain elite's drop; the faithful one has left nothing. It can be
    // taken only after the next 0.2 seconds.
    expect(ring.arena.soldierNodeArr.map(soldier => soldier.isCanFollow())).toEqual([false]);
    ring.game.step(0.2);
    expect(ring.arena.soldierNodeArr[0].isCanFollow()).toBe(true);
    expect(pDistance(ring.arena.soldierNodeArr[0].node, player.node)).toBeCloseTo(200);
  });
});

describe('a hero', () => {
  test('rises and sinks in level with his hit points, and his bar keeps its largest size', () => {
    player.changeHp(220);
    expect(player.getAtkVal()).toBe(28);
    // He rises to 420 and drops to 210. The bar reads 210 / 420 = 0.5 because it keeps the larger
    // size, while his attack sinks back from 28 to 20.
    player.hurt(210, ring.loners[0]);
    expect([player.getAtkVal(), player.progressHP?.progress]).toEqual([20, 0.5]);
  });

  test('lands a blow when its animation ends, and loses it by moving', () => {
    const rival = ring.dummy(0, 60);
    ring.game.step(0.3);
    expect(rival.getHp()).toBe(200);
    // The blow of 20 lands between 0.3 and 0.5 seconds after the start, and only then does it
    // count for the score.
    ring.game.step(0.2);
    expect([rival.getHp(), published()]).toEqual([180, 20]);

    ring.game.step(0.5);
    input.feedKey('down', 'KEY_D');
    ring.game.step(1);
    expect(rival.getHp()).toBe(180);
  });

  test('hits heroes nearby and all their soldiers with the heavy attack, and gains from a kill', () => {
    // Two rivals stand 190 away and one 210, just out of reach.
    const [near, weak, far] = [ring.dummy(0, 190), ring.dummy(1, -190), ring.dummy(2, 0, 210)];
    // The soldier is far off at 900 but is hit all the same, because his hero is: 120 - 50 = 70.
    const straggler = ring.give(near, 'bigLantern', 900);
    weak.changeHp(-160);
    MsgHandler.sendMsg(MESSAGE.GAME_HEAVY_ATK);
    // The second order in a row does nothing: the near rival loses 50 once, not twice.
    MsgHandler.sendMsg(MESSAGE.GAME_HEAVY_ATK);
    expect([near, straggler, weak, far, player].map(unit => unit.getHp())).toEqual([150, 70, 0, 200, 350]);
    // Three hits of 50 make 150, although the weak rival had only 40 left.
    expect([published(), mgrSecondaryGame.getAliveHeroCount()]).toEqual([150, 9]);
  });

  test('sprints for three seconds, stops at the fence, and the camera trails him until the match pauses', () => {
    MsgHandler.sendMsg(MESSAGE.GAME_SPRINT);
    input.feedKey('down', 'KEY_D');
    ring.game.step(4);
    // Three seconds at 1.8 times the speed and one at the plain speed: 170 * 6.4 = 1088, within 5.
    expect(player.node.x).toBeCloseTo(170 * (3 * 1.8 + 1), -1);
    ring.game.step(3);
    expect([player.node.x, StageCamera.camera?.orthoHeight]).toEqual([1200, 320]);
    expect(StageCamera.instance?.node.x).toBeCloseTo(1200);

    MsgHandler.sendMsg(MESSAGE.GAME_PAUSE);
    const second = mgrSecondaryGame.gameSecond;
    input.feedKey('down', 'KEY_A');
    ring.game.step(2);
    expect([player.node.x, mgrSecondaryGame.gameSecond]).toEqual([1200, second]);
  });

  test('runs apart from another rival, and the weaker of the two sprints', () => {
    const [one, other] = [ring.dummy(0, 1000, 300), ring.dummy(1, 1050, 350)];
    other.changeHp(-1);
    one.setAiTargetPos(null);
    other.setAiTargetPos({ x: 0, y: -70 });
    runApart(one, other);
    // The weaker rival turns to the right and keeps the height of his old target; the other had no
    // target, so his own height of 300 is used.
    expect([one.getAiTargetPos(), other.getAiTargetPos()]).toMatchObject([
      { x: 600, y: 300 },
      { x: 1200, y: -70 },
    ]);
    expect([one.speedUpRatio, other.speedUpRatio, other.isInAtkCd()]).toEqual([1, 1.8, true]);
  });
});

describe('the pairing', () => {
  test('sends a hero at the soldier in the lowest slot, not at the nearest foe', () => {
    const rival = ring.dummy(0, 30);
    // The first lantern takes slot 4 and the second slot 3, so the blow of 20 falls on the one at
    // -60 and leaves him 20 of his 40.
    const [nearer, lowerSlot] = [ring.give(rival, 'lantern', 20), ring.give(rival, 'lantern', -60)];
    ring.game.step(0.6);
    expect([rival, nearer, lowerSlot].map(unit => unit.getHp())).toEqual([200, 40, 20]);
  });

  test('lets soldiers shield their hero, and counts their hits without publishing them', () => {
    const rival = ring.dummy(0, 40);
    const [own, foe] = [ring.give(player, 'bigLantern', 10), ring.give(rival, 'bigLantern', 30)];
    // With his update off the player does not strike, so only the two soldiers wear each other
    // down.
    player.enabled = false;
    ring.game.step(7.6);
    expect([player, rival, own, foe].map(unit => unit.getHp())).toEqual([200, 200, 8, 8]);
    expect([player.getScore(), published()]).toEqual([1, 0]);
  });

  test('starts no attack of the player while he steers, but those on him', () => {
    player.node.setPosition(1200, 0);
    const rival = ring.dummy(0, 1160);
    ring.give(rival, 'lantern', 1170);
    // He already stands at the fence, so holding the key counts as steering without carrying him
    // out of the fight.
    input.feedKey('down', 'KEY_D');
    ring.game.step(0.6);
    expect([player, ...rival.getFollowSoldierArr()].map(unit => unit.getHp())).toEqual([194, 40]);
  });

  test("between rivals, only the earlier one's soldiers take a target during their cooldown", () => {
    const soldiers = [ring.dummy(0, 800), ring.dummy(1, 900)].map(rival => ring.give(rival, 'lantern', rival.node.x));
    for (const soldier of soldiers) soldier.enterAtkCd();
    ring.game.step(0.1);
    expect(soldiers.map(soldier => soldier.isAtking())).toEqual([true, false]);
  });
});

describe('the end', () => {
  // The panels are compared as a whole list, so a result shown twice or another panel left open
  // fails here.
  async function result() {
    ring.game.step(2);
    await ring.game.rest();
    expect(ring.game.panels).toEqual(['PanelSecondaryGame', 'PanelSecondaryGameResultRank']);
    return ring.game.panel('PanelSecondaryGameResultRank').context;
  }

  test('comes after 180 seconds, and a tie goes to the player', async () => {
    ring.game.step(179);
    expect(ring.arena.isGameOver).toBe(false);
    ring.game.step(1);
    // Nobody has struck a blow, so the scores are equal.
    expect((await result()).bWin).toBe(true);
    expect(ring.game.find('CC_labelRemainTime').text).toBe('0秒');
  });

  test('comes once when the player falls with the last rival, and the dead strike no more', async () => {
    // The player comes last in the list, so he falls in the same moment as the last rival, before
    // any time is stepped.
    for (const hero of [...ring.arena.enemyNodeArr, player]) {
      hero.enabled = true;
      hero.hurt(999, ring.scatter(3000));
    }
    ring.game.step(0.1);
    MsgHandler.sendMsg(MESSAGE.GAME_HEAVY_ATK);
    await result();
    expect(player.node.isValid).toBe(false);
    expect(mgrSecondaryGame.getHeroInfoArr().filter(({ bAlive }) => bAlive)).toEqual([]);
  });

  test('makes vain what lands after it', async () => {
    const rival = ring.dummy(0, 60);
    // The rival is left with 15, so the blow of 20 under way at 0.3 seconds would kill him if it
    // still landed.
    rival.changeHp(-185);
    ring.game.step(0.3);
    MsgHandler.sendMsg(MESSAGE.GAME_OVER);
    MsgHandler.sendMsg(MESSAGE.GAME_HEAVY_ATK);
    await result();
    expect([rival.getHp(), published(), mgrSecondaryGame.getAliveHeroCount()]).toEqual([15, 0, 10]);
  });

  test('leaves an open question on top', async () => {
    player.hurt(999, ring.loners[0]);
    ring.game.step(0.5);
    mgrTip.alertPrompt('', '', '好');
    ring.game.step(3);
    // The tap reaches the prompt's button only if the result has not covered it.
    await ring.game.tap('cc_button1');
    await result();
  });

  test('ranks a dead player below the living, whatever his score', async () => {
    ring.dummy(0, 190);
    player.addTotalAtk(5000);
    MsgHandler.sendMsg(MESSAGE.GAME_HEAVY_ATK);
    player.hurt(999, ring.loners[0]);
    const { bWin, dataArr } = await result();
    // His row shows the 50 of the heavy attack, and he is tenth of ten because he is dead.
    expect([bWin, dataArr.at(-1)]).toEqual([false, { rank: 10, name: '自己', score: 50, bPlayer: true }]);
    expect(ring.game.texts('CC_list/9')).toEqual(['10', '自己', '50']);
  });
});
