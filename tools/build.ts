// npm run build
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { securityPolicy } from '../server/securityPolicy';
import { buildGame } from './buildGame';
import { DIST } from './paths';

// Nothing below runs when the content fails, since buildGame then ends the process. The policy is
// computed from the index.html just written.
await buildGame(DIST);
console.log(`The game is in ${DIST}. Any static web server can serve it, from any path.
`);
console.log('Content-Security-Policy:', securityPolicy(readFileSync(join(DIST, 'index.html'), 'utf8')));
