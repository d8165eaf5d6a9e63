/*
 * Runs one numbered state at a time. `setNextState` only notes a wish; the next `update` calls the
 * old state's leave, then the new one's enter and execute, and later updates call execute alone.
 */
import { log } from '@/foundation/log';

const NONE = -1;

interface State {
  enter?: () => void;
  execute?: (dt: number) => void;
  leave?: () => void;
}

/** A small state machine that switches at the update after a state was asked for. */
export class SFSM {
  timeScale = 1;
  private readonly states = new Map<number, State>();
  private current = NONE;
  private next = NONE;
  private last = NONE;

  rgState(
    id: number,
    enter?: State['enter'],
    execute?: State['execute'],
    leave?: State['leave'],
    owner?: object,
  ): void {
    if (this.states.has(id)) log.error('注册的重复的状态id', id);
    // A repeated id is logged, yet the later registration wins. Binding lets an owner's methods be
    // passed bare.
    this.states.set(id, { enter: enter?.bind(owner), execute: execute?.bind(owner), leave: leave?.bind(owner) });
  }

  setNextState(id: number): void {
    this.next = id;
  }

  update(dt: number): void {
    const state = this.states.get(this.current);
    if (this.current === this.next) {
      state?.execute?.(dt * this.timeScale);
      return;
    }

    state?.leave?.();
    const entered = this.states.get(this.next);
    if (!entered) return;

    this.last = this.current;
    this.current = this.next;
    // `current` is already set, so a state asked for inside enter waits for the next update.
    entered.enter?.();
    entered.execute?.(dt);
  }

  reset(): void {
    // Drops the state without calling its leave.
    this.current = NONE;
    this.next = NONE;
    this.last = NONE;
  }

  getCurState(): number {
    return this.current;
  }

  getNextState(): number {
    return this.next;
  }

  getLastState(): number {
    return this.last;
  }
}
