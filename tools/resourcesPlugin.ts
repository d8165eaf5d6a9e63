import { createHash } from 'node:crypto';
import { copyFileSync, createReadStream, mkdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import type { Plugin } from 'vite';
import { filesOf, type Manifest } from '../src/engine/resources/manifest.ts';
import { RESOURCES } from './paths.ts';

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
    // A server that says nothing about caching would let a browser give new code the manifest of an old build.
    transformIndexHtml(html) {
      const hash = createHash('sha256').update(readFileSync(join(RESOURCES, 'manifest.json')));
      return html.replace('res/manifest.json', `$&?${hash.digest('hex').slice(0, 10)}`);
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
