/*
 * Talks to a guarded server over raw sockets, so that several requests can go out in one write on
 * one connection. As no proxies are listed, each connection waits for its turn before it is read.
 */
import { once } from 'node:events';
import type { RequestListener } from 'node:http';
import { type AddressInfo, connect } from 'node:net';
import { setTimeout } from 'node:timers/promises';
import { describe, test } from 'vitest';
import { guardedServer } from './guardedServer';
import { addressList } from './origin';

const REQUEST = 'GET / HTTP/1.1\r\nhost: game\r\n\r\n';
/** Eight such bodies are more than the two systems between server and reader take in by themselves. */
const BODY = Buffer.alloc(2_000_000);

async function serve(listener: RequestListener) {
  const server = guardedServer(listener, addressList([]));
  await once(server.listen(0, '127.0.0.1'), 'listening');
  const { port } = server.address() as AddressInfo;
  const ask = (text: string) => {
    const caller = connect(port, '127.0.0.1');
    caller.write(text);
    return caller;
  };
  return { server, ask };
}

describe.concurrent('an answer', () => {
  test('ends with its connection, however many were asked for on it', async ({ expect }) => {
    let begun = 0;
    let open = 0;
    const { server, ask } = await serve((_request, response) => {
      begun += 1;
      open += 1;
      response.on('close', () => {
        open -= 1;
      });
      response.end(BODY);
    });
    // Eight is the most that may be unanswered; with a ninth the server would hang up by itself.
    // Since nothing is read, answers are still open when the connection is reset, and each one
    // begun must report its close.
    const caller = ask(REQUEST.repeat(8)).pause();
    await expect.poll(() => begun).toBeGreaterThan(0);
    await setTimeout(200);
    caller.resetAndDestroy();
    await expect.poll(() => open).toBe(0);
    server.close();
  });

  test('comes also to a request that has overtaken the end of the one before', async ({ expect }) => {
    const { server, ask } = await serve((_request, response) => response.end('whole'));
    const caller = ask(REQUEST.repeat(2));
    let answers = '';
    caller.on('data', data => {
      answers += data;
    });
    // Until an answer has come, `match` gives null, which fails the check and is polled again.
    await expect.poll(() => answers.match(/whole/g)).toHaveLength(2);
    caller.destroy();
    server.close();
  });
});
