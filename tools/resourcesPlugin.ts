import { copyFileSync, createReadStream, mkdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import type { Plugin } from 'vite';
import { filesOf, type Manifest } from '../src/engine/resources/manifest';
import { RESOURCES } from './paths';

/** Puts the built content under `res/`: served in place during development, copied for a release. */
export function resources(): Plugin {
  return {
    name: 'resources',
    configureServer(server) {
      server.middlewares.use('/res', (request, response) => {
        const name = basename(decodeURIComponent(new URL(request.url ?? '', 'file:').pathname));
        createReadStream(join(RESOURCES, name))
          .on('error', () => response.writeHead(404).end())
          .pipe(response);
      });
    },
    writeBundle({ dir = '' }) {
      const manifest: Manifest = JSON.parse(readFileSync(join(RESOURCES, 'manifest.json'), 'utf8'));
      mkdirSync(join(dir, 'res'), { recursive: true });
      for (const file of ['manifest.json', ...filesOf(manifest)]) {
        copyFileSync(join(RESOURCES, file), join(dir, 'res', file));
      }
    },
  };
}
