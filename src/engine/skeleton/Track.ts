import type { Moment } from './EffectLayer';
import type { AnimationInfo } from './SkeletonData';

/** Sixty frames must make a second, whatever their sum rounds to. */
const TOLERANCE = 1e-9;

/** One play of an animation. */
export class Track implements Moment {
  /** Seconds since it began, over all rounds. Writing it moves the pose. */
  trackTime = 0;
  timeScale = 1;

  constructor(
    readonly animation: AnimationInfo,
    public loop: boolean,
    /** Scatters an effect's grains differently in each play. */
    readonly seed: number,
  ) {}

  get name(): string {
    return this.animation.name;
  }

  get animationEnd(): number {
    return this.animation.duration;
  }

  /** The moment of the animation that shows. */
  get animationLast(): number {
    return this.time;
  }

  get time(): number {
    if (!this.loop) return Math.min(this.trackTime, this.animationEnd);
    return Math.max(0, this.trackTime - this.roundsAt(this.trackTime) * this.lap);
  }

  get age(): number {
    return this.trackTime;
  }

  get loops(): boolean {
    return this.loop;
  }

  get hasEnded(): boolean {
    return !this.loop && this.roundsAt(this.trackTime) > 0;
  }

  /** How often the end has been reached by then. */
  roundsAt(trackTime: number): number {
    const beyond = trackTime - this.animationEnd + TOLERANCE;
    if (beyond < 0) return 0;
    return this.loop && this.lap > 0 ? 1 + Math.floor(beyond / this.lap) : 1;
  }

  /** Whether an event of the animation lies in a stretch of track time, its start included. */
  passes(eventTime: number, from: number, to: number): boolean {
    const repeats = this.loop && this.lap > 0 && eventTime >= (this.animation.loopStart ?? 0);
    const rounds = repeats ? Math.max(0, Math.ceil((from - eventTime) / this.lap)) : 0;
    const next = eventTime + rounds * this.lap;
    return next >= from && next < to;
  }

  private get lap(): number {
    return this.animationEnd - (this.animation.loopStart ?? 0);
  }
}
