import { join } from 'node:path';
import type { Hono } from 'hono';
import { answerOf, type Post } from '@/host/service';
import { type Database, openDatabase } from '../../server/database';
import { createService } from '../../server/service';
import { readSettings } from '../../server/settings';
import { builtTables } from '../builtTables';
import { ROOT } from '../paths';

/** The real service with its shipped settings, by default on a database that ends with the process. */
export async function localService(now = Date.now, database?: Database, proxies: string[] = []): Promise<Hono> {
  const settings = readSettings(join(ROOT, 'server/settings.json'));
  return createService({
    database: database ?? (await openDatabase(':memory:')),
    settings: { ...settings, proxies },
    tables: builtTables(),
    now,
  });
}

/** One player's line to a service in the same process. It keeps his cookie, as a browser does. */
export function lineTo(service: Hono): Post {
  let cookie = '';
  return async (path, data) => {
    const headers = { 'content-type': 'application/json', cookie };
    const response = await service.request(path, { method: 'POST', headers, body: JSON.stringify(data) });
    cookie = response.headers.get('set-cookie')?.split(';')[0] ?? cookie;
    return answerOf(response);
  };
}
