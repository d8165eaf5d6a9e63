import { log } from './log';
import type { FrameworkMessages } from './messages/FrameworkMessages';
import type { GameMessages } from './messages/GameMessages';
import type { HostMessages } from './messages/HostMessages';

/** The payload of each message by its key. A payload whose type belongs to a higher floor is declared there. */
export interface Messages extends FrameworkMessages, HostMessages, GameMessages {}

export type MessageKey = keyof Messages;
export type Payload<Key extends MessageKey> = Messages[Key];
export type Listener<Key extends MessageKey> = (payload: Payload<Key>) => unknown;
export type Listeners = { [Key in MessageKey]?: Listener<Key> };
/** What follows the key in a send: the payload, which only a message that needs none may leave out. */
export type PayloadArguments<Key extends MessageKey> =
  undefined extends Payload<Key> ? [payload?: Payload<Key>] : [payload: Payload<Key>];

/** Whoever owns subscriptions. They end when it stops being valid. */
export interface ICaller {
  readonly bCallerValid: boolean;
  /** Engine objects turn this false when they are destroyed. */
  readonly isValid?: unknown;
}

type Handler = (payload: never) => unknown;

/** The one synchronous message bus. */
export class MsgHandler {
  /** The keys that each caller hears. */
  private static readonly globalHandlers = new Map<ICaller, Set<string>>();
  /** The handlers of each key, in the order of subscription. */
  private static readonly registeredListeners = new Map<string, Map<ICaller, Handler>>();

  /** Subscribes every handler of the map. Each runs with the caller as `this`. */
  static registerListeners(caller: ICaller, listeners: Listeners): void {
    for (const [key, handler] of Object.entries(listeners)) {
      if (handler) MsgHandler.subscribe(caller, key, handler);
    }
  }

  /** Subscribes one handler, for a key that is put together at run time. */
  static registerListener<Key extends MessageKey>(caller: ICaller, key: Key, handler: Listener<Key>): void {
    MsgHandler.subscribe(caller, key, handler);
  }

  static removeAllListeners(caller: ICaller): void {
    for (const key of MsgHandler.globalHandlers.get(caller) ?? []) {
      MsgHandler.registeredListeners.get(key)?.delete(caller);
    }
    MsgHandler.globalHandlers.delete(caller);
  }

  /** Runs every handler of the key before it returns. One that subscribes meanwhile hears only the next message. */
  static sendMsg<Key extends MessageKey>(key: Key, ...payload: PayloadArguments<Key>): void {
    MsgHandler.dropInvalidCallers();
    const handlers = MsgHandler.registeredListeners.get(key);
    if (!handlers) return;

    for (const [caller, handler] of [...handlers]) {
      // An earlier handler may have closed this caller.
      if (!handlers.has(caller) || !isAlive(caller)) continue;
      try {
        Reflect.apply(handler, caller, payload);
      } catch (error) {
        log.warn('MsgHandler.listener has error!', error);
      }
    }
  }

  /** Sends a message whose key and payload come from a table, where no type can check them. */
  static sendConfiguredMsg(key: string, payload?: string): void {
    Reflect.apply(MsgHandler.sendMsg, MsgHandler, [key, payload]);
  }

  /** Forgets every subscription, for a new launch in the same process. */
  static clear(): void {
    MsgHandler.globalHandlers.clear();
    MsgHandler.registeredListeners.clear();
  }

  private static subscribe(caller: ICaller, key: string, handler: Handler): void {
    const keys = MsgHandler.globalHandlers.get(caller) ?? new Set();
    if (keys.has(key)) {
      log.log(`[警告] MsgHandler.registerListeners msg重复注册！ msgName=${key}`);
      return;
    }
    const handlers = MsgHandler.registeredListeners.get(key) ?? new Map<ICaller, Handler>();
    MsgHandler.globalHandlers.set(caller, keys.add(key));
    MsgHandler.registeredListeners.set(key, handlers.set(caller, handler));
  }

  private static dropInvalidCallers(): void {
    for (const caller of MsgHandler.globalHandlers.keys()) {
      if (!isAlive(caller)) MsgHandler.removeAllListeners(caller);
    }
  }
}

function isAlive(caller: ICaller): boolean {
  return caller.bCallerValid && caller.isValid !== false;
}
