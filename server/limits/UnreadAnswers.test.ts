/*
 * Sends answers of 40 MB over real connections, of which one slow or pausing reader must get his
 * whole while seven others read nothing. Each is declared as 3,000,000 bytes, so three fit into
 * the 10,000,000 of their address, and a fourth makes another give way.
 */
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
  ['players who read nothing give way to a slow reader', ['a', 'b', 'c', 'd', 'e', 'f', 'g'], false],
  ['a player who asks again and again gives way to a reader who pauses', Array(7).fill('a'), true],
])('%s', async (_case, strangers, pauses) => {
  const unread = new UnreadAnswers();
  let taken = 0;
  const server = createServer((request, response) => {
    unread.add('school', request.url ?? '', 3_000_000, response);
    response.on('drain', () => {
      if (request.url === '/phone') taken += 1;
    });
    Readable.from(Array(PIECES).fill(PIECE)).pipe(response);
  });
  await once(server.listen(0, '127.0.0.1'), 'listening');
  const { port } = server.address() as AddressInfo;
  const ask = (player: string) => {
    // A connection that gives way may be reset, and without a listener that error would be thrown.
    const socket = connect(port, '127.0.0.1').on('error', () => {});
    // Because the server closes after its answer, the loop in `readSlowly` comes to an end.
    socket.pause().write(`GET /${player} HTTP/1.1\r\nhost: game\r\nconnection: close\r\n\r\n`);
    return socket;
  };

  const slow = ask('phone');
  const readSlowly = async () => {
    let read = 0;
    for await (const data of slow) {
      read += data.length;
      await setTimeout(4);
    }
    return read;
  };
  const reading = pauses ? undefined : readSlowly();
  const silent = [];
  for (const stranger of strangers) {
    // However slow the machine is, a reader moves on before the next one comes.
    const enough = taken + 40;
    // Seven strangers wait for 40 drains each, 280 in all, so the reader is still busy with his
    // 400 pieces when the last one comes. If he is cut off, `closed` ends the wait, and the count
    // of bytes below fails.
    if (pauses) await setTimeout(400);
    else while (taken < enough && !slow.closed) await setTimeout(10);
    silent.push(ask(stranger));
  }
  expect(await (reading ?? readSlowly())).toBeGreaterThan(PIECES * PIECE.length);
  expect(await new Promise(resolve => server.getConnections((_error, count) => resolve(count)))).toBeLessThan(4);
  for (const socket of silent) socket.destroy();
  server.close();
});
