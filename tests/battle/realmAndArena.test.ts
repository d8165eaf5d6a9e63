/*
 * Tests the two battles off the road: realms, where monsters come in waves, and arena duels
 * against one rival. A realm has to be triggered before the battle opens, and a duel needs a
 * challenge item and a rival from the ranking. The tests then bend attributes, table rows or life
 * by hand and let watch run until a condition holds or the battle ends. Results that hang on
 * chance are checked over many kills or duels, with bounds wide enough for that.
 */
import { describe, expect, test } from 'vitest';
import { battleDebug } from '@/battle/stage/battleDebug';
import type { GameController } from '@/battle/stage/GameController';
import { ATTRIBUTE, ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { RANK_LIST_LENGTH } from '@/contract/rankings';
import { FRAME_SECONDS } from '@/engine/director';
import { Vec2 } from '@/engine/math/Vec2';
import { resources } from '@/engine/resources/resources';
import { SkeletonData } from '@/engine/skeleton/SkeletonData';
import { baseValue } from '@/systems/data/BatchData';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrRole } from '@/systems/mgrRole';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { sumOf } from '@/systems/rules/numbers';
import { GuideManager } from '@/ui/guide/GuideManager';
import { ViewManager } from '@/ui/ViewManager';
import { range } from '../../content/tables/rules/numbers';
import { enterBattle, fight, startPlannedGame } from '../../tools/battle/playBattle';
import type { Game } from '../../tools/headless/Game';
import { wearNewGemstone } from '../systems/growHero';
import { present } from '../systems/startManagers';
import { enter } from './enter';

const enterRealm = (templateId: number) =>
  enter(12, 'realm', () => mgrSecretRealm.tryTriggerSecretRealm(12, templateId));

test.each([
  { templateId: 1001, loot: /^21$/ },
  { templateId: 2001, loot: /^relic_CORE/ },
  { templateId: 3001, loot: /^11$/ },
  { templateId: 4001, loot: /^27$/ },
])('realm $templateId is won when its last loot is in, and pays in its own kind', async ({ templateId, loot }) => {
  const { game, battle, watch } = await enterRealm(templateId);
  watch();
  expect(battle).toMatchObject({ bWin: true, killMonsterCount: 16 });
  // The win has to wait for the last loot to be collected, so nothing may lie on the ground when
  // the battle is over.
  expect(battle.getDropItems()).toEqual([]);
  const prize = present(battle.accumulateDropItems.find(({ itemId }) => loot.test(itemId)));
  expect(mgrItems.getItemAmount(prize.itemId)).toBeGreaterThanOrEqual(prize.amount);
  // A realm that has been won is used up and cannot be entered a second time.
  expect(mgrSecretRealm.getSecretRealm()).toBeNull();
  expect(game.errors).toEqual([]);
});

test('a hero who falls with the last monster has lost, also where that one leaves nothing to wait for', async () => {
  const { battle, hero, watch } = await enterRealm(4001);
  // With both ratios at 0 the boss leaves no loot, so the battle has no reason to delay its end
  // after the last kill.
  Object.assign(present(battle.mainStageConfig), { monsterDropRatio: 0, bossDropRatio: 0 });
  watch(() => battle.getMonsters().some(({ category }) => category === 'BOSS'));
  battle.cleanMonster();
  // Both fall before the next frame, so the battle finds the two deaths together and has to decide
  // for the loss.
  hero.hp = 0;
  watch();
  expect(battle.bWin).toBe(false);
});

test('a monster that is struck down before its picture has come falls when it comes', async () => {
  const { game, battle, watch } = await enterRealm(1001);
  const { files } = game.world;
  const { read } = files;
  const late: (() => void)[] = [];
  // Each read is put on hold instead of being answered, so the monsters enter the battle without a
  // skeleton.
  files.read = (file, done) => late.push(() => read(file, done));
  watch(() => battle.getMonsters().length > 0);
  const [monster] = battle.getMonsters();
  battle.cleanMonster();
  game.step(0.1);
  // The real reader is put back before the held reads are answered, so that reads which follow
  // from them are not held again.
  files.read = read;
  for (const answer of late) answer();
  watch(() => monster.skeleton !== null);
  // One more frame lets the monster that is already dead choose its animation on the new skeleton.
  game.step();
  expect(monster.skeleton?.animation).toBe('die');
});

describe('the loot of a realm', () => {
  /** The amounts that each of so many kills adds to the loot, for a hero with that much luck. */
  async function lootOf(
    templateId: number,
    category: 'MONSTER' | 'BOSS',
    kills: number,
    luck = 0,
    prepare?: () => void,
  ) {
    const { battle, hero } = await enterRealm(templateId);
    prepare?.();
    hero.updateBaseAttribute(ATTRIBUTE.DROP_RATIO, luck);
    return Array.from({ length: kills }, () => {
      // The list is emptied before each kill, so the sum belongs to that kill alone.
      battle.accumulateDropItems.length = 0;
      battle.tryDropItems(hero, category);
      return sumOf(battle.accumulateDropItems, ({ amount }) => amount);
    });
  }

  test.each([
    [0, 41, 51],
    [1, 82, 102],
  ])("with a luck of %i, stage 12's treasure boss gives %i to %i stones", async (luck, least, most) => {
    const amounts = await lootOf(1001, 'BOSS', 80, luck);
    // Luck adds its share to a factor of one, so a luck of 1 doubles the range of 41 to 51. Both
    // ends must turn up within the 80 kills.
    expect([Math.min(...amounts), Math.max(...amounts)]).toEqual([least, most]);
  });

  test("one in four of the tower's monsters leaves a relic", async () => {
    const amounts = await lootOf(2001, 'MONSTER', 1000);
    // One decimal place allows a difference of 0.05, so more than 200 and fewer than 300 of the
    // 1000 kills have to pay.
    expect(amounts.filter(Boolean).length / 1000).toBeCloseTo(0.25, 1);
  });

  test('material is drawn as many times as the realm promises, and raised by luck', async () => {
    // This changes the row of the table itself, which later battles read too. Each total sets the
    // value anew, so the order of the calls does no harm.
    const promise = (times: number) => () =>
      Object.assign(present(db.get_from_instance_template_db(3001)), { materialMagnification: times });
    const total = async (times: number, luck: number) =>
      sumOf(await lootOf(3001, 'BOSS', 40, luck, promise(times)), amount => amount);
    const plain = await total(1, 0);
    // More draws bring other luck, so anything between 2.5 and 3.5 times the plain sum will do.
    // The doubling by luck has to be exact to 0.005.
    expect((await total(3, 0)) / plain).toBeCloseTo(3, 0);
    expect((await total(1, 1)) / plain).toBeCloseTo(2);
  });

  test.each([
    { stage: 10, quality: 1 },
    { stage: 28, quality: 3 },
    { stage: 60, quality: 5 },
  ])('is raised at stage $stage by as much as a gemstone of quality $quality says', async ({ stage, quality }) => {
    const stone = `gemstoneDrop0${quality}`;
    /** The same kills each time, as many as in 20 realms. */
    async function materials(templateId: number, prepare?: () => void) {
      // The gemstone is put on before the realm opens, because the hero enters with the attributes
      // that he has by then.
      const { battle, hero } = await enter(stage, 'realm', () => {
        prepare?.();
        mgrSecretRealm.tryTriggerSecretRealm(stage, templateId);
      });
      for (let kill = 1; kill <= 320; kill++) battle.tryDropItems(hero, kill % 16 === 0 ? 'BOSS' : 'MONSTER');
      // Pet eggs are left out because the entries of the two runs are compared by their index, and
      // an egg in just one of them would shift the rest.
      return battle.accumulateDropItems.filter(({ itemId }) => !itemId.startsWith('pet_egg'));
    }

    for (const templateId of [1001, 3001, 4001]) {
      const plain = await materials(templateId);
      const raised = await materials(templateId, () => wearNewGemstone(9, stone));
      const [promise] = present(db.get_from_gemstone_db(stone)).attributeValues;
      for (const [index, { itemId, amount }] of raised.entries()) {
        // At least four fifths of the promise must arrive, which leaves room for rounding. With a
        // promise of 0.1, 1000 plain pieces have to become more than 1080.
        expect((amount / plain[index].amount - 1) / promise, itemId).toBeGreaterThan(0.8);
      }
    }
  });
});

test.each([
  { stage: 2, completed: [250], factor: 2 },
  { stage: 2, completed: [250, 260], factor: 1 },
  { stage: 2, completed: [], factor: 1 },
  { stage: 3, completed: [250], factor: 1 },
])('after the guides $completed, a realm of stage $stage multiplies his defence by $factor', async row => {
  const { hero } = await enter(row.stage, 'realm', () => {
    for (const guideId of row.completed) GuideManager.manualMarkComplete(guideId);
    mgrSecretRealm.tryTriggerSecretRealm(row.stage, 1001);
  });
  // The defence in battle is divided by that of the role outside it, so a factor of 1 means that
  // the realm gave no help. Help comes only on stage 2, between guides 250 and 260.
  expect(hero.getBaseAttributeByKey('DEFENSE') / baseValue(mgrRole.getBatchData().baseData, 'DEFENSE')).toBe(
    row.factor,
  );
});

test('the boss is announced for the two seconds before his wave, and no other wave is', async () => {
  const { game, battle, watch } = await enterRealm(1001);
  const waves = present(battle.waves);
  const warnedAt: number[] = [];
  const { bossComing } = game.panel('PanelGame');
  watch(() => {
    // One entry is added for each frame of the warning, so the list tells both the wave and how
    // long the warning stood.
    if (bossComing.visible) warnedAt.push(waves.getCurWaveNum());
    return false;
  });
  // The wave counts as the current one before its monsters are there, so the number is already
  // that of the last wave.
  expect(new Set(warnedAt)).toEqual(new Set([waves.totalWaveNum]));
  expect(warnedAt.length * FRAME_SECONDS).toBeCloseTo(2, 1);
});

test('the warning of a boss goes with the battle when the hero falls under it', async () => {
  const { game, hero, watch } = await enterRealm(1001);
  const { bossComing } = game.panel('PanelGame');
  watch(() => bossComing.visible);
  hero.hp = 0;
  watch();
  expect(bossComing.visible).toBe(false);
});

test('a wave comes two seconds after its start, and is no target until it has landed', async () => {
  const { battle, watch } = await enterRealm(1001);
  watch(() => battle.getMonsters().length > 0);
  expect(battle._curTime_).toBeCloseTo(2, 1);
  // The monsters are on the list but still on their way down, so the usual search passes them
  // over. The search below finds them when its last argument is true.
  expect(battle.getNearestLiveEnemy(Vec2.ZERO)).toBeUndefined();
  expect(battle.getNearestLiveEnemyInInstance(Vec2.ZERO, 0, true)).toBeDefined();
});

test('the next wave starts when the time is up, or as soon as the last is beaten', async () => {
  const { game, battle, hero, watch } = await enterRealm(1001);
  const waves = present(battle.waves);
  const length = waves.getNextWaveTime();
  battleDebug.bInvincible = true;
  // He can neither fall nor kill, so the first wave can end by its clock alone.
  hero.updateBaseAttribute(ATTRIBUTE.ATTACK, 0);
  watch(() => waves.getCurWaveNum() === 2);
  expect(battle._curTime_).toBeCloseTo(length, 0);
  expect(battle.killMonsterCount).toBe(0);

  // The second wave needs two seconds to arrive. Before that there would be no monsters to clear
  // away.
  game.step(2.5);
  battle.cleanMonster();
  game.step(0.1);
  expect(waves.getCurWaveNum()).toBe(3);
  // The third wave has started, but its monsters are not there yet, so the early start keeps the
  // usual delay.
  expect(waves.isInGenerateWavePre()).toBe(true);
});

test('a rival appears in his clothes and wings', async () => {
  const game = await startPlannedGame(28, 1);
  mgrItems.addItemAmount(ITEM_ID.PVP_CHALLENGE_ITEM, 1);
  const rival = mgrPVP.randomOneRankItemByRankId(20);
  Object.assign(rival.batchUserData, { clothingIds: ['fashion-pot'], wingId: 'wings-kite' });
  let worn: unknown[] = [];
  await enterBattle(game, () =>
    mgrPVP.startStage(rival, () => {
      // The resources are looked up inside the callback, so clothes that load only afterwards
      // would be missing here. Had the callback not run, the list would stay empty and fail as
      // well.
      worn = ['skeletons/headwear-pot', 'skeletons/wings-kite'].map(url => resources.get(url, SkeletonData));
    }),
  );
  expect(worn).toEqual([expect.any(SkeletonData), expect.any(SkeletonData)]);
});

test('a duel is won when the rival falls for good, while a spirit is about to raise the hero', async () => {
  const { game, battle, hero, watch } = await enter(15, 'arena');
  game.step(0.1);
  // With a spirit at his side the hero's death is not final, while the rival has nobody to raise
  // him.
  hero.reviveElf = battle.addReviveElf(hero, { rebirthHpRatio: 1, rageTime: 0 });
  hero.reviveElf.showElf();
  hero.hp = 0;
  present(battle.roleEnemy).hp = 0;
  watch();
  expect(battle.bWin).toBe(true);
});

test.each([
  { when: 'the rival falls', own: 100, rival: 0, win: true, bTimeUp: false },
  { when: 'the hero falls', own: 0, rival: 100, win: false, bTimeUp: false },
  { when: 'the time is up and he has more life', own: 101, rival: 100, win: true, bTimeUp: true },
  { when: 'the time is up in a draw', own: 100, rival: 100, win: false, bTimeUp: true },
])('a duel ends when $when', async ({ own, rival, win, bTimeUp }) => {
  const { game, battle, hero, watch } = await enter(15, 'arena');
  battleDebug.bInvincible = true;
  game.step(0.1);
  hero.hp = own;
  present(battle.roleEnemy).hp = rival;
  // So little time is left that the duel is decided by the life set above. An equal share of life
  // counts as a loss.
  if (bTimeUp) battle.restPvpTime = 0.1;
  watch();
  expect(battle.bWin).toBe(win);
  // The clock stands at exactly 0 only if it has run out, which tells this end from one by a fall.
  expect(battle.restPvpTime === 0).toBe(bTimeUp);
  expect(battle.camera.node).toMatchObject({ x: 0, y: 0 });
});

describe('the guards of the arena', () => {
  async function duelWith(game: Game, rank: number) {
    // Each duel uses up a challenge item, so one is added every time.
    mgrItems.addItemAmount(ITEM_ID.PVP_CHALLENGE_ITEM, 1);
    const battle = await enterBattle(game, () => mgrPVP.startStage(mgrPVP.randomOneRankItemByRankId(rank)));
    fight(game, battle);
    await game.until(() => game.panels.includes('PanelPvpSettlement'));
    // A result that stayed open would satisfy the wait of the next duel before that duel is over.
    ViewManager.closeAllPanels(true);
    return battle;
  }

  async function duelsWith(game: Game, ranks: readonly number[]) {
    const duels = [];
    // The duels share one game and its managers, so each has to be finished before the next
    // begins.
    for (const rank of ranks) duels.push(await duelWith(game, rank));
    return duels;
  }

  const shareWon = (duels: readonly GameController[]) => duels.filter(({ bWin }) => bWin).length / duels.length;
  const FOOT = range(RANK_LIST_LENGTH - 9, RANK_LIST_LENGTH);
  const TOP = range(1, 10);

  test('let a newcomer win, but not the first places', async () => {
    // The arena opens on stage 15, and some come there earlier than planned.
    const game = await startPlannedGame(15, 1, 12);
    // These are thirty duels, of which at least 23 must be won. Against the first ten places he
    // may win five at most.
    expect(shareWon(await duelsWith(game, [...FOOT, ...FOOT, ...FOOT]))).toBeGreaterThan(0.75);
    expect(shareWon(await duelsWith(game, TOP))).toBeLessThan(0.6);
  });

  test('are a match for a hero at the foot of their list, however far he has come, and show it', async () => {
    const shares = [];
    for (const stage of [30, 60, 100, 200, 300]) {
      const game = await startPlannedGame(stage, 1);
      const duels = await duelsWith(game, [...FOOT, ...FOOT, ...FOOT]);
      shares.push(shareWon(duels));
      const seconds = duels.map(({ _curTime_ }) => _curTime_).sort((a, b) => a - b);
      // Index 15 lies in the middle of the thirty sorted times, so about half of the duels have to
      // last longer than 8 seconds.
      expect(seconds[15]).toBeGreaterThan(8);
      // By a blow, and not by the clock.
      expect(seconds[29]).toBeLessThan(25);

      const own = mgrRole.calcFightPower(mgrRole.getBatchData());
      // The power shown for a rank is divided by the hero's own, so 1 means an even match on
      // screen.
      const shownBy = (rank: number) =>
        mgrRole.calcFightPower(mgrRole.getRankUserBatchData(mgrPVP.randomOneRankItemByRankId(rank))) / own;
      expect(shownBy(FOOT[4])).toBeGreaterThan(0.7);
      expect(shownBy(FOOT[4])).toBeLessThan(1.2);
      expect(shownBy(TOP[0])).toBeGreaterThan(1.2);
    }
    // Chance weighs too much in the duels of a single stage.
    const average = sumOf(shares, share => share) / shares.length;
    expect(average).toBeGreaterThan(0.55);
    expect(average).toBeLessThan(0.8);
    // A single stage gets wider bounds than the average of the five, but none may be hopeless or a
    // sure win.
    expect(Math.min(...shares)).toBeGreaterThan(0.3);
    expect(Math.max(...shares)).toBeLessThan(0.95);
  });
});
