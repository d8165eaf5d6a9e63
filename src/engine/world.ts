import type { Painter } from './draw/Painter';
import type { Rect } from './math/Rect';
import type { FontFaceEntry } from './resources/manifest';

/** All that the game knows of the outside. A browser fills it with the real things, tests with a stepped clock. */
export interface World {
  clock: Clock;
  /** Uniform in [0, 1). */
  random(): number;
  storage: KeyValueStorage;
  files: Files;
  log: Log;
  /** Takes an exception that game code threw at the engine. */
  reportError(error: unknown): void;
  platform: Platform;
  /** Where the page's host and the debugging console meet the game. */
  globals: Record<string, unknown>;
  /** Answers a function that aborts the request; `done` is then never called. */
  http(request: HttpRequest, done: Done<HttpResponse>): () => void;
  /** Opens the keyboard and answers a function that closes it. */
  editText(request: TextEditRequest): () => void;
  display?: Display;
  audio?: AudioOutput;
  fileSystem?: FileSystem;
  page?: Page;
  openSocket?(url: string, listener: SocketListener): Socket;
}

export type Done<Result> = (error: Error | null, result: Result | null) => void;

/** Timers run between frames, also while the game is paused. */
export interface Clock {
  /** The device's date in milliseconds since 1970. The player can change it. */
  now(): number;
  /** Milliseconds since the start, time in the background included. */
  elapsed(): number;
  setInterval(callback: () => void, milliseconds: number): number;
  setTimeout(callback: () => void, milliseconds: number): number;
  clear(id: number): void;
  /** Runs the callback as soon as the running code has ended. */
  defer(callback: () => void): void;
  clearAll(): void;
}

export interface KeyValueStorage {
  getItem(key: string): string | null;
  /** Throws when the storage is full or forbidden. */
  setItem(key: string, value: string): void;
  removeItem(key: string): void;
}

/** Decoded pixels. Where nothing is drawn there is only a size. */
export interface Picture {
  width: number;
  height: number;
  /**
   * Red, green and blue, each multiplied by alpha, and alpha, in rows from the top. Where the browser doesn't give them
   * out, its own bitmap.
   */
  pixels?: Uint8Array<ArrayBuffer> | ImageBitmap;
}

/** The built resources by file name, and files of the file system by their whole path. Every answer comes later. */
export interface Files {
  read(file: string, done: Done<Uint8Array>): void;
  /** Also takes an http address. */
  readPicture(file: string, done: Done<Picture>): void;
  installFont(face: FontFaceEntry, done: (error: Error | null) => void): void;
  /** The text in a zlib or gzip stream. One that is damaged is an error. */
  unpackText(packed: Uint8Array<ArrayBuffer>, done: Done<string>): void;
}

export type LogLevel = 'log' | 'info' | 'warn' | 'error';
export type Log = Record<LogLevel, (...parts: unknown[]) => void>;

export interface Platform {
  isNative: boolean;
  isBrowser: boolean;
  isMobile: boolean;
  isDebug: boolean;
  os: 'android' | 'ios' | 'windows' | 'other';
}

export interface HttpRequest {
  url: string;
  method?: 'GET' | 'POST';
  body?: string;
  headers?: Record<string, string>;
  timeoutSeconds?: number;
  /** Told the share of the answer that has arrived, where the world can tell. */
  onProgress?(share: number): void;
}

export interface HttpResponse {
  status: number;
  bytes: Uint8Array;
}

export interface TextEditRequest {
  text: string;
  /** 0 for any length. */
  maxLength: number;
  multiline: boolean;
  password: boolean;
  /** Where the field lies now, in screen pixels. The window may change while it is open. */
  locate(): { area: Rect; fontSize: number };
  font: string;
  color: string;
  align: 'left' | 'center' | 'right';
  onChange(text: string): void;
  onReturn(): void;
  onEnd(): void;
}

export interface Display {
  /** Draw calls of the last frame. */
  readonly drawCalls: number;
  /** What the tiles of the paintings in the last frame take as pixels. */
  readonly tileBytes: number;
  draw(background: number, paint: (painter: Painter) => void): void;
  /** In whole pixels. */
  setGlyphPageSize(width: number, height: number): void;
}

export interface AudioOutput {
  load(file: string, seconds: number, done: (error: Error | null) => void): void;
  play(file: string, options: PlayOptions): Voice;
}

export interface PlayOptions {
  volume: number;
  offset: number;
  loop?: { start: number; end: number };
}

export interface Voice {
  setVolume(volume: number): void;
  stop(): void;
}

/** The writable files of a native build. */
export interface FileSystem {
  writablePath: string;
  exists(path: string): boolean;
  read(path: string): Uint8Array | null;
  write(path: string, bytes: Uint8Array): void;
  makeDirectory(path: string): void;
  /** In one step: a reader finds all of it or nothing. */
  rename(from: string, to: string): void;
  /** A file, or a directory with all in it. */
  remove(path: string): void;
}

export interface Page {
  alert(text: string): void;
  download(fileName: string, text: string): void;
  /** A picture with pixels, stretched to that size, as the data address of a PNG. */
  toDataUrl(picture: Picture, width: number, height: number): string;
  /** Tells why the game has stopped for good, above a button that loads the page anew. */
  showStop(reason: string, reloadText: string): void;
}

export interface SocketListener {
  onOpen(): void;
  onMessage(text: string): void;
  onClose(): void;
  onError(): void;
}

export interface Socket {
  send(text: string): void;
  close(): void;
}

export let world: World;

export function setWorld(outside: World): void {
  world = outside;
}

export const toError = (thrown: unknown): Error => (thrown instanceof Error ? thrown : new Error(String(thrown)));
