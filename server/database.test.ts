import { once } from 'node:events';
import { mkdtempSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';
import { setTimeout } from 'node:timers/promises';
import { type Client, createClient, type ResultSet, type Value } from '@libsql/client';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { deleteDatabases } from '../tools/headless/deleteDatabases';
import { openDatabase } from './database';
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

interface Statement {
  sql?: string;
  sql_id?: number;
  args: { value?: Value }[];
}

interface Question {
  type: string;
  sql?: string;
  sql_id?: number;
  stmt?: Statement;
  batch?: { steps: { stmt: Statement }[] };
}

const resultOf = ({ columns, rows, rowsAffected }: ResultSet) => ({
  cols: columns.map(name => ({ name })),
  rows: rows.map(row => Array.from(row, value => ({ type: typeof value === 'number' ? 'float' : 'text', value }))),
  affected_row_count: rowsAffected,
});

/** Speaks as much of a libSQL server's protocol as the service uses. */
async function answerTo(questions: Question[], memory: Client) {
  const texts: string[] = [];
  const run = async ({ sql, sql_id = 0, args }: Statement) => {
    const statement = sql ?? texts[sql_id];
    const isFrame = /^(BEGIN|COMMIT|ROLLBACK)/.test(statement);
    const values = args.map(({ value = null }) => value);
    return resultOf(await memory.execute(isFrame ? 'SELECT 1' : statement, values));
  };
  const runInOrder = async (steps: { stmt: Statement }[]) => {
    const step_results: object[] = [];
    const step_errors: object[] = [];
    for (const { stmt } of steps) {
      try {
        step_results.push(await run(stmt));
      } catch (error) {
        step_errors[step_results.length] = { message: `${error}` };
        break;
      }
    }
    return { step_results, step_errors };
  };

  const results = [];
  for (const { type, sql = '', sql_id = 0, stmt, batch } of questions) {
    if (type === 'store_sql') texts[sql_id] = sql;
    if (type === 'sequence') await memory.executeMultiple(sql);
    const result = stmt ? await run(stmt) : batch && (await runInOrder(batch.steps));
    results.push({ type: 'ok', response: { type, result } });
  }
  return { results };
}

describe('a database server', () => {
  const log = vi.spyOn(console, 'error');
  const told = () => log.mock.calls.join('\n');
  const memory = createClient({ url: ':memory:' });
  let server: Server;
  let address: string;
  /** 0 hangs up. */
  let status: number;
  /** Requests wait for it before they are carried out. */
  let pause: Promise<void> | undefined;

  beforeEach(async () => {
    log.mockReset().mockReturnValue();
    [status, pause] = [200, undefined];
    server = createServer(async (request, response) => {
      const { requests } = JSON.parse(await text(request));
      await pause;
      if (status === 0) return request.socket.destroy();
      const answer = status === 200 && (await answerTo(requests, memory));
      response.writeHead(status, { 'content-type': 'application/json' }).end(JSON.stringify(answer));
    });
    await once(server.listen(0, '127.0.0.1'), 'listening');
    address = `127.0.0.1:${(server.address() as AddressInfo).port}`;
  });
  afterEach(() => server.close().closeAllConnections());

  test('may be away when the service starts, and the log tells when that begins and ends', async () => {
    status = 0;
    const database = await openDatabase(`http://${address}/`);
    const read = () => database.execute('SELECT uid FROM players').catch(String);
    expect([await read(), await read()]).toEqual(Array(2).fill('Error: The database is away'));
    status = 200;
    await expect.poll(read, { timeout: 5000 }).toMatchObject({ rows: [] });
    await expect.poll(() => log.mock.calls.length, { timeout: 10_000 }).toBe(2);
    expect(told()).toMatch(/ until the database at http:\S+:\d+\/ answers.* closed\n.* are back/);
  });

  test('that is slow is asked for each address in turn', async () => {
    const database = await openDatabase(`http://${address}`);
    await database.execute('SELECT 1');
    const turns = new Turns();
    const answered: string[] = [];
    const ask = (caller: string) =>
      turns.take(caller, async () => {
        await database.execute('SELECT 1');
        answered.push(caller);
      });
    pause = setTimeout(300);
    const flood = Array.from({ length: 200 }, () => ask('many'));
    await setTimeout(100);
    await Promise.all([...flood, ask('one')]);
    expect(answered.indexOf('one')).toBeLessThan(50);
  });

  test('that falls silent costs a request its few seconds, and undoes nothing once it goes on', async () => {
    const database = await openDatabase(`http://${address}`);
    const save = (note: string) => database.execute('INSERT OR REPLACE INTO players VALUES (1, 1, ?, NULL)', [note]);
    await save('oldest');
    let goOn = () => {};
    pause = new Promise(resolve => {
      goOn = resolve;
    });
    await expect(save('older')).rejects.toThrow('The database is away');
    pause = undefined;
    await save('newer');
    goOn();
    expect((await database.execute('SELECT cloudSave FROM players')).rows).toEqual([{ cloudSave: 'newer' }]);
  });

  test.each([
    ['a wrong token', 'http://HOST/?authToken=SECRET', 'HTTP status 401'],
    ['a token that fits into no header', 'http://HOST/?authToken=x%0ASECRET', 'invalid header'],
    ['a password', 'http://user:SECRET@HOST/', 'credentials'],
    ['a token without its name', 'http://HOST/?SECRET', 'query parameter'],
    ['a malformed address', '//HOST/?authToken=SECRET', 'not in a valid format'],
  ])('that can never be used for %s is told, but no secret', async (_case, url, reason) => {
    status = 401;
    const opening = openDatabase(url.replace('HOST', address));
    const answer = await opening.then(database => database.execute('SELECT 1')).catch(String);
    expect(`${answer} ${told()}`).toContain(reason);
    expect(`${answer} ${told()}`).not.toContain('SECRET');
  });
});
