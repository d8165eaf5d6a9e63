import { stage, type Ticking } from '../stage';
import type { Track } from './Track';

const FOREVER = -1;

export interface TransitionSettings {
  repeat?: number;
  autoPlay?: boolean;
  /** Seconds into the transition at which it starts. */
  offset?: number;
}

/** An animation of a component's objects. It rests while its component is off the stage. */
export class Transition implements Ticking {
  /** The bit of `options` that lets it play on while its component is off the stage. */
  static readonly KEEP_PLAYING = 2;

  options = 0;
  /** Of one run, in seconds. */
  readonly totalDuration: number;
  #playing = false;
  #time = 0;
  #runsLeft = 0;
  #onComplete: (() => void) | undefined;

  constructor(
    readonly name: string,
    private readonly tracks: Track[],
    private readonly settings: TransitionSettings = {},
  ) {
    this.totalDuration = Math.max(0, ...tracks.map(track => track.duration));
  }

  get playing(): boolean {
    return this.#playing;
  }

  /** Plays from the start, `times` times or, for -1, without end. An earlier play never calls back. */
  play(onComplete?: () => void, times = this.settings.repeat ?? 1): void {
    this.#playing = true;
    this.#time = this.settings.offset ?? 0;
    this.#runsLeft = times === FOREVER ? Number.POSITIVE_INFINITY : times;
    this.#onComplete = onComplete;
    stage.ticking.add(this);
    this.show(this.#time);
  }

  /** Ends a play without calling back; the objects are left as at its end unless `complete` is false. */
  stop(complete = true): void {
    if (!this.#playing) return;
    this.#playing = false;
    this.#onComplete = undefined;
    stage.ticking.delete(this);
    if (complete) this.show(this.totalDuration);
  }

  /** Puts the objects as they are at that moment of a run. */
  show(time: number): void {
    for (const track of this.tracks) track.show(time);
  }

  tick(seconds: number): void {
    this.#time += seconds;
    if (this.#time >= this.totalDuration) {
      const runs = this.totalDuration > 0 ? Math.floor(this.#time / this.totalDuration) : 1;
      this.#runsLeft -= runs;
      this.#time -= runs * this.totalDuration;
    }
    if (this.#runsLeft > 0) {
      this.show(this.#time);
      return;
    }
    const onComplete = this.#onComplete;
    this.stop();
    onComplete?.();
  }

  onOwnerShown(): void {
    if (this.settings.autoPlay && !(this.#playing && this.#onComplete)) this.play();
    else if (this.#playing) stage.ticking.add(this);
  }

  onOwnerHidden(): void {
    if (!(this.options & Transition.KEEP_PLAYING)) stage.ticking.delete(this);
  }
}
