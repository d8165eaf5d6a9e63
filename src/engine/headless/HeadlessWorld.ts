import { unzipSync } from 'node:zlib';
import { director, FRAME_SECONDS } from '../director';
import { input } from '../input/input';
import type { TouchPhase } from '../input/PointerInput';
import { seededRandom } from '../math/random';
import type { Point, Size } from '../math/Vec2';
import type { Manifest } from '../resources/manifest';
import { MANIFEST_FILE, resources } from '../resources/resources';
import { screen } from '../screen';
import {
  type Done,
  type FileSystem,
  type Files,
  type HttpRequest,
  type HttpResponse,
  type KeyValueStorage,
  type Log,
  type LogLevel,
  type Platform,
  setWorld,
  type TextEditRequest,
  toError,
  type World,
} from '../world';
import { SteppedClock } from './SteppedClock';
import { stepFrame } from './stepFrame';

export interface HeadlessOptions {
  seed?: number;
  /** The date at the start, in milliseconds. */
  now?: number;
  storage?: Map<string, string>;
  frameSize?: Size;
  /** Throws for a file that is missing. Without it there are no resources. */
  readFile?(file: string): Uint8Array;
  platform?: Partial<Platform>;
  globals?: Record<string, unknown>;
  /** Throws for a request that fails. Without it there is no network. */
  http?(request: HttpRequest): HttpResponse;
  fileSystem?: FileSystem;
}

/** A Monday at noon, local time: far from the turn of any day or week. */
const DEFAULT_DATE = new Date(2025, 6, 7, 12).getTime();

/** Nothing is drawn, so every picture may as well be a whole atlas page. */
const UNSEEN_PICTURE = { width: 2048, height: 2048 };

const refuse = (what: string) => (): never => {
  throw new Error(`this world has no ${what}`);
};

function describe(part: unknown): string {
  if (part instanceof Error) return part.stack ?? part.message;
  // A map without inherited members has no text of its own.
  return part && Object.getPrototypeOf(part) === null ? JSON.stringify(part) : String(part);
}

/** A world without a screen, whose time moves only when it is stepped. The same seed gives the same run. */
export class HeadlessWorld implements World {
  readonly clock: SteppedClock;
  readonly random: () => number;
  readonly platform: Platform;
  readonly globals: Record<string, unknown>;
  readonly stored: Map<string, string>;
  readonly logs: { level: LogLevel; text: string }[] = [];
  fileSystem?: FileSystem;
  private editing: TextEditRequest | null = null;

  readonly storage: KeyValueStorage = {
    getItem: key => this.stored.get(key) ?? null,
    setItem: (key, value) => this.stored.set(key, value),
    removeItem: key => this.stored.delete(key),
  };

  readonly log: Log = {
    log: this.logger('log'),
    info: this.logger('info'),
    warn: this.logger('warn'),
    error: this.logger('error'),
  };

  readonly files: Files = {
    read: (file, done) => this.answer(() => (this.options.readFile ?? refuse('files'))(file), done),
    readPicture: (_, done) => this.answer(() => UNSEEN_PICTURE, done),
    installFont: (_, done) => this.answer(() => true, done),
    unpackText: (packed, done) => this.answer(() => unzipSync(packed).toString(), done),
  };

  constructor(private readonly options: HeadlessOptions = {}) {
    this.clock = new SteppedClock(options.now ?? DEFAULT_DATE);
    this.random = seededRandom(options.seed ?? 1);
    this.stored = options.storage ?? new Map();
    this.globals = options.globals ?? {};
    this.fileSystem = options.fileSystem;
    this.platform = {
      isNative: false,
      isBrowser: true,
      isMobile: true,
      isDebug: false,
      os: 'other',
      ...options.platform,
    };
  }

  /** Makes this the world, ends whatever ran before, and calls `boot`. */
  start(boot: () => void = () => {}): this {
    const { readFile, frameSize = { width: 720, height: 1280 } } = this.options;
    const manifest: Manifest = readFile
      ? JSON.parse(new TextDecoder().decode(readFile(MANIFEST_FILE)))
      : { resources: {} };
    // What ran before says its last words to its own world, not to this one.
    if (director.scene.activeInHierarchy) director.stop();
    setWorld(this);
    resources.setManifest(manifest);
    screen.resize(frameSize.width, frameSize.height);
    director.start(boot);
    return this;
  }

  step(frames = 1): void {
    for (let frame = 0; frame < frames; frame++) stepFrame(this.clock);
  }

  advance(seconds: number): void {
    this.step(Math.round(seconds / FRAME_SECONDS));
  }

  /** Lets all loads and promises end while no time passes. */
  async settle(): Promise<void> {
    do {
      await new Promise(resolve => setImmediate(resolve));
    } while (this.clock.flush());
  }

  /** Points are screen pixels from the bottom left. */
  touch(phase: TouchPhase, point: Point, id = 0): void {
    input.feedTouch(phase, point, id);
  }

  tap(point: Point): void {
    this.touch('start', point);
    this.touch('end', point);
  }

  wheel(point: Point, scrollY: number): void {
    input.feedMouse('wheel', point, 0, scrollY);
  }

  /** Presses the keys in order and lets them go. */
  key(...keys: string[]): void {
    for (const key of keys) input.feedKey('down', key);
    for (const key of keys.toReversed()) input.feedKey('up', key);
  }

  /** Replaces the text of the edit box that has the keyboard. */
  typeText(text: string, pressReturn = false): void {
    const { editing } = this;
    if (!editing) throw new Error('No edit box has the keyboard');
    editing.onChange(text);
    if (pressReturn) editing.onReturn();
  }

  editText(request: TextEditRequest): () => void {
    this.editing?.onEnd();
    this.editing = request;
    return () => {
      if (this.editing === request) this.editing = null;
    };
  }

  http(request: HttpRequest, done: Done<HttpResponse>): () => void {
    let aborted = false;
    const send = this.options.http ?? refuse('network');
    this.answer(
      () => send(request),
      (error, response) => aborted || done(error, response),
    );
    return () => {
      aborted = true;
    };
  }

  /** A test must not pass over an exception. */
  reportError(error: unknown): never {
    throw error;
  }

  private logger(level: LogLevel): Log[LogLevel] {
    return (...parts) => this.logs.push({ level, text: parts.map(describe).join(' ') });
  }

  private answer<Value>(produce: () => Value, done: Done<Value>): void {
    this.clock.defer(() => {
      let value: Value;
      try {
        value = produce();
      } catch (thrown) {
        return done(toError(thrown), null);
      }
      done(null, value);
    });
  }
}
