/*
 * Stops a shell as npm's would be stopped and expects the script below it to end without printing,
 * whether the shell goes before or after the script has started.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { text } from 'node:stream/consumers';
import { expect, test } from 'vitest';
import { ROOT } from './paths';

const SCRIPT = "console.error('started'); setTimeout(() => console.log('outlived it'), 10_000)";

test.skipIf(process.platform === 'win32').each([
  ['before it has begun', 'echo forking >&2; sleep 1'],
  ['while it runs', 'true'],
])(
  "a script ends with npm's shell, even one that keeps signals to itself, that is stopped %s",
  async (_case, delay) => {
    // `$$` inside the parentheses is still the outer shell's id. The last `true` keeps that shell
    // as a parent instead of letting it become the script.
    const command = `(${delay}; exec node --import ./tools/endWithNpm.mjs --eval "$SCRIPT" -- script $$); true`;
    const shell = spawn('sh', ['-c', command], { cwd: ROOT, env: { ...process.env, SCRIPT } });
    // The first output is "forking" in the one case and "started" in the other, which sets the
    // moment of the kill.
    await once(shell.stderr, 'data');
    shell.kill();
    // The script holds the other end until it is over.
    expect(await text(shell.stdout)).toBe('');
  },
);
