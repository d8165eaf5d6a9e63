import { log } from '@/foundation/log';

export type ValueCallback = (value: unknown) => void;
/** A plain value to wait for, or a test of the value. */
export type WantedValue = ((value: unknown) => boolean) | string | number | boolean | object | null;

/** Named values that arrive later, and the code that waits for them. */
export class SyncMonitor {
  /** Holds the values as its own fields. */
  readonly container: object;
  private readonly allListeners = new Map<string, Set<ValueCallback>>();

  constructor(container?: object) {
    this.container = container ?? this;
  }

  registerAsyncValue(name: string, value: unknown): void {
    Reflect.set(this.container, name, value);
    for (const listener of [...(this.allListeners.get(name) ?? [])]) listener(value);
  }

  unregisterAsyncValue(name: string): void {
    this.registerAsyncValue(name, null);
  }

  getCurrentAsyncValue(name: string): unknown {
    return Reflect.get(this.container, name);
  }

  /** Calls back once, as soon as the value is as wanted: at once when it already is. */
  monitorAsyncValue(name: string, wanted: WantedValue, callback: ValueCallback): void {
    if (typeof callback !== 'function') {
      log.warn('SyncMonitor.monitorAsyncValue callback not function!');
      return;
    }

    const current = this.getCurrentAsyncValue(name);
    if (passes(current, wanted)) {
      callback(current);
      return;
    }

    const listeners = this.allListeners.get(name) ?? new Set();
    this.allListeners.set(name, listeners);
    const listener = (value: unknown) => {
      if (!passes(value, wanted)) return;
      listeners.delete(listener);
      callback(value);
    };
    listeners.add(listener);
  }

  monitorAsyncValueExists(name: string, callback: ValueCallback): void {
    this.monitorAsyncValue(name, value => value != null, callback);
  }

  /** Waits for a live engine object. */
  monitorAsyncValueValid(name: string, callback: ValueCallback): void {
    this.monitorAsyncValue(name, isLive, callback);
  }
}

function passes(value: unknown, wanted: WantedValue): boolean {
  // biome-ignore lint/suspicious/noDoubleEquals: a number and its text count as the same value
  return typeof wanted === 'function' ? wanted(value) : value == wanted;
}

function isLive(value: unknown): boolean {
  return typeof value === 'object' && value !== null && 'isValid' in value && value.isValid === true;
}
