/*
 * Collects steps on a builder and plays them from one module-wide set. The chained methods only
 * append to a list; `start` turns that list into a single run and puts it into the set, and
 * `updateAll` hands the passed seconds to the runs there. An entry leaves the set when its run is
 * finished, its target has ended, it is stopped or it throws. Being in the set is what makes a
 * tween live, so stopping is no more than a deletion.
 */
import { lerp } from '../math/scalar';
import type { Point } from '../math/Vec2';
import { world } from '../world';
import { type EasingFunction, type EasingName, easing } from './easing';
import { inParallel, inSequence, mover, type Run, type Step, timed, UNFINISHED } from './steps';

/** The numbers and points of a target, with where they shall go. */
export type TweenGoals<Target> = {
  [Key in keyof Target]?: Target[Key] extends Point ? Partial<Point> : Extract<Target[Key], number>;
};

export interface TweenOptions<Target> {
  easing?: EasingName | EasingFunction;
  /** Gets the progress before easing. */
  onUpdate?(target: Target, ratio: number): void;
  /**
   * Called after `onUpdate` when the step reaches its end, so a step inside a repeat calls it once
   * a round. Stopping a tween doesn't call it.
   */
  onComplete?(target: Target): void;
}

export interface BezierPath {
  startPos: Point;
  midPos: Point;
  endPos: Point;
  /**
   * Naming one of the three alphas is enough to move `alpha`; those left out then count as 0.
   */
  startAlpha?: number;
  midAlpha?: number;
  endAlpha?: number;
}

interface Playing {
  target: object;
  tag: number | null;
  run: Run;
  /** The update in which it was started; it first moves in the next. */
  born: number;
}

/**
 * A Set may lose and gain entries while it is being walked. Callbacks rely on this when they stop
 * or start tweens during `updateAll`.
 */
const playing = new Set<Playing>();
let updateCount = 0;

/** Nodes, components and UI objects end. Other targets have neither. */
interface Mortal {
  readonly isValid?: boolean;
  readonly isDisposed?: boolean;
}

/**
 * Compares with exact values because a plain object has neither property, and undefined must not
 * count as ended.
 */
const hasEnded = (target: Mortal) => target.isValid === false || target.isDisposed === true;

/**
 * Blends the two legs, then blends the results. For 0, 100, 0 at ratio 0.5 both legs give 50, so
 * the answer is 50: the middle pulls the curve but isn't reached.
 */
const bezier = (start: number, middle: number, end: number, ratio: number) =>
  lerp(lerp(start, middle, ratio), lerp(middle, end, ratio), ratio);

/** Steps that change a target over time, one after another. It runs on the engine's clock and ends with its target. */
export class Tween<Target extends object> {
  private steps: Step<Target>[] = [];
  private tagged: number | null = null;
  private current: Playing | null = null;

  constructor(readonly target: Target) {}

  static stopAll(): void {
    playing.clear();
  }

  static stopAllByTarget(target: object): void {
    for (const one of playing) {
      if (one.target === target) playing.delete(one);
    }
  }

  static stopAllByTag(tag: number, target?: object): void {
    for (const one of playing) {
      if (one.tag === tag && (!target || one.target === target)) playing.delete(one);
    }
  }

  /** For the director. */
  static updateAll(seconds: number): void {
    updateCount += 1;
    for (const one of playing) {
      // An entry added by a callback during this loop is still visited by it. Skipping it keeps a
      // new tween from using up time that passed before it was started.
      if (one.born === updateCount) continue;
      try {
        if (hasEnded(one.target) || one.run(seconds) !== UNFINISHED) playing.delete(one);
      } catch (error) {
        // Removed before reporting, so a tween that throws fails once and not in each frame, and
        // the others still get their turn.
        playing.delete(one);
        world.reportError(error);
      }
    }
  }

  /**
   * `current` stays set after the tween has finished or was stopped from outside, so only the set
   * can tell.
   */
  get running(): boolean {
    return this.current !== null && playing.has(this.current);
  }

  /**
   * Start values are read when the step begins, not when this is called. Repeated on its own, a
   * second round therefore starts at the goal already.
   */
  to(seconds: number, goals: TweenGoals<Target>, options?: TweenOptions<Target>): this {
    return this.addEased(seconds, target => mover(target, goals, false), options);
  }

  /**
   * The end is worked out from the value at the beginning of the step, so repeats add up: three
   * rounds of `{ x: 1 }` move x by 3.
   */
  by(seconds: number, changes: TweenGoals<Target>, options?: TweenOptions<Target>): this {
    return this.addEased(seconds, target => mover(target, changes, true), options);
  }

  /** Moves `x` and `y` along a quadratic curve, and `alpha` too when the path names one. */
  bezierTo(seconds: number, path: BezierPath, options?: TweenOptions<Target>): this {
    const { startPos, midPos, endPos, startAlpha = 0, midAlpha = 0, endAlpha = 0 } = path;
    const fades = (path.startAlpha ?? path.midAlpha ?? path.endAlpha) !== undefined;
    // Ignores where the target stands, so it jumps to the curve's start. The points are read anew
    // at each update, while the alphas were taken above.
    const follow = (target: Target) => (ratio: number) => {
      Reflect.set(target, 'x', bezier(startPos.x, midPos.x, endPos.x, ratio));
      Reflect.set(target, 'y', bezier(startPos.y, midPos.y, endPos.y, ratio));
      if (fades) Reflect.set(target, 'alpha', bezier(startAlpha, midAlpha, endAlpha, ratio));
    };
    return this.addEased(seconds, follow, options);
  }

  /**
   * Assigns each value whole when its turn comes. A point isn't merged axis by axis as in `to`.
   */
  set(values: TweenGoals<Target> | Partial<Target>): this {
    return this.call(target => Object.assign(target, values));
  }

  delay(seconds: number): this {
    return this.add(() => timed(seconds, () => {}));
  }

  /**
   * A step of no length: it runs in the frame in which the step before it ends, and passes the
   * remaining time on.
   */
  call(callback: (target: Target) => void): this {
    return this.add(target => timed(0, () => callback(target)));
  }

  /**
   * Copies the list of steps as it is now, so steps added to the others later are not included.
   * Their targets and tags play no part; the steps act on this tween's target.
   */
  sequence(...tweens: Tween<Target>[]): this {
    return this.add(inSequence(tweens.flatMap(other => other.steps)));
  }

  parallel(...tweens: Tween<Target>[]): this {
    return this.add(inParallel(tweens.map(other => inSequence(other.steps))));
  }

  /** Repeats the given tween, or else all steps so far. */
  repeat(times: number, repeated?: Tween<Target>): this {
    if (repeated) return this.add(inSequence(repeated.steps, times));
    // Wraps what is there into one step in a new list, so steps added afterwards run once, after
    // the last round. After an endless repeat they are not reached.
    this.steps = [inSequence(this.steps, times)];
    return this;
  }

  repeatForever(repeated?: Tween<Target>): this {
    return this.repeat(Infinity, repeated);
  }

  tag(tag: number): this {
    this.tagged = tag;
    if (this.current) this.current.tag = tag;
    return this;
  }

  /** From the beginning, also when it is running. */
  start(): this {
    this.stop();
    const { target } = this;
    // May name `started` before it exists, because building the run doesn't call this; it is first
    // asked in an update.
    const isLive = () => playing.has(started) && !hasEnded(target);
    const started: Playing = {
      target,
      tag: this.tagged,
      born: updateCount,
      run: inSequence(this.steps)(target, isLive),
    };
    this.current = started;
    playing.add(started);
    return this;
  }

  /**
   * Leaves the target's values where they are. A later `start` plays from the first step, with
   * those values as its beginning.
   */
  stop(): this {
    if (this.current) playing.delete(this.current);
    return this;
  }

  private add(step: Step<Target>): this {
    this.steps.push(step);
    return this;
  }

  private addEased(
    seconds: number,
    begin: (target: Target) => (ratio: number) => void,
    { easing: way = 'linear', onUpdate, onComplete }: TweenOptions<Target> = {},
  ): this {
    const ease = typeof way === 'string' ? easing[way] : way;
    return this.add(target => {
      const move = begin(target);
      return timed(seconds, progress => {
        // The end bypasses the easing function, so rounding in it can't keep the target from
        // landing exactly on its goal.
        move(progress === 1 ? 1 : ease(progress));
        onUpdate?.(target, progress);
        if (progress === 1) onComplete?.(target);
      });
    });
  }
}

/**
 * Nothing moves until `start` is called on the result.
 */
export const tween = <Target extends object>(target: Target) => new Tween(target);
