import { easing } from '@/engine/tween/easing';
import type { UiObject } from '../objects/UiObject';
import type { KeyData, Values } from '../packageData';
import { Offset } from './Offset';
import { NUMBER_PROPS, type PropId, STEP_PROPS } from './props';

type NumberProp = (typeof NUMBER_PROPS)[number];
type StepProp = (typeof STEP_PROPS)[number];

/** The keys that name one property, in order of time. */
interface Channel<Id extends PropId> {
  id: Id;
  times: number[];
  values: Values[Id][];
  eases: ((progress: number) => number)[];
}

interface Channels {
  duration: number;
  gliding: Channel<NumberProp>[];
  stepping: Channel<StepProp>[];
}

/** All objects that are built from one layout share their channels. */
const channelsByKeys = new WeakMap<KeyData[], Channels>();

function channelsOf(keys: KeyData[]): Channels {
  const known = channelsByKeys.get(keys);
  if (known) return known;

  const sorted = keys.toSorted((first, second) => first.time - second.time);
  const duration = Math.max(0, ...keys.map(key => key.time));
  const channels = { duration, gliding: channelsFor(NUMBER_PROPS, sorted), stepping: channelsFor(STEP_PROPS, sorted) };
  channelsByKeys.set(keys, channels);
  return channels;
}

function channelsFor<Id extends PropId>(ids: readonly Id[], sorted: KeyData[]): Channel<Id>[] {
  return ids.flatMap(id => {
    const keys = sorted.filter(key => key.values[id] !== undefined);
    if (keys.length === 0) return [];
    const eases = keys.map(key => easing[key.ease ?? 'quadOut']);
    return { id, times: keys.map(key => key.time), values: keys.map(key => key.values[id]), eases };
  });
}

/** The last key that has been reached; before its first key a property already has that key's value. */
function reachedIndex(times: number[], time: number): number {
  let index = 0;
  while (index + 1 < times.length && times[index + 1] <= time) index += 1;
  return index;
}

function glidingValue({ times, values, eases }: Channel<NumberProp>, time: number): number {
  const from = reachedIndex(times, time);
  const start = values[from] ?? 0;
  const to = from + 1;
  if (to === times.length || time <= times[from]) return start;
  return start + ((values[to] ?? 0) - start) * eases[to]((time - times[from]) / (times[to] - times[from]));
}

/** The keys of one object in a transition. */
export class Track {
  private readonly channels: Channels;

  /** Tracks of one object share its `offset`, so that one transition takes over where another left it. */
  constructor(
    private readonly object: UiObject,
    keys: KeyData[],
    private readonly offset = new Offset(object),
  ) {
    this.channels = channelsOf(keys);
  }

  get duration(): number {
    return this.channels.duration;
  }

  show(time: number): void {
    const { channels, object } = this;
    if (object.isDisposed) return;

    let dx: number | undefined;
    let dy: number | undefined;
    for (const channel of channels.gliding) {
      const value = glidingValue(channel, time);
      // What idle motions change in every frame is written directly.
      if (channel.id === 'dx') dx = value;
      else if (channel.id === 'dy') dy = value;
      else if (channel.id === 'alpha') object.alpha = value;
      else if (channel.id === 'scaleX') object.scaleX = value;
      else if (channel.id === 'scaleY') object.scaleY = value;
      else if (channel.id === 'rotation') object.rotation = value;
      else object.setProp(channel.id, value);
    }
    for (const { id, times, values } of channels.stepping) object.setProp(id, values[reachedIndex(times, time)]);
    if (dx !== undefined || dy !== undefined) this.offset.set(dx, dy);
  }
}
