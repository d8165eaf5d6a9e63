import { posix } from 'node:path';

/** The game's folders, from the lowest to the highest. A file imports from its own floor and from those below. */
export const FLOORS = [
  'contract',
  'engine',
  'toolkit',
  'foundation',
  'config',
  'platform',
  'ui',
  'systems',
  'battle',
  'channel',
  'screens',
  'sidegame',
  'app',
];

/** What each room may import beside its own files. */
const ROOMS: Record<string, readonly string[] | undefined> = {
  ...Object.fromEntries(FLOORS.map((floor, height) => [floor, FLOORS.slice(0, height)])),
  host: ['contract'],
  server: ['contract'],
  'main.ts': [...FLOORS, 'host'],
};

/** The packages that not everybody may import, and where they belong. */
const PACKAGES = [
  { name: /^pixi\.js/, home: /^src\/engine\/render\// },
  { name: /^node:/, home: /^(server|src\/engine\/headless)\// },
];

const ENTRY = 'src/main.ts';
/** What the game doesn't reach says so by its folder. */
const SPARE = /\/spare\//;
/** These serve the tests, the tools or the service, whether the game reaches them or not. */
const FOR_OTHERS = /\/(testing|headless|contract)\/|^server\//;

const IMPORT = /\b(?:from|import|module)\s*\(?\s*'([^'\n]+)'/g;

/** Source texts by their paths from the project's root. */
export type Sources = ReadonlyMap<string, string>;

const roomOf = (file: string) => file.split('/')[file.startsWith('src/') ? 1 : 0];

/** The project's files and the packages that a file names, for their values or only for their types. */
function importsOf(file: string, sources: Sources): { files: string[]; packages: string[] } {
  const names = Array.from(sources.get(file)?.matchAll(IMPORT) ?? [], ([, name]) => name);
  const isOwn = (name: string) => /^(\.|@\/)/.test(name);
  const pathOf = (name: string) =>
    name.startsWith('@/') ? posix.join('src', name.slice(2)) : posix.join(posix.dirname(file), name);
  return {
    files: names.filter(isOwn).map(name => pathOf(name).replace(/(\.ts)?(\?.*)?$/, '.ts')),
    packages: names.filter(name => !isOwn(name)),
  };
}

export function findWrongImports(sources: Sources): string[] {
  return [...sources.keys()].flatMap(file => {
    const room = roomOf(file);
    const allowed = ROOMS[room];
    if (!allowed) return `${file}: "${room}" has no place among the floors`;

    const { files, packages } = importsOf(file, sources);
    return [
      ...files.filter(other => roomOf(other) !== room && !allowed.includes(roomOf(other))),
      ...packages.filter(used => PACKAGES.some(({ name, home }) => name.test(used) && !home.test(file))),
    ].map(imported => `${file}: "${room}" may not import ${imported}`);
  });
}

export function findMisplacedFiles(sources: Sources): string[] {
  const reached = new Set([ENTRY]);
  for (const file of reached) for (const imported of importsOf(file, sources).files) reached.add(imported);

  return [...sources.keys()]
    .filter(file => !FOR_OTHERS.test(file) && SPARE.test(file) === reached.has(file))
    .map(
      file =>
        `${file}: the game ${reached.has(file) ? 'uses it, so it leaves' : 'never reaches it, so it belongs in'} spare/`,
    );
}
