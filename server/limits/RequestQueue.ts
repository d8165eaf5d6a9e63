import type { IncomingMessage } from 'node:http';
import { setTimeout } from 'node:timers/promises';
import { Refusal } from '../Refusal';
import { MOST_BYTES, mayHold } from './mayHold';
import { Turns } from './Turns';

/** Whoever is refused at once asks again at once. */
const REFUSAL_DELAY_MS = 2000;

interface OpenRequest {
  request: IncomingMessage;
  bytes: number;
  /** How many of them have come. */
  arrived: number;
}

/** What one address has sent, and waits for. */
class Inbox {
  readonly requests = new Set<OpenRequest>();
  private arrived = 0;

  add(opened: OpenRequest): void {
    this.requests.add(opened);
    opened.request.on('data', ({ length }: Buffer) => {
      opened.arrived += length;
      this.arrived += length;
      if (this.arrived > MOST_BYTES) this.makeRoom();
    });
  }

  remove(opened: OpenRequest): void {
    this.requests.delete(opened);
    this.arrived -= opened.arrived;
  }

  /** Whoever has brought most gives way. A usual save is so small that only a thousand like it could crowd it out. */
  private makeRoom(): void {
    let excess = this.arrived - MOST_BYTES;
    for (const { request, arrived } of [...this.requests].sort((one, other) => other.arrived - one.arrived)) {
      if (excess <= 0) return;
      if (request.complete) continue;
      request.destroy();
      excess -= arrived;
    }
  }
}

/** Serves each address in turn, and holds only so many of its requests in memory. */
export class RequestQueue {
  private readonly turns = new Turns();
  /** By address. */
  private readonly inboxes = new Map<string, Inbox>();

  /** A request joins its line once it has been read: a slow sender holds nobody up. */
  async take<Body, Answer>(
    address: string,
    request: IncomingMessage,
    bytes: number,
    read: () => Promise<Body>,
    serve: (body: Body) => Promise<Answer>,
  ) {
    const inbox = this.inboxes.get(address) ?? new Inbox();
    const complete = [...inbox.requests].filter(({ request }) => request.complete);
    if (!mayHold(bytes, complete)) {
      await setTimeout(REFUSAL_DELAY_MS);
      throw new Refusal('Too many requests at once', 429);
    }
    const opened = { request, bytes, arrived: 0 };
    this.inboxes.set(address, inbox);
    inbox.add(opened);
    try {
      const body = await read();
      return await this.turns.take(address, () => serve(body));
    } finally {
      inbox.remove(opened);
      if (inbox.requests.size === 0) this.inboxes.delete(address);
    }
  }
}
