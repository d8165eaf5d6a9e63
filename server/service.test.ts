/*
 * Runs the service inside the test process, without a port, against a real database.
 * `startService` joins a database, the settings and a clock that stands still until a test moves
 * it; its `join` then signs in a player and returns helpers that send commands with his cookie.
 * Tests judge by the answers, and read or damage rows directly where answers can't show enough.
 * Starting twice on one address plays a restart. With TEST_SERVER set, a new database means
 * dropping the tables of the one shared server, so tests must not overlap.
 */
import { EventEmitter } from 'node:events';
import { mkdtempSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { createClient, type InArgs } from '@libsql/client';
import fc from 'fast-check';
import { afterAll, describe, expect, test, vi } from 'vitest';
import { inOrder } from '@/contract/inOrder';
import { guardSnapshot } from '@/contract/snapshot';
import type { Tables } from '@/contract/tables';
import { answerOf } from '@/host/service';
import { TABLES } from '../content/tables/database';
import { deleteDatabases } from '../tools/headless/deleteDatabases';
import { dropTables } from '../tools/headless/LibsqlServer';
import { type Database, openDatabase } from './database';
import { Board } from './ranks/Board';
import type { Setup } from './Setup';
import { createService } from './service';
import { tidyUp } from './upkeep';

const folder = mkdtempSync(join(tmpdir(), 'vesqora-service-'));
afterAll(() => deleteDatabases(folder));

/**
 * Local time, and months count from 0, so this is 15 January 2027 and its period is 20270115. From
 * noon a test can move the clock by minutes without turning the period.
 */
const NOON = new Date(2027, 0, 15, 12).getTime();
const DAY = 86_400_000;
const SNAPSHOT = { level: 12, power: 3400, wingLevel: 1 };
/**
 * The code gives 500 of item 2.
 */
const SETTINGS = { switches: {}, giftCodes: { WELCOME: { 2: 500 } }, debugWhiteList: [], proxies: [] };
/**
 * The address of each request that names no other. Limits that go by address therefore add up over
 * all players of a test, unless it spreads them out.
 */
const SCHOOL = '203.0.113.7';

const saveOf = (note: string) => JSON.stringify({ MAIN: { note }, __version__: 1 });
const SAVE = saveOf('kept');

/** Where `serviceOnServer.test.ts` runs these tests, all of them share its server. */
const SERVER = process.env.TEST_SERVER;
/**
 * For tests that look at the database file itself, or depend on how it is locked or how its
 * questions take turns.
 */
const onFile = test.skipIf(SERVER);

async function newDatabase(fileName?: string): Promise<string> {
  if (!SERVER) return fileName ? `file:${join(folder, fileName)}` : ':memory:';
  // This also empties a database that the same test opened before. Such a test must open the
  // address again, as `startService` does, to get the tables back.
  await dropTables(SERVER);
  return SERVER;
}

async function startService(url?: string, changes: Partial<Setup> = {}) {
  const clock = { now: NOON };
  const database = await openDatabase(url ?? (await newDatabase()), NOON);
  // `changes` come last and so replace any default, even the database that was just opened. `now`
  // reads the clock at each call, so moving `clock.now` takes effect without a restart.
  const setup: Setup = { database, settings: SETTINGS, tables: name => TABLES[name], now: () => clock.now, ...changes };
  const service = createService(setup);
  const post = (
    path: string,
    body: string | Buffer<ArrayBuffer>,
    cookie = '',
    remoteAddress = SCHOOL,
    headers = {},
  ) => {
    // The type of the body decides: text goes as it is, and a buffer is taken to be gzip already.
    const encoding = typeof body === 'string' ? 'identity' : 'gzip';
    // A request built in memory gets no length header by itself. It counts bytes, not characters,
    // which differ for a text such as '云'.
    const length = `${Buffer.byteLength(body)}`;
    const common = {
      'content-type': 'application/json',
      'content-encoding': encoding,
      'content-length': length,
      cookie,
    };
    // The last argument is where Hono's Node adapter hands over the incoming message. Here it is a
    // bare emitter that carries the caller's address and counts as fully received.
    return service.request(
      path,
      { method: 'POST', body, headers: { ...common, ...headers } },
      { incoming: Object.assign(new EventEmitter(), { socket: { remoteAddress }, complete: true }) },
    );
  };

  async function join(knownCookie?: string, address?: string, headers = {}) {
    const response = await post('/session', '{}', knownCookie, address, headers);
    const setCookie = response.headers.get('set-cookie') ?? '';
    // Keeps `name=value` and drops the attributes, as a browser does when it sends a cookie back.
    // A returning player is given his cookie anew, so the helpers work for him too.
    const cookie = setCookie.split(';')[0];
    const { uid } = await response.json();
    const call = async (name: string, data: object) => {
      const answer = await post(`/c/${name}`, JSON.stringify(data), cookie, address, headers);
      // A refusal has no packed answer to open, so its plain JSON is returned. Tests then find no
      // `code` of 1 in it instead of catching an error.
      return answer.ok ? answerOf(answer) : answer.json();
    };
    // `entry` is spread last, so a test can put another uid, name or snapshot in place of the
    // player's own. Board 1 is the arena, board 2 the stages.
    const commit = (score: number, entry = {}, rankId = '1') =>
      call('reportUserInfoInRank', {
        rankId,
        userInfo: { uid, score: `${score}`, base64Name: '', batchUserData: SNAPSHOT, ...entry },
      });
    // Sends a score of 0 along, which must not replace the stored one.
    const renew = (batchUserData: unknown) =>
      call('updateRankUserData', {
        rankId: '1',
        data: { dataArray: [{ uid, score: '0', base64Name: '', batchUserData }] },
      });
    // This command spells its field `rankid`, unlike the others.
    const move = (target: string, by: number) =>
      call('modifyScoreByArray', { info: { uids: [target], scores: [`${by}`], rankid: '1' } });
    // `isLast` asks for the period before the running one. Without an entry the result is
    // undefined.
    const entry = async (isLast = false) =>
      (await call('getUserInfoByIdInRank', { rankId: '1', uid, isLast })).userInfo;
    const save = (data: string) => call('setUserCloudStorage', { data });
    return { uid, cookie, setCookie, call, commit, renew, move, entry, save };
  }
  // The board is given the time as a number, so a new one is made for each use; one kept from
  // earlier would stay in its old period.
  const arena = () => new Board(database, '1', clock.now);
  return { clock, database, post, join, arena, tidyUp: () => tidyUp(setup) };
}

test("a cloud save is its own player's alone, and outlives the process", async () => {
  const url = await newDatabase('saves.db');
  const first = await (await startService(url)).join();
  await first.save(SAVE);
  expect(first.setCookie).toContain('HttpOnly');

  const restarted = await startService(url);
  const again = await restarted.join(first.cookie);
  // A made-up cookie opens a new player's session and leads to nobody's save, while a request
  // without any cookie is refused with 401.
  const stranger = await restarted.join('vesqora=guessed');
  expect(again.uid).toBe(first.uid);
  expect((await again.call('getUserCloudStorage', {})).data).toBe(SAVE);
  expect((await stranger.call('getUserCloudStorage', {})).data).toBe('');
  expect((await restarted.post('/c/getUserCloudStorage', '{}')).status).toBe(401);
});

test("a player's requests take effect in their order, though the database server finishes a later one first", async () => {
  const memory = await openDatabase(await newDatabase(), NOON);
  let goOn = () => {};
  const pause = new Promise<void>(resolve => {
    goOn = resolve;
  });
  const database: Database = {
    ...memory,
    async execute(sql, args) {
      // Holds back each statement that carries the older save, until `goOn` is called. A service
      // that merely sent both saves off in order would then store the newer one first and the
      // older one over it.
      if (JSON.stringify(args)?.includes('older')) await pause;
      return memory.execute(sql, args);
    },
  };
  // Opens the tables anew, which on a shared server were dropped by the second `newDatabase`. The
  // service itself works through the wrapper above.
  const service = await startService(await newDatabase(), { database });
  const player = await service.join();
  const older = player.save(saveOf('older'));
  const newer = player.save(SAVE);
  const read = player.call('getUserCloudStorage', {});
  // His next page begins meanwhile.
  expect((await service.join(player.cookie)).uid).toBe(player.uid);
  // The older save is still held back here. If signing in or this question had to wait for it, the
  // test would hang, since `goOn` comes later.
  expect((await player.call('checkTimeChange', {})).code).toBe(1);
  goOn();
  expect([(await older).code, (await newer).code, (await read).data]).toEqual([1, 1, SAVE]);
  expect((await player.call('getUserCloudStorage', {})).data).toBe(SAVE);
});

test('a damaged byte costs its own row, and no other', async () => {
  const service = await startService();
  const [owner, other] = [await service.join(), await service.join()];
  for (const player of [owner, other]) await player.save(SAVE);
  await owner.commit(1010);
  await other.commit(1005);
  // Puts two bytes before the stored text, of which 0xff occurs in no valid UTF-8. The casts work
  // on raw bytes and then label the result as text again, so the column holds text that can't be
  // decoded properly.
  const damage = (column: string) => `${column} = CAST(x'7bff' || CAST(${column} AS BLOB) AS TEXT)`;
  await service.database.execute(`UPDATE players SET ${damage('cloudSave')} WHERE uid = ?`, [owner.uid]);
  await service.database.execute(`UPDATE entries SET ${damage('snapshot')} WHERE uid = ?`, [owner.uid]);

  expect((await owner.call('getUserCloudStorage', {})).data).toContain(SAVE);
  expect((await other.call('getUserCloudStorage', {})).data).toBe(SAVE);
  await service.post('/c/setUserCloudStorage', gzipSync(upload(SAVE)), owner.cookie);
  // 1f 8b are the bytes that each gzip file begins with. The row therefore looks packed, yet can't
  // be unpacked.
  await service.database.execute("UPDATE players SET cloudSave = CAST(x'1f8b' || 'damaged' AS BLOB) WHERE uid = ?", [
    owner.uid,
  ]);
  // It is no failure, after which the game would refuse to upload another.
  expect(await owner.call('getUserCloudStorage', {})).toMatchObject({
    code: 1,
    data: expect.not.stringContaining('{'),
  });
  const { userInfoList } = await other.call('getUserInfoListByRankId', { rankId: '1', rangeIds: ['1', '2'] });
  // The entry with the damaged snapshot keeps its place in the list and comes without a snapshot,
  // and the next one comes whole.
  expect(userInfoList).toMatchObject({ 1: { batchUserData: null }, 2: { batchUserData: { level: 12 } } });
  await service.tidyUp();
  // Upkeep removed the damaged entry, so the other player moved up from rank 2 to 1.
  expect([await owner.entry(), (await other.entry()).rank]).toEqual([undefined, '1']);
});

test.each<[string, (packed: Buffer<ArrayBuffer>) => Buffer<ArrayBuffer>]>([
  ['breaks off', packed => packed.subarray(0, -1)],
  ['is lost', () => Buffer.alloc(0)],
  ['changes', packed => Buffer.from(packed).fill(0, 30, 31)],
  ['is packed once more in silence', packed => gzipSync(packed)],
])('a save that %s on its way back is a failure, and no damaged copy that may be replaced', async (_, change) => {
  const service = await startService();
  const player = await service.join();
  await player.save(SAVE);
  const answer = await service.post('/c/getUserCloudStorage', '{}', player.cookie);
  // Takes status and headers from the real answer and changes the body alone, so whatever the
  // headers say about the save no longer fits what arrived.
  const arrived = new Response(change(Buffer.from(await answer.arrayBuffer())), answer);
  await expect(answerOf(arrived)).rejects.toThrow();
  // Behind a proxy that packs all answers, WebKit leaves this type packed.
  expect(answer.headers.get('content-type')).not.toBe('application/gzip');
});

// A server ends such a transaction after 5 s.
onFile("while an operator's transaction is open, reads are answered and writes are told to come again", async () => {
  const url = `file:${join(folder, 'locked.db')}`;
  const service = await startService(url);
  const player = await service.join();
  await player.save(SAVE);
  const operator = createClient({ url });
  // A second client holds the write lock until its commit, as someone working on the live file
  // would.
  const change = await operator.transaction('write');
  const newSave = saveOf('newer');
  const upload = () => service.post('/c/setUserCloudStorage', JSON.stringify({ data: newSave }), player.cookie);
  expect([(await upload()).status, (await upload()).status]).toEqual([503, 503]);
  // A game that sends a large save again and again uses up nobody's share of the disk.
  const large = saveOf('x'.repeat(399_000));
  // If refused saves counted, 110 of them at 399 kB would use up nearly 44 MB of what one address
  // may store in a day, and the large save after the commit might be refused.
  for (let tries = 0; tries < 110; tries++) await player.save(large);
  expect((await service.join(player.cookie)).uid).toBe(player.uid);
  expect((await player.call('getUserCloudStorage', {})).data).toBe(SAVE);
  await change.commit();

  // Tries until the service gets through, as the lock need not be free for it at once.
  await expect.poll(async () => (await player.save(large)).code).toBe(1);
  expect((await upload()).status).toBe(200);
  // Read by the other client, so the save has truly reached the file and doesn't merely live in
  // the service's connection.
  expect((await operator.execute('SELECT cloudSave FROM players')).rows).toEqual([{ cloudSave: newSave }]);
});

test('a gift code pays each player once, and a request that is sent again gets the same answer', async () => {
  const service = await startService();
  const [one, other] = [await service.join(), await service.join()];
  const use = (player: typeof one, requestId?: string) => player.call('useCdkey', { cdkStr: 'WELCOME', requestId });
  const gift = {
    code: 1,
    cdkStr: 'WELCOME',
    requestId: expect.toBeOneOf([null, 'a']),
    data: [{ goodsid: '2', count: 500 }],
  };

  // Without an id a repeated request can't be told from a second attempt, so it gets 0. An id that
  // first comes after the payment doesn't help either.
  expect([await use(one), (await use(one)).code, (await use(one, 'a')).code]).toEqual([gift, 0, 0]);
  // The same id marks the same request, so the second answer repeats the first in full, and the
  // game can still hand out a gift whose first answer was lost.
  expect([await use(other, 'a'), await use(other, 'a')]).toEqual([gift, gift]);
  expect([(await use(other, 'b')).code, (await use(other)).code]).toEqual([0, 0]);
  // Plain objects inherit a `constructor`, so a lookup that doesn't ask for own keys would take
  // this for a code.
  expect((await one.call('useCdkey', { cdkStr: 'constructor' })).code).toBe(0);
});

test('half a character in a request is no failure', async () => {
  const player = await (await startService()).join();
  // The first half of a surrogate pair, such as remains when a text is cut inside an emoji.
  // `JSON.stringify` writes it as an escape, so it reaches the service intact although it has no
  // valid UTF-8 form.
  const half = '\ud83d';
  const answers = [
    await player.call('getUserInfoByIdInRank', { rankId: '1', uid: half }),
    await player.move(half, 10),
    await player.save(SAVE.replace('kept', half)),
    await player.call('useCdkey', { cdkStr: 'WELCOME', requestId: half }),
  ];
  const unknown = { code: 0, msg: 'No such entry' };
  expect(answers).toMatchObject([unknown, unknown, { code: 1 }, { code: 1 }]);
});

test.each([
  [{ 2: 1, not_an_item: 1 }, 'not_an_item'],
  [{ constructor: 1 }, 'constructor'],
])('a code that gives %j keeps the service from starting', async (gift, itemId) => {
  // The first gift has a known item beside the unknown one, so a single bad item is enough. The
  // second names something that plain objects inherit.
  const settings = { ...SETTINGS, giftCodes: { WELCOME: gift } };
  await expect(startService(await newDatabase(), { settings })).rejects.toThrow(`"WELCOME" gives "${itemId}"`);
});

/**
 * Wraps a save, or anything else in its place, as the body of an upload. Tests further up may use
 * it as well, since they run after the whole module has been read.
 */
const upload = (data: unknown) => JSON.stringify({ data });
/**
 * `nested(3)` is `[[[]]]`: twice as many characters as levels.
 */
const nested = (depth: number) => `${'['.repeat(depth)}${']'.repeat(depth)}`;
/**
 * Pairs for `Object.fromEntries`: `names(2)` becomes `{ n0: 0, n1: 0 }`.
 */
const names = (count: number) => Array.from({ length: count }, (_, index) => [`n${index}`, 0]);
const listOf = (rangeIds: unknown[]) => JSON.stringify({ rankId: '1', rangeIds });

test('the save of months of hoarding, which is too large to be sent as it is, can be sent packed', async () => {
  const service = await startService();
  const { cookie, call } = await service.join();
  const relic = (uuid: number) => [uuid, { itemId: 'relic云', amount: 1, param: { uuid, level: 0, charactId: null } }];
  // Comes to about 2.7 MB of JSON, while a plain body with 500,000 letters is already refused with
  // 413. The repeating structure packs well.
  const relics = Object.fromEntries(Array.from({ length: 30_000 }, (_, uuid) => relic(uuid)));
  const save = JSON.stringify({ MAIN: { relics }, __version__: 1 });
  const packed = gzipSync(upload(save));
  // The service holds this same database object, so the spy sees its statements with their
  // arguments while they still run.
  const asked = vi.spyOn(service.database, 'execute');
  const response = await service.post('/c/setUserCloudStorage', packed, cookie);
  expect(response.status).toBe(200);
  // Over a slow line to a database server, the plain text would hold up everybody's writes.
  expect(JSON.stringify(asked.mock.calls)).not.toContain('relic');
  expect((await call('getUserCloudStorage', {})).data).toBe(save);
  const { rows } = await service.database.execute('SELECT octet_length(cloudSave) AS bytes FROM players');
  // The stored size equals that of the packet, so it was kept as it was sent and not packed again.
  expect(rows).toEqual([{ bytes: packed.length }]);
});

// The columns are the case, the command, the status and the body. 400 is for content that is wrong
// and 413 for a body too large for its command: 100,000 letters are too many for a rank entry, but
// not for a save. The packed cases are small on the line and large or costly once opened. '云'
// takes three bytes, so a million of them make 3 MB, which shows that saves are measured in bytes.
test.each<[string, string, number, string | Buffer<ArrayBuffer>]>([
  ['no JSON', 'setUserCloudStorage', 400, '{"data":'],
  ['a wrong shape', 'setUserCloudStorage', 400, upload(7)],
  ['a save that is no JSON', 'setUserCloudStorage', 400, upload('x'.repeat(100_000))],
  ['a save that is no record', 'setUserCloudStorage', 400, upload('{"MAIN":[],"__version__":1}')],
  ['a save of another layout', 'setUserCloudStorage', 400, upload('{"MAIN":{},"__version__":2}')],
  ['a deeply nested body', 'setUserCloudStorage', 400, gzipSync(`{"data":${nested(490_000)}}`)],
  ['a body of countless lists', 'setUserCloudStorage', 400, gzipSync(`{"data":[${'[],'.repeat(300_000)}0]}`)],
  ['a body of countless names', 'setUserCloudStorage', 400, gzipSync(upload(Object.fromEntries(names(90_000))))],
  [
    'a deeply nested save',
    'setUserCloudStorage',
    400,
    gzipSync(upload(`{"MAIN":{"x":${nested(490_000)}},"__version__":1}`)),
  ],
  ['a save of too many bytes', 'setUserCloudStorage', 400, gzipSync(upload(saveOf('云'.repeat(1_000_000))))],
  ['a packet that swells', 'checkTimeChange', 400, gzipSync(upload('x'.repeat(900_000)))],
  ['a damaged packet', 'setUserCloudStorage', 400, gzipSync(upload(saveOf('x'))).fill(0, 20)],
  ['too large a body', 'setUserCloudStorage', 413, upload(saveOf('x'.repeat(500_000)))],
  ['a fault in every rank', 'getUserInfoListByRankId', 400, listOf(Array(500).fill(0))],
  ['a list as large as a save', 'getUserInfoListByRankId', 413, listOf(Array(50_000).fill(0))],
  ['an entry as large as a save', 'reportUserInfoInRank', 413, upload('x'.repeat(100_000))],
  ['a name that is no command', 'constructor', 404, '{}'],
])('%s is refused in a few words and changes nothing', async (_case, name, status, body) => {
  const service = await startService();
  const player = await service.join();
  // Gives the player something to lose, so that the last check can tell a refusal from a save that
  // was emptied or replaced.
  await player.save(SAVE);
  const response = await service.post(`/c/${name}`, body, player.cookie);
  expect(response.status).toBe(status);
  // Keeps a body with hundreds of faults, such as the list of 500 wrong ranks, from being answered
  // with hundreds of messages.
  expect((await response.text()).length).toBeLessThan(60);
  expect((await player.call('getUserCloudStorage', {})).data).toBe(SAVE);
});

test('whoever sends many requests at once waits for himself alone, and the excess is refused', async () => {
  const database = await openDatabase(await newDatabase(), NOON);
  // Whoever has his turn first is then answered first. By itself a server may finish a later question before him.
  const execute = inOrder((sql, args?: InArgs) => database.execute(sql, args));
  const service = await startService(await newDatabase(), { database: { ...database, execute } });
  const { cookie } = await service.join();
  const answered: (number | string)[] = [];
  const ask = async (address: string) => (await service.post('/c/checkTimeChange', '{}', cookie, address)).status;
  const flood = Array.from({ length: 300 }, async () => answered.push(await ask(SCHOOL)));
  // Asks with the same cookie from another address, after the 300 have begun. The player is the
  // same, so it is the address that gives him a turn of his own.
  answered.push(`other ${await ask('198.51.100.1')}`);
  await Promise.all(flood);
  expect(answered.indexOf('other 200')).toBeLessThan(5);
  // 256 requests of one address may be in hand at once, so 44 of the 300 are turned away. The next
  // line shows that the places become free again.
  expect(answered.filter(status => status === 429)).toHaveLength(300 - 256);
  expect(await ask(SCHOOL)).toBe(200);
});

// A server is asked for twenty at once, so there they go in turn by that many.
onFile('a newcomer goes in turn with whoever has been served for long', async () => {
  const service = await startService();
  const { cookie } = await service.join();
  const answered: string[] = [];
  const flood = (address: string) =>
    Array.from({ length: 100 }, async () => {
      await service.post('/c/checkTimeChange', '{}', cookie, address);
      answered.push(address);
    });
  const earlier = flood(SCHOOL);
  // Waits for the 50th answer, so the first address has a long lead when the second begins.
  await earlier[49];
  await Promise.all([...earlier, ...flood('198.51.100.1')]);
  // Looks at the 30 answers from the newcomer's first one on. If turns went to whoever had been
  // served least so far, he would catch up on some 50 answers first, and the earlier address would
  // hardly appear here.
  const beside = answered.slice(answered.indexOf('198.51.100.1')).slice(0, 30);
  expect(beside.filter(address => address === SCHOOL).length).toBeGreaterThan(5);
});

test('the saves that wait for their turn have little room in memory, and keep nobody from asking', async () => {
  const service = await startService();
  const { cookie } = await service.join();
  // The body is no JSON, so a save that gets its turn ends with 400, and one that found no room
  // with 429. That tells the two apart without storing anything.
  const save = async () => (await service.post('/c/setUserCloudStorage', 'x'.repeat(490_000), cookie)).status;
  const flood = Promise.all(Array.from({ length: 100 }, save));
  expect((await service.post('/c/checkTimeChange', '{}', cookie)).status).toBe(200);
  // Twenty bodies of 490,000 bytes make 9.8 MB, and one more would not fit into 10 MB. The
  // question above was answered meanwhile, so small requests don't need that room.
  expect((await flood).filter(status => status !== 429)).toHaveLength(20);
  expect(await save()).toBe(400);
});

test('large saves from many addresses hold up each other, and nobody else', async () => {
  const service = await startService();
  const { cookie } = await service.join();
  // 70,000 names make the save slow to check, though it is small on the line.
  const save = gzipSync(upload(JSON.stringify({ MAIN: Object.fromEntries(names(70_000)), __version__: 1 })));
  let saved = 0;
  const flood = Array.from({ length: 60 }, async (_, caller) => {
    // Spreads 60 saves over 20 addresses, three for each, so turns by address alone would put the
    // questions behind many of them.
    await service.post('/c/setUserCloudStorage', save, cookie, `198.51.100.${caller % 20}`);
    saved += 1;
  });
  for (let question = 0; question < 5; question++) await service.post('/c/checkTimeChange', '{}', cookie);
  // Five questions, asked one after another, are through before two thirds of the saves are.
  expect(saved).toBeLessThan(40);
  await Promise.all(flood);
});

describe('the disk', () => {
  // A server keeps its own files.
  onFile('takes less than 50 MB from one address in any day, and goes on serving who is there', async () => {
    const file = join(folder, 'filled.db');
    const service = await startService(`file:${file}`);
    const regular = await service.join();
    await regular.save(SAVE);
    let saves = 0;
    for (let round = 0; round < 130; round++) {
      // The second half follows 0.9 days after the first, so both fall within the same 24 hours. A
      // count that began anew at midnight would let in more.
      if (round === 65) service.clock.now += 0.9 * DAY;
      // A new player each time, because a player's next save would replace his last one. The code
      // is 1 for a stored save and 0 for a refused one, so the sum counts the stored ones; all 130
      // would take about 52 MB.
      saves += (await (await service.join()).save(saveOf('x'.repeat(399_000)))).code;
    }
    expect(saves).toBeGreaterThan(90);
    // The write-ahead log lies on the disk as well, so it counts.
    expect(statSync(file).size + statSync(`${file}-wal`).size).toBeLessThan(50e6);

    const large = saveOf('y'.repeat(399_000));
    expect((await regular.save(large)).code).toBe(0);
    expect((await regular.call('getUserCloudStorage', {})).data).toBe(SAVE);
    // The share of the address is used up, but a save no larger than the one it replaces needs no
    // more room.
    expect((await regular.save(saveOf('no larger'))).code).toBe(1);
    expect((await (await service.join('', '198.51.100.1')).save(large)).code).toBe(1);
    // Now 1.1 days have passed since the first half was stored, so it no longer counts against the
    // address.
    service.clock.now += 0.2 * DAY;
    expect((await regular.save(large)).code).toBe(1);
  });

  test('counts a save as it lies there, and packs a plain one once it is read', async () => {
    const service = await startService();
    const player = await service.join();
    // 2.9 million equal letters pack into about 3 kB. Sixteen such saves would count for some 46
    // MB unpacked and leave no room for the plain one below.
    const swelling = gzipSync(upload(saveOf('x'.repeat(2_900_000))));
    for (let caller = 0; caller < 16; caller++) {
      const { cookie } = await service.join();
      expect((await service.post('/c/setUserCloudStorage', swelling, cookie)).status).toBe(200);
    }
    const plain = saveOf('y'.repeat(399_000));
    expect((await player.save(plain)).code).toBe(1);
    // The first read finds the plain text and leaves it packed in the row, and the second has to
    // unpack it. The player sees no difference.
    for (const _reader of ['first', 'second']) {
      expect((await player.call('getUserCloudStorage', {})).data).toBe(plain);
    }
    const { rows } = await service.database.execute('SELECT max(octet_length(cloudSave)) AS largest FROM players');
    expect(Number(rows[0].largest)).toBeLessThan(4000);
  });

  test('takes the new players of a school and no more, whatever address they claim', async () => {
    const service = await startService();
    const first = await service.join();
    const log = vi.spyOn(console, 'warn').mockReturnValue();
    // Gives each pupil a forwarded address of his own: number 300 becomes 10.0.1.44. The service
    // was told of no proxies, so these claims must not count.
    const claiming = (pupil: number) => ({ 'x-forwarded-for': `10.0.${pupil >> 8}.${pupil & 255}` });
    let admitted = 1;
    // `first` was already admitted, so counting starts at 1. A refused session has no uid, which
    // ends the loop, and the bound of 4000 ends it if nobody is refused.
    while (admitted < 4000 && (await service.join('', SCHOOL, claiming(admitted))).uid) admitted += 1;
    expect(admitted).toBe(3000);
    // One warning for thousands of such requests, and it names the setting to look at.
    expect(log.mock.calls).toEqual([[expect.stringMatching(/^203.0.113.7 forwards requests.*"proxies"/)]]);
    expect((await service.join(first.cookie)).uid).toBe(first.uid);
    expect((await service.join('', '198.51.100.1')).uid).toBeDefined();
  });

  test('forgets past periods, and the players who never stored anything and stay away', async () => {
    const service = await startService();
    const players = await Promise.all(Array.from({ length: 5 }, () => service.join()));
    // The fifth player gets no name: he stores nothing and doesn't return, so he is the one to be
    // forgotten.
    const [saver, fighter, gifted, visitor] = players;
    await saver.save(SAVE);
    await fighter.commit(1010);
    await gifted.call('useCdkey', { cdkStr: 'WELCOME' });
    // Goes past the service straight to the board, and stays below the fighter's 1010, so he
    // remains first.
    for (let rival = 0; rival < 250; rival++) await service.arena().put(`p${rival}`, 1000, '', SNAPSHOT);

    service.clock.now += DAY;
    await service.tidyUp();
    // The period that has just ended must outlive the upkeep, because players still ask for it.
    expect(await fighter.entry(true)).toMatchObject({ rank: '1' });
    service.clock.now += 20 * DAY;
    // The visitor shows himself on day 21. At the upkeep on day 41 he has been away for 20 days,
    // and the nameless player for 41.
    await service.join(visitor.cookie);
    service.clock.now += 20 * DAY;
    await service.tidyUp();
    // Whoever is still known gets his old uid back for his cookie, and a forgotten one gets a new
    // uid.
    const known = await Promise.all(players.map(async ({ uid, cookie }) => (await service.join(cookie)).uid === uid));
    expect(known).toEqual([true, true, true, true, false]);
    const { rows } = await service.database.execute('SELECT board FROM entries UNION SELECT board FROM bands');
    expect(rows).toEqual([]);
  });
});

describe('a board', () => {
  const deep = JSON.parse(`${'['.repeat(2000)}${']'.repeat(2000)}`);
  const sword = { itemId: 'equip_WEAPON_1_1', amount: 1, param: { uuid: 1, level: 1 } };

  test('stores only the fields that the game knows', async () => {
    const player = await (await startService()).join();
    // Puts an unknown field at each level: in the snapshot, in the piece of equipment and in its
    // `param`.
    const wearedEquipments = { WEAPON: { ...sword, x: 1, param: { ...sword.param, x: 1 } } };
    await player.commit(1010, { batchUserData: { ...SNAPSHOT, x: 1, roleData: { x: [[1]] }, wearedEquipments } });
    // Fields that the player didn't send take a guard's values, and so does `roleData`, which held
    // nothing known.
    const stored = { ...guardSnapshot(), ...SNAPSHOT, wearedEquipments: { WEAPON: sword } };
    expect((await player.entry()).batchUserData).toEqual(stored);
  });

  test.each<[string, object]>([
    ['an unknown wing', { wingId: 'x' }],
    ['half a level', { level: 1.5 }],
    ['a pet without a body', { petData: {} }],
    ['a sword on an unknown part', { wearedEquipments: { TAIL: sword } }],
    ['a piece of clothing twice', { clothingIds: ['fashion-pot', 'fashion-pot'] }],
  ])('takes no entry with %s, by any way', async (_case, fields) => {
    const player = await (await startService()).join();
    const batchUserData = { ...SNAPSHOT, ...fields };
    // The third commit is valid and there for the fourth step: without an entry, `renew` could
    // fail for that reason instead of the bad field.
    const answers = [
      await player.commit(1010, { batchUserData }),
      await player.commit(20_000, { batchUserData }, '2'),
      await player.commit(1010),
      await player.renew(batchUserData),
    ];
    expect(answers.map(answer => answer.code)).toEqual([0, 0, 1, 0]);
  });

  test('takes the score of every stage that the tables have, and of no other', async () => {
    // Stages are numbered from 1, so this is the first that the tables lack. A score is the stage
    // times 10,000 plus a rest of up to 9,999: stage 4 with the full rest gives 49,999.
    const next = Object.keys(TABLES.stage_db).length + 1;
    const longer: Tables = name => (name === 'stage_db' ? { [next]: {} } : TABLES[name]);
    const services = [await startService(), await startService(await newDatabase(), { tables: longer })];
    const commits = services.map(async service => (await service.join()).commit(next * 10_000 + 9999, {}, '2'));
    expect(await Promise.all(commits)).toMatchObject([{ code: 0 }, { code: 1 }]);
  });

  test('loses a blacklisted player, and keeps him out', async () => {
    const switches = { rank_black_uids: '' };
    const service = await startService(await newDatabase(), { settings: { ...SETTINGS, switches } });
    const cheat = await service.join();
    await cheat.commit(1010);
    // Changes the settings object that the running service already holds, so the list must be read
    // at each use. Its uids are separated by semicolons.
    switches.rank_black_uids = `another;${cheat.uid}`;
    await service.tidyUp();
    expect([await cheat.entry(), (await cheat.commit(1010)).code]).toEqual([undefined, 0]);
  });

  test('of a file from before the limits is mended, and its players stay', async () => {
    const url = await newDatabase('old.db');
    // The score is written twice, since it also serves as the band.
    const entry = (uid: string, score: number, snapshot: object) =>
      `('1/20270115', '${uid}', ${score}, ${score}, 0, '', '${JSON.stringify({ ...SNAPSHOT, ...snapshot })}')`;
    // Inside the template below this array turns into text joined by commas, which is just what
    // separates the rows.
    const cheats = Array.from({ length: 60 }, (_, index) => entry(`cheat${index}`, 1100, { wingId: 'x' }));
    // The band at 5000 counts a player without an entry. With him and the 60 cheats at 1100, ranks
    // taken from these counts would put everybody else too low.
    await createClient({ url }).executeMultiple(`
      CREATE TABLE players (uid TEXT PRIMARY KEY, tokenHash TEXT NOT NULL UNIQUE, cloudSave TEXT);
      CREATE TABLE entries (board TEXT, uid TEXT, score INTEGER NOT NULL, band INTEGER NOT NULL,
        reachedAt INTEGER NOT NULL, base64Name TEXT NOT NULL, snapshot TEXT NOT NULL, PRIMARY KEY (board, uid));
      CREATE TABLE bands (board TEXT, band INTEGER, size INTEGER NOT NULL, PRIMARY KEY (board, band)) WITHOUT ROWID;
      INSERT INTO players VALUES ('saver', 'a', 'any text'), ('nester', 'b', NULL), ('idler', 'c', NULL);
      INSERT INTO entries VALUES ${cheats}, ${entry('guard_1', 1200, { level: 3000 })},
        ${entry('nester', 1010, { roleData: { x: deep } })};
      INSERT INTO bands VALUES ('1/20270115', 5000, 1), ('1/20270115', 1200, 1), ('1/20270115', 1100, 60),
        ('1/20270115', 1010, 1);`);

    const service = await startService(url);
    await service.tidyUp();
    // The cheats are gone for their unknown wing. The guard has his standard snapshot back, and
    // `nester` lost the deep value but kept his entry and his known fields.
    const entries = await service.arena().entriesBetween(1, 50);
    expect(entries.map(({ uid, batchUserData }) => [uid, batchUserData])).toEqual([
      ['guard_1', guardSnapshot()],
      ['nester', { ...guardSnapshot(), ...SNAPSHOT }],
    ]);
    // Reads the rank by the counts instead of by the list, so it shows that the bands were mended
    // too.
    expect((await service.arena().entryOf('nester'))?.rank).toBe('2');

    service.clock.now += 31 * DAY;
    await service.tidyUp();
    const { rows } = await service.database.execute('SELECT uid, cloudSave FROM players ORDER BY uid');
    // `idler` had neither a save nor an entry. The text of `saver` is no valid save by today's
    // rules, and still stays as it was.
    expect(rows).toEqual([
      { uid: 'nester', cloudSave: null },
      { uid: 'saver', cloudSave: 'any text' },
    ]);
  });
});

test('the stage board takes fractions of a second, and keeps the best score', async () => {
  const player = await (await startService()).join();
  await player.commit(129_904.48333333334, {}, '2');
  // Stage 3 ranks below the stored stage 12, so the score stays, but the name that comes with it
  // is taken over.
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

    // Each of these differs in some detail from a request that is accepted elsewhere. The guard's
    // commit passes below with 1200 and no name, and a move by -5 passes where -6 doesn't.
    const refused = [
      await cheat.commit(5000),
      await cheat.commit(1010, { batchUserData: { ...SNAPSHOT, wingLevel: 91 } }),
      await cheat.commit(0, { uid: victim.uid }),
      await cheat.commit(1150, { uid: 'guard_51' }),
      await cheat.commit(1200, { uid: 'guard_01' }),
      await cheat.commit(9000, { uid: 'guard_1' }),
      await cheat.commit(1200, { uid: 'guard_1', base64Name: 'eA==' }),
      await cheat.move(victim.uid, -6),
      await cheat.call('updateRankUserData', { rankId: '1', data: { dataArray: [rewrite] } }),
    ];
    expect(refused.map(answer => answer.code)).toEqual(refused.map(() => 0));
    expect(await victim.entry()).toMatchObject({ score: '1010', base64Name: '', rank: '1' });
    expect((await cheat.commit(1200, { uid: 'guard_1' })).code).toBe(1);

    // Of 30 different attackers five count while the clock stands still: 1010 - 5 × 5 = 985.
    for (let duel = 0; duel < 30; duel++) await (await service.join()).move(victim.uid, -5);
    expect((await victim.entry()).score).toBe('985');
    // A player's moves of his own score have a wider limit: 12 of the 30 count, 985 + 12 × 10 =
    // 1105.
    for (let duel = 0; duel < 30; duel++) await victim.move(victim.uid, 10);
    expect((await victim.entry()).score).toBe('1105');
  });

  test('a guard is the same whoever commits him, and moves no faster than a player', async () => {
    const service = await startService();
    const giant = { ...SNAPSHOT, level: 3000, roleData: { attributes: { ATTACK: 1e30 } } };
    await (await service.join()).commit(1200, { uid: 'guard_1', batchUserData: giant });
    // Again five moves count: 1200 + 5 × 10 = 1250.
    for (let duel = 0; duel < 30; duel++) await (await service.join()).move('guard_1', 10);
    const guard = await service.arena().entryOf('guard_1');
    expect([guard?.score, guard?.batchUserData]).toEqual(['1250', guardSnapshot()]);

    // A little more than a minute later there is room for another move.
    service.clock.now += 65_000;
    expect((await (await service.join()).move('guard_1', 10)).code).toBe(1);
  });

  test('a new snapshot keeps the score, and midnight turns the period', async () => {
    const service = await startService();
    const player = await service.join();
    await player.commit(1010);
    await player.renew({ ...SNAPSHOT, level: 13 });

    service.clock.now += DAY;
    expect(await player.entry()).toBeUndefined();
    await player.commit(995);
    expect(await player.entry(true)).toMatchObject({ score: '1010', batchUserData: { level: 13 } });
    const { info } = await player.call('getRankInfo', { rankId: '1', isLast: true });
    expect(info).toEqual({ periods: 20270115, userCount: 1 });
    const running = await player.call('getRankInfo', { rankId: '1' });
    // The clock stands at noon on the 16th, so twelve hours are left, or 43,200 seconds.
    const midnight = new Date(2027, 0, 17).getTime();
    expect(running.info).toMatchObject({ secondsLeft: (midnight - service.clock.now) / 1000 });
  });
});

test('ranks and lists agree with a plain sort after any commits, moves and deleted rows', async () => {
  const kind = fc.constantFrom('commit', 'commit', 'move', 'delete');
  // Just 13 players and 15 possible values, so ties, repeated commits and changes to the same
  // player come up often.
  const change = fc.record({ player: fc.nat(12), score: fc.nat(4), bonus: fc.nat(2), kind });
  await fc.assert(
    fc.asyncProperty(fc.array(change, { maxLength: 40, size: 'max' }), fc.nat(12), async (changes, skipped) => {
      const database = await openDatabase(await newDatabase());
      const model = new Map<string, { score: number; time: number }>();
      for (const [time, { player, score, bonus, kind }] of changes.entries()) {
        // Each change happens a millisecond after the last, so the time of reaching a score
        // settles every tie.
        const board = new Board(database, '2', NOON + time);
        const [uid, value] = [`p${player}`, score * 10_000 + bonus];
        const known = model.get(uid);
        if (kind === 'commit') {
          await board.put(uid, value, '', {});
          // Committing the same score again keeps the earlier time, and with it the place among
          // equals. Any other score is taken, a lower one too.
          if (known?.score !== value) model.set(uid, { score: value, time });
        } else if (kind === 'move') {
          await board.moveScore(uid, value, 0);
          // A move takes the new time even if it adds 0, and a player without an entry stays
          // without one.
          if (known) model.set(uid, { score: known.score + value, time });
        } else {
          // Deletes the row behind the board's back, so the counts that ranks are taken from have
          // to follow without its help.
          await database.execute('DELETE FROM entries WHERE uid = ?', [uid]);
          model.delete(uid);
        }
      }

      const board = new Board(database, '2', NOON);
      const order = [...model].sort(([, a], [, b]) => b.score - a.score || a.time - b.time).map(([uid]) => uid);
      // Ranks count from 1 and include both ends, so with 3 skipped this asks for 4 to 8, which is
      // `slice(3, 8)`. Past the end both are empty.
      const listed = await board.entriesBetween(skipped + 1, skipped + 5);
      expect(listed.map(entry => entry.uid)).toEqual(order.slice(skipped, skipped + 5));
      expect(await board.size()).toBe(order.length);
      for (const [index, uid] of order.entries()) expect((await board.entryOf(uid))?.rank).toBe(`${index + 1}`);
    }),
    { numRuns: 40 },
  );
});
