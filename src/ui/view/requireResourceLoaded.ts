import type { IView } from './IView';
import type { WantedValue } from './SyncMonitor';

type Method<Args extends unknown[]> = (...args: Args) => void;

const waitingMethods = new WeakSet<object>();

/** Holds the calls of a view's method until its members are bound. A view that is gone by then drops them. */
export function requireResourceLoaded<Args extends unknown[]>(
  _prototype: IView,
  _name: string,
  descriptor: TypedPropertyDescriptor<Method<Args>>,
): void {
  const method = descriptor.value;
  if (!method || waitingMethods.has(method)) return;

  descriptor.value = function (this: IView, ...args: Args) {
    if (this.isResourceLoaded()) {
      if (this.bCallerValid) method.apply(this, args);
      return;
    }
    this.waitResourceLoaded(() => {
      if (this.bCallerValid) method.apply(this, args);
    });
  };
  waitingMethods.add(descriptor.value);
}

/** Holds the calls of a view's method until the view's named value equals `value`. */
export function requireAsyncValue(key: string, value: WantedValue) {
  return <Args extends unknown[]>(
    _prototype: IView,
    _name: string,
    descriptor: TypedPropertyDescriptor<Method<Args>>,
  ): void => {
    const method = descriptor.value;
    descriptor.value = function (this: IView, ...args: Args) {
      this.monitorAsyncValue(key, value, () => method?.apply(this, args));
    };
  };
}
