import { secondsSince, time } from '@/foundation/helpers/clock';

/** Seconds after which a host that has not answered a request is taken to have lost it. */
const ANSWER_SECONDS = 15;

/** The requests whose answers may still be on their way, so that a second tap sends nothing. */
export class Awaited {
  private readonly sentAt = new Map<string, number>();

  start(name: string): void {
    this.sentAt.set(name, time());
  }

  end(name: string): void {
    this.sentAt.delete(name);
  }

  has(name: string): boolean {
    return secondsSince(this.sentAt.get(name) ?? 0) < ANSWER_SECONDS;
  }

  clear(): void {
    this.sentAt.clear();
  }
}
