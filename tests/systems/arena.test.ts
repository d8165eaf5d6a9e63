/*
 * Plays the arena ladder against a scripted host and checks what the managers keep, show and send.
 * openArena starts a game, fetches the lists and waits until loading has ended; a test then
 * changes the answers, plays a duel or moves the clock, and looks again. The helpers at the top
 * build raw entries, so that a test spells out just what is odd about its own. The later tests
 * lose, delay or contradict answers, to show that scores, rewards and opponents still come out
 * right.
 */
import { describe, expect, test, vi } from 'vitest';
import { db } from '@/config/db';
import { PVP_RANK_ID } from '@/contract/rankings';
import { MESSAGE } from '@/foundation/MESSAGE';
import { Base64 } from '@/foundation/record/Base64';
import type { Feature, Fields } from '@/host/Host';
import { guardAttributes, makeGuard } from '@/systems/arena/guards';
import { displayName, readRankEntry } from '@/systems/arena/rankEntries';
import { RANK_TIMEOUT } from '@/systems/arena/rankService';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import { mgrGame } from '@/systems/mgrGame';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrRank } from '@/systems/mgrRank';
import { mgrRole } from '@/systems/mgrRole';
import { amountOf, DAY, HOUR, listenTo, present, startManagers } from './startManagers';

/**
 * Builds an entry in the host's raw form. The score is of unknown type, so that a test can send
 * numbers, text or nothing, and the snapshot replaces level and power where it names them.
 */
const player = (rank: number, score: unknown, snapshot: object = {}) => ({
  uid: `player${rank}`,
  base64Name: Base64.encode(`少侠${rank}`),
  rank: `${rank}`,
  score,
  batchUserData: { level: 5, power: 1, ...snapshot },
});

const accepting =
  (fields: Fields = {}) =>
  () => ({ code: 1, ...fields });
/**
 * Keys the entries by rank. Integer-like keys are enumerated in ascending order, so the order of
 * the argument is lost, and of two entries with the same rank just the later one would stay.
 */
const listing = (entries: ReturnType<typeof player>[]) => ({
  '/c/getUserInfoListByRankId': accepting({
    userInfoList: Object.fromEntries(entries.map(entry => [entry.rank, entry])),
  }),
});

/** The game after the arena's lists were asked for. The host refuses every command that is not given. */
function openArena(commands: Feature['commands'], now?: Date) {
  const game = startManagers({
    now,
    host: { commands: { '/c/getChannelUserId': accepting({ userId: 'me' }), ...commands } },
  });
  const onLoaded = vi.fn();
  mgrRank.requestCompletedRankInfos(PVP_RANK_ID, onLoaded);
  // Goes one second beyond the timeout, so that a request which is still unanswered has been given
  // up too, and loading is over before the test goes on.
  game.world.advance(RANK_TIMEOUT + 1);
  expect(onLoaded).toHaveBeenCalledOnce();
  return game;
}

describe('snapshots from outside', () => {
  const unit = (itemId: string, param: object) => ({ itemId, amount: 1, param: { uuid: 1, level: 1, ...param } });

  // Each row spoils one field and names the one that the log must blame. The id constructor is
  // there because plain objects inherit a property of that name, so a careless table lookup would
  // find something.
  test.each<[string, object]>([
    ['level', { level: 3001 }],
    ['level', { level: '5' }],
    ['power', { power: null }],
    ['roleData', { roleData: { attributes: { ATTACK: 1e300 } } }],
    ['roleData', { roleData: { attributes: { DETECTION_GROUP: 1 } } }],
    ['wearedEquipments', { wearedEquipments: { WEAPON: unit('equip_WEAPON_1_1', { level: 3011 }) } }],
    ['wearedEquipments', { wearedEquipments: { WEAPON: { itemId: 'equip_WEAPON_1_1' } } }],
    ['equipmentSlotLevels', { equipmentSlotLevels: { WEAPON: -1 } }],
    ['wearedTreasures', { wearedTreasures: { 1: unit('constructor', {}) } }],
    ['wearedRelics', { wearedRelics: { 1: unit('relic_TOP_1', { attrNum: 1, charactId: 'gone' }) } }],
    ['haveFashionIds', { haveFashionIds: ['fashion-pot', 'fashion-pot'] }],
    ['wingLevel', { wingLevel: 91 }],
    ['petData', { petData: unit('pet_1', { starlv: 99, skillIds: [] }) }],
  ])('are illegal by %s: %j', (field, snapshot) => {
    const game = startManagers();
    expect(mgrPVP.checkRankingInfoLegality(present(readRankEntry(player(1, 0, snapshot))))).toBe(false);
    expect(game.errors().at(-1)).toContain(`数据非法: ${field}`);
  });

  // Names are cut to seven UTF-16 units without splitting a character: six characters and an emoji
  // of two units make eight, so the emoji goes whole. Line breaks are dropped. Where no name can
  // be read, 玩家 and the first eight characters of the uid stand in, so 1234567890 gives
  // 玩家12345678.
  test.each([
    [btoa('ABCDEFGHIJ'), 'a', 'ABCDEFG'],
    [Base64.encode('一二三四五六😀'), 'a', '一二三四五六'],
    [Buffer.from('😀好').toString('base64'), 'a', '😀好'],
    [btoa('A\n\n\nB'), 'a', 'AB'],
    ['////', '1234567890', '玩家12345678'],
    ['', 'guard_3', '竞技场守卫'],
    ['', null, '竞技场守卫'],
  ])('the name %s of %s shows as %s', (base64Name, uid, name) => {
    expect(displayName({ base64Name, uid })).toBe(name);
  });
});

describe('the ladder', () => {
  test('is stored by rank with plain scores, and filled up with guards', () => {
    const game = openArena(listing([player(10, '0012'), player(2, undefined), player(1, '1500.50')]));
    expect(mgrRank.getRankInfos(PVP_RANK_ID).map(item => item.score)).toEqual(['1500.5', '0', '12']);
    mgrGame.nickName = '我';
    mgrPVP.tryUploadAi();
    const guards = game.sent('/c/reportUserInfoInRank');
    expect(guards).toHaveLength(50);
    expect(guards[0].userInfo).toMatchObject({ uid: 'guard_1', base64Name: '', score: '1200' });
    // The first result is thrown away: asking twice must not fill the ladder up twice, so the
    // second one still has 50 places.
    mgrPVP.getRankList();
    const ladder = mgrPVP.getRankList();
    expect([ladder.length, ladder[0].uid, ladder[1].rank, ladder[1].score]).toEqual([50, 'player1', '2', '1198']);
  });

  test('loses its illegal entries even when the host refuses or ignores their penalty', () => {
    // Taken from the end by pop, so the first penalty gets no answer at all and the second is
    // refused with code 0.
    const answers = [{ code: 0 }, undefined];
    const entries = [player(1, 9, { level: 3001 }), player(2, 8), player(3, 7, { wingId: 'gone' })];
    const game = openArena({ ...listing(entries), '/c/reportUserInfoInRank': () => answers.pop() });
    const onSwept = vi.fn();
    mgrPVP.handleIllegalRankInfo(PVP_RANK_ID, onSwept);
    game.world.advance(RANK_TIMEOUT + 1);
    expect(onSwept.mock.calls).toEqual([[2]]);
    expect(mgrRank.getRankInfos(PVP_RANK_ID).map(item => item.uid)).toEqual(['player2']);
    // The first penalty concerns the third entry, so penalties go out from the end of the list.
    // The name is sent along unchanged, and the score becomes 0.
    expect(game.sent('/c/reportUserInfoInRank')[0].userInfo).toMatchObject({
      base64Name: entries[2].base64Name,
      score: '0',
    });
  });

  test('loses an unreadable entry alone, whatever is wrong with it, and nobody is punished for it', () => {
    const deep = JSON.parse(`${'['.repeat(3000)}${']'.repeat(3000)}`);
    const userInfoList = [
      player(1, 9, { roleData: { x: deep } }),
      player(2, 8, { wearedRelics: deep }),
      deep,
      null,
      { ...player(5, deep), base64Name: {}, batchUserData: JSON.stringify({ level: 5, power: 1 }) },
      player(6, 4),
      { ...player(7, 3), batchUserData: null },
      player(8, 2, { level: '5' }),
      player(9, 1, { clothingIds: 5 }),
    ];
    const game = openArena({ '/c/getUserInfoListByRankId': accepting({ userInfoList }) });
    const onSwept = vi.fn();
    mgrPVP.handleIllegalRankInfo(PVP_RANK_ID, onSwept);
    game.world.advance(1);
    expect(mgrRank.getRankInfos(PVP_RANK_ID).map(item => item.uid)).toEqual(['player1', 'player6']);
    // Unreadable entries do not count as swept, hence the 0, and no penalty is sent for them.
    expect([onSwept.mock.calls, game.sent('/c/reportUserInfoInRank')]).toEqual([[[0]], []]);
  });

  test('has the same guards whatever snapshots a host keeps for them', () => {
    const giant = { level: 3000, wingId: 'wings-leaf', roleData: { attributes: { FINAL_ATTACK_RATIO: 1e30 } } };
    const guards = [giant, { wingId: 'gone' }].map((snapshot, index) => ({
      ...player(index + 1, 1200 - index, snapshot),
      uid: `guard_${index + 1}`,
    }));
    openArena(listing(guards));
    // Pairs the kept snapshot with the hero worked out of it. The uid and the score are left out
    // of the comparison.
    const heroOf = (item: RankUserItem) => [item.batchUserData, mgrRole.getRankUserBatchData(item)];
    const homemade = [1, 2].map(rank => mgrPVP.randomOneRankItemByRankId(rank));
    expect(mgrRank.getRankInfos(PVP_RANK_ID).map(heroOf)).toEqual(homemade.map(heroOf));
  });

  test('is swept again when a duel has brought a new list', () => {
    const game = openArena({
      ...listing([player(1, 9, { wingId: 'gone' }), player(2, 8)]),
      '/c/getUserInfoByIdInRank': accepting({ userInfo: player(2, 900) }),
      '/c/modifyScoreByArray': accepting(),
    });
    const refreshes = listenTo(MESSAGE.MSG_CHANGE_MY_RANK_SCORE);
    mgrPVP.addRankingScore(10, 'me');
    game.world.advance(RANK_TIMEOUT + 1);
    expect([mgrRank.getRankInfos(PVP_RANK_ID).map(item => item.uid), refreshes.length]).toEqual([['player2'], 1]);
  });

  test('offers a guard in place of a bad opponent', () => {
    const game = openArena(listing([player(1, 9), player(2, 8, { wingLevel: 91 }), player(3, 7)]));
    const onFound = vi.fn<(opponents: RankUserItem[]) => void>();
    mgrPVP.findOpponents(false, onFound);
    // The second call comes before the first has been answered and brings no callback of its own,
    // so onFound is expected once. The null uid belongs to the guard who replaces player2.
    mgrPVP.findOpponents(false, onFound);
    game.world.advance(1);
    expect(onFound.mock.calls.map(([opponents]) => opponents.map(item => item.uid))).toEqual([['player1', null]]);
  });

  test('never offers the player himself, wherever he stands by now', () => {
    // The two answers disagree: the list has the player at rank 2, his own entry at rank 3. His
    // place in the list must not be offered as an opponent, so a guard stands there.
    const game = openArena({
      ...listing([player(1, 9), { ...player(2, 8), uid: 'me' }, player(3, 7)]),
      '/c/getUserInfoByIdInRank': accepting({ userInfo: { ...player(3, 7), uid: 'me' } }),
    });
    const onFound = vi.fn<(opponents: RankUserItem[]) => void>();
    mgrPVP.findOpponents(true, onFound);
    game.world.advance(1);
    expect(onFound.mock.calls.map(([opponents]) => opponents.map(item => item.uid))).toEqual([['player1', null]]);
  });

  test('has guards who keep up with the way that the player has come, and not with what he wears', () => {
    const guardOn = (curStageId: number, attributes = {}) => {
      startManagers({ record: { mgrGameStage: { curStageId }, mgrRole: { roleData: { attributes } } } });
      return mgrRole.getRankUserBatchData(mgrPVP.randomOneRankItemByRankId(1)).baseData;
    };
    const equipped = guardOn(30, { ATTACK: 1e6 });
    expect(equipped).toEqual(guardOn(30));
    const row = present(db.get_from_pvp_AI_db(1200));
    // Stage 30 is measured by the small monster of row 31, one ahead. A guard's attribute is that
    // monster's value times the factor in the row for 1200 points, and a value which the monster
    // lacks counts as 1.
    const measure = new Map(db.get_monster_db()[31].small.attributes);
    expect(row.attributeNames.map(name => equipped[name])).toEqual(
      row.attributeNames.map((name, index) => (measure.get(name) ?? 1) * row.attributeValues[index]),
    );
    // Stage n is measured by row n + 1, which the last stage does not have. Its guard must still
    // be stronger than the one two stages earlier, who is measured by the last row but one.
    const lastStage = Object.keys(db.get_monster_db()).length;
    expect(guardOn(lastStage).ATTACK).toBeGreaterThan(Number(guardOn(lastStage - 2).ATTACK));
  });

  test('has no guard who is weaker after a won duel, or stronger after a lost one', () => {
    startManagers();
    const scores = [790, 800, 805, 999, 1200, 1225, 5000];
    const attacks = scores.map(score => guardAttributes({ ...makeGuard(1, 0), score: `${score}` }).ATTACK);
    expect(attacks).toEqual(attacks.toSorted((a, b) => a - b));
  });
});

test('after a duel the own standing is asked for once, when both scores have moved', async () => {
  const answers: (() => void)[] = [];
  const game = openArena({
    '/c/getUserInfoByIdInRank': ({ uid }) => ({ code: 1, userInfo: { ...player(60, 900), uid } }),
    '/c/modifyScoreByArray': () => new Promise(resolve => answers.push(() => resolve({ code: 1 }))),
  });
  const questions = () => game.sent('/c/getUserInfoByIdInRank').filter(({ uid }) => uid === 'me').length;
  const before = questions();
  mgrPVP.endGamePVP(true, present(readRankEntry(player(7, 900))));
  const asked: number[] = [];
  for (let answered = 0; answered < 2; answered++) {
    game.world.advance(0.5);
    answers.shift()?.();
    await game.world.settle();
    game.world.advance(0.5);
    asked.push(questions() - before);
  }
  // No question after the first answer and one after the second: asking earlier could bring back a
  // standing in which one of the changes is still missing.
  expect(asked).toEqual([0, 1]);
});

test('a lost duel stops at the floor, raises the opponent and pays the consolation', () => {
  const game = openArena({
    '/c/getUserInfoByIdInRank': ({ uid }) => ({ code: 1, userInfo: { ...player(60, uid === 'me' ? 802 : 900), uid } }),
    '/c/modifyScoreByArray': accepting(),
  });
  const refreshes = listenTo(MESSAGE.MSG_CHANGE_MY_RANK_SCORE);
  mgrPVP.endGamePVP(false, present(readRankEntry(player(7, 900))));
  game.world.advance(1);
  // Changes are sent as differences in text. From 802 the player can lose just 2 before he reaches
  // 800, while the opponent gains the full 25.
  expect(game.sent('/c/modifyScoreByArray').map(change => change.info)).toMatchObject([
    { uids: ['me'], scores: ['-2'] },
    { uids: ['player7'], scores: ['25'] },
  ]);
  expect([amountOf('31'), refreshes.length, game.sent('/c/updateRankUserData').length]).toEqual([8, 1, 1]);
});

test('a won duel counts for a player of whose entry the game never heard', () => {
  let isHeard = false;
  const game = openArena({
    '/c/getUserInfoByIdInRank': ({ uid }) => ({ code: Number(isHeard), userInfo: { ...player(60, 1100), uid } }),
    '/c/reportUserInfoInRank': () => ({ code: 0 }),
    '/c/modifyScoreByArray': accepting(),
  });
  isHeard = true;
  mgrPVP.endGamePVP(true, mgrPVP.randomOneRankItemByRankId(7));
  game.world.advance(1);
  // A first report would be refused with code 0, so the win has to reach the host as a change of
  // 25. The opponent is a homemade guard, and no change is sent for him.
  expect(game.sent('/c/modifyScoreByArray').map(({ info }) => info)).toMatchObject([{ uids: ['me'], scores: ['25'] }]);
});

test('a lost answer takes nobody off the ladder before the day ends', () => {
  let code = 1;
  const game = openArena({ '/c/getUserInfoByIdInRank': () => ({ code, userInfo: player(2, 900) }) });
  code = 0;
  const scoreAfter = (seconds: number) => {
    game.skip(seconds);
    mgrRank.requestCompletedRankInfos(PVP_RANK_ID);
    game.world.advance(1);
    return mgrRank.getCurSelfInfo(PVP_RANK_ID)?.score;
  };
  // The skips add up, as the elements are evaluated in turn: the first look is an hour on, the
  // second a day and an hour. The known entry outlives a refusal on the same day.
  expect([scoreAfter(HOUR), scoreAfter(DAY)]).toEqual(['900', undefined]);
});

test('a second duel counts even before the game has heard of the entry that the first one brought', () => {
  let isSlow = true;
  let score = 0;
  const game = openArena({
    '/c/getUserInfoByIdInRank': ({ uid }) =>
      isSlow ? undefined : { code: 1, userInfo: { ...player(60, score), uid } },
    '/c/reportUserInfoInRank': () => {
      // The code is worked out before the score is set, because the first report is accepted and a
      // later one, which finds an entry, is refused.
      const code = score === 0 ? 1 : 0;
      score ||= 1025;
      return { code };
    },
    '/c/modifyScoreByArray': accepting(),
  });
  mgrPVP.endGamePVP(true, mgrPVP.randomOneRankItemByRankId(7));
  game.world.advance(1);
  isSlow = false;
  mgrPVP.endGamePVP(true, mgrPVP.randomOneRankItemByRankId(7));
  game.world.advance(1);
  expect(game.sent('/c/modifyScoreByArray').map(({ info }) => info)).toMatchObject([{ uids: ['me'], scores: ['25'] }]);
});

describe('a duel counts once, wherever the line breaks', () => {
  /** A request is lost on its way there, or its answer on the way back. */
  type Fate = 'there' | 'back' | 'heard';

  function openLadder(score: number, ...fates: Fate[]) {
    const ladder = { score, fates };
    const carry = (carryOut: (data: Fields) => Fields) => (data: Fields) => {
      // The wrapped commands draw from one list in the order in which they arrive. Once it is
      // empty, fate is undefined and the request goes through as if it were heard.
      const fate = ladder.fates.shift();
      // With there the ladder stays as it was, with back it has changed, and the game gets code 0
      // either way. It has to ask for its standing to tell them apart.
      const answer = fate === 'there' ? {} : carryOut(data);
      return fate === 'back' ? { code: 0 } : { code: 0, ...answer };
    };
    const game = openArena({
      '/c/getRankInfo': accepting({ info: { periods: 7 } }),
      '/c/getUserInfoByIdInRank': carry(({ uid }) =>
        ladder.score ? { code: 1, userInfo: { ...player(50, ladder.score), uid } } : {},
      ),
      '/c/reportUserInfoInRank': carry(() => {
        if (ladder.score) return {};
        ladder.score = 1025;
        return { code: 1 };
      }),
      '/c/modifyScoreByArray': carry(() => {
        // Adds 25 whenever it is carried out, so a change that is blindly repeated after a lost
        // answer would count double.
        ladder.score += 25;
        return { code: 1 };
      }),
    });
    const win = (...fates: Fate[]) => {
      ladder.fates = fates;
      mgrPVP.endGamePVP(true, mgrPVP.randomOneRankItemByRankId(7));
      game.world.advance(30);
      return [ladder.score, Number(mgrRank.getCurSelfInfo(PVP_RANK_ID)?.score)];
    };
    return { win };
  }

  // Points before, points after one win, and the fates. With back the 25 points are there although
  // the answer is lost, so 1100 must end at 1125 and not at 1150. Nine lost requests in a row
  // leave the win uncounted, but both sides still agree on 1100.
  test.each<[number, number, Fate[]]>([
    [1100, 1125, ['there']],
    [1100, 1125, ['back']],
    [1100, 1125, ['there', 'there', 'heard', 'there']],
    [1100, 1125, ['back', 'back', 'heard', 'back']],
    [1100, 1100, Array(9).fill('there')],
    [0, 1025, ['there', 'there']],
    [0, 1025, ['back', 'back']],
  ])('from %d to %d points: %j', (before, after, fates) => {
    expect(openLadder(before).win(...fates)).toEqual([after, after]);
  });

  test('but for the first after an unheard entry, which may be its own', () => {
    // The game has not heard of the 1025 points that are there already. They equal what a first
    // win brings, so it takes the entry for its own and adds nothing. The next win counts again
    // and gives 1050.
    const { win } = openLadder(1025, 'there', 'there');
    expect(win('heard', 'heard', 'there')).toEqual([1025, 1025]);
    expect(win('heard', 'there')).toEqual([1050, 1050]);
  });

  test('also the second, where nothing has been heard of the entry that the first one brought', () => {
    const { win } = openLadder(0);
    expect(win('heard', 'there')).toEqual([1025, 1025]);
    expect(win('there')).toEqual([1050, 1050]);
  });
});

// The host answers with code 1, so success alone does not prove an entry. The blank rank and score
// have to be recognised, or the win would be sent as a change to nothing.
test.each([null, 0, '0', ''])(
  'a blank entry with %j for rank and score is none, and a duel brings the first',
  blank => {
    const game = openArena({
      '/c/getUserInfoByIdInRank': ({ uid }) => ({ code: 1, userInfo: { ...player(0, blank), rank: blank, uid } }),
      '/c/reportUserInfoInRank': accepting(),
    });
    mgrPVP.endGamePVP(true, mgrPVP.randomOneRankItemByRankId(7));
    game.world.advance(1);
    expect(game.sent('/c/reportUserInfoInRank')).toMatchObject([{ userInfo: { uid: 'me', score: '1025' } }]);
  },
);

test("the last period's reward waits for that period's id, and is paid once", () => {
  let userInfo: object | undefined;
  let info: Fields | undefined = { periods: 6 };
  const game = openArena({
    '/c/getUserInfoByIdInRank': () => ({ code: userInfo ? 1 : 0, userInfo }),
    '/c/getRankInfo': () => info && { code: 1, info },
  });
  const claim = () => {
    mgrRank.requestCompletedRankInfos(PVP_RANK_ID);
    game.world.advance(1);
    return mgrRank.tryObtainReward(PVP_RANK_ID);
  };
  expect(claim()).toBe(false);
  // Now there is an entry, but the question for the period gets no answer, and the 6 heard before
  // must not take its place.
  [userInfo, info] = [player(2, 900), undefined];
  expect(claim()).toBe(false);
  info = { periods: 7, userCount: 2 };
  expect(claim()).toBe(true);
  game.restart();
  expect([claim(), amountOf('31')]).toEqual([false, 240]);
});

test('a phone that has slept over midnight hears of the prize at once', () => {
  const game = openArena({
    '/c/getUserInfoByIdInRank': accepting({ userInfo: player(2, 900) }),
    '/c/getRankInfo': accepting({ info: { periods: 7 } }),
  });
  game.world.clock.setDate(game.world.clock.now() + DAY * 1000);
  mgrRank.requestCompletedRankInfos(PVP_RANK_ID);
  game.world.advance(1);
  expect([mgrRank.tryObtainReward(PVP_RANK_ID), mgrRank.isOutdated(PVP_RANK_ID)]).toEqual([true, false]);
});

test('a ladder that was fetched across midnight pays once it has been fetched anew', () => {
  // Five seconds before midnight, in January as months count from 0, so that waiting for the
  // timeout crosses into the next day.
  const beforeMidnight = new Date(2027, 0, 15, 23, 59, 55);
  const standing = {
    '/c/getUserInfoByIdInRank': accepting({ userInfo: player(2, 900) }),
    '/c/getRankInfo': accepting({ info: { periods: 7 } }),
  };
  // The list never comes, and is given up after midnight.
  const game = openArena({ ...standing, '/c/getUserInfoListByRankId': () => undefined }, beforeMidnight);
  // What was heard began on the day before, so it is outdated and pays nothing yet. The second
  // fetch runs wholly on the new day, and pays although the list is missing again.
  expect([mgrRank.tryObtainReward(PVP_RANK_ID), mgrRank.isOutdated(PVP_RANK_ID)]).toEqual([false, true]);
  mgrRank.requestCompletedRankInfos(PVP_RANK_ID);
  game.world.advance(RANK_TIMEOUT + 1);
  expect([mgrRank.tryObtainReward(PVP_RANK_ID), mgrRank.isOutdated(PVP_RANK_ID)]).toEqual([true, false]);
});
