import { copyFileSync, createReadStream, mkdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import type { Plugin } from 'vite';
import type { Manifest, ResourceEntry } from '../src/engine/resources/manifest';
import { RESOURCES } from './paths';

function filesOf(entry: ResourceEntry): string[] {
  if (entry.kind === 'audio') return entry.takes.map(take => take.file);
  if (entry.kind === 'font') return entry.faces.map(face => face.file);
  return [entry.file];
}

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
      for (const file of new Set(['manifest.json', ...Object.values(manifest.resources).flatMap(filesOf)])) {
        copyFileSync(join(RESOURCES, file), join(dir, 'res', file));
      }
    },
  };
}
