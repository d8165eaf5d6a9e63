import { fileURLToPath } from 'node:url';
import type { Hono } from 'hono';
import type { Tables } from '@/contract/tables';
import { addressOf, openDatabase } from './database';
import { expectMove } from './movePlayers';
import { Refusal } from './Refusal';
import { createService } from './service';
import { readSettings } from './settings';
import { tidyUp } from './upkeep';

const UPKEEP_MS = 3_600_000;
const RETRY_MS = 60_000;

const beside = (path: string) => fileURLToPath(new URL(path, import.meta.url));

/** Where players are stored unless `DATABASE_URL` says otherwise. */
export const DATA_FILE = beside('../data/vesqora.db');

/**
 * The service as the environment asks for it, and the proxies before it. `DATABASE_URL` and `SETTINGS_FILE` replace the
 * usual places.
 */
export async function openService(tables: Tables): Promise<{ service: Hono; proxies: string[] }> {
  const database = await openDatabase(process.env.DATABASE_URL ?? addressOf(DATA_FILE), Date.now(), server =>
    expectMove(server, DATA_FILE),
  );
  const settings = readSettings(process.env.SETTINGS_FILE ?? beside('settings.json'));
  const setup = { database, settings, tables, now: Date.now };
  const service = createService(setup);

  const keepUp = async () => {
    let pause = UPKEEP_MS;
    await tidyUp(setup).catch(error => {
      // The database is away, or somebody is changing it.
      if (error instanceof Refusal) pause = RETRY_MS;
      else console.error(error);
    });
    setTimeout(keepUp, pause).unref();
  };
  keepUp();
  return { service, proxies: settings.proxies };
}
