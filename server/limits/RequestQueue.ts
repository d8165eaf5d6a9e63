import type { IncomingMessage } from 'node:http';
import { setTimeout } from 'node:timers/promises';
import { Refusal } from '../Refusal';
import { Turns } from './Turns';

const MOST_OPEN_REQUESTS = 256;
/** Room for hundreds of usual saves, and for twenty of the largest. */
const MOST_OPEN_BYTES = 10_000_000;
/** Whoever is refused at once asks again at once. */
const REFUSAL_DELAY_MS = 2000;

/** Serves each address in turn, and holds only so many of its requests in memory. */
export class RequestQueue {
  private readonly turns = new Turns();
  /** By address: the length of each request, the oldest first. */
  private readonly open = new Map<string, Map<IncomingMessage, number>>();

  /** A request joins its line once it has been read: a slow sender holds nobody up. */
  async take<Body, Answer>(
    address: string,
    request: IncomingMessage,
    length: number,
    read: () => Promise<Body>,
    serve: (body: Body) => Promise<Answer>,
  ) {
    const open = this.open.get(address) ?? new Map<IncomingMessage, number>();
    const isFull = (others: Iterable<[IncomingMessage, number]>) => {
      const lengths = Array.from(others, ([, other]) => other);
      return (
        lengths.length >= MOST_OPEN_REQUESTS || lengths.reduce((sum, other) => sum + other, length) > MOST_OPEN_BYTES
      );
    };
    if (isFull([...open].filter(([{ complete }]) => complete))) {
      await setTimeout(REFUSAL_DELAY_MS);
      throw new Refusal('Too many requests at once', 429);
    }
    // Half-sent requests cost nothing to keep up, and would shut out everybody who shares the address.
    for (const other of open.keys()) {
      if (!isFull(open)) break;
      if (other.complete) continue;
      other.destroy();
      open.delete(other);
    }
    this.open.set(address, open.set(request, length));
    try {
      const body = await read();
      return await this.turns.take(address, () => serve(body));
    } finally {
      if (open.delete(request) && open.size === 0) this.open.delete(address);
    }
  }
}
