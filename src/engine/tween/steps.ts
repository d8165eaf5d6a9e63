import { lerp } from '../math/scalar';

/** A step under way. Takes seconds, and answers those left over once it has ended, or `UNFINISHED`. */
export type Run = (seconds: number) => number;

/** Begins a step on a target. `isLive` turns false when the tween is stopped or the target ends. */
export type Step<Target> = (target: Target, isLive: () => boolean) => Run;

export const UNFINISHED = -1;

/** Sixty frames must make a second, whatever their sum rounds to. */
const TOLERANCE = 1e-9;

/** Calls `apply` with the progress from 0 to exactly 1. */
export function timed(duration: number, apply: (progress: number) => void): Run {
  let elapsed = 0;
  return seconds => {
    elapsed += seconds;
    const ended = elapsed >= duration - TOLERANCE;
    apply(ended ? 1 : elapsed / duration);
    return ended ? Math.max(0, elapsed - duration) : UNFINISHED;
  };
}

export function inSequence<Target>(steps: readonly Step<Target>[], times = 1): Step<Target> {
  return (target, isLive) => {
    let index = 0;
    let run: Run | null = null;
    return seconds => {
      let left = seconds;
      let leftAtLastRound = Number.NaN;
      while (steps.length > 0 && index < steps.length * times) {
        if (!isLive()) return UNFINISHED;
        if (!run && index % steps.length === 0 && times === Infinity) {
          // An endless round that takes no time runs once a frame.
          if (left === leftAtLastRound) return UNFINISHED;
          leftAtLastRound = left;
        }
        run ??= steps[index % steps.length](target, isLive);
        left = run(left);
        if (left === UNFINISHED) return UNFINISHED;
        run = null;
        index += 1;
      }
      return left;
    };
  };
}

export function inParallel<Target>(steps: readonly Step<Target>[]): Step<Target> {
  return (target, isLive) => {
    const runs = new Set(steps.map(step => step(target, isLive)));
    return seconds => {
      let least = seconds;
      for (const run of runs) {
        const left = run(seconds);
        if (left !== UNFINISHED) runs.delete(run);
        least = Math.min(least, left);
      }
      return least;
    };
  };
}

const hasNumber = <Key extends string>(target: object, key: Key): target is Record<Key, number> =>
  typeof Reflect.get(target, key) === 'number';

/** Notes where the properties stand now and answers what moves them a part of the way. Points move axis by axis. */
export function mover(target: object, goals: object, relative: boolean): (ratio: number) => void {
  const moves = Object.entries(goals).map(([key, goal]: [string, unknown]) => {
    if (typeof goal === 'number' && hasNumber(target, key)) {
      const start = target[key];
      const end = relative ? start + goal : goal;
      return (ratio: number) => {
        target[key] = ratio === 1 ? end : lerp(start, end, ratio);
      };
    }
    const start: unknown = Reflect.get(target, key);
    if (!(goal instanceof Object && start instanceof Object)) return () => {};
    // The point that stands there may be shared with others, so a copy moves.
    const point: object = Object.assign(Object.create(Object.getPrototypeOf(start)), start);
    const movePoint = mover(point, goal, relative);
    return (ratio: number) => {
      movePoint(ratio);
      Reflect.set(target, key, point);
    };
  });
  return ratio => {
    for (const move of moves) move(ratio);
  };
}
