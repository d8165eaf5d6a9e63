import type { Values } from '../packageData';

export type PropId = keyof Values;

/** The properties that glide between two keys. */
export const NUMBER_PROPS = [
  'dx',
  'dy',
  'width',
  'height',
  'scaleX',
  'scaleY',
  'rotation',
  'alpha',
  'fillAmount',
  'fontSize',
  'frame',
] as const satisfies PropId[];

/** The properties that change at once. */
export const STEP_PROPS = [
  'visible',
  'grayed',
  'touchable',
  'text',
  'icon',
  'color',
  'strokeColor',
] as const satisfies PropId[];

export function copyProp<Id extends PropId>(id: Id, from: Values, to: Values): void {
  to[id] = from[id];
}
