/*
 * Gathers the licence texts of the packages whose modules went into the built script, and appends
 * them to `licenses.txt` in the output folder. Module ids lead to package folders, and each folder
 * yields one notice. A package without a licence file makes the build fail.
 */
import { appendFileSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Plugin } from 'vite';

const PACKAGE_FOLDER = /^.*\/node_modules\/(@[^/]+\/)?[^/]+/;
const NOTICE = /^(licen[cs]e|notice|copying)/i;

interface Package {
  name: string;
  version: string;
  license?: string;
}

/** The words that a package asks to be passed on with it. */
function noticeOf(folder: string): string {
  const { name, version, license }: Package = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'));
  const files = readdirSync(folder).filter(file => NOTICE.test(file));
  if (files.length === 0) throw new Error(`${name} (${license}) comes without its licence, which dist/ must hold.`);
  const texts = files.map(file => readFileSync(join(folder, file), 'utf8').trim());
  return `${name} ${version}\n\n${texts.join('\n\n')}\n`;
}

/** Adds the licences of all packages in the script to the game's own list. */
export function licenses(): Plugin {
  return {
    name: 'licenses',
    apply: 'build',
    writeBundle({ dir = '' }, bundle) {
      const modules = Object.values(bundle).flatMap(output => (output.type === 'chunk' ? output.moduleIds : []));
      // Ids outside `node_modules` don't match and drop out as empty lists. The set keeps one
      // entry per folder, however many modules it supplied.
      const folders = new Set(modules.flatMap(id => id.match(PACKAGE_FOLDER)?.[0] ?? []));
      const notices = [...folders].sort().map(noticeOf);
      appendFileSync(join(dir, 'licenses.txt'), ['\n\nPACKAGES IN THE SCRIPT\n', ...notices].join('\n'));
    },
  };
}
