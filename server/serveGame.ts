import { once } from 'node:events';
import { readFile } from 'node:fs/promises';
import { getRequestListener } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { Hono } from 'hono';
import { compress } from 'hono/compress';
import { etag } from 'hono/etag';
import { compressOnce } from './compressOnce';
import { guardedServer } from './limits/guardedServer';
import { addressList } from './limits/origin';
import { securityPolicy } from './securityPolicy';

export interface ServerOptions {
  /** The folder of the built game. */
  folder: string;
  /** Served under `api/`. Without it the game plays on its own. */
  service?: Hono;
  /** The addresses or networks of the proxies in front of it. */
  proxies?: string[];
  hostname: string;
  /** 0 takes any free port. */
  port: number;
}

export interface RunningServer {
  port: number;
  close(): Promise<void>;
}

/** Files other than these carry their content's hash in their names. */
const CHANGING_FILE = /(\/|\.html|\.txt|manifest\.json)$/;

export async function serveGame(options: ServerOptions): Promise<RunningServer> {
  const { folder, service, proxies = [], hostname, port } = options;
  const app = new Hono();
  app.use('/api/*', compress());
  if (service) app.route('/api', service);
  app.use(async (context, next) => {
    await next();
    const isLasting = context.res.ok && !CHANGING_FILE.test(context.req.path);
    context.header('cache-control', isLasting ? 'public, max-age=31536000, immutable' : 'no-cache');
    // Pages of other origins may run the game too. The service stays closed to them.
    context.header('access-control-allow-origin', '*');
  });
  app.use('/res/manifest.json', etag());
  const files = serveStatic({
    root: folder,
    async onFound(path, context) {
      if (path.endsWith('.html'))
        context.header('content-security-policy', securityPolicy(await readFile(path, 'utf8')));
    },
  });
  app.get('*', compressOnce(), files);

  const server = guardedServer(getRequestListener(app.fetch, { hostname }), addressList(proxies));
  await once(server.listen(port, hostname), 'listening');
  const address = server.address();
  return {
    port: address && typeof address === 'object' ? address.port : port,
    async close() {
      const closed = once(server.close(), 'close');
      server.closeAllConnections();
      await closed;
    },
  };
}
