import { world } from '@/engine/world';
import { BaseMsg } from '@/foundation/BaseMsg';
import { parseJson } from '@/foundation/helpers/data';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Base64 } from '@/foundation/record/Base64';
import { Timer } from '@/foundation/Timer';
import { TavoNativeControllerHtml5 } from './bridge/TavoNativeControllerHtml5';
import { hasHost, hasStarter } from './bridge/TavoSdkMiddleware';
import { WebHost } from './bridge/WebHost';

const TICK = 1 / 60;

/** Carries JSON texts to the host and back. What the host says waits for the next tick: no game code runs in its calls. */
export class NativeBridge {
  static DEBUG = false;
  private static nativeCallbackPending: unknown[] = [];

  /** A web host is started once it has brought its `initTavosdk`, and `isUiReady` lets it draw over the game. */
  static init(isUiReady: () => boolean): void {
    WebHost.choose();
    world.globals.TAVOSDK = TavoNativeControllerHtml5;
    for (const name of ['JAVACALLBACK', 'OCCALLBACK']) {
      world.globals[name] = (text: string) => this.receive(decoded(text, name));
    }
    this.nativeCallbackPending = [];
    this.registerNativeCallback(isUiReady);
    Timer.callLoop(TICK, () => this.onTimer(), true);
  }

  /** Answers what the host answered at once, `{ error }` when the call failed, or null where there is no host. */
  static callNative(method: 'sendMsgToSdk' | 'initTavosdk', message?: object | null): unknown {
    if (this.DEBUG) log.log('NativeBridge.callNative %s', method, message);
    try {
      const text = JSON.stringify(message ?? {});
      if (TavoNativeControllerHtml5.isEnabled()) return JSON.parse(TavoNativeControllerHtml5[method](text));
      if (world.platform.os === 'android') return JSON.parse(callController(method, text));
      if (world.platform.os === 'ios') return JSON.parse(callController(`${method}:`, text));
      return null;
    } catch (error) {
      log.warn('NativeBridge.callNative %s failed', method, error);
      return { error };
    }
  }

  /** Whether anybody is there who may answer a command. */
  static hasHost(): boolean {
    if (TavoNativeControllerHtml5.isEnabled()) return hasHost(WebHost.middleware);
    return world.globals.TavoNativeController !== undefined;
  }

  static isAllowStartGame(): boolean {
    return !TavoNativeControllerHtml5.isEnabled() || TavoNativeControllerHtml5.isAllowStartGame();
  }

  private static registerNativeCallback(isUiReady: () => boolean): void {
    if (TavoNativeControllerHtml5.isEnabled()) {
      TavoNativeControllerHtml5.init(text => this.receive(text));
      let bStarted = false;
      const attend = () => {
        WebHost.watch();
        if (bStarted || !isUiReady() || !hasStarter(WebHost.middleware)) return;
        bStarted = true;
        this.callNative('initTavosdk');
      };
      attend();
      Timer.callLoop(TICK, attend, true);
      return;
    }
    // The iOS host knows its callback by a fixed name.
    if (world.platform.os !== 'android') return;
    try {
      callController('setCallFuncName', 'JAVACALLBACK');
    } catch (error) {
      log.warn('NativeBridge.registerNativeCallback failed', error);
    }
  }

  private static receive(text = ''): void {
    if (this.DEBUG) log.log('NativeBridge.onNativeCallback %s', text);
    const message = parseJson(text);
    if (message === undefined) log.warn('NativeBridge: the host sent no JSON: %s', text);
    if (message !== null && message !== false) this.nativeCallbackPending.push(message ?? { text });
  }

  private static onTimer(): void {
    while (this.nativeCallbackPending.length > 0) {
      MsgHandler.sendMsg(BaseMsg.NATIVE_CALLBACK, { responseData: this.nativeCallbackPending.shift() });
    }
  }
}

/** A native app exposes its controller class as a global whose methods take a text and answer one. */
function callController(method: string, text: string): string {
  const controller: object = world.globals.TavoNativeController ?? {};
  return Reflect.apply(Reflect.get(controller, method), controller, [text]);
}

function decoded(text: string, callbackName: string): string {
  try {
    return Base64.decode(text);
  } catch {
    log.warn('%s decode base64 faild! direct use base64JsonStr', callbackName);
    return text;
  }
}
