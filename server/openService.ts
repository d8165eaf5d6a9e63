import { fileURLToPath } from 'node:url';
import type { Hono } from 'hono';
import type { Tables } from '@/contract/tables';
import { openDatabase } from './database';
import { createService } from './service';
import { readSettings } from './settings';
import { tidyUp } from './upkeep';

const UPKEEP_MS = 3_600_000;

const beside = (path: string) => fileURLToPath(new URL(path, import.meta.url));

/**
 * The service as the environment asks for it, and the proxies before it. `DATABASE_URL` and `SETTINGS_FILE` replace the
 * usual places.
 */
export async function openService(tables: Tables): Promise<{ service: Hono; proxies: string[] }> {
  const database = await openDatabase(process.env.DATABASE_URL ?? `file:${beside('../data/vesqora.db')}`);
  const settings = readSettings(process.env.SETTINGS_FILE ?? beside('settings.json'));
  const setup = { database, settings, tables, now: Date.now };
  const service = createService(setup);

  const keepUp = async () => {
    await tidyUp(setup).catch(console.error);
    setTimeout(keepUp, UPKEEP_MS).unref();
  };
  keepUp();
  return { service, proxies: settings.proxies };
}
