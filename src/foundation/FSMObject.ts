import { log } from './log';

/** A function, or the name of a method of the machine's container. */
type StateHandler = ((dt: number) => void) | string | null;

interface State {
  enter?: (dt: number) => void;
  execute?: (dt: number) => void;
  leave?: (dt: number) => void;
}

const NO_STATE = -1;

/** A small state machine. A requested switch takes effect at the next update. */
export class FSMObject {
  /** Logs every request. */
  bDebugLog = false;
  private states?: Map<number, State> = new Map([[NO_STATE, {}]]);
  private currentStateId = NO_STATE;
  private nextStateId: number | null = NO_STATE;
  private delayedSwitch?: { remaining: number; stateId: number };
  private readonly stateContainer: object;

  constructor(container?: object) {
    this.stateContainer = container ?? this;
  }

  registerState(id: number, enter?: StateHandler, execute?: StateHandler, leave?: StateHandler): void {
    if (!this.states) return;
    if (this.states.has(id)) log.warn('警告] FSMObject.registerState state override!', id);
    this.states.set(id, {
      enter: this.resolveHandler(enter),
      execute: this.resolveHandler(execute),
      leave: this.resolveHandler(leave),
    });
  }

  /** The name `idle` stands for the container's `onEnterIdle`, `onExecuteIdle` and `onLeaveIdle`. */
  registerStateByName(id: number, name: string): void {
    const suffix = name.charAt(0).toUpperCase() + name.slice(1);
    this.registerState(id, `onEnter${suffix}`, `onExecute${suffix}`, `onLeave${suffix}`);
  }

  removeState(id: number): void {
    this.states?.delete(id);
  }

  update(dt: number): void {
    do {
      if (!this.states) return;
      this.countDownDelayedSwitch(dt);
      if (this.nextStateId !== null) this.switchState(dt);
      // An enter handler that asks for another state passes straight on to it.
    } while (this.nextStateId !== null);
    this.states?.get(this.currentStateId)?.execute?.(dt);
  }

  /** Of several requests between two updates only the last counts. */
  setNextState(id: number): void {
    if (this.bDebugLog) log.log('FSMObject.setNextState,stateID=', id);
    this.requestState(id);
  }

  setNextStateImmediate(id: number): void {
    if (this.bDebugLog) log.log('FSMObject.setNextStateImmediate,stateID=', id);
    this.requestState(id);
    this.update(0);
  }

  /** The delay counts the time that is passed to `update`. */
  delaySwitchState(seconds: number, id: number): void {
    this.delayedSwitch = { remaining: seconds, stateId: id };
  }

  cancelDelaySwitchState(): void {
    this.delayedSwitch = undefined;
  }

  getState(): number {
    return this.currentStateId;
  }

  getNextState(): number | null {
    return this.nextStateId;
  }

  destroy(): void {
    this.states = undefined;
  }

  private requestState(id: number): void {
    this.nextStateId = id;
    this.cancelDelaySwitchState();
  }

  private countDownDelayedSwitch(dt: number): void {
    if (!this.delayedSwitch) return;
    this.delayedSwitch.remaining -= dt;
    if (this.delayedSwitch.remaining <= 0) this.setNextState(this.delayedSwitch.stateId);
  }

  private switchState(dt: number): void {
    this.states?.get(this.currentStateId)?.leave?.(dt);
    // Read only now: the leave handler may have changed the request.
    this.currentStateId = this.nextStateId ?? this.currentStateId;
    this.nextStateId = null;
    this.states?.get(this.currentStateId)?.enter?.(dt);
  }

  private resolveHandler(handler: StateHandler | undefined): State['execute'] {
    if (typeof handler !== 'string') return handler ?? undefined;
    const method: unknown = Reflect.get(this.stateContainer, handler);
    return typeof method === 'function' ? method.bind(this.stateContainer) : undefined;
  }
}
