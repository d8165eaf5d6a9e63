import { Color } from '../math/Color';

/** Slopes at both ends of a piece, in units of its rise. */
const SLOPES = { line: [1, 1], out: [3, 0], in: [0, 3], both: [0, 0], over: [4.7, 0], wind: [0, 4.7] };

/** The way a value arrives at a key. */
export type Arrival = keyof typeof SLOPES;
export type Key<Value> = [time: number, value: Value, arrival?: Arrival];

/** How fast a curve runs through a key that names no way. It rests at turning points and never shoots past. */
function speedAt(keys: Key<number>[], index: number): number {
  if (index === 0 || index === keys.length - 1) return 0;
  const [time, value, arrival] = keys[index];
  if (arrival && arrival !== 'line' && arrival !== 'in') return 0;
  const before = (value - keys[index - 1][1]) / (time - keys[index - 1][0]);
  const after = (keys[index + 1][1] - value) / (keys[index + 1][0] - time);
  const speed = before * after > 0 ? (2 * before * after) / (before + after) : 0;
  return Number.isFinite(speed) ? speed : 0;
}

/** The keys of a loop with the rounds before and after it, so that its end leads on to its start. */
function goingRound(keys: Key<number>[], period: number): Key<number>[] {
  const first = keys[0];
  const last = keys[keys.length - 1];
  const spansAll = first[0] === 0 && last[0] >= period;
  if (keys.length < 2 || (spansAll && first[1] !== last[1])) return keys;
  const round = spansAll ? keys.slice(1) : keys;
  const all = [-2, -1, 0, 1, 2].flatMap(lap =>
    round.map<Key<number>>(([time, ...rest]) => [time + lap * period, ...rest]),
  );
  return all.slice(all.findLastIndex(([time]) => time <= 0) - 1, all.findIndex(([time]) => time >= period) + 2);
}

/** A number over time: one cubic from each key to the next, worked out once. */
export class Curve {
  /** For each key: its time, and the four coefficients of the piece that begins there. */
  private readonly pieces: number[] = [];

  /** `period` is the length of the loop that the keys belong to. */
  constructor(given: Key<number>[], period?: number) {
    const keys = period ? goingRound(given, period) : given;
    for (const [index, [time, value]] of keys.entries()) {
      const [endTime, endValue, arrival]: Key<number> = keys[index + 1] ?? [time, value, 'line'];
      const rise = endValue - value;
      const first = arrival ? SLOPES[arrival][0] * rise : speedAt(keys, index) * (endTime - time);
      const second = arrival ? SLOPES[arrival][1] * rise : speedAt(keys, index + 1) * (endTime - time);
      this.pieces.push(time, value, first, 3 * rise - 2 * first - second, first + second - 2 * rise);
    }
  }

  at(time: number): number {
    const { pieces } = this;
    const last = pieces.length - 5;
    let index = 0;
    while (index < last && pieces[index + 5] <= time) index += 5;
    if (index === last || time <= pieces[index]) return pieces[index + 1];
    const part = (time - pieces[index]) / (pieces[index + 5] - pieces[index]);
    return pieces[index + 1] + part * (pieces[index + 2] + part * (pieces[index + 3] + part * pieces[index + 4]));
  }
}

/** A colour over time, as 0xrrggbb. */
export class ColorCurve {
  private readonly channels: Curve[];

  constructor(keys: Key<string>[], period?: number) {
    this.channels = (['r', 'g', 'b'] as const).map(
      channel =>
        new Curve(
          keys.map(([time, hex, arrival]) => [time, Color.fromHex(hex)[channel], arrival]),
          period,
        ),
    );
  }

  at(time: number): number {
    let rgb = 0;
    for (const channel of this.channels) rgb = (rgb << 8) | Math.min(Math.max(Math.round(channel.at(time)), 0), 255);
    return rgb;
  }
}

/** The value of a track that jumps. Before its first key it holds that one. */
export function jumpAt<Value>(keys: Key<Value>[], time: number): Value {
  let index = 0;
  while (index + 1 < keys.length && keys[index + 1][0] <= time) index += 1;
  return keys[index][1];
}
