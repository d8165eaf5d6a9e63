import type { Row } from '@libsql/client';
import { type Database, textOf } from '../database';
import { RANKINGS, type RankId } from './periods';

export interface Entry {
  uid: string;
  base64Name: string;
  score: string;
  rank: string;
  batchUserData: unknown;
}

const ORDER = 'band DESC, score DESC, reachedAt, entries.uid';
const FIELDS = `CAST(uid AS BLOB) AS uid, CAST(base64Name AS BLOB) AS name, score, CAST(snapshot AS BLOB) AS snapshot`;

/** A damaged snapshot is none, and its entry is hidden. */
function snapshotOf(row: Row): unknown {
  try {
    return JSON.parse(textOf(row.snapshot));
  } catch {
    return null;
  }
}

const entryOf = (row: Row, rank: number): Entry => ({
  uid: textOf(row.uid),
  base64Name: textOf(row.name),
  score: `${row.score}`,
  rank: `${rank}`,
  batchUserData: snapshotOf(row),
});

/** One period of one ranking. Of equal scores, the one that was reached first stands higher. */
export class Board {
  /** The period's first day, as the number yyyymmdd. */
  readonly period: number;
  private readonly name: string;
  private readonly bandWidth: number;

  constructor(
    private readonly database: Database,
    private readonly rankId: RankId,
    private readonly now: number,
    isLast = false,
  ) {
    const start = RANKINGS[rankId].periodStart(new Date(now), isLast ? -1 : 0);
    this.period = start.getFullYear() * 10_000 + (start.getMonth() + 1) * 100 + start.getDate();
    this.name = `${rankId}/${this.period}`;
    this.bandWidth = RANKINGS[rankId].bandWidth;
  }

  async size(): Promise<number> {
    const { rows } = await this.database.execute('SELECT total(size) AS size FROM bands WHERE board = ?', [this.name]);
    return Number(rows[0].size);
  }

  async entryOf(uid: string): Promise<Entry | undefined> {
    const { rows } = await this.database.execute(
      `SELECT ${FIELDS}, 1
         + (SELECT total(size) FROM bands WHERE board = own.board AND band > own.band)
         + (SELECT count(*) FROM entries WHERE board = own.board AND band = own.band AND score > own.score)
         + (SELECT count(*) FROM entries WHERE board = own.board AND band = own.band AND score = own.score
              AND (reachedAt, uid) < (own.reachedAt, own.uid)) AS rank
       FROM entries AS own WHERE board = ? AND uid = ?`,
      [this.name, uid],
    );
    return rows[0] && entryOf(rows[0], Number(rows[0].rank));
  }

  /** An entry's score and the size of its snapshot, without the work of finding its rank. */
  async peek(uid: string): Promise<{ score: number; bytes: number } | undefined> {
    const { rows } = await this.database.execute(
      'SELECT score, octet_length(snapshot) AS bytes FROM entries WHERE board = ? AND uid = ?',
      [this.name, uid],
    );
    return rows[0] && { score: Number(rows[0].score), bytes: Number(rows[0].bytes) };
  }

  /** The entries from rank `first` to rank `last`, as far as there are any. */
  async entriesBetween(first: number, last: number): Promise<Entry[]> {
    const { rows } = await this.database.execute(
      `WITH start AS (
         SELECT band, :first - 1 - (reach - size) AS skipped
         FROM (SELECT band, size, sum(size) OVER (ORDER BY band DESC) AS reach FROM bands WHERE board = :board)
         WHERE reach >= :first LIMIT 1)
       SELECT ${FIELDS} FROM entries WHERE board = :board AND band <= (SELECT band FROM start)
       ORDER BY ${ORDER} LIMIT :count OFFSET coalesce((SELECT skipped FROM start), 0)`,
      { board: this.name, first: BigInt(first), count: BigInt(last - first + 1) },
    );
    return rows.map((row, index) => entryOf(row, first + index));
  }

  /** Adds an entry, and tells whether it did. One that exists is replaced only with `mayReplace`. */
  async put(uid: string, score: number, base64Name: string, snapshot: unknown, mayReplace = true): Promise<boolean> {
    const { rowsAffected } = await this.database.execute(
      `INSERT INTO entries VALUES (:board, :uid, :score, :band, :now, :base64Name, :snapshot)
       ON CONFLICT DO UPDATE SET reachedAt = iif(score = :score, reachedAt, :now), score = :score, band = :band,
         base64Name = :base64Name, snapshot = :snapshot WHERE :mayReplace`,
      {
        board: this.name,
        uid,
        score,
        band: Math.floor(score / this.bandWidth),
        now: this.now,
        base64Name,
        snapshot: JSON.stringify(snapshot),
        mayReplace,
      },
    );
    return rowsAffected > 0;
  }

  /** Tells whether there was such an entry. */
  async moveScore(uid: string, difference: number, lowest: number): Promise<boolean> {
    const { rowsAffected } = await this.database.execute(
      `UPDATE entries SET reachedAt = :now, score = max(:lowest, score + :difference),
         band = CAST(max(:lowest, score + :difference) / :bandWidth AS INTEGER) WHERE board = :board AND uid = :uid`,
      { board: this.name, uid, difference, lowest, now: this.now, bandWidth: this.bandWidth },
    );
    return rowsAffected > 0;
  }

  async replaceSnapshot(uid: string, base64Name: string, snapshot: unknown): Promise<void> {
    await this.database.execute('UPDATE entries SET base64Name = ?, snapshot = ? WHERE board = ? AND uid = ?', [
      base64Name,
      JSON.stringify(snapshot),
      this.name,
      uid,
    ]);
  }

  /** Tells whether there was such an entry. */
  async remove(uid: string): Promise<boolean> {
    const { rowsAffected } = await this.database.execute('DELETE FROM entries WHERE board = ? AND uid = ?', [
      this.name,
      uid,
    ]);
    return rowsAffected > 0;
  }

  /** Forgets up to `most` entries of the periods before this one, and tells whether there were any. */
  async dropEarlierEntries(most: number): Promise<boolean> {
    const earlier = [`${this.rankId}/`, this.name];
    const { rowsAffected } = await this.database.execute(
      'DELETE FROM entries WHERE rowid IN (SELECT rowid FROM entries WHERE board > ? AND board < ? LIMIT ?)',
      [...earlier, BigInt(most)],
    );
    if (rowsAffected === 0) await this.database.execute('DELETE FROM bands WHERE board > ? AND board < ?', earlier);
    return rowsAffected > 0;
  }
}
