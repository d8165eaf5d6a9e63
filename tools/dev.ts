// npm run dev

import { join } from 'node:path';
import { getRequestListener } from '@hono/node-server';
import { createServer, type Plugin } from 'vite';
import type { Tables } from '@/contract/tables';
import { openService } from '../server/openService';
import { buildContent } from './buildGame';
import { builtTables } from './builtTables';
import { startFileServer } from './fileServer';
import { ROOT } from './paths';

/** The code counts too: tables take constants from it, and the fonts their characters. */
const SOURCES = [join(ROOT, 'content'), join(ROOT, 'src')];

const development: Plugin = {
  name: 'development',
  async configureServer(server) {
    let tables: Tables | undefined;
    const { service } = await openService(name => {
      // The first lookup after the start or after a rebuild calls builtTables, and later lookups
      // share its result.
      tables ??= builtTables();
      return tables(name);
    });
    server.middlewares.use('/api', getRequestListener(service.fetch));
    const rebuild = async () => {
      // When the build gives no success, the old tables stay in use and the page isn't reloaded.
      if (!(await buildContent())) return;
      // Cleared before the reload is sent, so the fresh page can't be answered from the old
      // tables.
      tables = undefined;
      server.ws.send({ type: 'full-reload' });
    };
    let pending: NodeJS.Timeout | undefined;
    let lastBuild = Promise.resolve();
    server.watcher.on('all', async (_event, file) => {
      if (!SOURCES.some(folder => file.startsWith(folder))) return;
      // A change during a build waits for its end, so two builds never overlap. Then it restarts
      // the 100 ms timer: changes at 0, 40 and 80 ms give one build at 180 ms.
      await lastBuild;
      clearTimeout(pending);
      pending = setTimeout(() => {
        lastBuild = rebuild();
      }, 100);
    });
  },
};

await buildContent();
startFileServer();
const server = await createServer({
  root: ROOT,
  plugins: [development],
  server: { port: Number(process.env.PORT ?? 8080), watch: { ignored: ['**/.build/**', '**/data/*.db*'] } },
});
await server.listen();
server.printUrls();
