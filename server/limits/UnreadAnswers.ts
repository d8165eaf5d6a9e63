import type { ServerResponse } from 'node:http';
import { finished } from 'node:stream';
import { mayHold } from './mayHold';

interface Answer {
  address: string;
  bytes: number;
  response: ServerResponse;
}

/** An answer stays in memory until it has been read. Of those that find no room, the one that stands still goes first. */
export class UnreadAnswers {
  /** The one that has moved last comes last. */
  private readonly answers = new Set<Answer>();

  add(address: string, bytes: number, response: ServerResponse): void {
    const others = [...this.answers].filter(other => other.address === address);
    while (!mayHold(bytes, others)) others.shift()?.response.req.socket.destroy();

    const answer = { address, bytes, response };
    this.answers.add(answer);
    response.on('drain', () => {
      if (this.answers.delete(answer)) this.answers.add(answer);
    });
    finished(response, () => this.answers.delete(answer));
  }
}
