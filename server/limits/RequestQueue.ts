import { setTimeout } from 'node:timers/promises';
import { Refusal } from '../Refusal';
import { Turns } from './Turns';

const MOST_OPEN_REQUESTS = 256;
/** Whoever is refused at once asks again at once. */
const REFUSAL_DELAY_MS = 2000;

/** Serves each address in turn, and holds only so many of its requests in memory. */
export class RequestQueue {
  private readonly turns = new Turns();
  private readonly open = new Map<string, number>();

  /** A request joins its line once it has been read: a slow sender holds nobody up. */
  async take<Body, Answer>(address: string, read: () => Promise<Body>, serve: (body: Body) => Promise<Answer>) {
    if ((this.open.get(address) ?? 0) >= MOST_OPEN_REQUESTS) {
      await setTimeout(REFUSAL_DELAY_MS);
      throw new Refusal('Too many requests at once', 429);
    }
    this.count(address, 1);
    try {
      const body = await read();
      await this.turns.wait(address);
      return await serve(body);
    } finally {
      this.count(address, -1);
    }
  }

  private count(address: string, change: number): void {
    const open = (this.open.get(address) ?? 0) + change;
    if (open > 0) this.open.set(address, open);
    else this.open.delete(address);
  }
}
