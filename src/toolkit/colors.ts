import { Color } from '@/engine/math/Color';

/** A colour, or its text: "#rrggbb" or "#rrggbbaa". */
export type ColorLike = Color | string;

/** Layouts name a few colours again and again. */
const known = new Map<string, Color>();

export function toColor(color: ColorLike): Color {
  if (typeof color !== 'string') return color;
  const found = known.get(color) ?? Color.fromHex(color);
  known.set(color, found);
  return found;
}

export const hexOf = (color: Color) => color.toHex() + color.a.toString(16).padStart(2, '0');
