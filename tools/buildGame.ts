import { spawnSync } from 'node:child_process';
import { build } from 'vite';
import { ROOT } from './paths';

/** Linux otherwise leaves each thread the memory that it has once used, which is a third of what the build takes. */
const THRIFTY = { ...process.env, MALLOC_ARENA_MAX: '2' };

/** In a process of its own, which reads every source afresh. Tells whether the content is sound. */
export function buildContent(only: string[] = []): boolean {
  const command = ['--import', 'tsx', 'tools/content/main.ts', ...only];
  const { status, signal } = spawnSync(process.execPath, command, { cwd: ROOT, stdio: 'inherit', env: THRIFTY });
  if (signal === 'SIGKILL') console.error('The system ended the build, most likely because it ran out of memory.');
  return status === 0;
}

/** Bundles the code and copies the built content beside it. */
export async function bundle(folder: string): Promise<void> {
  await build({ root: ROOT, logLevel: 'warn', build: { outDir: folder, emptyOutDir: true } });
}

export async function buildGame(folder: string): Promise<void> {
  console.log('Building the content…');
  if (!buildContent()) process.exit(1);
  console.log('Building the game…');
  await bundle(folder);
}
