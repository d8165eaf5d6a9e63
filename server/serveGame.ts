import type { AddressInfo } from 'node:net';
import { serve } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { Hono } from 'hono';
import { compress } from 'hono/compress';

export interface ServerOptions {
  /** The folder of the built game. */
  folder: string;
  /** Served under `api/`. Without it the game plays on its own. */
  service?: Hono;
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

export function serveGame({ folder, service, hostname, port }: ServerOptions): Promise<RunningServer> {
  const app = new Hono();
  app.use(compress());
  if (service) app.route('/api', service);
  app.use(async (context, next) => {
    await next();
    const isLasting = context.res.ok && !CHANGING_FILE.test(context.req.path);
    context.header('cache-control', isLasting ? 'public, max-age=31536000, immutable' : 'no-cache');
  });
  app.get('*', serveStatic({ root: folder }));

  return new Promise((resolve, reject) => {
    const server = serve({ fetch: app.fetch, hostname, port }, (address: AddressInfo) => {
      const close = () =>
        new Promise<void>(done => {
          server.close(() => done());
          if ('closeAllConnections' in server) server.closeAllConnections();
        });
      resolve({ port: address.port, close });
    });
    server.on('error', reject);
  });
}
