/*
 * Runs the map file server on a free port over a temporary folder and talks to it through a
 * WebSocket, as a page with a given origin would. One test mixes bad requests with a good one and
 * looks at what reaches the disk. The other expects the connection itself to fail.
 */
import { once } from 'node:events';
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { toFrame } from '@/battle/actor/mapTool/link/frames';
import { startFileServer } from './fileServer';

const MAP = { map: { width: 1 }, actors: ['竹'] };

async function connect(origin?: string) {
  const root = mkdtempSync(join(tmpdir(), 'vesqora-maps-'));
  const report = vi.fn();
  // The project lies one level below the folder that is searched later. A path such as
  // `.build/maps/../../../Map1.json` would land beside the project, where the count of files would
  // show it.
  const server = startFileServer({ port: 0, root: join(root, 'project'), report });
  await once(server, 'listening');
  const address = server.address();
  if (!address || typeof address === 'string') throw new Error('the server has no port');

  const socket = new WebSocket(`ws://${address.address}:${address.port}`, { origin });
  // Registered before the wait for `open`, so a refused connection is cleaned up too.
  onTestFinished(() => {
    socket.terminate();
    server.close();
    rmSync(root, { recursive: true });
  });
  await once(socket, 'open');
  return { root, report, socket, host: address.address };
}

test('writes map files into their folder, and nothing else anywhere', async () => {
  const { root, report, socket, host } = await connect('http://localhost:8080');
  const refused = ['package.json', '.build/maps/../../../Map1.json', '/tmp/Map1.json', '.build/maps/Map1.js'];
  const files = [
    ...refused.map(filePath => ({ filePath, data: MAP })),
    { filePath: '.build/maps/Map2.json', data: 'text' },
  ];
  // The header announces three characters, and the three that follow are no JSON. The server must
  // survive this and go on reading.
  socket.send('{"dataLength":3}{{{');
  for (const data of [...files, { filePath: '.build/maps/Map1.json', data: MAP }])
    socket.send(toFrame({ route: 'keepInFile', data }));
  // The good file is sent last and messages arrive in order, so its report means that the others
  // have been dealt with.
  await vi.waitFor(() => expect(report).toHaveBeenCalledWith('Wrote .build/maps/Map1.json'));

  expect(host).toBe('127.0.0.1');
  expect(readdirSync(root, { recursive: true, withFileTypes: true }).filter(entry => entry.isFile()).length).toBe(1);
  expect(JSON.parse(readFileSync(join(root, 'project/.build/maps/Map1.json'), 'utf8'))).toEqual(MAP);
});

test.each(['https://example.com', 'http://localhost.example.com', undefined])(
  'refuses a page from %s',
  async origin => {
    await expect(connect(origin)).rejects.toThrow('401');
  },
);
