import { statSync } from 'node:fs';
import { type Client, createClient, type InStatement, LibsqlError, type Value } from '@libsql/client';
import { wellFormed } from './DatabaseServer';
import { addressOf, createTables, findMoving, isFile, textOf } from './database';

/** How long the file's other users get to close it. */
const LOCK_WAIT_MS = 2000;
/** A slow line takes its time for a batch. */
const ANSWER_MS = 60_000;
/** In one batch, a larger row excepted: a server takes 10 MB, in which a byte may fill two. */
const MOST_BYTES = 1_000_000;
const MOST_ROWS = 100;

/** All that a service creates, but for `bands`: triggers fill that as the entries come. */
const TABLES = ['players', 'usedGiftCodes', 'entries'];
/** No table has this name. A service that asks for the players is told so, and waits as for a server that is away. */
const REST = 'the rest of the players, which `npm run move` brings';
/** Nor this one, which earlier versions of the service then miss in the file. */
const MOVED = 'players, who have moved to a database server';

/** A text as the service itself would store it: it must find again what came with a repeated request. */
const toStore = (value: Value, type: Value) => (type === 'text' ? wellFormed(textOf(value)) : value);

async function countRows(client: Pick<Client, 'execute'>, table: string): Promise<number> {
  const { rows } = await client.execute(`SELECT count(*) AS size FROM "${table}"`);
  return Number(rows[0].size);
}

/** While the players have another name, no service can add any. */
const hide = (players: string, missing: string) => [
  `ALTER TABLE players RENAME TO "${players}"`,
  `CREATE VIEW players AS SELECT * FROM "${missing}"`,
];
const show = (players: string) => ['DROP VIEW players', `ALTER TABLE "${players}" RENAME TO players`];

/** On an empty server a player of the file would be a new one, and the server then couldn't take the file's any more. */
export async function expectMove(server: Client, path: string): Promise<void> {
  if (!statSync(path, { throwIfNoEntry: false })?.size) return;
  const { rows } = await server.execute("SELECT 1 FROM sqlite_schema WHERE name = 'players'");
  if (rows.length > 0 && (await countRows(server, 'players')) > 0) return;
  const file = createClient({ url: addressOf(path) });
  const moved = await findMoving(file);
  const size = await countRows(file, moved ?? 'players');
  file.close();
  if (size === 0) return;
  if (moved) throw new Error(`It has no players, though those of ${path} have moved.`);
  throw new Error(`It has no players yet, and ${path} has ${size}. Stop this, run \`npm run move\`, and start again.`);
}

/** Copies a service's file to an empty server, and goes on where an earlier try broke off. Tells how many players it has. */
export async function movePlayers(path: string, url: string): Promise<number> {
  if (isFile(url)) throw new Error('DATABASE_URL names no database server.');
  const file = await openAlone(path);
  const server = createClient({ url: url.replace(/^ws/, 'http'), fetch: ask });
  try {
    // An earlier try may have lacked only the last step.
    const moved = await findMoving(file);
    if (moved && moved !== (await findMoving(server))) throw new Error(`The players of ${path} have moved already.`);
    const players = moved ?? (await bring(path, file, server));
    await server.batch(show(players), 'write');
    return await countRows(file, players);
  } finally {
    server.close();
    file.close();
  }
}

/** Copies all to the server, hidden, and hides them in the file too: whoever joined that from now on would be lost. */
async function bring(path: string, file: Client, server: Client): Promise<string> {
  await createTables(file, Date.now());
  await file.execute('PRAGMA wal_checkpoint(TRUNCATE)');
  // Whoever has changed the file since an earlier try has changed this too.
  const { mtimeMs, size } = statSync(path);
  const players = `players of ${mtimeMs}-${size}`;
  await prepare(server, players);
  for (const table of TABLES) await copy(file, server, table, players);
  await file.batch(hide(players, MOVED), 'write');
  return players;
}

function ask(request: Request): Promise<Response> {
  return fetch(request, { signal: AbortSignal.timeout(ANSWER_MS) }).catch(({ message, cause }) => {
    const reason = cause?.message || cause?.code || message;
    throw new Error(`The server does not answer (${reason}). Run this again later, and it goes on.`);
  });
}

/** Keeps everybody else away from the file: what a service stored meanwhile would be lost. */
async function openAlone(path: string): Promise<Client> {
  if (!statSync(path, { throwIfNoEntry: false })?.size) throw new Error(`There is no ${path}.`);
  const file = createClient({ url: addressOf(path), timeout: LOCK_WAIT_MS, intMode: 'bigint' });
  try {
    await file.execute('PRAGMA locking_mode = EXCLUSIVE');
    await file.execute('BEGIN EXCLUSIVE');
    return file;
  } catch (error) {
    if (!(error instanceof LibsqlError) || error.code !== 'SQLITE_BUSY') throw error;
    throw new Error(`${path} is in use. Stop the service first.`);
  }
}

/** Makes room for the players, or finds those that an earlier try has brought. */
async function prepare(server: Client, players: string): Promise<void> {
  const transaction = await server.transaction('write');
  try {
    const unfinished = await findMoving(transaction);
    if (unfinished === players) return;
    if (unfinished) await transaction.batch([`DELETE FROM "${unfinished}"`, ...show(unfinished)]);
    // Fails where a table of the same name is somebody else's.
    await createTables(transaction, Date.now());
    const count = await countRows(transaction, 'players');
    if (count > 0) throw new Error(`The server has players already: ${count}.`);
    // What is left of players whom an operator deleted goes. He may have dropped some tables, and so their triggers.
    await transaction.batch(TABLES.map(name => `DROP TABLE ${name}`));
    await createTables(transaction, Date.now());
    await transaction.batch(hide(players, REST));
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
