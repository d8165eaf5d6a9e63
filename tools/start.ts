// npm start [-- --host]
import { networkInterfaces } from 'node:os';
import { parseArgs } from 'node:util';
import { openService } from '../server/openService';
import { serveGame } from '../server/serveGame';
import { buildGame } from './buildGame';
import { builtTables } from './builtTables';
import { endWithNpm } from './endWithNpm';
import { DIST } from './paths';

const { values } = parseArgs({ options: { host: { type: 'boolean' } } });

endWithNpm();
await buildGame(DIST);
const opened = await openService(builtTables()).catch((error: Error) => {
  console.error(`No rankings and no cloud save, since the service did not start: ${error.message}`);
  return undefined;
});
const { port } = await serveGame({
  folder: DIST,
  ...opened,
  hostname: values.host ? '0.0.0.0' : '127.0.0.1',
  port: Number(process.env.PORT ?? 8080),
}).catch((error: Error) => {
  console.error(`The game can't be served (${error.message}). PORT names another port.`);
  process.exit(1);
});

console.log(`\nVesqora is at http://127.0.0.1:${port}/`);
if (values.host) {
  for (const address of Object.values(networkInterfaces()).flat()) {
    if (address?.family === 'IPv4' && !address.internal)
      console.log(`On a phone:   http://${address.address}:${port}/`);
  }
}
