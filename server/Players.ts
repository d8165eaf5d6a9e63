import { createHash, randomBytes } from 'node:crypto';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import type { Bytes } from './command';
import { type Database, IDLE_MS, textOf } from './database';

const DAY_MS = 86_400_000;

interface Player {
  uid: string;
  token: string;
}

const hashOf = (token: string) => createHash('sha256').update(token).digest('hex');

/** Players need no sign-up: whoever holds a token is its player. Only the token's hash is stored. */
export class Players {
  constructor(
    private readonly database: Database,
    private readonly now: () => number,
  ) {}

  async create(): Promise<Player> {
    const uid = randomBytes(8).toString('hex');
    const token = randomBytes(32).toString('base64url');
    await this.database.execute('INSERT INTO players (uid, tokenHash, expiresAt) VALUES (?, ?, ?)', [
      uid,
      hashOf(token),
      this.now() + IDLE_MS,
    ]);
    return { uid, token };
  }

  /** Finds a player who comes for another visit, and puts his expiry off. */
  async welcomeBack(token = ''): Promise<Player | undefined> {
    const uid = await this.find(token);
    if (!uid) return undefined;
    const expiresAt = this.now() + IDLE_MS;
    const { rows } = await this.database.execute('SELECT 1 FROM players WHERE uid = ? AND expiresAt < ?', [
      uid,
      expiresAt - DAY_MS,
    ]);
    // Whoever has stored something comes without a write, also while another process is changing the file.
    if (rows.length > 0)
      await this.database.execute('UPDATE players SET expiresAt = ? WHERE uid = ?', [expiresAt, uid]);
    return { uid, token };
  }

  /** Forgets up to `most` of the players who have expired, and tells whether there were any. */
  async dropExpired(most: number): Promise<boolean> {
    const { rowsAffected } = await this.database.execute(
      'DELETE FROM players WHERE rowid IN (SELECT rowid FROM players WHERE expiresAt < ? LIMIT ?)',
      [this.now(), BigInt(most)],
    );
    return rowsAffected > 0;
  }

  async find(token?: string): Promise<string | undefined> {
    if (!token) return undefined;
    const { rows } = await this.database.execute('SELECT CAST(uid AS BLOB) AS uid FROM players WHERE tokenHash = ?', [
      hashOf(token),
    ]);
    return rows[0] && textOf(rows[0].uid);
  }

  /** The request that brought the save, packed. */
  async readCloudSave(uid: string): Promise<Bytes | undefined> {
    const { rows } = await this.database.execute(
      'SELECT CAST(cloudSave AS BLOB) AS save, typeof(cloudSave) AS type FROM players WHERE uid = ?',
      [uid],
    );
    const { save = null, type } = rows[0] ?? {};
    if (!(save instanceof ArrayBuffer)) return undefined;
    return type === 'text' ? this.packCloudSave(uid, save) : Buffer.from(save);
  }

  /** Earlier versions stored plain texts, and not every sender packs. One is packed as it is first read, and stays so. */
  private async packCloudSave(uid: string, save: ArrayBuffer): Promise<Bytes> {
    const packed = await promisify(gzip)(JSON.stringify({ data: textOf(save) }));
    await this.database
      .execute('UPDATE players SET cloudSave = ? WHERE uid = ? AND CAST(cloudSave AS BLOB) = ?', [packed, uid, save])
      // Somebody is changing the database: then it waits for the next reader.
      .catch(() => {});
    return packed;
  }

  async cloudSaveBytes(uid: string): Promise<number> {
    const { rows } = await this.database.execute('SELECT octet_length(cloudSave) AS bytes FROM players WHERE uid = ?', [
      uid,
    ]);
    return Number(rows[0]?.bytes ?? 0);
  }

  /** Tells whether there still is such a player. What came packed stays so. */
  async writeCloudSave(uid: string, save: string | Bytes): Promise<boolean> {
    const { rowsAffected } = await this.database.execute('UPDATE players SET cloudSave = ? WHERE uid = ?', [save, uid]);
    return rowsAffected > 0;
  }

  /** Tells whether the gift is due: the player had not used this code before, or did so by this very request. */
  async useGiftCode(uid: string, code: string, requestId: string | null): Promise<boolean> {
    const { rowsAffected } = await this.database.execute(
      `INSERT INTO usedGiftCodes (uid, code, requestId) VALUES (?, ?, ?)
       ON CONFLICT DO UPDATE SET requestId = requestId WHERE requestId = excluded.requestId`,
      [uid, code, requestId],
    );
    return rowsAffected > 0;
  }
}
