import { Easing } from '@tweenjs/tween.js';
import type { UiObject } from '../objects/UiObject';
import type { Ease, KeyData, Values } from '../packageData';
import { Offset } from './Offset';
import { copyProp, NUMBER_PROPS, type PropId, STEP_PROPS } from './props';

const EASES: Record<Ease, (progress: number) => number> = {
  linear: Easing.Linear.None,
  sineIn: Easing.Sinusoidal.In,
  sineOut: Easing.Sinusoidal.Out,
  sineInOut: Easing.Sinusoidal.InOut,
  quadIn: Easing.Quadratic.In,
  quadOut: Easing.Quadratic.Out,
  quadInOut: Easing.Quadratic.InOut,
  cubicOut: Easing.Cubic.Out,
  backIn: Easing.Back.In,
  backOut: Easing.Back.Out,
  bounceOut: Easing.Bounce.Out,
  elasticOut: Easing.Elastic.Out,
};

/** The keys that name one property, in order of time. */
interface Channel<Id extends PropId> {
  id: Id;
  keys: KeyData[];
}

function channelsOf<Id extends PropId>(ids: readonly Id[], keys: KeyData[]): Channel<Id>[] {
  const sorted = keys.toSorted((first, second) => first.time - second.time);
  return ids
    .map(id => ({ id, keys: sorted.filter(key => key.values[id] !== undefined) }))
    .filter(channel => channel.keys.length > 0);
}

/** The last key that has been reached; before its first key a property already has that key's value. */
function reachedIndex(keys: KeyData[], time: number): number {
  let index = 0;
  while (index + 1 < keys.length && keys[index + 1].time <= time) index += 1;
  return index;
}

/** The keys of one object in a transition. */
export class Track {
  readonly duration: number;
  private readonly gliding: Channel<(typeof NUMBER_PROPS)[number]>[];
  private readonly stepping: Channel<(typeof STEP_PROPS)[number]>[];
  private readonly values: Values = {};

  /** Tracks of one object share its `offset`, so that one transition takes over where another left it. */
  constructor(
    private readonly object: UiObject,
    keys: KeyData[],
    private readonly offset = new Offset(object),
  ) {
    this.duration = Math.max(0, ...keys.map(key => key.time));
    this.gliding = channelsOf(NUMBER_PROPS, keys);
    this.stepping = channelsOf(STEP_PROPS, keys);
  }

  show(time: number): void {
    const { values, object } = this;
    if (object.isDisposed) return;

    for (const { id, keys } of this.gliding) {
      const index = reachedIndex(keys, time);
      const from = keys[index];
      const to = keys[index + 1] ?? from;
      const progress = to.time > from.time ? Math.max(0, time - from.time) / (to.time - from.time) : 0;
      const start = from.values[id] ?? 0;
      values[id] = start + ((to.values[id] ?? 0) - start) * EASES[to.ease ?? 'quadOut'](progress);
    }
    for (const { id, keys } of this.stepping) copyProp(id, keys[reachedIndex(keys, time)].values, values);

    object.setProps(values);
    if (values.dx !== undefined || values.dy !== undefined) this.offset.set(values.dx, values.dy);
  }
}
