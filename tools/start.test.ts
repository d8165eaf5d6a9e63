/*
 * Runs tools/start.ts in child processes to check that a port admits one start at a time. The
 * first test holds the port itself, the second lets two starts contend for it. Both read the
 * children's output to its end, which also waits for the processes that write it.
 */
import { spawn } from 'node:child_process';
import { createSocket } from 'node:dgram';
import { once } from 'node:events';
import { type AddressInfo, connect, createServer } from 'node:net';
import { text } from 'node:stream/consumers';
import { expect, test } from 'vitest';
import { ROOT } from './paths';

test('a second start on one port ends before it builds over the files of the first', async () => {
  const first = createServer().listen(0, '127.0.0.1');
  await once(first, 'listening');
  const { port } = first.address() as AddressInfo;
  const second = spawn(process.execPath, ['--import', 'tsx', 'tools/start.ts'], {
    cwd: ROOT,
    env: { ...process.env, PORT: `${port}` },
  });
  const output = await Promise.all([text(second.stdout), text(second.stderr)]);
  first.close();
  expect(output).toEqual(['', expect.stringContaining('PORT names another port')]);
});

test.skipIf(process.platform === 'win32')(
  'of two starts at once one builds, turns visitors away meanwhile, and ends with all that it has begun',
  async () => {
    // Another program may hold the port on UDP.
    const stranger = createSocket('udp4');
    await once(stranger.bind(0, '127.0.0.1'), 'listening');
    const { port } = stranger.address();
    // The shell passes on its own process id as $$, and the trailing true keeps it running as the
    // parent of node.
    const command = 'node --import ./tools/endWithNpm.mjs --import tsx tools/start.ts $$; true';
    const start = () => spawn('sh', ['-c', command], { cwd: ROOT, env: { ...process.env, PORT: `${port}` } });
    const starts = [start(), start()];
    const outputs = starts.map(({ stdout, stderr }) => Promise.all([text(stdout), text(stderr)]));
    await Promise.race(starts.map(shell => once(shell, 'exit')));

    await expect(once(connect(port, '127.0.0.1'), 'connect')).rejects.toThrow('ECONNREFUSED');
    // Only the shells get the signal. The outputs end once node has ended too, so a start that
    // lived on would hold up the test.
    for (const shell of starts) shell.kill();
    stranger.close();
    // Whichever start wins, sorting puts the loser first, since its entry begins with an empty
    // string.
    expect((await Promise.all(outputs)).sort()).toEqual([
      ['', expect.stringContaining('PORT names another port')],
      [expect.stringMatching(/^Building the content…/), ''],
    ]);
  },
);
