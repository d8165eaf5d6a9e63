/*
 * Runs the house rules on small invented sources and compares the faults with what is expected.
 * The rules about imports and spare folders take a map from path to text, so none of the named
 * files has to exist. The search for ways outside takes one path and one source at a time.
 */
import { expect, test } from 'vitest';
import { findMisplacedFiles, findWrongImports } from './floors';
import { findWaysOutside } from './outside';

test.each([
  ['src/ui/a.ts', "import { b } from '@/foundation/b';", 0],
  ['src/ui/tips/a.ts', "import { b } from '../b';", 0],
  ['src/engine/render/a.ts', "import { Texture } from 'pixi.js';", 0],
  ['server/a.ts', "import { b } from '@/contract/b';", 0],
  ['src/foundation/a.ts', "import { b } from '@/screens/b';", 1],
  ['src/foundation/a.ts', "import type { B } from '../config/B';", 1],
  ['src/ui/a.ts', "export * from '@/ui/../systems/b';", 1],
  ['src/ui/a.ts', "type B = import('@/app/b').B;", 1],
  ['src/ui/a.ts', "declare module '@/app/b' {}", 1],
  ['src/app/a.ts', "import '@/host/b';", 1],
  ['src/app/a.ts', "import b from '../../content/b';", 1],
  ['src/host/a.ts', "import { b } from '@/engine/b';", 1],
  ['server/a.ts', "import { b } from '@/systems/b';", 1],
  ['src/engine/a.ts', "import { Texture } from 'pixi.js';", 1],
  ['src/systems/a.ts', "import { readFileSync } from 'node:fs';", 1],
  ['src/attic/a.ts', '', 1],
])('%s with "%s" has %i wrong imports', (file, source, count) => {
  expect(findWrongImports(new Map([[file, source]]))).toHaveLength(count);
});

test('a file lies in spare/ exactly when the game does not reach it', () => {
  // The walk starts at src/main.ts and reaches live.ts, then used.ts, which therefore may not stay
  // in spare/. Nothing reaches ready.ts, so it lies rightly there, and its import doesn't count as
  // a use of dead.ts.
  const sources = new Map([
    ['src/main.ts', "import { live } from '@/app/live';"],
    ['src/app/live.ts', "import { used } from './spare/used';"],
    ['src/app/spare/used.ts', ''],
    ['src/app/spare/ready.ts', "import { dead } from '../dead';"],
    ['src/app/dead.ts', ''],
  ]);
  // A fault begins with its file's path and a colon. The order is that of the map.
  const misplaced = findMisplacedFiles(sources).map(fault => fault.split(':')[0]);
  expect(misplaced).toEqual(['src/app/spare/used.ts', 'src/app/dead.ts']);
});

// A parameter named window is no global, so the last case counts one way and not three.
test.each([
  ['new Date(86_400_000)', 0],
  ['Math.floor(1.5)', 0],
  ['(window: number, canvas: HTMLCanvasElement) => [window, canvas]', 0],
  ['new Date()', 1],
  ['Date()', 1],
  ['Date.now()', 1],
  ['Math.random()', 1],
  ['(({ random }) => random())(Math)', 1],
  ['crypto.randomUUID()', 1],
  ['globalThis.localStorage', 1],
  ['indexedDB', 1],
  ["new WebSocket('ws://localhost')", 1],
  ['[(window: number) => window, window]', 1],
])('"%s" is %i ways round the world', async (expression, count) => {
  const source = `export const value = ${expression};`;
  expect(await findWaysOutside('src/systems/a.ts', source)).toHaveLength(count);
  // This folder is one of those where the outside may be touched, so the same source passes.
  expect(await findWaysOutside('src/engine/browser/a.ts', source)).toEqual([]);
});
