import { director } from '../director';
import { START_FILES } from '../resources/manifest';
import { MANIFEST_FILE, resources } from '../resources/resources';
import { gameFolder } from './gameFolder';
import { showNotice } from './showNotice';
import { showStop } from './showStop';

/** Of a file that fails while the server answers for others. A bad line loses one request in ten, and a start makes 60. */
const TRIES = 8;
const PAUSE_MILLISECONDS = 700;
const LOOK_MILLISECONDS = 500;
/** Shorter waits pass without a word. */
const PATIENCE_LOOKS = 3;
/** A line that brings no byte of any file for this long is dead, although it has reported nothing. */
const SILENCE_MILLISECONDS = 12_000;
const LINE_END = 10;
const LOADING = '加载中…';
const CUT_OFF = '网络已断开，正在重新连接…';

const pause = () => new Promise(resolve => setTimeout(resolve, PAUSE_MILLISECONDS));
const textOf = (bytes: ArrayBuffer) => new TextDecoder().decode(bytes);
const addressOf = (file: string) => new URL(file, new URL('res/', gameFolder));

/**
 * Fetches the game's files in `res/` over a phone's network. A request that fails is made again, and while
 * the server is out of reach it waits. So only a file that the server really lacks is an error.
 */
export class Downloads {
  /** The list of files that this page has started with. */
  private manifest = MANIFEST_FILE;
  private hasManifest = false;
  /** Those that are on their way, and those asked for ahead that nobody has taken yet. */
  private readonly requests = new Map<string, Promise<ArrayBuffer>>();
  private running = 0;
  private line = new AbortController();
  private silence = 0;
  private looks = 0;
  /** How many looks in a row have met somebody who waits. */
  private waitedLooks = 0;
  private isCutOff = false;
  private serverCheck: Promise<void> | null = null;

  /**
   * Asks for the manifest, and at the same time for what the first screen shows, so that the line never rests. The
   * page names them. It leaves the asking to this class, since not every browser hands out what a page has preloaded.
   */
  async fetchManifest(): Promise<string> {
    const named = document.querySelector<HTMLMetaElement>(`meta[name=${START_FILES}]`)?.content.split(' ');
    const [manifest, ...shown] = named ?? [MANIFEST_FILE];
    this.manifest = manifest;
    const request = this.fetch(manifest);
    for (const file of shown) this.requests.set(file, this.insist(file));
    const text = textOf(await request);
    this.hasManifest = true;
    return text;
  }

  /** However many ask for a file while it is on its way, it comes once. */
  fetch(file: string): Promise<ArrayBuffer> {
    const request = this.requests.get(file) ?? this.insist(file);
    this.requests.set(file, request);
    return request.finally(() => this.requests.delete(file));
  }

  private async insist(file: string): Promise<ArrayBuffer> {
    this.count(1);
    try {
      for (let tries = 1; tries < TRIES; tries++) {
        const bytes = await this.request(file).catch(() => null);
        if (bytes) return bytes;
        await this.whenServerAnswers();
      }
      return await this.request(file);
    } finally {
      this.count(-1);
    }
  }

  private count(change: number): void {
    this.running += change;
    if (this.running > 0) {
      this.looks ||= window.setInterval(() => this.look(), LOOK_MILLISECONDS);
      return;
    }
    clearInterval(this.looks);
    clearTimeout(this.silence);
    this.looks = 0;
    this.look();
  }

  /** Whoever waits for a file may come later than its request, and may leave before it arrives. */
  private look(): void {
    // The loading screen's bar tells how it goes.
    const isAwaited = !this.hasManifest || (resources.isAwaited && !director.isLoading);
    this.waitedLooks = isAwaited && this.running > 0 ? this.waitedLooks + 1 : 0;
    const notice = this.waitedLooks < PATIENCE_LOOKS ? null : LOADING;
    showNotice(this.isCutOff ? CUT_OFF : notice);
  }

  private async request(file: string, cache?: RequestCache): Promise<ArrayBuffer> {
    this.watchSilence();
    const address = addressOf(file);
    const response = await fetch(address, { cache, signal: this.line.signal });
    if (!response.ok) throw new Error(`${file}: status ${response.status}`, { cause: response.status });
    // Some servers answer for a missing file with their start page, and a hotspot does for all with its own.
    if (response.headers.get('content-type')?.includes('text/html')) throw new Error(`${file}: a web page came`);

    const watched = new TransformStream({
      transform: (chunk, output) => {
        this.watchSilence();
        output.enqueue(chunk);
      },
    });
    const bytes = await new Response(response.body?.pipeThrough(watched)).arrayBuffer();
    // Firefox and WebKit pass a compressed answer that was cut off for a whole one, and only texts come compressed.
    const isText = address.pathname.endsWith('.json');
    if (isText && new Uint8Array(bytes).at(-1) !== LINE_END) throw new Error(`${file}: its end is missing`);
    return bytes;
  }

  private watchSilence(): void {
    clearTimeout(this.silence);
    this.silence = window.setTimeout(() => {
      this.line.abort();
      this.line = new AbortController();
    }, SILENCE_MILLISECONDS);
  }

  /** All requests that have failed share one look at the server. */
  private whenServerAnswers(): Promise<void> {
    this.serverCheck ??= this.checkServer().finally(() => {
      this.serverCheck = null;
    });
    return this.serverCheck;
  }

  private async checkServer(): Promise<void> {
    for (;;) {
      await pause();
      const isThere = await this.has(this.manifest);
      // Without a manifest there is no game to wait for.
      if (isThere || (isThere === false && !this.hasManifest)) {
        this.isCutOff = false;
        return;
      }
      // One that has begun may see its build being replaced, and the files that this page knows go with it.
      if (isThere === false && (await this.has(MANIFEST_FILE))) {
        showStop('游戏有了新版本。\n刷新后即可继续，进度不会丢失。', '刷新');
        return new Promise(() => {});
      }
      this.isCutOff = true;
    }
  }

  /** Null when the server doesn't tell. */
  private has(file: string): Promise<boolean | null> {
    return this.request(file, 'no-cache').then(
      () => true,
      ({ cause }) => (cause === 404 ? false : null),
    );
  }
}
