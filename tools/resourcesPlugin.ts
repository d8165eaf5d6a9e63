import { createHash } from 'node:crypto';
import { copyFileSync, createReadStream, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import type { Plugin } from 'vite';
import { filesOf, type Manifest, START_FILES } from '../src/engine/resources/manifest.ts';
import { RESOURCES } from './paths.ts';

/** What shows before the game's loading list begins. */
const FIRST_RESOURCES = ['scene/main', 'fgui/load'];

const hashOf = (text: string) => createHash('sha256').update(text).digest('hex').slice(0, 10);

/** The list of files as a page gets it: first what it shows first, under names that change with the build. */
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
  const firstText = `${JSON.stringify(first)}\n`;
  return { manifest, text, first, firstText, firstName: `start.${hashOf(firstText)}.json` };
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
    transformIndexHtml(_html, { bundle }) {
      if (!bundle) return;
      const { first, firstName } = readManifest();
      const content = [firstName, ...filesOf(first)].join(' ');
      return [{ tag: 'meta', attrs: { name: START_FILES, content }, injectTo: 'head' }];
    },
    writeBundle({ dir = '' }) {
      const { manifest, text, first, firstText, firstName } = readManifest();
      const folder = join(dir, 'res');
      mkdirSync(folder, { recursive: true });
      for (const file of ['manifest.json', ...filesOf(manifest)])
        copyFileSync(join(RESOURCES, file), join(folder, file));
      writeFileSync(join(folder, firstName), firstText);
      writeFileSync(join(folder, first.whole ?? ''), text);
    },
  };
}
