import { inOrder } from '@/contract/inOrder';
import { refuseUnless } from '../Refusal';
import { mayHold } from './mayHold';

const SAVE = '/c/setUserCloudStorage';
/** Nothing that a player sends can affect them, and his next page can't wait for the last one's. */
const FREE = ['/session', '/c/checkTimeChange'];
/** Leaves some to his neighbours. A page commits fifty guards at once, and may have given up on fifty more. */
const PLAYER_ROOM = { count: 100, bytes: 9_800_000 };

interface WholeRequest {
  bytes: number;
  /** When it began to come. */
  since: number;
}

/**
 * Whole requests of one player take effect in the order in which they came. His page keeps to the same one, but it may
 * have given up on an answer, or be one of two, and a database server may finish the later of two writes first.
 */
export class PlayerOrder<Answer> {
  /** How many of his requests have begun to come, and aren't answered. */
  open = 0;
  private readonly waiting = new Set<WholeRequest>();
  /** When the stored save began to come. */
  private savedSince = 0;
  private readonly send = inOrder((_path, serve: () => Promise<Answer>) => serve());

  /** Whoever sends faster than he is served would otherwise fill all the room of his address. */
  hasRoom(path: string, bytes: number): boolean {
    return FREE.includes(path) || mayHold(bytes, [...this.waiting], PLAYER_ROOM);
  }

  async take(path: string, request: WholeRequest, serve: () => Promise<Answer>): Promise<Answer> {
    if (FREE.includes(path)) return serve();
    this.waiting.add(request);
    try {
      return await this.send(path, path === SAVE ? () => this.store(request.since, serve) : serve);
    } finally {
      this.waiting.delete(request);
    }
  }

  /** A save that was still on its way when a later one had been stored must not undo that. */
  private async store(since: number, serve: () => Promise<Answer>): Promise<Answer> {
    refuseUnless(since >= this.savedSince, 'A newer save is stored');
    const answer = await serve();
    this.savedSince = since;
    return answer;
  }
}
