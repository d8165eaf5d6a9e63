import { posix } from 'node:path';
import { exists, filesBelow, isFolder, readText } from './files';

/** Imports of the project's own modules, those made at run time included. Those of types alone bring no code. */
const OWN_IMPORT = /(?:^(?:import|export) (?!type )[^;'=]*from |\bimport\()'(\.[^']*|@\/[^']*)'/gm;

const known = new Map<string, string[]>();

function importsOf(file: string): string[] {
  const imports =
    known.get(file) ??
    Array.from(readText(file).matchAll(OWN_IMPORT), ([, name]) => {
      const path = name.startsWith('@/') ? `src/${name.slice(2)}` : posix.join(posix.dirname(file), name);
      return path.endsWith('.json') ? path : `${path}.ts`;
    });
  known.set(file, imports);
  return imports;
}

/** These files, those below these folders, and all that any of them imports, however indirectly. */
export function withImports(paths: string[]): string[] {
  const all = new Set(paths.flatMap(path => (isFolder(path) ? filesBelow(path) : path)));
  for (const file of all) {
    if (!file.endsWith('.ts') || !exists(file)) continue;
    for (const imported of importsOf(file)) all.add(imported);
  }
  return [...all];
}
