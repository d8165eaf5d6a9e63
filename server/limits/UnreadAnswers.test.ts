import { once } from 'node:events';
import { createServer } from 'node:http';
import { type AddressInfo, connect } from 'node:net';
import { Readable } from 'node:stream';
import { setTimeout } from 'node:timers/promises';
import { expect, test } from 'vitest';
import { UnreadAnswers } from './UnreadAnswers';

const PIECE = Buffer.alloc(100_000);
/** More than the two systems between service and reader take in by themselves. */
const PIECES = 400;

test.each([
  ['players who read nothing give way to a slow reader', ['a', 'b', 'c', 'd', 'e', 'f', 'g'], 0],
  ['a player who asks again and again gives way to a reader who pauses', Array(7).fill('a'), 3000],
])('%s', async (_case, strangers, pauseMs) => {
  const unread = new UnreadAnswers();
  const server = createServer((request, response) => {
    unread.add('school', request.url ?? '', 3_000_000, response);
    Readable.from(Array(PIECES).fill(PIECE)).pipe(response);
  });
  await once(server.listen(0, '127.0.0.1'), 'listening');
  const { port } = server.address() as AddressInfo;
  const ask = (player: string) => {
    const socket = connect(port, '127.0.0.1').on('error', () => {});
    socket.pause().write(`GET /${player} HTTP/1.1\r\nhost: game\r\nconnection: close\r\n\r\n`);
    return socket;
  };

  let read = 0;
  const slow = ask('phone');
  const reading = (async () => {
    await setTimeout(pauseMs);
    for await (const data of slow) {
      read += data.length;
      await setTimeout(4);
    }
  })();
  const silent = [];
  for (const stranger of strangers) {
    await setTimeout(400);
    silent.push(ask(stranger));
  }
  await reading;
  expect(read).toBeGreaterThan(PIECES * PIECE.length);
  expect(await new Promise(resolve => server.getConnections((_error, count) => resolve(count)))).toBeLessThan(4);
  for (const socket of silent) socket.destroy();
  server.close();
});
