import { Color } from '@/engine/math/Color';

/** A colour, or its text: "#rrggbb" or "#rrggbbaa". */
export type ColorLike = Color | string;

export const toColor = (color: ColorLike) => (typeof color === 'string' ? Color.fromHex(color) : color);

export const hexOf = (color: Color) => color.toHex() + color.a.toString(16).padStart(2, '0');
