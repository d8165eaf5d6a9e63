import { createServer, type RequestListener, type Server } from 'node:http';
import type { BlockList, Socket } from 'node:net';
import { SAVE_TRANSFER_MS } from '@/contract/limits';
import { isListed, networkOf } from './origin';
import { Turns } from './Turns';

/** A browser waits for each answer before it sends more on that connection. */
const MOST_UNANSWERED = 8;
/**
 * A phone that has lost its line would otherwise keep its download, and so would whoever reads nothing. On a slow line
 * the buffers between can take more than a minute to ask for more.
 */
const STANDSTILL_MS = 120_000;
const ARRIVAL = { requestTimeout: SAVE_TRANSFER_MS, headersTimeout: 10_000, connectionsCheckingInterval: 1000 };
const LENGTH_REQUIRED = 'HTTP/1.1 411 Length Required\r\nconnection: close\r\ncontent-length: 0\r\n\r\n';

/**
 * A web server that hangs up on what no browser sends, and what costs far more to take in than to send: thousands of
 * requests in one packet, or a body in chunks, which may be single bytes.
 */
export function guardedServer(listener: RequestListener, proxies: BlockList): Server {
  const unanswered = new WeakMap<Socket, number>();
  const server = createServer(ARRIVAL, (request, response) => {
    const { socket } = request;
    const count = (change: number) => unanswered.set(socket, (unanswered.get(socket) ?? 0) + change);
    count(1);
    response.once('finish', () => count(-1));

    if ((unanswered.get(socket) ?? 0) > MOST_UNANSWERED) socket.destroy();
    else if (request.headers['transfer-encoding']) socket.end(LENGTH_REQUIRED).destroy();
    else if (response.socket) listener(request, response);
    // Node ends no answer whose turn hasn't come when the connection breaks, so none is begun before.
    else response.once('socket', () => socket.destroyed || listener(request, response));
  });

  // Connections are accepted in the order in which they came. Unread, a thousand of them hold up nobody behind.
  const turns = new Turns();
  server.on('connection', async (socket: Socket) => {
    const { remoteAddress = '' } = socket;
    // All callers come through a proxy's connections, and their requests take turns later.
    if (isListed(remoteAddress, proxies)) socket.resume();
    else await turns.take(networkOf(remoteAddress), () => socket.resume());
  });
  return Object.assign(server, { pauseOnConnect: true, timeout: STANDSTILL_MS });
}
