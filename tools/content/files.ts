import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { ROOT } from '../paths';

// Source paths count from the project's root and use forward slashes on every system.

function entriesOf(folder: string) {
  const path = join(ROOT, folder);
  return existsSync(path) ? readdirSync(path, { withFileTypes: true }).sort((a, b) => (a.name < b.name ? -1 : 1)) : [];
}

export function foldersIn(folder: string): string[] {
  return entriesOf(folder)
    .filter(entry => entry.isDirectory())
    .map(entry => `${folder}/${entry.name}`);
}

export function filesIn(folder: string, ending = ''): string[] {
  return entriesOf(folder)
    .filter(entry => entry.isFile() && entry.name.endsWith(ending) && !entry.name.endsWith('.test.ts'))
    .map(entry => `${folder}/${entry.name}`);
}

export function filesBelow(folder: string, ending = ''): string[] {
  return [...filesIn(folder, ending), ...foldersIn(folder).flatMap(inner => filesBelow(inner, ending))];
}

export const exists = (file: string) => existsSync(join(ROOT, file));
export const isFolder = (path: string) => statSync(join(ROOT, path), { throwIfNoEntry: false })?.isDirectory();
export const readBytes = (file: string) => readFileSync(join(ROOT, file));
export const readText = (file: string) => readFileSync(join(ROOT, file), 'utf8');
export const readJson = <T>(file: string): T => JSON.parse(readText(file));

/** The last name of a path, without its ending. */
export const stem = (path: string) => path.replace(/^.*\/|\.\w+$/g, '');

export async function importDefault<T>(file: string): Promise<T | undefined> {
  const module: { default?: T } = await import(pathToFileURL(join(ROOT, file)).href);
  return module.default;
}

export const digest = (data: string | Uint8Array) => createHash('sha1').update(data).digest('hex').slice(0, 10);

const digests = new Map<string, string>();

/** Changes whenever one of these files does, comes or goes. */
export function digestOf(files: string[]): string {
  for (const file of files) {
    if (!digests.has(file)) digests.set(file, exists(file) ? file + digest(readBytes(file)) : '');
  }
  return digest(files.map(file => digests.get(file)).join());
}

/** On Windows a virus scanner may hold a new file for a moment, and nobody can rename it then. */
function renameSoon(from: string, to: string, triesLeft = 50): void {
  try {
    renameSync(from, to);
  } catch (error) {
    if (triesLeft === 0) throw error;
    Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, 100);
    renameSoon(from, to, triesLeft - 1);
  }
}

/** A reader never meets half a file, even while two builds run. */
export function writeWhole(path: string, data: string | Uint8Array): void {
  mkdirSync(dirname(path), { recursive: true });
  const draft = `${path}.${process.pid}.draft`;
  writeFileSync(draft, data);
  renameSoon(draft, path);
}
