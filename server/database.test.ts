import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createClient } from '@libsql/client';
import { test } from 'vitest';
import { openDatabase } from './database';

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
  rmSync(folder, { recursive: true });
});
