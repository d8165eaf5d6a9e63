import { MANIFEST_FILE } from '../resources/resources';
import { gameFolder } from './gameFolder';
import { showNotice } from './showNotice';
import { showStop } from './showStop';

/** Of a file that fails while the server answers for others. A bad line loses one request in ten, and a start makes 60. */
const TRIES = 8;
const PAUSE_MILLISECONDS = 700;
/** Shorter waits pass without a word. */
const PATIENCE_MILLISECONDS = 1500;
/** A line that brings no byte of any file for this long is dead, although it has reported nothing. */
const SILENCE_MILLISECONDS = 12_000;
const LINE_END = 10;
const LOADING = '加载中…';

const pause = () => new Promise(resolve => setTimeout(resolve, PAUSE_MILLISECONDS));
const textOf = (bytes: ArrayBuffer) => new TextDecoder().decode(bytes);
const addressOf = (file: string) => new URL(file, new URL('res/', gameFolder));

/**
 * Fetches the game's files in `res/` over a phone's network. A request that fails is made again, and while
 * the server is out of reach it waits. So only a file that the server really lacks is an error.
 */
export class Downloads {
  isAwaited = true;
  /** The list of files that this page has started with. */
  private manifest = MANIFEST_FILE;
  private hasManifest = false;
  private running = 0;
  private line = new AbortController();
  private silence = 0;
  private patience = 0;
  private serverCheck: Promise<void> | null = null;

  /** From the address that the page has asked for in advance, which names this build. */
  async fetchManifest(): Promise<string> {
    const preload = document.querySelector<HTMLLinkElement>('link[rel=preload][href*="res/start."]');
    this.manifest = preload?.href ?? MANIFEST_FILE;
    const text = textOf(await this.fetch(this.manifest));
    this.hasManifest = true;
    return text;
  }

  async fetch(file: string): Promise<ArrayBuffer> {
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
      if (this.patience === 0) this.tellSoon();
      return;
    }
    clearTimeout(this.patience);
    clearTimeout(this.silence);
    this.patience = 0;
    showNotice(null);
  }

  private tellSoon(): void {
    const tell = () => (this.isAwaited ? showNotice(LOADING) : this.tellSoon());
    this.patience = window.setTimeout(tell, PATIENCE_MILLISECONDS);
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
        showNotice(this.isAwaited ? LOADING : null);
        return;
      }
      // One that has begun may see its build being replaced, and the files that this page knows go with it.
      if (isThere === false && (await this.has(MANIFEST_FILE))) {
        showStop('游戏有了新版本。\n刷新后即可继续，进度不会丢失。', '刷新');
        return new Promise(() => {});
      }
      clearTimeout(this.patience);
      showNotice('网络已断开，正在重新连接…');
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
