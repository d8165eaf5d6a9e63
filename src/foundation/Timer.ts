import { Node } from '@/engine/Node';
import { world } from '@/engine/world';
import { CCLifeCycleMonitor } from './CCLifeCycleMonitor';
import { time } from './helpers/clock';
import { log } from './log';

export type TimerCallback = (timer: Timer) => unknown;

const ENDLESS = -1;

/** Calls back by the platform's interval clock, so neither a pause nor the battle's speed touches it. */
export class Timer {
  /** A clock that stands still between two calls of `updateTime`, in seconds. */
  static time = 0;
  static deltaTime = 0;
  private static startTime = 0;
  private static timeOffset = 0;

  /** Calls since the last start. */
  count = 0;
  /** Seconds between the two latest calls; 0 when the clock was set back. */
  deltaTime = 0;
  private lastTriggerTime = time();
  private interval?: number;
  private owner?: Node;
  private bindingNode?: Node;

  /** `span` is in seconds. A `repeatCount` of -1 repeats until stopped. */
  constructor(
    readonly span: number,
    private readonly repeatCount: number,
    private readonly callback?: TimerCallback,
  ) {}

  /** Calls once. With a node, never after that is destroyed. */
  static callLater(span: number, callback: TimerCallback, node?: Node | null): Timer {
    const timer = new Timer(span, 1, callback);
    return node ? timer.startAndBindToNode(node) : timer.start();
  }

  /** Repeats for as long as the node lives. Pass true in its place for a timer that is meant to have no owner. */
  static callLoop(span: number, callback: TimerCallback, owner?: Node | boolean | 1 | null): Timer {
    const timer = new Timer(span, ENDLESS, callback);
    return owner instanceof Node ? timer.startAndBindToNode(owner) : timer.start(Boolean(owner));
  }

  static get timeFromGameStart(): number {
    return Timer.time - Timer.startTime;
  }

  static initTime(): void {
    Timer.startTime = world.clock.now() / 1000;
    Timer.updateTime();
  }

  static updateTime(): void {
    const now = world.clock.now() / 1000 + Timer.timeOffset;
    Timer.deltaTime = now - Timer.time;
    Timer.time = now;
  }

  static setTimeOffset(seconds: number): void {
    Timer.timeOffset = seconds;
    Timer.time += seconds;
  }

  /** The local wall-clock time, counted as seconds since the epoch. */
  static getStandardTime(): number {
    return Timer.time - new Date(Timer.time * 1000).getTimezoneOffset() * 60;
  }

  /** Begins the period and the count anew. An endless timer warns unless it is started silently. */
  start(silent = false): this {
    this.stop();
    if (!this.callback) {
      log.warn('警告] Timer.start callback未设置！');
      return this;
    }
    if (this.repeatCount < 0 && !silent) {
      log.warn('警告] Timer.start, this timer will never stop!');
      log.warn('警告]     please use startAndBindToNode');
      log.warn('警告]     or your can stop timer in callback. use e:stop()');
    }
    this.count = 0;
    this.lastTriggerTime = time();
    this.interval = world.clock.setInterval(() => this._onSpan(), this.span * 1000);
    return this;
  }

  stop(): this {
    if (this.interval !== undefined) world.clock.clear(this.interval);
    this.interval = undefined;
    return this;
  }

  /** Starts when the node first becomes active, and stops when it is destroyed. */
  startAndBindToNode(node: Node): this {
    this.lastTriggerTime = time();
    this.owner = node;
    if (!node.isValid) return this;
    this.bindingNode = CCLifeCycleMonitor.attachBelow(node, {
      fOnLoad: () => this.start(true),
      fOnDestroy: () => this.stop(),
    });
    return this;
  }

  destroy(): void {
    this.stop();
    if (!this.owner) log.warn('当前Timer没有绑定到任何节点，无法销毁！');
    this.owner = undefined;
    this.dropBindingNode();
  }

  isRunning(): boolean {
    return this.interval !== undefined;
  }

  private _onSpan(): void {
    // One that was started again after its last call has no binding node to stop it.
    if (this.owner?.isValid === false) {
      this.stop();
      return;
    }
    const now = time();
    this.count += 1;
    this.deltaTime = Math.max(0, now - this.lastTriggerTime);
    this.lastTriggerTime = now;
    try {
      this.callback?.(this);
    } catch (error) {
      log.warn('警告] Timer._onSpan callback has error', error);
    }
    if (this.repeatCount < 0 || this.count < this.repeatCount) return;
    this.stop();
    // Otherwise a long-lived owner would gather a child for every delay that it ever waited for.
    this.dropBindingNode();
  }

  private dropBindingNode(): void {
    this.bindingNode?.destroy();
    this.bindingNode = undefined;
  }
}
