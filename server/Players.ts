import { createHash, randomBytes } from 'node:crypto';
import type { Client } from '@libsql/client';

const hashOf = (token: string) => createHash('sha256').update(token).digest('hex');

/** Players need no sign-up: whoever holds a token is its player. Only the token's hash is stored. */
export class Players {
  constructor(private readonly database: Client) {}

  async create(): Promise<{ uid: string; token: string }> {
    const uid = randomBytes(8).toString('hex');
    const token = randomBytes(32).toString('base64url');
    await this.database.execute('INSERT INTO players (uid, tokenHash) VALUES (?, ?)', [uid, hashOf(token)]);
    return { uid, token };
  }

  async find(token?: string): Promise<string | undefined> {
    if (!token) return undefined;
    const { rows } = await this.database.execute('SELECT uid FROM players WHERE tokenHash = ?', [hashOf(token)]);
    return rows[0]?.uid?.toString();
  }

  async readCloudSave(uid: string): Promise<string> {
    const { rows } = await this.database.execute('SELECT cloudSave FROM players WHERE uid = ?', [uid]);
    return rows[0]?.cloudSave?.toString() ?? '';
  }

  async writeCloudSave(uid: string, record: string): Promise<void> {
    await this.database.execute('UPDATE players SET cloudSave = ? WHERE uid = ?', [record, uid]);
  }

  /** Tells whether the player had not used this code before. */
  async useGiftCode(uid: string, code: string): Promise<boolean> {
    const { rowsAffected } = await this.database.execute('INSERT OR IGNORE INTO usedGiftCodes VALUES (?, ?)', [
      uid,
      code,
    ]);
    return rowsAffected > 0;
  }
}
