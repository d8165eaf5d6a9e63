/*
 * Carries commands from the game to the host and routes the answers back. A command is recorded
 * with `PaidRequests` and then handed to `NativeBridge`; an answer reaches the handler registered
 * for its path, provided `PaidRequests` accepts it. Callers that need the answer to one particular
 * call register a callback instead, whose number travels inside the user data and is looked up
 * when the host echoes it. Handlers stay until they are replaced or removed, while serial
 * callbacks are used once.
 */
import { isMap, parseJson } from '@/foundation/helpers/data';
import { log } from '@/foundation/log';
import type { HostData } from '@/foundation/messages/HostMessages';
import { NativeBridge } from '../NativeBridge';
import { PaidRequests } from './PaidRequests';

export type { HostData };
export type HostHandler = (data: HostData) => void;
export type SerialCallback = (result: HostData) => void;

export interface SdkMessage {
  cmd: string;
  data?: object | null;
  [beside: string]: unknown;
}

/** The command protocol: messages out, handlers by path, and callbacks that travel as serial ids. */
export class SdkLink {
  static DEBUG = false;
  private static cmdCallbacks = new Map<string, HostHandler>();
  private static serialId_2_callback = new Map<number, SerialCallback>();
  /**
   * `reset` leaves this running, so a late echo of an old id can't hit a callback registered
   * afterwards.
   */
  private static CALLBACK_SERIAL_ID = 0;

  static reset(): void {
    this.cmdCallbacks.clear();
    this.serialId_2_callback.clear();
    PaidRequests.reset();
  }

  static sendMsgToSdk(message: SdkMessage): void {
    this.debugLog('SdkBridgeTavoSDKV7:%s', message.cmd, message.data);
    // Recorded before sending, so that even an immediate answer finds its request open.
    PaidRequests.open(message.cmd, message.data);
    NativeBridge.callNative('sendMsgToSdk', message);
  }

  static registerCmdCallback(path: string, handler: HostHandler): void {
    this.cmdCallbacks.set(path, handler);
  }

  static unregisterCmdCallback(path: string): void {
    this.cmdCallbacks.delete(path);
  }

  static dispatchCmd(path: string, data: HostData): void {
    const handler = this.cmdCallbacks.get(path);
    // Leaving before `accepts` keeps the request unpaid when nobody is there to handle the answer.
    if (!handler) {
      if (this.DEBUG) log.warn('SdkBridgeTavoSDKV7.dispatchCmd: %s callback not found!', path);
      return;
    }
    this.debugLog('SdkBridgeTavoSDKV7.dispatchCmd: %s', path, data);
    if (PaidRequests.accepts(path, data)) handler(data);
  }

  /** Answers the user data to send, so that the host's echo of it finds `callback`. */
  static registerSerialCallback(userData: string | null, callback?: SerialCallback): string | null {
    if (!callback) return userData;
    const fields = Object.entries(echoedFields(userData)).filter(([, value]) => value !== null);
    const id = this.CALLBACK_SERIAL_ID++;
    this.serialId_2_callback.set(id, callback);
    // The id comes last and so wins over a field of the same name: '{"a":1,"b":null}' with id 4
    // becomes '{"a":1,"__serial_id__":4}'. Text that isn't a JSON object is dropped.
    return JSON.stringify({ ...Object.fromEntries(fields), __serial_id__: id });
  }

  static triggerSerialCallback(userData: unknown, result: HostData): void {
    const id = Number.parseFloat(`${echoedFields(userData).__serial_id__}`);
    // A missing id parses to NaN, which fails this test too, as `id < 0` would not.
    if (!(id >= 0)) {
      log.warn('SdkBridgeTavoSDKV7.triggerSerialCallback callback not found!', -1, userData);
      return;
    }
    const callback = this.serialId_2_callback.get(id);
    // Removed before the call, so a repeated echo ends in the warning below.
    this.serialId_2_callback.delete(id);
    if (callback) callback(result);
    else log.warn('SdkBridgeTavoSDKV7.triggerSerialCallback callback not a function!', id, userData);
  }

  static debugLog(text: string, ...values: unknown[]): void {
    if (this.DEBUG) log.log(text, ...values);
  }
}

/** The fields of a user-data text; none when it isn't the JSON of an object. */
export function echoedFields(userData: unknown): HostData {
  const parsed = typeof userData === 'string' ? parseJson(userData) : undefined;
  return isMap(parsed) ? parsed : {};
}

export function send(cmd: string, data?: object | null): void {
  SdkLink.sendMsgToSdk({ cmd, data });
}
