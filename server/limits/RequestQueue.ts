import type { IncomingMessage } from 'node:http';
import { setTimeout } from 'node:timers/promises';
import { Refusal, refuseUnless } from '../Refusal';
import { MOST_BYTES, mayHold } from './mayHold';
import { PlayerOrder } from './PlayerOrder';
import { Turns } from './Turns';

/** Whoever is refused at once asks again at once. */
const REFUSAL_DELAY_MS = 2000;
const TOO_MANY = 'Too many requests at once';
/** When thousands break off at once, everybody waits until they have been cleared away. */
const MOST_HALF_SENT = 1000;

export interface Sender {
  address: string;
  /** By his token, since anybody can know his id. */
  player: string;
  /** Of his request. */
  path: string;
}

interface OpenRequest {
  request: IncomingMessage;
  bytes: number;
  /** How many of them have come. */
  arrived: number;
  /** In milliseconds. */
  since: number;
  /** How many others its player had open when it began. */
  openBefore: number;
}

/** What one address has sent, and waits for. */
class Inbox {
  readonly requests = new Set<OpenRequest>();
  private arrived = 0;

  add(opened: OpenRequest): void {
    if (this.requests.size >= MOST_HALF_SENT) this.dropIdle();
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

  /**
   * One of the player who has begun most gives way. Among equals it is the oldest, where each byte that has come makes
   * one a millisecond younger: a phone on a weak line brings no less.
   */
  private dropIdle(): void {
    const halfSent = [...this.requests].filter(({ request }) => !request.complete && !request.destroyed);
    if (halfSent.length < MOST_HALF_SENT) return;
    const youth = ({ since, arrived }: OpenRequest) => since + arrived;
    const idlest = halfSent.reduce((one, other) =>
      (other.openBefore - one.openBefore || youth(one) - youth(other)) > 0 ? other : one,
    );
    idlest.request.destroy();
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
export class RequestQueue<Answer> {
  private readonly turns = new Turns();
  /** By address. */
  private readonly inboxes = new Map<string, Inbox>();
  /** By player. */
  private readonly orders = new Map<string, PlayerOrder<Answer>>();

  /**
   * A request joins its line once it has been read, and once its player's earlier ones have ended: neither a slow
   * sender nor a slow write holds anybody else up.
   */
  async take<Body>(
    { address, player, path }: Sender,
    request: IncomingMessage,
    bytes: number,
    read: () => Promise<Body>,
    serve: (body: Body) => Promise<Answer>,
  ): Promise<Answer> {
    const inbox = this.inboxes.get(address) ?? new Inbox();
    const complete = [...inbox.requests].filter(({ request }) => request.complete);
    const order = this.orders.get(player) ?? new PlayerOrder<Answer>();
    if (!order.hasRoom(path, bytes) || !mayHold(bytes, complete)) {
      await setTimeout(REFUSAL_DELAY_MS);
      throw new Refusal(TOO_MANY, 429);
    }
    const opened = { request, bytes, arrived: 0, since: performance.now(), openBefore: order.open };
    this.inboxes.set(address, inbox);
    this.orders.set(player, order);
    order.open += 1;
    inbox.add(opened);
    try {
      const body = await read();
      // Hundreds may have been half-sent, and come whole at once.
      refuseUnless(order.hasRoom(path, bytes), TOO_MANY, 429);
      return await order.take(path, opened, () => this.turns.take(address, () => serve(body)));
    } finally {
      inbox.remove(opened);
      if (inbox.requests.size === 0) this.inboxes.delete(address);
      order.open -= 1;
      if (order.open === 0) this.orders.delete(player);
    }
  }
}
