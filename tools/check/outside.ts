import { runInNewContext } from 'node:vm';
import { analyze } from 'eslint-scope';
import { parseSync, transformWithOxc } from 'vite';

/** Where `world` is filled and drawn, and the page around the game. */
const DOORS = /^src\/(main\.ts|host\/|engine\/(browser|headless|render)\/)/;

/** The language's own globals, but for those through which the rest can be had. */
const LEAKY = ['globalThis', 'console', 'eval', 'Function', 'Intl', 'Temporal', 'Atomics'];
const HARMLESS = new Set<string>([
  ...runInNewContext('Object.getOwnPropertyNames(globalThis)').filter((name: string) => !LEAKY.includes(name)),
  ...['atob', 'btoa', 'structuredClone', 'TextDecoder', 'TextEncoder', 'URL', 'URLSearchParams'],
  'BUILD_SETTINGS',
]);

/** Two globals are harmless only in some of their uses, which these patterns know by the code around the name. */
const HARMLESS_USES: Record<string, ((before: string, after: string) => boolean) | undefined> = {
  Math: (_before, after) => /^\.(?!random\b)/.test(after),
  Date: (before, after) =>
    before.endsWith('new ') ? /^\([^)]/.test(after) : before.endsWith('instanceof ') || /^\.(parse|UTC)\b/.test(after),
};

/** Finds the ways to the clock, chance, storage, the network or the page that go round `world`. */
export async function findWaysOutside(file: string, source: string): Promise<string[]> {
  if (DOORS.test(file)) return [];

  // Without its types, a file names only the globals that it really touches.
  const { code } = await transformWithOxc(source, file, { sourcemap: false });
  const { program } = parseSync(file, code, { lang: 'js', range: true });
  // The parser's type for a program also allows for TypeScript, which is gone by now.
  const { globalScope } = analyze(program as Parameters<typeof analyze>[0], {
    ecmaVersion: 2022,
    sourceType: 'module',
    fallback: 'iteration',
  });
  return (globalScope?.through ?? []).flatMap(({ identifier: { name, range: [start, end] = [0, 0] } }) => {
    const isHarmless = HARMLESS_USES[name]?.(code.slice(0, start), code.slice(end)) ?? HARMLESS.has(name);
    const use = code.slice(start).match(/^[\w.]+(\(\))?/)?.[0];
    return isHarmless ? [] : `${file}: ask \`world\` in place of ${use}, so that the game also runs without a browser`;
  });
}
