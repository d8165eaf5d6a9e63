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

test('answers that nobody reads give way, and a slow reader gets his', async () => {
  const unread = new UnreadAnswers();
  const server = createServer((_request, response) => {
    unread.add('school', 3_000_000, response);
    Readable.from(Array(PIECES).fill(PIECE)).pipe(response);
  });
  await once(server.listen(0, '127.0.0.1'), 'listening');
  const { port } = server.address() as AddressInfo;
  const ask = () => {
    const socket = connect(port, '127.0.0.1').on('error', () => {});
    socket.pause().write('GET / HTTP/1.1\r\nhost: game\r\nconnection: close\r\n\r\n');
    return socket;
  };

  let read = 0;
  const slow = ask();
  const reading = (async () => {
    for await (const data of slow) {
      read += data.length;
      await setTimeout(4);
    }
  })();
  const silent = [];
  for (let stranger = 0; stranger < 7; stranger++) {
    await setTimeout(400);
    silent.push(ask());
  }
  await reading;
  expect(read).toBeGreaterThan(PIECES * PIECE.length);
  expect(await new Promise(resolve => server.getConnections((_error, count) => resolve(count)))).toBeLessThan(4);
  for (const socket of silent) socket.destroy();
  server.close();
});
