import { director } from '../director';
import { filesOf } from '../resources/manifest';
import { MANIFEST_FILE, resources } from '../resources/resources';
import { gameFolder } from './gameFolder';
import { showNotice } from './showNotice';
import { showStop } from './showStop';

/** The beginning of the list of files, which the build writes into the script. Empty during development. */
declare const START_MANIFEST: string;

/** Of a file that fails while the server answers for others. A bad line loses one request in ten, and a start makes 60. */
const TRIES = 8;
/** Once the server has another build. Some keep the files of the one before. */
const LATE_TRIES = 4;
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
  /** What the server's `manifest.json` says as long as it has this page's build. */
  private manifest = START_MANIFEST;
  /** Those that are on their way, and those asked for ahead that nobody has taken yet. */
  private readonly requests = new Map<string, Promise<ArrayBuffer>>();
  private running = 0;
  private line = new AbortController();
  private silence = 0;
  private looks = 0;
  /** How many looks in a row have met somebody who waits. */
  private waitedLooks = 0;
  private isCutOff = false;
  /** Files whose copy in the browser's cache may be damaged, or out of date. */
  private readonly doubtful = new Set([MANIFEST_FILE]);
  private serverCheck: Promise<boolean> | null = null;

  /** Answers what the game starts with, and asks for what its first screen shows, so that the line never rests. */
  async fetchManifest(): Promise<string> {
    if (this.manifest) {
      for (const file of filesOf(JSON.parse(this.manifest))) this.requests.set(file, this.insist(file));
    } else {
      this.manifest = textOf(await this.fetch(MANIFEST_FILE));
    }
    return this.manifest;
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
      for (let tries = 1; ; tries++) {
        try {
          return await this.request(file);
        } catch (error) {
          const hasThisBuild = await this.whenServerAnswers();
          if (tries < (hasThisBuild ? TRIES : LATE_TRIES)) continue;
          if (hasThisBuild) throw error;
          showStop('游戏有了新版本。\n刷新后即可继续，进度不会丢失。', '刷新');
          await new Promise(() => {});
        }
      }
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
    const isAwaited = resources.isAwaited && !director.isLoading;
    this.waitedLooks = isAwaited && this.running > 0 ? this.waitedLooks + 1 : 0;
    const notice = this.waitedLooks < PATIENCE_LOOKS ? null : LOADING;
    showNotice(this.isCutOff ? CUT_OFF : notice);
  }

  private async request(file: string): Promise<ArrayBuffer> {
    this.watchSilence();
    const cache = this.doubtful.has(file) ? 'reload' : 'default';
    const response = await fetch(addressOf(file), { cache, signal: this.line.signal });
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
    // An answer that was cut off can pass for a whole one, and the browser's cache keeps it. A text shows that by its
    // end. Anything else shows it in use, and is asked for again only if it was of none.
    const isText = file.endsWith('.json');
    const hasEnd = isText && new Uint8Array(bytes).at(-1) === LINE_END;
    if (!hasEnd) this.doubtful.add(file);
    if (isText && !hasEnd) throw new Error(`${file}: its end is missing`);
    return bytes;
  }

  private watchSilence(): void {
    clearTimeout(this.silence);
    this.silence = window.setTimeout(() => {
      this.line.abort();
      this.line = new AbortController();
    }, SILENCE_MILLISECONDS);
  }

  /** Tells whether the server still has this page's build. All requests that have failed share one look at it. */
  private whenServerAnswers(): Promise<boolean> {
    this.serverCheck ??= this.checkServer().finally(() => {
      this.serverCheck = null;
    });
    return this.serverCheck;
  }

  private async checkServer(): Promise<boolean> {
    for (;;) {
      await pause();
      // A server that lacks this file is there all the same, and tells of no other build.
      const manifest = await this.request(MANIFEST_FILE).then(textOf, ({ cause }) =>
        cause === 404 ? this.manifest : null,
      );
      this.isCutOff = manifest === null;
      if (manifest !== null) return manifest === this.manifest;
    }
  }
}
