// npm run build
import { buildGame } from './buildGame';
import { DIST } from './paths';

await buildGame(DIST);
console.log(`The game is in ${DIST}. Any static web server can serve it, from any path.`);
