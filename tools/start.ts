// npm start [-- --host]
import { once } from 'node:events';
import { createRequire } from 'node:module';
import { createServer } from 'node:net';
import { networkInterfaces } from 'node:os';
import { parseArgs } from 'node:util';
import { serveGame } from '../server/serveGame';
import { buildGame } from './buildGame';
import { builtTables } from './builtTables';
import { DIST } from './paths';
import { takePlace } from './takePlace.mjs';

const { values } = parseArgs({ options: { host: { type: 'boolean' } }, allowPositionals: true });
const hostname = values.host ? '0.0.0.0' : '127.0.0.1';
const wishedPort = Number(process.env.PORT ?? 8080);

function giveUp(error: Error): never {
  console.error(`The game can't be served (${error.message}). PORT names another port.`);
  process.exit(1);
}

/**
 * Whoever serves the game here already, or builds it, would lose its files to the build. Nobody listens on the port
 * meanwhile, so visitors are refused at once: a balancer then sends them to another machine.
 */
async function takePort(): Promise<void> {
  if (!(await takePlace(`port-${wishedPort || process.pid}`))) throw new Error('another start has this port');
  const server = createServer().listen(wishedPort, hostname);
  await once(server, 'listening');
  server.close();
}

/** On some machines the database can't be loaded. Only `require` lets that be caught: `import` ends the process later. */
async function startService() {
  createRequire(import.meta.url)('@libsql/client');
  const { openService } = await import('../server/openService');
  return openService(builtTables());
}

await takePort().catch(giveUp);
await buildGame(DIST);
const opened = await startService().catch((error: Error) => {
  console.error(`No rankings and no cloud save, since the service did not start: ${error.message}`);
  return undefined;
});
const { port } = await serveGame({ folder: DIST, ...opened, hostname, port: wishedPort }).catch(giveUp);

console.log(`\nVesqora is at http://127.0.0.1:${port}/`);
if (values.host) {
  for (const address of Object.values(networkInterfaces()).flat()) {
    if (address?.family === 'IPv4' && !address.internal)
      console.log(`On a phone:   http://${address.address}:${port}/`);
  }
}
