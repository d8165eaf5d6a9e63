/*
 * Sends GET and POST requests through `world.http` and hands the outcome to `success` or `fail`.
 * Both entry points only build the request; `send` runs it against a timer, and whichever finishes
 * first calls off the other.
 */
import { type HttpRequest, world } from '@/engine/world';
import { log } from '@/foundation/log';
import { Timer } from '@/foundation/Timer';

export interface GetOptions {
  url: string;
  timeoutMillisecond: number;
  /**
   * Called for status 200 alone; any other, even 204, goes to `fail`.
   */
  success?(text: string): void;
  /** The reason is `timeout`, the status, or the error. */
  fail?(reason: string): void;
}

export interface PostOptions extends GetOptions {
  postData?: string;
  contentType?: string;
}

const FORM_CONTENT = 'application/x-www-form-urlencoded;charset=utf-8';

export function httpGet(options: GetOptions): void {
  send('httpGet', { url: options.url, method: 'GET' }, options);
}

export function httpPost(options: PostOptions): void {
  const headers = { 'Content-Type': options.contentType ?? FORM_CONTENT };
  send('httpPost', { url: options.url, method: 'POST', body: options.postData, headers }, options);
}

function send(caller: string, request: HttpRequest, { timeoutMillisecond, success, fail }: GetOptions): void {
  const timeout = Timer.callLater(timeoutMillisecond / 1000, () => {
    abort();
    fail?.('timeout');
  });
  const abort = world.http(request, (error, response) => {
    // Stopped before anything is reported, or an answered request would later be aborted and fail
    // with `timeout` as well.
    timeout.stop();
    if (!response) {
      fail?.(`on error :${error}`);
    } else if (response.status === 200) {
      success?.(new TextDecoder().decode(response.bytes));
    } else {
      log.warn(`Tools.${caller} on error:`, response.status);
      fail?.(String(response.status));
    }
  });
}
