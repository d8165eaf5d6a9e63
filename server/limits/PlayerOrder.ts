import { inOrder } from '@/contract/inOrder';
import { refuseUnless } from '../Refusal';

const SAVE = '/c/setUserCloudStorage';
/** Nothing that a player sends can affect them, and his next page can't wait for the last one's. */
const FREE = ['/session', '/c/checkTimeChange'];

/**
 * Whole requests of one player take effect in the order in which they came. His page keeps to the same one, but it may
 * have given up on an answer, or be one of two, and a database server may finish the later of two writes first.
 */
export class PlayerOrder<Answer> {
  /** How many of his requests have begun to come, and aren't answered. */
  open = 0;
  /** When the stored save began to come. */
  private savedSince = 0;
  private readonly send = inOrder((_path, serve: () => Promise<Answer>) => serve());

  take(path: string, since: number, serve: () => Promise<Answer>): Promise<Answer> {
    if (FREE.includes(path)) return serve();
    return this.send(path, path === SAVE ? () => this.store(since, serve) : serve);
  }

  /** A save that was still on its way when a later one had been stored must not undo that. */
  private async store(since: number, serve: () => Promise<Answer>): Promise<Answer> {
    refuseUnless(since >= this.savedSince, 'A newer save is stored');
    const answer = await serve();
    this.savedSince = since;
    return answer;
  }
}
