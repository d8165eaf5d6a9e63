interface Listener<Arguments extends unknown[]> {
  callback: (...values: Arguments) => void;
  receiver: unknown;
  once: boolean;
  removed: boolean;
}

type Callback<Arguments extends unknown[]> = (...values: Arguments) => void;

/**
 * Typed events. Listeners run in the order in which they were added; one that is added during an event hears the
 * next, one that is removed during an event hears no more of it.
 */
export class Emitter<Events extends Record<keyof Events, unknown[]>> {
  #listeners: { [Type in keyof Events]?: readonly Listener<Events[Type]>[] } | undefined;

  /** Adding the same callback for the same receiver again does nothing. */
  on<Type extends keyof Events>(type: Type, callback: Callback<Events[Type]>, receiver?: unknown): void {
    this.#add(type, { callback, receiver, once: false, removed: false });
  }

  once<Type extends keyof Events>(type: Type, callback: Callback<Events[Type]>, receiver?: unknown): void {
    this.#add(type, { callback, receiver, once: true, removed: false });
  }

  /** Without a callback, removes every listener of the type. */
  off<Type extends keyof Events>(type: Type, callback?: Callback<Events[Type]>, receiver?: unknown): void {
    const listeners = this.#listeners?.[type];
    if (!this.#listeners || !listeners) return;
    for (const listener of listeners) {
      listener.removed = !callback || (listener.callback === callback && listener.receiver === receiver);
    }
    this.#listeners[type] = listeners.filter(listener => !listener.removed);
  }

  emit<Type extends keyof Events>(type: Type, ...values: Events[Type]): void {
    const listeners = this.#listeners?.[type];
    if (!listeners) return;
    for (const listener of listeners) {
      if (listener.removed) continue;
      if (listener.once) this.off(type, listener.callback, listener.receiver);
      listener.callback.apply(listener.receiver, values);
    }
  }

  hasListener(type: keyof Events): boolean {
    return (this.#listeners?.[type]?.length ?? 0) > 0;
  }

  removeAllListeners(): void {
    for (const type in this.#listeners) this.off(type);
  }

  #add<Type extends keyof Events>(type: Type, added: Listener<Events[Type]>): void {
    this.#listeners ??= {};
    const listeners = this.#listeners[type] ?? [];
    if (listeners.some(({ callback, receiver }) => callback === added.callback && receiver === added.receiver)) return;
    this.#listeners[type] = [...listeners, added];
  }
}
