import { createHash } from 'node:crypto';
import { copyFileSync, createReadStream, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import type { Plugin } from 'vite';
import { filesOf, type Manifest } from '../src/engine/resources/manifest.ts';
import { RESOURCES } from './paths.ts';

/** What shows before the game's loading list begins. */
const FIRST_RESOURCES = ['scene/main', 'fgui/load'];

const hashOf = (text: string) => createHash('sha256').update(text).digest('hex').slice(0, 10);

/** The list of files, and its beginning: what a page shows first, and where the rest is. */
function readManifest() {
  const text = readFileSync(join(RESOURCES, 'manifest.json'), 'utf8');
  const manifest: Manifest = JSON.parse(text);
  const paths = new Set(FIRST_RESOURCES);
  for (const path of paths) {
    const entry = manifest.resources[path];
    for (const need of ('needs' in entry && entry.needs) || []) paths.add(need);
  }
  const first: Manifest = {
    resources: Object.fromEntries([...paths].map(path => [path, manifest.resources[path]])),
    whole: `manifest.${hashOf(text)}.json`,
  };
  return { manifest, text, first, firstText: `${JSON.stringify(first)}\n` };
}

/** Puts the built content under `res/`: served in place during development, copied for a release. */
export function resources(): Plugin {
  return {
    name: 'resources',
    config(_config, { command }) {
      // During development it changes under the running server, so the page asks for it.
      const start = command === 'build' ? readManifest().firstText : '';
      return { define: { START_MANIFEST: JSON.stringify(start) } };
    },
    configureServer(server) {
      server.middlewares.use('/res', (request, response) => {
        const name = basename(decodeURIComponent(new URL(request.url ?? '', 'file:').pathname));
        createReadStream(join(RESOURCES, name))
          .on('error', () => response.writeHead(404).end())
          .pipe(response);
      });
    },
    writeBundle({ dir = '' }) {
      const { manifest, text, first, firstText } = readManifest();
      const folder = join(dir, 'res');
      mkdirSync(folder, { recursive: true });
      for (const file of filesOf(manifest)) copyFileSync(join(RESOURCES, file), join(folder, file));
      writeFileSync(join(folder, 'manifest.json'), firstText);
      writeFileSync(join(folder, first.whole ?? ''), text);
    },
  };
}
