import { once } from 'node:events';
import { existsSync, mkdtempSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { createClient } from '@libsql/client';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { deleteDatabases } from '../tools/headless/deleteDatabases';
import { LibsqlServer } from '../tools/headless/LibsqlServer';
import { addressOf, type Database, openDatabase } from './database';
import { Turns } from './limits/Turns';

const FIRST_TABLES = `
  CREATE TABLE players (uid TEXT PRIMARY KEY, tokenHash TEXT NOT NULL UNIQUE, cloudSave TEXT);
  CREATE TABLE usedGiftCodes (uid TEXT, code TEXT, PRIMARY KEY (uid, code));`;

test.each([
  ['that is new', ''],
  ['of the first version', FIRST_TABLES],
  ['whose gifts know no requests', `${FIRST_TABLES} ALTER TABLE players ADD COLUMN expiresAt INTEGER`],
])('several services may open a file %s at the same moment', async (_case, tables) => {
  const folder = mkdtempSync(join(tmpdir(), 'vesqora-opened-'));
  const url = `file:${join(folder, 'shared.db')}`;
  await createClient({ url }).executeMultiple(tables);
  const databases = await Promise.all(Array.from({ length: 5 }, () => openDatabase(url)));
  for (const [index, database] of databases.entries()) {
    await database.execute('INSERT INTO usedGiftCodes (uid, code, requestId) VALUES (?, ?, ?)', [index, 'a', 'b']);
    database.close();
  }
  deleteDatabases(folder);
});

test('a file lies where its path says, also with a % in that', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'vesqora-my%20game-'));
  const path = join(folder, 'data', 'vesqora.db');
  (await openDatabase(addressOf(path))).close();
  expect(existsSync(path)).toBe(true);
  deleteDatabases(folder);
});

const server = await LibsqlServer.find();

describe.skipIf(!server)('a database server', () => {
  const { url = '' } = server ?? {};
  const log = vi.spyOn(console, 'error');
  const read = (database: Database) => database.execute('SELECT uid, cloudSave FROM players').catch(String);
  const save = (database: Database, note: string) =>
    database.execute("INSERT OR REPLACE INTO players VALUES ('a', 'b', ?, NULL)", [note]);

  beforeEach(async () => {
    log.mockReset().mockReturnValue();
    await server?.start();
  });
  afterEach(() => server?.stop());

  test('may be away when the service starts, or come back without its players, and the log tells of both', async () => {
    await server?.stop();
    const database = await openDatabase(url);
    const expectAway = async () =>
      expect([await read(database), await read(database)]).toEqual(Array(2).fill('Error: The database is away'));
    const expectLines = (count: number) => expect.poll(() => log.mock.calls.length, { timeout: 10_000 }).toBe(count);
    const expectBack = async (rows: object[]) =>
      expect.poll(() => read(database), { timeout: 5000 }).toMatchObject({ rows });
    await expectAway();
    await server?.start();
    await expectBack([]);
    await expectLines(2);
    await save(database, 'kept');
    const backup = await (await fetch(`${url}/dump`)).text();

    await server?.stop();
    await expectAway();
    await server?.start();
    // Nobody asks until the service has looked for them.
    await expectLines(4);
    // One that is refused leaves no tables to the others.
    await read(await openDatabase(url, 0, () => Promise.reject(new Error('refused'))));
    await expectAway();
    await createClient({ url }).executeMultiple(backup);
    await expectBack([{ cloudSave: 'kept' }]);
    await expectLines(6);
    const away = / until the database at http:\S+:\d+ answers\. /;
    const lines = [away, / are back: /, away, / has its players\. .* no such table/, / refuses them\. /, / are back: /];
    expect(log.mock.calls.flat()).toEqual(lines.map(words => expect.stringMatching(words)));
  });

  test('that is slow is asked for each address in turn', async () => {
    const database = await openDatabase(url);
    await database.execute('SELECT 1');
    const turns = new Turns();
    const answered: string[] = [];
    const ask = (caller: string) =>
      turns.take(caller, async () => {
        await database.execute('SELECT 1');
        answered.push(caller);
      });
    await server?.silence();
    const flood = Array.from({ length: 200 }, () => ask('many'));
    await setTimeout(100);
    const one = ask('one');
    await setTimeout(200);
    server?.goOn();
    await Promise.all([...flood, one]);
    expect(answered.indexOf('one')).toBeLessThan(50);
  });

  test('takes a rush of writes', async () => {
    const database = await openDatabase(url);
    const write = async (_: unknown, writer: number) => {
      for (let count = 0; count < 50; count++)
        await database.execute('INSERT INTO usedGiftCodes VALUES (?, ?, NULL)', [`${writer}`, `${count}`]);
    };
    await Promise.all(Array.from({ length: 20 }, write));
    const { rows } = await database.execute('SELECT count(*) AS size FROM usedGiftCodes');
    expect(rows).toEqual([{ size: 1000 }]);
    expect(log).not.toHaveBeenCalled();
  });

  test('refuses one of several writes that come together, and no other', async () => {
    const database = await openDatabase(url);
    const insert = (uid: string) => database.execute('INSERT INTO players VALUES (?1, ?1, NULL, NULL)', [uid]);
    const answers = await Promise.allSettled(['first', 'one', 'one', 'other'].map(insert));
    expect(answers.map(({ status }) => status)).toEqual(['fulfilled', 'fulfilled', 'rejected', 'fulfilled']);
    const { rows } = await database.execute('SELECT uid FROM players ORDER BY uid');
    expect(rows.map(({ uid }) => uid)).toEqual(['first', 'one', 'other']);
  });

  test('has a whole backup, whatever a player sends', async () => {
    const database = await openDatabase(url);
    await save(database, 'cut\0off');
    const backup = await (await fetch(`${url}/dump`)).text();
    expect(backup).toContain("'cut\ufffdoff'");
  });

  test('that falls silent costs each request a few seconds', async () => {
    const database = await openDatabase(url);
    await read(database);
    await server?.silence();
    const start = performance.now();
    const answers = await Promise.allSettled(
      [0, 10, 20, 30, 40].map(async delay => {
        await setTimeout(delay);
        await save(database, 'given up');
      }),
    );
    expect(answers.map(({ status }) => status)).toEqual(Array(5).fill('rejected'));
    expect(performance.now() - start).toBeLessThan(8000);
  });

  test('does nothing later that was given up', async () => {
    const database = await openDatabase(url);
    await save(database, 'kept');
    const operator = createClient({ url });
    const holdUpWrites = async () => {
      const transaction = await operator.transaction('write');
      await transaction.execute('SELECT 1');
      return transaction;
    };
    // The server ends it after 5 s, and the next one begins.
    await holdUpWrites();
    const second = holdUpWrites();
    await setTimeout(200);
    await expect(save(database, 'given up')).rejects.toThrow('The database is away');
    await (await second).commit();
    await setTimeout(500);
    expect(await read(database)).toMatchObject({ rows: [{ cloudSave: 'kept' }] });
  });
});

test.each([
  ['a wrong token', 'http://HOST/?authToken=SECRET', 'HTTP status 401'],
  ['a token that fits into no header', 'http://HOST/?authToken=x%0ASECRET', 'invalid header'],
  ['a password', 'http://user:SECRET@HOST/', 'credentials'],
  ['a token without its name', 'http://HOST/?SECRET', 'query parameter'],
  ['a malformed address', '//HOST/?authToken=SECRET', 'not in a valid format'],
])('a database server that can never be used for %s is told, but no secret', async (_case, url, reason) => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const refusing = createServer((_request, response) => response.writeHead(401).end()).listen(0, '127.0.0.1');
  await once(refusing, 'listening');
  const { port } = refusing.address() as AddressInfo;
  const opening = openDatabase(url.replace('HOST', `127.0.0.1:${port}`));
  const answer = await opening.then(database => database.execute('SELECT 1')).catch(String);
  refusing.close().closeAllConnections();
  const told = `${answer} ${log.mock.calls.join('\n')}`;
  expect(told).toContain(reason);
  expect(told).not.toContain('SECRET');
});
