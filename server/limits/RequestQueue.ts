import type { IncomingMessage } from 'node:http';
import { setTimeout } from 'node:timers/promises';
import { Refusal } from '../Refusal';
import { Turns } from './Turns';

const MOST_OPEN_REQUESTS = 256;
/** Whoever is refused at once asks again at once. */
const REFUSAL_DELAY_MS = 2000;

/** Serves each address in turn, and holds only so many of its requests in memory. */
export class RequestQueue {
  private readonly turns = new Turns();
  /** By address, the oldest first. */
  private readonly open = new Map<string, Set<IncomingMessage>>();

  /** A request joins its line once it has been read: a slow sender holds nobody up. */
  async take<Body, Answer>(
    address: string,
    request: IncomingMessage,
    read: () => Promise<Body>,
    serve: (body: Body) => Promise<Answer>,
  ) {
    const open = this.open.get(address) ?? new Set();
    if (open.size >= MOST_OPEN_REQUESTS) {
      // Half-sent requests cost nothing to keep up, and would shut out everybody who shares the address.
      const halfSent = [...open].find(({ complete, destroyed }) => !complete && !destroyed);
      if (!halfSent) {
        await setTimeout(REFUSAL_DELAY_MS);
        throw new Refusal('Too many requests at once', 429);
      }
      halfSent.destroy();
    }
    this.open.set(address, open.add(request));
    try {
      const body = await read();
      return await this.turns.take(address, () => serve(body));
    } finally {
      open.delete(request);
      if (open.size === 0) this.open.delete(address);
    }
  }
}
