import { type AudioOutput, type PlayOptions, type Voice, world } from '../world';
import type { BrowserFiles } from './BrowserFiles';

/** Anything longer is music. Decoded it takes tens of megabytes, so only the last piece is kept that way. */
const LONGEST_EFFECT_SECONDS = 8;
/** An effect that cannot start within this time belongs to a moment that has passed. */
const LATEST_START_MILLISECONDS = 250;
/** No clock takes this long to start, or for one of its steps. */
const STUCK_MILLISECONDS = 2000;
/** The silence with which the encoder begins each file. Browsers decode it with the sound. */
const ENCODER_SECONDS = 0.034;
/** A voice that starts or ends faster than this ticks. */
const FADE_SECONDS = 0.03;
const SILENT: Voice = { setVolume() {}, stop() {} };

/** Web Audio behind a limiter, so that twenty blows at once do not distort. Browsers allow it from the first touch. */
export class BrowserAudio implements AudioOutput {
  private readonly recordings = new Map<string, { bytes: ArrayBuffer; isMusic: boolean }>();
  private readonly decoded = new Map<string, Promise<AudioBuffer>>();
  private output: { context: AudioContext; limiter: AudioNode } | null = null;
  private readonly unlocked: Promise<void>;
  private lastMusic = '';
  /** What the context's clock showed last, and since when. */
  private clock = { time: 0, since: 0 };

  constructor(private readonly files: BrowserFiles) {
    this.unlocked = new Promise(resolve => {
      const wake = () => {
        this.wake();
        resolve();
      };
      for (const type of ['pointerup', 'touchend', 'keydown']) window.addEventListener(type, wake, { capture: true });
    });
    document.addEventListener('visibilitychange', () => {
      if (!document.hidden) this.resume();
      else void this.output?.context.suspend();
    });
  }

  load(file: string, seconds: number, done: (error: Error | null) => void): void {
    const keep = (bytes: ArrayBuffer) =>
      this.recordings.set(file, { bytes, isMusic: seconds > LONGEST_EFFECT_SECONDS });
    if (this.recordings.has(file)) done(null);
    else this.files.answer(this.files.fetchBuffer(file).then(keep), done);
  }

  play(file: string, { volume, offset, loop }: PlayOptions): Voice {
    const mayWait = loop !== undefined || this.recordings.get(file)?.isMusic;
    if (!mayWait && (!this.output || document.hidden)) return SILENT;
    const asked = performance.now();
    let loudness = volume;
    let stopped = false;
    let nodes: { source: AudioBufferSourceNode; gain: GainNode } | null = null;

    const begin = (buffer: AudioBuffer | null) => {
      if (!buffer || !this.output || stopped) return;
      const { context, limiter } = this.output;
      // A context that stands still, as after a call, would keep every effect and play them all when it goes on.
      const isStill = context.state !== 'running' || this.isStuck(context);
      const isLate = isStill || performance.now() - asked > LATEST_START_MILLISECONDS;
      if (isLate && !mayWait) return;
      const source = new AudioBufferSourceNode(context, {
        buffer,
        loop: !!loop,
        loopStart: loop?.start,
        loopEnd: loop?.end,
      });
      const gain = new GainNode(context, { gain: loop ? 0 : loudness });
      source.connect(gain).connect(limiter);
      source.onended = () => gain.disconnect();
      source.start(0, loop ? offset : offset + ENCODER_SECONDS);
      if (loop) fade(gain, loudness);
      nodes = { source, gain };
    };
    this.unlocked
      .then(() => (stopped ? null : this.decode(file)))
      .then(begin)
      .catch(error => world.log.error(`Cannot play "${file}":`, error));

    return {
      setVolume(value) {
        loudness = value;
        if (nodes) fade(nodes.gain, value);
      },
      stop() {
        stopped = true;
        if (!nodes) return;
        fade(nodes.gain, 0);
        nodes.source.stop(nodes.gain.context.currentTime + FADE_SECONDS);
      },
    };
  }

  private wake(): void {
    if (!this.output) {
      const context = new AudioContext();
      const limiter = new DynamicsCompressorNode(context, { threshold: -6, knee: 4, ratio: 16, attack: 0.002 });
      limiter.connect(context.destination);
      this.output = { context, limiter };
    }
    const { context } = this.output;
    if (context.state !== 'running') this.resume();
    else if (this.isStuck(context)) void context.suspend().then(() => this.resume());
  }

  private resume(): void {
    if (!this.output) return;
    this.readClock(this.output.context);
    void this.output.context.resume();
  }

  private readClock({ currentTime }: AudioContext): void {
    this.clock = { time: currentTime, since: performance.now() };
  }

  /** After a call a context may say that it runs while its clock stands still. One at 0 has yet to start. */
  private isStuck(context: AudioContext): boolean {
    if (context.currentTime !== this.clock.time) this.readClock(context);
    return context.currentTime > 0 && performance.now() - this.clock.since > STUCK_MILLISECONDS;
  }

  private decode(file: string): Promise<AudioBuffer> | null {
    const recording = this.recordings.get(file);
    if (!recording || !this.output) return null;
    if (recording.isMusic && file !== this.lastMusic) {
      this.decoded.delete(this.lastMusic);
      this.lastMusic = file;
    }
    // Decoding takes the bytes away, so it gets a copy.
    const buffer = this.decoded.get(file) ?? this.output.context.decodeAudioData(recording.bytes.slice(0));
    this.decoded.set(file, buffer);
    return buffer;
  }
}

function fade({ gain, context }: GainNode, volume: number): void {
  // This curve never quite arrives, but after five times its constant nobody hears what is missing.
  gain.setTargetAtTime(volume, context.currentTime, FADE_SECONDS / 5);
}
