/*
 * Moves players from SQLite files to a real database server, which is started afresh for each
 * test; without one the tests are skipped. They compare what a service answers, or every stored
 * value, before and after a move. Requests are made to fail on purpose, to see that a second run
 * completes what the first began. Services opened before, during and after a move show when they
 * may write.
 */
import { cpSync, mkdtempSync, utimesSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Client, createClient } from '@libsql/client';
import { Hono } from 'hono';
import { afterAll, afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { ARENA } from '@/contract/rankings';
import { TABLES } from '../content/tables/database';
import { deleteDatabases } from '../tools/headless/deleteDatabases';
import { dropTables, LibsqlServer } from '../tools/headless/LibsqlServer';
import { lineTo } from '../tools/headless/localService';
import { addressOf, createTables, type Database, openDatabase } from './database';
import { expectMove, movePlayers } from './movePlayers';
import { createService } from './service';

const SETTINGS = { switches: {}, giftCodes: { WELCOME: { 2: 500 } }, debugWhiteList: [], proxies: [] };
const SAVE = '{"MAIN":{"note":"kept"},"__version__":1}';

/**
 * In a URL a percent sign begins an escape, so a path that went into an address as it is could
 * name another file.
 */
const folder = mkdtempSync(join(tmpdir(), 'vesqora-100%-'));
const pathOf = (name: string) => join(folder, name);
afterAll(() => deleteDatabases(folder));

const serviceOn = async (url: string) =>
  createService({ database: await openDatabase(url), settings: SETTINGS, tables: name => TABLES[name], now: Date.now });

/** In this process a closed connection may still hold its file, so each try has a copy, as old as the others. */
async function copyOf(client: Client, name: string, changedAt = 1e9): Promise<string> {
  // This writes one whole file, including what is still in a write-ahead log. It fails if the
  // target has contents already, so each name is used once.
  await client.execute(`VACUUM INTO '${pathOf(name)}'`);
  utimesSync(pathOf(name), changedAt, changedAt);
  return pathOf(name);
}

function copyAgain(path: string): string {
  cpSync(path, `${path}+`, { preserveTimestamps: true });
  return `${path}+`;
}

/** Every row with the types of its values. */
async function contentsOf(client: Client): Promise<Record<string, string[]>> {
  const tables = await client.execute("SELECT name FROM sqlite_schema WHERE type = 'table' ORDER BY name");
  const contents: Record<string, string[]> = {};
  for (const { name } of tables.rows) {
    // Even an empty table tells its columns, which become part of the key below, so a table that
    // differs in them differs in the comparison.
    const { columns } = await client.execute(`SELECT * FROM ${name} LIMIT 0`);
    // `quote` tells the text '1' from the number 1 and NULL from an empty text. It also returns
    // large integers as text, so no digit is lost on the way into JavaScript.
    const { rows } = await client.execute(`SELECT ${columns.map(column => `quote(${column})`)} FROM ${name}`);
    contents[`${name} (${columns})`] = rows.map(row => Object.values(row).join()).sort();
  }
  return contents;
}

const server = await LibsqlServer.find();

describe.skipIf(!server)('the players of a file', () => {
  // The body of a skipped suite still runs to collect its tests, so it must bear having no server.
  const { url = '' } = server ?? {};
  const log = vi.spyOn(console, 'error');
  beforeEach(async () => {
    log.mockReset().mockReturnValue();
    await server?.start();
  });
  afterEach(() => server?.stop());

  test('have all that was theirs on a database server', async () => {
    const old = addressOf(pathOf('old.db'));
    let service = await serviceOn(old);
    // `service` is looked up at each request, so once it is replaced below, the same player goes
    // on asking the new one.
    const post = lineTo(new Hono().all('*', ({ req }) => service.request(req.raw)));
    const { uid } = await post('/session', {});
    const gift = { cdkStr: 'WELCOME', requestId: 'cut\0off' };
    const userInfo = {
      uid,
      score: `${ARENA.baseScore}`,
      base64Name: '',
      batchUserData: { level: 12, power: 3400, wingLevel: 1 },
    };
    await post('/c/setUserCloudStorage', { data: SAVE });
    await post('/c/reportUserInfoInRank', { rankId: '1', userInfo });
    // The first round redeems the code. The same `requestId` gets 1 again and another gets 0, so
    // equal answers after the move show that the redemption came along with its id, NUL character
    // included.
    const askAll = async () => [
      await post('/session', {}),
      await post('/c/getUserCloudStorage', {}),
      await post('/c/useCdkey', gift),
      await post('/c/useCdkey', { ...gift, requestId: 'another' }),
      await post('/c/getUserInfoByIdInRank', { rankId: '1', uid }),
    ];
    const before = await askAll();
    expect(before).toMatchObject([{ uid }, { data: SAVE }, { code: 1 }, { code: 0 }, { userInfo }]);

    // Somebody tried the server out, and then got rid of its players.
    const tried = createClient({ url });
    await createTables(tried, 0);
    await tried.execute("INSERT INTO entries VALUES ('1/20270115', 'deleted', 0, 0, 0, '', '{}')");
    await tried.execute('DROP TABLE entries');
    const path = await copyOf(createClient({ url: old }), 'moved.db');
    expect(await movePlayers(path, url)).toBe(1);
    // Only the moved entry may be counted, and nothing of the one that was tried out before its
    // table was dropped.
    expect((await tried.execute('SELECT size FROM bands')).rows).toMatchObject([{ size: 1 }]);
    service = await serviceOn(url);
    expect(await askAll()).toEqual(before);

    // Now the file is marked as moved, but the server has nobody: a service must not start as if
    // all were well.
    await tried.execute('DELETE FROM players');
    await expect(expectMove(tried, copyAgain(path))).rejects.toThrow('It has no players, though');
  });

  test('come whole and once, at whichever request the line breaks', async () => {
    const file = createClient({ url: addressOf(pathOf('many.db')) });
    await createTables(file, 0);
    // These values are easily spoilt on the way: blobs of 9000 bytes, a character of several
    // bytes, and integers up to 2 to the 62nd. 9007199254740993 is 2 to the 53rd plus 1, which no
    // JavaScript number can hold. Without player 7, 249 of the 250 remain.
    await file.executeMultiple(`
      INSERT INTO players SELECT value, 'token ' || value, iif(value % 2, zeroblob(9000), '{"a":"云"}'), 1 << (value % 63)
        FROM generate_series(1, 250);
      INSERT INTO entries SELECT '1/20270115', uid, 9007199254740993, uid, 0, '', '{}' FROM players LIMIT 150;
      INSERT INTO usedGiftCodes SELECT uid, 'a', NULL FROM players;
      DELETE FROM players WHERE uid = 7;`);
    const whole = await contentsOf(file);
    const { fetch } = globalThis;
    const line = vi.spyOn(globalThis, 'fetch');
    let asked = 0;
    // Loses one request by its number, either before the server gets it or after it has answered.
    // In the second case the work is done, but the mover can't know. Without a number nothing is
    // lost, and `asked` ends as the count of requests that a whole move takes.
    const tryWith = async (path: string, lostRequest?: number, hasArrived?: boolean) => {
      asked = 0;
      line.mockImplementation(async (...request) => {
        asked += 1;
        const isLost = asked === lostRequest;
        if (isLost && !hasArrived) throw new Error('on its way there');
        const answer = await fetch(...request);
        if (isLost) throw new Error('on its way back');
        return answer;
      });
      const answer = await movePlayers(path, url).catch(String);
      line.mockImplementation(fetch);
      return answer;
    };
    expect(await tryWith(await copyOf(file, 'unbroken.db'))).toBe(249);

    // Before the 13th, the server waits 5 s for the rest of a transaction.
    for (let lostRequest = asked; lostRequest >= 13; lostRequest -= 6) {
      for (const hasArrived of [false, true]) {
        await dropTables(url);
        const path = await copyOf(file, `${lostRequest}${hasArrived}.db`);
        expect(await tryWith(path, lostRequest, hasArrived)).toContain('Run this again');
        const again = copyAgain(path);
        // If only the end of the first run was lost, the move may be complete, and the second run
        // says so instead of counting players.
        expect([249, `Error: The players of ${again} have moved already.`]).toContain(await tryWith(again));
        // Equal contents rule out both missing rows and rows that came twice.
        expect(await contentsOf(createClient({ url }))).toEqual(whole);
        await expect(openDatabase(addressOf(copyAgain(again)))).rejects.toThrow('have moved to a database server');
      }
    }
    line.mockRestore();
  });

  test('are awaited by every service, also by one that the empty server had already', async () => {
    const file = createClient({ url: addressOf(pathOf('awaited.db')) });
    // As the first version made it.
    await file.executeMultiple(`
      CREATE TABLE players (uid TEXT PRIMARY KEY, tokenHash TEXT NOT NULL UNIQUE, cloudSave TEXT);
      CREATE TABLE usedGiftCodes (uid TEXT, code TEXT, PRIMARY KEY (uid, code));
      INSERT INTO players SELECT value, value, 'early' FROM generate_series(1, 150);`);
    const early = await openDatabase(url);
    const add = (database: Database) => database.execute("INSERT INTO players VALUES ('new', 'new', NULL, NULL)");
    await early.execute('SELECT 1');

    const { fetch } = globalThis;
    let batches = 0;
    // The first batch of players arrives and the second is lost, and so is whatever follows while
    // the count stays at two. The body is read from a clone, because the real request can be sent
    // only with its own body unread. It is JSON, hence the backslash before the quote.
    const line = vi.spyOn(globalThis, 'fetch').mockImplementation(async (...request) => {
      const text = request[0] instanceof Request ? await request[0].clone().text() : '';
      if (text.includes('INSERT INTO \\"players of')) batches += 1;
      if (batches === 2) throw new Error('lost');
      return fetch(...request);
    });
    await expect(movePlayers(await copyOf(file, 'first.db'), url)).rejects.toThrow('Run this again');
    line.mockRestore();
    const late = await openDatabase(url);
    // The server has only part of the players, so a new one is refused by the service that was
    // there before the move as well as by the one opened since.
    for (const database of [early, late]) await expect(add(database)).rejects.toThrow('The database is away');

    // The operator went back to the file for a day.
    await file.execute("UPDATE players SET cloudSave = 'late'");
    // This copy is dated later than the first and differs in every save. All 150 must come from
    // it, and none may stay `early` from the broken move.
    expect(await movePlayers(await copyOf(file, 'second.db', 2e9), url)).toBe(150);
    // A refusal becomes a text, which doesn't match, so polling goes on until the service notices
    // that the players have come. One group of 150 also shows that `new` was never added.
    const count = (database: Database) =>
      database.execute('SELECT cloudSave, count(*) AS size FROM players GROUP BY 1').catch(String);
    for (const database of [early, late])
      await expect
        .poll(() => count(database), { timeout: 5000 })
        .toMatchObject({ rows: [{ cloudSave: 'late', size: 150 }] });
    // Or they would join the next test's server.
    for (const database of [early, late]) database.close();
  });

  test("do not replace anybody's players or tables, nor leave a file in use, and an empty server waits for them", async () => {
    const path = pathOf('used.db');
    const file = createClient({ url: addressOf(path) });
    await file.execute('PRAGMA journal_mode = WAL');
    await createTables(file, 0);
    const client = createClient({ url });
    await client.execute('CREATE TABLE entries (diary TEXT)');
    await expect(movePlayers(await copyOf(file, 'shared.db'), url)).rejects.toThrow('no such column: board');
    await client.execute('DROP TABLE entries');

    // Each call opens the empty server again and compares it with the file as it is by then. While
    // the file has no players there is nothing to wait for; with one, writing is refused.
    const open = () => openDatabase(url, 0, server => expectMove(server, path));
    const add = "INSERT INTO players VALUES ('a', 'b', NULL, NULL)";
    await (await open()).execute('SELECT 1');
    await file.execute(add);
    await expect((await open()).execute(add)).rejects.toThrow('The database is away');
    // Exactly one message in the whole test: the first opening, with an empty file, must log
    // nothing.
    expect(log.mock.calls.flat()).toEqual([expect.stringMatching(/used\.db has 1\. .* `npm run move`/)]);

    // `file` still has this database open, unlike the copies, which nobody else uses.
    await expect(movePlayers(path, url)).rejects.toThrow('Stop the service first');
    await client.execute(add);
    await expect(movePlayers(await copyOf(file, 'late.db'), url)).rejects.toThrow('players already: 1.');
    // Once the server has a player of its own, it opens as usual, although the file still has one
    // too.
    await (await open()).execute('SELECT 1');
  });
});
