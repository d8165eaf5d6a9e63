/*
 * Passes texts between the game and the middleware that `WebHost` has chosen, under the method
 * names of a native controller. `init` stores the game's receiver and registers for responses;
 * until then, incoming texts are dropped. Outgoing texts go to the middleware's `request`, and
 * results come back wrapped as JSON, as a native call would return text. The capitalised methods
 * report to a player object in the page instead of a receiver.
 */
import { world } from '@/engine/world';
import { log } from '@/foundation/log';
import { WebHost } from './WebHost';

type Receiver = (text: string) => void;

const MINI_GAME_GLOBALS = ['wx', 'qq', 'tt', 'swan', 'hbs', 'qg', 'loadRuntime'];
/**
 * Looked up at every use, because `WebHost.choose` assigns the middleware after this module has
 * loaded and may later assign another.
 */
const middleware = () => WebHost.middleware;

/** Stands in for the native controller class where a mini-game runtime or a browser is the host. */
export class TavoNativeControllerHtml5 {
  private static fOnGameCallback: Receiver | null = null;
  private static mCallback: Receiver | null = null;

  static isEnabled(bLog = false): boolean {
    if (bLog) {
      log.log('TavoNativeControllerHtml5.isEnabled');
      for (const name of MINI_GAME_GLOBALS) log.log(name, world.globals[name]);
    }
    return world.platform.isBrowser || MINI_GAME_GLOBALS.some(name => world.globals[name] !== undefined);
  }

  static init(receiver: Receiver): void {
    if (!this.isEnabled()) {
      log.warn('TavoNativeControllerHtml5.init !isEnabled()');
      return;
    }
    this.fOnGameCallback = receiver;
    middleware().registerOnResponseCallback(text => this.sendMsgToGame(text));
  }

  static initTavosdk(): string {
    // JSON leaves out undefined, so a middleware whose starter returns nothing yields '{}',
    // without `ret`.
    return JSON.stringify({ ret: middleware().initTavosdk() });
  }

  static sendMsgToSdk(text: string): string {
    return JSON.stringify({ ret: middleware().request(text) });
  }

  static sendMsgToGame(text: string): void {
    // Either receiver may be unset; when both are set, both get the text.
    this.fOnGameCallback?.(text);
    this.mCallback?.(text);
  }

  static isAllowStartGame(): boolean {
    return middleware().isAllowStartGame();
  }

  // The rest serves pages that embed a player of another engine. This game calls none of it.

  static initSdk(callback: Receiver): void {
    if (typeof callback !== 'function') {
      log.error('initSdk error: callback must be a Function');
      return;
    }
    this.mCallback = callback;
    middleware().registerOnResponseCallback(text => this.sendMsgToGame(text));
    middleware().initTavosdk();
  }

  static InitSdk(callbackId: unknown): void {
    log.log(`tavosdk-InitSdk:${callbackId}`);
    // `res` is JSON inside JSON, so the page has to parse twice.
    const report = (type: string, result: object) =>
      this.SendMsgToGame(JSON.stringify({ callbackId, type, res: JSON.stringify(result) }), 'InitCallback');
    // The default middleware holds a single callback, so this replaces one registered by `init` or
    // `initSdk`.
    middleware().registerOnResponseCallback(response => report('response', { response }));
    middleware().initTavosdk();
    // The middleware gives no signal when it is ready, so its permission to start is polled.
    // Clearing the timer before reporting makes 'init' go out once.
    const poll = world.clock.setInterval(() => {
      if (!this.isAllowStartGame()) return;
      world.clock.clear(poll);
      report('init', { bSuccess: true });
    }, 100);
  }

  static SendMsgToSdk(text: string): void {
    log.log('tavosdk-sendMsgToSdk:%s', text);
    middleware().request(text);
  }

  /** The page publishes its player as the global `gameInstance`. */
  static SendMsgToGame(text: string, method: string, target = 'TavoSdkHandler'): void {
    log.log('tavosdk-sendMsgToGame:%s', text);
    const player: { SendMessage?: unknown } = world.globals.gameInstance ?? {};
    if (typeof player.SendMessage === 'function') player.SendMessage(target, method, text);
    else log.error('tavosdk-sendMsgToGame: the page has no game instance');
  }

  static ReadFile(): void {}

  static WriteFile(): void {}

  static DeleteFile(): void {}
}
