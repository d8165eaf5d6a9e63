import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const ROOT = fileURLToPath(new URL('..', import.meta.url));
/** Everything in here can be made again. */
export const BUILD = join(ROOT, '.build');
/** The built content: `manifest.json` and the files that it names. */
export const RESOURCES = join(BUILD, 'res');
/** The built game, ready for any static web server. */
export const DIST = join(ROOT, 'dist');
