import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { text } from 'node:stream/consumers';
import { expect, test } from 'vitest';
import { ROOT } from './paths';

const SCRIPT = `
  import { endWithNpm } from './tools/endWithNpm.ts';
  endWithNpm();
  process.stderr.write('started');
  setTimeout(() => console.log('outlived it'), 10_000);`;

test("a script ends with npm's shell, even one that keeps signals to itself", async () => {
  const shell = spawn('sh', ['-c', 'node --import tsx --input-type=module --eval "$SCRIPT"; true'], {
    cwd: ROOT,
    env: { ...process.env, SCRIPT, npm_lifecycle_event: 'start' },
  });
  await once(shell.stderr, 'data');
  shell.kill();
  // The script holds the other end until it is over.
  expect(await text(shell.stdout)).toBe('');
});
