import { statSync } from 'node:fs';
import { type Client, createClient, type InStatement, LibsqlError, type Value } from '@libsql/client';
import { wellFormed } from './DatabaseServer';
import { addressOf, createTables, isFile, textOf } from './database';

/** How long the file's other users get to close it. */
const LOCK_WAIT_MS = 2000;
/** A slow line takes its time for a batch. */
const ANSWER_MS = 60_000;
/** In one batch, a larger row excepted: a server takes 10 MB, in which a byte may fill two. */
const MOST_BYTES = 1_000_000;
const MOST_ROWS = 100;

/** All that a service creates, but for `bands`: triggers fill that as the entries come. */
const TABLES = ['players', 'usedGiftCodes', 'entries'];
const UNFINISHED = 'players of ';
/** No table has this name. A service that asks for the players is told so, and waits as for a server that is away. */
const REST = 'the rest of the players, which `npm run move` brings';

/** A text as the service itself would store it: it must find again what came with a repeated request. */
const toStore = (value: Value, type: Value) => (type === 'text' ? wellFormed(textOf(value)) : value);

async function countRows(client: Pick<Client, 'execute'>, table: string): Promise<number> {
  const { rows } = await client.execute(`SELECT count(*) AS size FROM "${table}"`);
  return Number(rows[0].size);
}

/** On an empty server a player of the file would be a new one, and the server then couldn't take the file's any more. */
export async function expectMove(server: Client, path: string): Promise<void> {
  if (!statSync(path, { throwIfNoEntry: false })?.size || (await countRows(server, 'players')) > 0) return;
  const file = createClient({ url: addressOf(path) });
  const size = await countRows(file, 'players');
  file.close();
  if (size === 0) return;
  throw new Error(`It has no players yet, and ${path} has ${size}. Stop this, run \`npm run move\`, and start again.`);
}

/** Copies a service's file to an empty server, and goes on where an earlier try broke off. Tells how many players it has. */
export async function movePlayers(path: string, url: string): Promise<number> {
  if (isFile(url)) throw new Error('DATABASE_URL names no database server.');
  const file = await openAlone(path);
  const server = createClient({ url: url.replace(/^ws/, 'http'), fetch: ask });
  try {
    // Whoever has changed the file since an earlier try has changed this too.
    const { mtimeMs, size } = statSync(path);
    const players = `${UNFINISHED}${mtimeMs}-${size}`;
    await prepare(server, players);
    for (const table of TABLES) await copy(file, server, table, players);
    await server.batch(['DROP VIEW players', `ALTER TABLE "${players}" RENAME TO players`], 'write');
    return await countRows(file, 'players');
  } finally {
    server.close();
    file.close();
  }
}

function ask(request: Request): Promise<Response> {
  return fetch(request, { signal: AbortSignal.timeout(ANSWER_MS) }).catch(({ message, cause }) => {
    const reason = cause?.message || cause?.code || message;
    throw new Error(`The server does not answer (${reason}). Run this again later, and it goes on.`);
  });
}

/** Brings the file up to date, and keeps everybody else away from it: what a service stored meanwhile would be lost. */
async function openAlone(path: string): Promise<Client> {
  if (!statSync(path, { throwIfNoEntry: false })?.size) throw new Error(`There is no ${path}.`);
  const file = createClient({ url: addressOf(path), timeout: LOCK_WAIT_MS, intMode: 'bigint' });
  try {
    await file.execute('PRAGMA locking_mode = EXCLUSIVE');
    await file.execute('BEGIN EXCLUSIVE');
    await createTables(file, Date.now());
    await file.execute('PRAGMA wal_checkpoint(TRUNCATE)');
    return file;
  } catch (error) {
    if (!(error instanceof LibsqlError) || error.code !== 'SQLITE_BUSY') throw error;
    throw new Error(`${path} is in use. Stop the service first.`);
  }
}

/** Until all are there, the players lie in a table of another name, and no service can add any. */
async function prepare(server: Client, players: string): Promise<void> {
  const transaction = await server.transaction('write');
  try {
    const { rows } = await transaction.execute(`SELECT name FROM sqlite_schema WHERE name LIKE '${UNFINISHED}%'`);
    const unfinished = rows[0]?.name;
    if (unfinished === players) return;
    if (unfinished) {
      const left = [unfinished, ...TABLES].map(name => `DROP TABLE IF EXISTS "${name}"`);
      await transaction.batch(['DROP VIEW players', ...left]);
    }
    // Fails where a table of the same name is somebody else's.
    await createTables(transaction, Date.now());
    const count = await countRows(transaction, 'players');
    if (count > 0) throw new Error(`The server has players already: ${count}.`);
    // What is left of players whom an operator deleted goes. He may have dropped some tables, and so their triggers.
    await transaction.batch(TABLES.map(name => `DROP TABLE ${name}`));
    await createTables(transaction, Date.now());
    await transaction.batch([
      `ALTER TABLE players RENAME TO "${players}"`,
      `CREATE VIEW players AS SELECT * FROM "${REST}"`,
    ]);
    await transaction.commit();
  } finally {
    transaction.close();
  }
}

/** Brings the rows that the server still lacks. They go in the file's order, and each batch whole or not at all. */
async function copy(file: Client, server: Client, table: string, players: string): Promise<void> {
  const target = table === 'players' ? players : table;
  const columns = ['rowid', ...(await file.execute(`SELECT * FROM ${table} LIMIT 0`)).columns];
  const values = columns.map(name => `iif(typeof(${name}) = 'text', CAST(${name} AS BLOB), ${name}), typeof(${name})`);
  const next = `SELECT ${values} FROM ${table} WHERE rowid > ? ORDER BY rowid LIMIT 1`;
  const insert = `INSERT INTO "${target}" (${columns}) VALUES (${columns.map(() => '?')})`;
  // Fails once somebody else has begun a copy of his own.
  const guard = `SELECT 1 FROM "${players}" LIMIT 0`;

  let batch: InStatement[] = [];
  let bytes = 0;
  const [{ last }] = (await server.execute(`SELECT coalesce(max(rowid), 0) AS last FROM "${target}"`)).rows;
  for (let place = last; ; ) {
    const [row] = (await file.execute(next, [place])).rows;
    if (batch.length > 0 && (!row || bytes > MOST_BYTES || batch.length === MOST_ROWS)) {
      await server.batch([guard, ...batch], 'write');
      batch = [];
      bytes = 0;
    }
    if (!row) return;
    const args = columns.map((_, index) => toStore(row[2 * index], row[2 * index + 1]));
    batch.push({ sql: insert, args });
    for (const value of args) bytes += value instanceof ArrayBuffer ? value.byteLength : `${value}`.length;
    place = row[0];
  }
}
