import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { type AddressInfo, createServer } from 'node:net';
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
