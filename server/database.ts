import { mkdirSync } from 'node:fs';
import { dirname } from 'node:path';
import { unescape as decoded } from 'node:querystring';
import { type Client, createClient, type InArgs, LibsqlError, type ResultSet, type Value } from '@libsql/client';
import { BUSY, DatabaseServer, READING } from './DatabaseServer';
import { Refusal, refuseUnless } from './Refusal';

export interface Database {
  execute(sql: string, args?: InArgs): Promise<ResultSet>;
  close(): void;
}

/** How long after his last visit a player who never stored anything is forgotten. */
export const IDLE_MS = 30 * 86_400_000;

/** How long a write waits for an operator who is changing the file. Nobody else is served meanwhile. */
const LOCK_WAIT_MS = 20;
/** How long the start waits for another service that creates the tables. */
const OPENING_MS = 5000;
/** How long all writes are then refused untried. */
const BUSY_MS = 200;

/**
 * Texts are read as bytes (`CAST(… AS BLOB)`): the library ends the process on a text that isn't UTF-8, and a disk may
 * damage any.
 */
export function textOf(bytes: Value = null): string {
  return bytes instanceof ArrayBuffer ? Buffer.from(bytes).toString() : `${bytes ?? ''}`;
}

// `bands` counts the entries in each range of scores, so that a rank is a short sum however many play.
const SCHEMA = `
  CREATE TABLE IF NOT EXISTS players (uid TEXT PRIMARY KEY, tokenHash TEXT NOT NULL UNIQUE, cloudSave TEXT);
  CREATE TABLE IF NOT EXISTS usedGiftCodes (uid TEXT, code TEXT, PRIMARY KEY (uid, code));

  CREATE TABLE IF NOT EXISTS entries (
    board TEXT, uid TEXT, score INTEGER NOT NULL, band INTEGER NOT NULL, reachedAt INTEGER NOT NULL,
    base64Name TEXT NOT NULL, snapshot TEXT NOT NULL, PRIMARY KEY (board, uid));
  CREATE INDEX IF NOT EXISTS ladder ON entries (board, band DESC, score DESC, reachedAt, uid);
  CREATE TABLE IF NOT EXISTS bands (board TEXT, band INTEGER, size INTEGER NOT NULL, PRIMARY KEY (board, band))
    WITHOUT ROWID;

  CREATE TRIGGER IF NOT EXISTS entryAdded AFTER INSERT ON entries BEGIN
    INSERT INTO bands VALUES (NEW.board, NEW.band, 1) ON CONFLICT DO UPDATE SET size = size + 1;
  END;
  CREATE TRIGGER IF NOT EXISTS entryMoved AFTER UPDATE OF band ON entries BEGIN
    UPDATE bands SET size = size - 1 WHERE board = OLD.board AND band = OLD.band;
    INSERT INTO bands VALUES (NEW.board, NEW.band, 1) ON CONFLICT DO UPDATE SET size = size + 1;
  END;
`;

/** Whoever stores anything stays for good. */
const keepPlayer = (trigger: string, event: string) => `
  CREATE TRIGGER ${trigger} AFTER ${event} BEGIN
    UPDATE players SET expiresAt = NULL WHERE uid = NEW.uid AND expiresAt IS NOT NULL;
  END`;

/** What came after the first files had been made. Their bands are counted anew, since rows may have been deleted. */
const upgrade = (now: number) => [
  'ALTER TABLE players ADD COLUMN expiresAt INTEGER',
  `UPDATE players SET expiresAt = ${now + IDLE_MS}
   WHERE cloudSave IS NULL AND uid NOT IN (SELECT uid FROM entries UNION SELECT uid FROM usedGiftCodes)`,
  'CREATE INDEX expiry ON players (expiresAt) WHERE expiresAt IS NOT NULL',
  keepPlayer('playerSaved', 'UPDATE OF cloudSave ON players'),
  keepPlayer('playerRanked', 'INSERT ON entries'),
  keepPlayer('playerGifted', 'INSERT ON usedGiftCodes'),

  'DELETE FROM bands',
  'INSERT INTO bands SELECT board, band, count(*) FROM entries GROUP BY board, band',
  `CREATE TRIGGER entryRemoved AFTER DELETE ON entries BEGIN
     UPDATE bands SET size = size - 1 WHERE board = OLD.board AND band = OLD.band;
   END`,
];

type Tables = Pick<Client, 'execute' | 'executeMultiple' | 'batch'>;

/** Creates what is missing, also while another service does the same. */
export async function createTables(client: Tables, now: number, isFirst = true): Promise<void> {
  // On a server that comes back without its players, each of them would be a new one for good. So there this fails.
  await client.executeMultiple(isFirst ? SCHEMA : `SELECT uid FROM players LIMIT 0; ${SCHEMA}`);
  const findMissing = async () => {
    const players = await client.execute('SELECT * FROM players LIMIT 0');
    const gifts = await client.execute('SELECT * FROM usedGiftCodes LIMIT 0');
    return [
      ...(players.columns.includes('expiresAt') ? [] : upgrade(now)),
      ...(gifts.columns.includes('requestId') ? [] : ['ALTER TABLE usedGiftCodes ADD COLUMN requestId TEXT']),
    ];
  };
  const missing = await findMissing();
  if (missing.length === 0) return;
  await client.batch(missing, 'write').catch(async error => {
    // The other one may have been faster.
    if ((await findMissing()).length > 0) throw error;
  });
}

export const isFile = (url: string) => /^(file:|:memory:)/.test(url);

/** libSQL decodes it: a folder may be named `my%20game`. */
export const addressOf = (path: string) => `file:${encodeURIComponent(path)}`;

/** The name of a table with players who are moving: on the server until all are there, and then in their file for good. */
export async function findMoving(client: Pick<Client, 'execute'>): Promise<string | undefined> {
  const { rows } = await client.execute("SELECT name FROM sqlite_schema WHERE name LIKE 'players of %'");
  return rows[0] && `${rows[0].name}`;
}

/** Opens an SQLite file (`file:…`) or a database server, and creates what is missing. `check` may refuse a server. */
export async function openDatabase(
  url: string,
  now = Date.now(),
  check = async (_server: Client) => {},
): Promise<Database> {
  if (!isFile(url)) {
    return new DatabaseServer(url, async (client, isFirst) => {
      // Tables that a refused start leaves behind would let the other services begin without their players.
      if (isFirst) await check(client);
      await createTables(client, now, isFirst);
      await check(client);
    });
  }
  const path = decoded(url.replace('file:', ''));
  mkdirSync(dirname(path), { recursive: true });
  const client = createClient({ url, timeout: LOCK_WAIT_MS });
  await client.execute(`PRAGMA busy_timeout = ${OPENING_MS}`);
  if (await findMoving(client)) {
    throw new Error(`The players of ${path} have moved to a database server. DATABASE_URL must name it.`);
  }
  await client.execute('PRAGMA journal_mode = WAL');
  await createTables(client, now);
  await client.execute(`PRAGMA busy_timeout = ${LOCK_WAIT_MS}`);

  let busyUntil = 0;
  return {
    async execute(sql, args) {
      refuseUnless(READING.test(sql) || performance.now() > busyUntil, BUSY, 503);
      try {
        return await client.execute(sql, args);
      } catch (error) {
        if (!(error instanceof LibsqlError) || error.code !== 'SQLITE_BUSY') throw error;
        busyUntil = performance.now() + BUSY_MS;
        // The library leaves a statement that met a lock unfinished, and its connection then commits nothing more.
        client.reconnect();
        throw new Refusal(BUSY, 503);
      }
    },
    close: () => client.close(),
  };
}
