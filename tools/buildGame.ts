import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { build } from 'vite';
import { ROOT } from './paths';

/** Linux otherwise leaves each thread the memory that it has once used, which is a third of what the build takes. */
const THRIFTY = { ...process.env, MALLOC_ARENA_MAX: '2' };

/** In a process of its own, which reads every source afresh. Tells whether the content is sound. */
export async function buildContent(only: string[] = []): Promise<boolean> {
  const command = ['--import', 'tsx', 'tools/content/main.ts', ...only];
  const builder = spawn(process.execPath, command, { cwd: ROOT, stdio: 'inherit', env: THRIFTY });
  // Or it would get in the way of the next start.
  const end = () => builder.kill();
  process.once('exit', end);
  const [status, signal] = await once(builder, 'exit');
  process.off('exit', end);
  if (signal === 'SIGKILL') console.error('The system ended the build, most likely because it ran out of memory.');
  return status === 0;
}

/** Bundles the code and copies the built content beside it. */
export async function bundle(folder: string): Promise<void> {
  await build({ root: ROOT, logLevel: 'warn', build: { outDir: folder, emptyOutDir: true } });
}

export async function buildGame(folder: string): Promise<void> {
  console.log('Building the content…');
  if (!(await buildContent())) process.exit(1);
  console.log('Building the game…');
  await bundle(folder);
}
