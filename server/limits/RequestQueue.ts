import type { IncomingMessage } from 'node:http';
import type { Socket } from 'node:net';
import { setTimeout } from 'node:timers/promises';
import { Refusal } from '../Refusal';
import { mayHold } from './mayHold';
import { Turns } from './Turns';

/** Whoever is refused at once asks again at once. */
const REFUSAL_DELAY_MS = 2000;

interface OpenRequest {
  address: string;
  bytes: number;
  request: IncomingMessage;
  /** What had come over its connection before it. */
  readBefore: number;
}

const sentOf = ({ request, readBefore }: OpenRequest) =>
  request.complete ? Number.POSITIVE_INFINITY : request.socket.bytesRead - readBefore;

/** Serves each address in turn, and holds only so many of its requests in memory. */
export class RequestQueue {
  private readonly turns = new Turns();
  private readonly open = new Set<OpenRequest>();
  /** How much each connection had brought when its last request ended. A request's first packet holds some of its body. */
  private readonly readAtEnd = new WeakMap<Socket, number>();

  /** A request joins its line once it has been read: a slow sender holds nobody up. */
  async take<Body, Answer>(
    address: string,
    request: IncomingMessage,
    bytes: number,
    read: () => Promise<Body>,
    serve: (body: Body) => Promise<Answer>,
  ) {
    const others = [...this.open].filter(other => other.address === address);
    const complete = others.filter(other => other.request.complete);
    if (!mayHold(bytes, complete)) {
      await setTimeout(REFUSAL_DELAY_MS);
      throw new Refusal('Too many requests at once', 429);
    }
    // Half-sent requests cost nothing to keep up, and would shut out everybody who shares the address.
    others.sort((one, other) => sentOf(one) - sentOf(other));
    while (!mayHold(bytes, others)) others.shift()?.request.destroy();

    const { socket } = request;
    const opened = { address, bytes, request, readBefore: this.readAtEnd.get(socket) ?? 0 };
    this.open.add(opened);
    try {
      const body = await read();
      return await this.turns.take(address, () => serve(body));
    } finally {
      this.open.delete(opened);
      this.readAtEnd.set(socket, socket.bytesRead);
    }
  }
}
