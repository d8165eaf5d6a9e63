// DATABASE_URL=… npm run move
import { withoutSecrets } from '../server/DatabaseServer';
import { movePlayers } from '../server/movePlayers';
import { DATA_FILE } from '../server/openService';

console.log(`Copying the players of ${DATA_FILE}…`);
try {
  const count = await movePlayers(DATA_FILE, process.env.DATABASE_URL ?? 'file:');
  console.log(`Players that the server has now: ${count}.`);
} catch (error) {
  console.error(withoutSecrets(`${error}`));
  // Setting the code instead of calling `process.exit` lets pending output finish, while the shell
  // still sees a failure.
  process.exitCode = 1;
}
