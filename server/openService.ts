import { fileURLToPath } from 'node:url';
import type { Hono } from 'hono';
import { openDatabase } from './database';
import { createService } from './service';
import { readSettings } from './settings';

const beside = (path: string) => fileURLToPath(new URL(path, import.meta.url));

/** The service as the environment asks for it: `DATABASE_URL` and `SETTINGS_FILE` replace the usual places. */
export async function openService(): Promise<Hono> {
  const database = await openDatabase(process.env.DATABASE_URL ?? `file:${beside('../data/vesqora.db')}`);
  return createService(database, readSettings(process.env.SETTINGS_FILE ?? beside('settings.json')));
}
