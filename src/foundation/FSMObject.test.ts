/*
 * Drives a small machine by hand and compares the order of its handler calls and its state after
 * each update.
 */
import { expect, test } from 'vitest';
import { FSMObject } from './FSMObject';

class Sentry extends FSMObject {
  readonly calls: string[] = [];

  constructor() {
    super();
    this.registerStateByName(1, 'wake');
    this.registerStateByName(2, 'watch');
  }

  /**
   * Found by its name when the constructor registers the state. `watch` has no enter or leave
   * method, which is allowed: those handlers are just left out.
   */
  onEnterWake(): void {
    this.calls.push('enter wake');
    this.setNextState(2);
  }

  onExecuteWake(): void {
    this.calls.push('execute wake');
  }

  onLeaveWake(): void {
    this.calls.push('leave wake');
  }

  onExecuteWatch(dt: number): void {
    this.calls.push(`watch ${dt}`);
  }
}

test('a state that passes on when it is entered is left in the same update, unexecuted', () => {
  const sentry = new Sentry();
  sentry.setNextState(1);
  expect(sentry.getState()).toBe(-1);

  sentry.update(0.2);
  sentry.destroy();
  sentry.update(0.2);
  expect(sentry.calls).toEqual(['enter wake', 'leave wake', 'watch 0.2']);
});

test('a delayed switch counts update time, and a plain request cancels it', () => {
  const sentry = new Sentry();
  const stateAfter = (dt: number) => {
    sentry.update(dt);
    return sentry.getState();
  };
  sentry.delaySwitchState(0.5, 3);
  // The remaining time goes 0.3, 0.1, -0.1, so the third update switches. State 3 was not
  // registered, yet it becomes the current one.
  expect([0.2, 0.2, 0.2].map(stateAfter)).toEqual([-1, -1, 3]);

  sentry.delaySwitchState(0.5, 3);
  sentry.setNextState(2);
  // Without the cancelling, the first second would use up the delay and lead to 3.
  expect([1, 1].map(stateAfter)).toEqual([2, 2]);
});
