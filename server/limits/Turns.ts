import { setImmediate } from 'node:timers/promises';

/** A round of the event loop accepts one connection, and a request needs several rounds. Idle ones take microseconds. */
const PAUSE_ROUNDS = 32;
const SHORT_PAUSE_MS = 5;

/** Lets what comes from one address through one by one, so that whoever sends much waits for himself alone. */
export class Turns {
  private readonly nextTurns = new Map<string, Promise<void>>();

  wait(address: string): Promise<void> {
    const turn = this.nextTurns.get(address) ?? Promise.resolve();
    const next = turn.then(letOthersPass).then(() => {
      if (this.nextTurns.get(address) === next) this.nextTurns.delete(address);
    });
    this.nextTurns.set(address, next);
    return turn;
  }
}

/** Where the rounds are full, the pause ends once it has been as long as the turn before it. */
async function letOthersPass(): Promise<void> {
  const start = performance.now();
  // These two still hold the work of the turn itself.
  await setImmediate();
  await setImmediate();
  const end = performance.now() + Math.max(SHORT_PAUSE_MS, performance.now() - start);
  for (let round = 0; round < PAUSE_ROUNDS && performance.now() < end; round++) await setImmediate();
}
