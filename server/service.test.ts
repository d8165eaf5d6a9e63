import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import fc from 'fast-check';
import { afterAll, describe, expect, test } from 'vitest';
import arenaRows from '../content/tables/pvp_base_config_db';
import { openDatabase } from './database';
import { Board } from './ranks/Board';
import { ARENA } from './ranks/rules';
import { createService } from './service';

const folder = mkdtempSync(join(tmpdir(), 'vesqora-service-'));
afterAll(() => rmSync(folder, { recursive: true, force: true }));

const NOON = new Date(2027, 0, 15, 12).getTime();
const DAY = 86_400_000;
const SNAPSHOT = { level: 12, power: 3400, wingLevel: 1 };
const SETTINGS = { switches: {}, giftCodes: { WELCOME: { 2: 500 } }, debugWhiteList: [] };

async function startService(url = ':memory:') {
  const clock = { now: NOON };
  const service = createService(await openDatabase(url), SETTINGS, () => clock.now);
  const post = (path: string, body: string, cookie = '') =>
    service.request(path, { method: 'POST', body, headers: { 'content-type': 'application/json', cookie } });

  async function join(knownCookie?: string) {
    const response = await post('/session', '{}', knownCookie);
    const setCookie = response.headers.get('set-cookie') ?? '';
    const cookie = setCookie.split(';')[0];
    const { uid } = await response.json();
    const call = async (name: string, data: object) => (await post(`/c/${name}`, JSON.stringify(data), cookie)).json();
    const commit = (score: number, entry = {}, rankId = '1') =>
      call('reportUserInfoInRank', {
        rankId,
        userInfo: { uid, score: `${score}`, base64Name: '', batchUserData: SNAPSHOT, ...entry },
      });
    const move = (target: string, by: number) =>
      call('modifyScoreByArray', { info: { uids: [target], scores: [`${by}`], rankid: '1' } });
    const entry = async (isLast = false) =>
      (await call('getUserInfoByIdInRank', { rankId: '1', uid, isLast })).userInfo;
    return { uid, cookie, setCookie, call, commit, move, entry };
  }
  return { clock, post, join };
}

test('the service knows the same arena as the game', () => {
  const { rankBaseScore, winScore, loseScore } = Object.values(arenaRows)[0];
  expect(ARENA).toMatchObject({ baseScore: rankBaseScore, winScore, loseScore });
});

test("a cloud save is its own player's alone, and outlives the process", async () => {
  const url = `file:${join(folder, 'saves.db')}`;
  const first = await (await startService(url)).join();
  await first.call('setUserCloudStorage', { data: '{"MAIN":{}}' });
  expect(first.setCookie).toContain('HttpOnly');

  const restarted = await startService(url);
  const again = await restarted.join(first.cookie);
  const stranger = await restarted.join('vesqora=guessed');
  expect(again.uid).toBe(first.uid);
  expect((await again.call('getUserCloudStorage', {})).data).toBe('{"MAIN":{}}');
  expect((await stranger.call('getUserCloudStorage', {})).data).toBe('');
  expect((await restarted.post('/c/getUserCloudStorage', '{}')).status).toBe(401);
});

test('a gift code pays each player once', async () => {
  const service = await startService();
  const [one, other] = [await service.join(), await service.join()];
  expect((await one.call('useCdkey', { cdkStr: 'WELCOME' })).data).toEqual([{ goodsid: '2', count: 500 }]);
  expect((await one.call('useCdkey', { cdkStr: 'WELCOME' })).code).toBe(0);
  expect((await one.call('useCdkey', { cdkStr: 'constructor' })).code).toBe(0);
  expect((await other.call('useCdkey', { cdkStr: 'WELCOME' })).code).toBe(1);
});

test.each([
  ['no JSON', '{"data":', 400],
  ['a wrong shape', '{"data":7}', 400],
  ['too large a body', JSON.stringify({ data: 'x'.repeat(2 ** 20) }), 413],
])('%s is refused and changes nothing', async (_name, body, status) => {
  const service = await startService();
  const player = await service.join();
  await player.call('setUserCloudStorage', { data: 'kept' });
  expect((await service.post('/c/setUserCloudStorage', body, player.cookie)).status).toBe(status);
  expect((await player.call('getUserCloudStorage', {})).data).toBe('kept');
});

test('the stage board takes fractions of a second, and keeps the best score', async () => {
  const player = await (await startService()).join();
  await player.commit(129_904.48333333334, {}, '2');
  await player.commit(39_990, { base64Name: 'eA==' }, '2');
  const { userInfo } = await player.call('getUserInfoByIdInRank', { rankId: '2', uid: player.uid });
  expect(userInfo).toMatchObject({ score: '129904', base64Name: 'eA==' });
});

describe('the arena', () => {
  test("nobody forges a score or touches another's entry", async () => {
    const service = await startService();
    const [cheat, victim] = [await service.join(), await service.join()];
    await victim.commit(1010);
    const rewrite = { uid: victim.uid, score: '0', base64Name: 'eA==', batchUserData: SNAPSHOT };

    const refused = [
      await cheat.commit(5000),
      await cheat.commit(1010, { batchUserData: { ...SNAPSHOT, wingLevel: 91 } }),
      await cheat.commit(0, { uid: victim.uid }),
      await cheat.commit(1150, { uid: 'guard_51' }),
      await cheat.commit(9000, { uid: 'guard_1' }),
      await cheat.commit(1200, { uid: 'guard_1', base64Name: 'eA==' }),
      await cheat.move(victim.uid, -6),
      await cheat.call('updateRankUserData', { rankId: '1', data: { dataArray: [rewrite] } }),
    ];
    expect(refused.map(answer => answer.code)).toEqual(refused.map(() => 0));
    expect(await victim.entry()).toMatchObject({ score: '1010', base64Name: '', rank: '1' });
    expect((await cheat.commit(1200, { uid: 'guard_1' })).code).toBe(1);

    for (let duel = 0; duel < 30; duel++) await (await service.join()).move(victim.uid, -5);
    expect((await victim.entry()).score).toBe('985');
    for (let duel = 0; duel < 30; duel++) await victim.move(victim.uid, 10);
    expect((await victim.entry()).score).toBe('1105');
  });

  test('a new snapshot keeps the score, and midnight turns the period', async () => {
    const service = await startService();
    const player = await service.join();
    await player.commit(1010);
    const grown = { uid: player.uid, score: '0', base64Name: '', batchUserData: { ...SNAPSHOT, level: 13 } };
    await player.call('updateRankUserData', { rankId: '1', data: { dataArray: [grown] } });

    service.clock.now += DAY;
    expect(await player.entry()).toBeUndefined();
    await player.commit(995);
    expect(await player.entry(true)).toMatchObject({ score: '1010', batchUserData: { level: 13 } });
    const { info } = await player.call('getRankInfo', { rankId: '1', isLast: true });
    expect(info).toEqual({ periods: 20270115, userCount: 1 });
  });
});

test('ranks and lists agree with a plain sort after any commits and moves', async () => {
  const change = fc.record({ player: fc.nat(12), score: fc.nat(4), bonus: fc.nat(2), isMove: fc.boolean() });
  await fc.assert(
    fc.asyncProperty(fc.array(change, { maxLength: 40, size: 'max' }), fc.nat(12), async (changes, skipped) => {
      const database = await openDatabase(':memory:');
      const model = new Map<string, { score: number; time: number }>();
      for (const [time, { player, score, bonus, isMove }] of changes.entries()) {
        const board = new Board(database, '2', NOON + time);
        const [uid, value] = [`p${player}`, score * 10_000 + bonus];
        const known = model.get(uid);
        if (isMove) await board.moveScore(uid, value, 0);
        else await board.put(uid, value, '', {});
        if (isMove && known) model.set(uid, { score: known.score + value, time });
        if (!isMove && known?.score !== value) model.set(uid, { score: value, time });
      }

      const board = new Board(database, '2', NOON);
      const order = [...model].sort(([, a], [, b]) => b.score - a.score || a.time - b.time).map(([uid]) => uid);
      const listed = await board.entriesBetween(skipped + 1, skipped + 5);
      expect(listed.map(entry => entry.uid)).toEqual(order.slice(skipped, skipped + 5));
      expect(await board.size()).toBe(order.length);
      for (const [index, uid] of order.entries()) expect((await board.entryOf(uid))?.rank).toBe(`${index + 1}`);
    }),
    { numRuns: 40 },
  );
});
