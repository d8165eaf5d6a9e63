import { world } from '@/engine/world';
import { log } from '@/foundation/log';
import { isArray, isPresent } from './data';
import { leadingInteger } from './format';

type Bound = number | null;
type Maybe<Value> = Value | null | undefined;

const MAX_DISTINCT_DRAWS = 10000;

/** Without bounds a real below 1; with one, a whole number from 1 to it; with two, from the first to the second. */
export function random(a?: Bound, b?: Bound): number {
  return spread(world.random(), a, b);
}

/** A real from 0 to 1, from 0 to `a`, or from `a` to `b`. */
export function randomFloat(a?: Bound, b?: Bound): number {
  if (!isPresent(a)) return random();
  return isPresent(b) ? random() * (b - a) + a : random() * a;
}

/** A real from `near` up to, but not including, `far`; 0 when a bound is missing. */
export function randomToward(far?: Bound, near?: Bound): number {
  return isPresent(far) && isPresent(near) ? randomFloat(near, far) : 0;
}

export function randomArr<Item>(list: Maybe<readonly Item[]>): Item | null {
  return list?.length ? list[random(0, list.length - 1)] : null;
}

/** Takes a random element out of the list. */
export function extractOne<Item>(list: Maybe<Item[]>): Item | null {
  return list?.length ? list.splice(random(0, list.length - 1), 1)[0] : null;
}

/** Prefers the elements that were not used yet. `used` lists them, or maps them to a flag. */
export function randomArrPriorityNonrepetitive<Item>(list: readonly Item[], used: object): Item | null {
  const isUsed = (item: Item) =>
    isArray(used) ? used.includes(item) : Object.hasOwn(used, String(item)) && Reflect.get(used, String(item));
  const fresh = list.filter(item => !isUsed(item));
  return randomArr(fresh.length > 0 ? fresh : list);
}

/** Draws without replacement, and answers in the order drawn. */
export function randomGotArrayDatas<Item>(list: Maybe<readonly Item[]>, count?: number): Item[];
export function randomGotArrayDatas<Item>(list: Maybe<Item[]>, count: number, removeFromSource: boolean): Item[];
export function randomGotArrayDatas(list: Maybe<readonly unknown[]>, count = 0, removeFromSource = false): unknown[] {
  const pool = removeFromSource && isArray(list) ? list : [...(list ?? [])];
  return Array.from({ length: Math.min(count, pool.length) }, () => extractOne(pool));
}

/** Distinct whole numbers from `a` to `b`. The draws are limited, so there may be fewer than `count`. */
export function randomGetListArr(a: number, b: number, count?: number): number[] {
  const limit = Math.min(b - a, count || b - a);
  if (limit === 0) return [a];

  const drawn = new Set<number>();
  for (let draw = 0; draw < Math.min(10 * limit, MAX_DISTINCT_DRAWS); draw++) {
    if (drawn.add(random(a, b)).size === count) break;
  }
  return [...drawn];
}

export function shuffle(list: unknown[]): void {
  for (let index = list.length - 1; index > 0; index--) {
    const other = random(0, index);
    [list[index], list[other]] = [list[other], list[index]];
  }
}

/** A pick by whole weights. Null when they sum to 0 or one is unreadable. */
export function calcWheelTarget<Item>(list: readonly Item[], weightField: keyof Item & string): Item | null {
  const weights = list.map(item => leadingInteger(item[weightField]));
  if (weights.some(Number.isNaN)) {
    log.warn('Tools.calcWheelTarget weight field not found! key=[%s]', weightField);
    return null;
  }
  return list[indexOfShare(weights, random(sum(weights)))] ?? null;
}

/** A pick by real weights from a list or a map. Null when they sum to 0 or one is missing. */
export function RoundTableProbability<Item>(
  entries: Maybe<readonly Maybe<Item>[] | Readonly<Record<string, Maybe<Item>>>>,
  weightField: keyof Item & string,
): Item | null {
  const items = Object.values<Maybe<Item>>(entries ?? []).filter(isPresent);
  return items[RoundTableProbabilityForNumberArray(items.map(item => Number(item[weightField])))] ?? null;
}

/** The index of a pick by real weights, or -1. */
export function RoundTableProbabilityForNumberArray(weights: readonly number[]): number {
  return indexOfShare(weights, random() * sum(weights));
}

/** A bell-shaped real from `min` to `max`, in 120 steps that span three standard deviations to each side. */
export function randomNormal(min: number, max: number): number {
  if (normalSamples.length === 0) fillNormalSamples();
  const x = RoundTableProbability(normalSamples, 'ratio')?.x ?? 0;
  return min + ((x + 3) / 6) * (max - min);
}

/** A whole number from `a` to `b` that stays the same for these bounds as long as the seed does. */
export function grandom(seed: number, a: number, b: number): number {
  log.log('grancom: ', seed, a, b);
  const bounds = `${a}:${b}`;
  const cached = grandomCache.get(bounds);
  if (cached?.seed === seed) return cached.value;

  const value = random(a, b);
  grandomCache.set(bounds, { seed, value });
  return value;
}

/** Forgets what `grandom` has drawn, for a new launch in the same process. */
export function clearGrandomCache(): void {
  grandomCache.clear();
}

/** The same list for the same seed. The bounds mean what they do for `random`. */
export function getRandomNumbersBySeed(seed: number, count: number, a?: Bound, b?: Bound): number[] {
  let state = seed;
  return Array.from({ length: count }, () => {
    state = (9301 * state + 49297) % 233280;
    return spread(seededRandom(state), a, b);
  });
}

export function seededRandom(seed: number): number {
  const wave = 10000 * Math.sin(seed);
  return wave - Math.floor(wave);
}

export function generateUUID(): string {
  let clock = world.clock.now();
  return 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, letter => {
    const digit = Math.floor((clock + 16 * random()) % 16);
    clock = Math.floor(clock / 16);
    return (letter === 'x' ? digit : (digit & 3) | 8).toString(16);
  });
}

const grandomCache = new Map<string, { seed: number; value: number }>();
const normalSamples: { x: number; ratio: number }[] = [];

function fillNormalSamples(): void {
  for (let step = -60; step <= 60; step++) {
    const x = step / 20;
    normalSamples.push({ x, ratio: (0.05 * Math.exp(-(x * x) / 2)) / Math.sqrt(2 * Math.PI) });
  }
  log.log('totalRatio', sum(normalSamples.map(sample => sample.ratio)));
}

function spread(uniform: number, a?: Bound, b?: Bound): number {
  if (!isPresent(a)) return uniform;
  return Math.floor(isPresent(b) ? uniform * (b - a + 1) + a : uniform * a + 1);
}

/** The entry whose share of the wheel holds the pick. One without weight has no share, even for a pick of 0. */
function indexOfShare(weights: readonly number[], pick: number): number {
  let reached = 0;
  return weights.findIndex(weight => {
    reached += weight;
    return weight > 0 && pick <= reached;
  });
}

function sum(values: readonly number[]): number {
  return values.reduce((total, value) => total + value, 0);
}
