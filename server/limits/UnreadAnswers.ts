import type { ServerResponse } from 'node:http';
import { finished } from 'node:stream';
import { mayHold } from './mayHold';

interface Answer {
  address: string;
  player: string;
  /** How many others its player had left unread when he asked for it. */
  unreadBefore: number;
  bytes: number;
  response: ServerResponse;
}

/**
 * An answer stays in memory until it has been read. Where one more finds no room, those of the player who leaves most
 * unread give way, and among equals the one that stands still.
 */
export class UnreadAnswers {
  /** The one that has moved last comes last. */
  private readonly answers = new Set<Answer>();

  add(address: string, player: string, bytes: number, response: ServerResponse): void {
    const others = [...this.answers].filter(other => other.address === address);
    const unreadBefore = others.filter(other => other.player === player).length;
    others.sort((one, other) => other.unreadBefore - one.unreadBefore);
    while (!mayHold(bytes, others)) others.shift()?.response.req.socket.destroy();

    const answer = { address, player, unreadBefore, bytes, response };
    this.answers.add(answer);
    response.on('drain', () => {
      if (this.answers.delete(answer)) this.answers.add(answer);
    });
    finished(response, () => this.answers.delete(answer));
  }
}
