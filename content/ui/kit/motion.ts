import type { Ease, KeyData, MotionData, TransitionData, Values } from '@/toolkit/packageData';

export interface Look extends Values {
  scale?: number;
}

/** Seconds, the look at that moment, and the ease of the way there. */
export type Key = [time: number, look: Look, ease?: Ease];

/** The keys of each object by its name; '' is the component itself. */
export type Tracks = Record<string, Key[]>;

export const FOREVER = -1;

export function values({ scale, ...rest }: Look): Values {
  return scale === undefined ? rest : { scaleX: scale, scaleY: scale, ...rest };
}

const keyData = (keys: Key[]): KeyData[] => keys.map(([time, look, ease]) => ({ time, values: values(look), ease }));

export function transition(
  name: string,
  tracks: Tracks,
  options: Pick<TransitionData, 'repeat' | 'autoPlay'> = {},
): TransitionData {
  const trackData = Object.entries(tracks).map(([target, keys]) => ({
    target: target || undefined,
    keys: keyData(keys),
  }));
  return { name, tracks: trackData, ...options };
}

/** Keys that an object repeats for as long as it shows. */
export const loop = (keys: Key[], offset?: number): MotionData => ({ keys: keyData(keys), repeat: FOREVER, offset });

/** Keys that an object plays once each time it appears. */
export const entrance = (keys: Key[]): MotionData => ({ keys: keyData(keys), repeat: 1 });

/** Keys that lead from one look to another, after a wait. */
export const glide = (from: Look, to: Look, seconds: number, delay = 0, ease?: Ease): Key[] => [
  [delay, from],
  [delay + seconds, to, ease],
];

/** To and fro between two looks; `seconds` is the whole way there and back. */
export const swing = (from: Look, to: Look, seconds: number, offset?: number) =>
  loop([...glide(from, to, seconds / 2, 0, 'sineInOut'), [seconds, from, 'sineInOut']], offset);

export const spin = (degreesPerSecond = 20) =>
  loop(
    glide(
      { rotation: 0 },
      { rotation: 360 * Math.sign(degreesPerSecond) },
      360 / Math.abs(degreesPerSecond),
      0,
      'linear',
    ),
  );

export const float = (rise = 6, seconds = 1.6, offset?: number) => swing({ dy: 0 }, { dy: -rise }, seconds, offset);

export const drift = (distance: number, seconds: number, offset?: number) =>
  swing({ dx: 0 }, { dx: distance }, seconds, offset);

export const pulse = (scale = 1.06, seconds = 1.2, offset?: number) => swing({ scale: 1 }, { scale }, seconds, offset);

export const sway = (degrees = 4, seconds = 2, offset?: number) =>
  swing({ rotation: -degrees }, { rotation: degrees }, seconds, offset);

export const blink = (alpha = 0.35, seconds = 1.6, offset?: number) => swing({ alpha: 1 }, { alpha }, seconds, offset);

/** Keys for something that springs into view. */
export const popIn = (delay = 0, from = 0.6, seconds = 0.25): Key[] => [
  ...glide({ scale: from, alpha: 0 }, { alpha: 1 }, seconds / 3, delay),
  [delay + seconds, { scale: 1 }, 'backOut'],
];

export const fadeIn = (delay = 0, seconds = 0.2) => glide({ alpha: 0 }, { alpha: 1 }, seconds, delay);

export const fadeOut = (delay = 0, seconds = 0.2) => glide({ alpha: 1 }, { alpha: 0 }, seconds, delay);
