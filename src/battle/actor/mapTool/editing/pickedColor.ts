// The arithmetic of the colour picker. Every place is a share from 0 to 1.
import { Color } from '@/engine/math/Color';
import { clamp, lerp } from '@/engine/math/scalar';

/** A place on the hue strip, and one in the square: x from white to that hue, y from there down to black. */
export interface Pick {
  hue: number;
  x: number;
  y: number;
}

/** The strip runs from red through magenta, blue, cyan, green and yellow back to red. */
export function colorOf({ hue, x, y }: Pick): Color {
  const channel = (peak: number) => {
    const away = Math.abs(((hue * 6 - peak + 9) % 6) - 3);
    return Math.round(255 * lerp(1, clamp(2 - away, 0, 1), x) * (1 - y));
  };
  return new Color(channel(0), channel(4), channel(2));
}

/** Greys, which have no hue, get red. */
export function pickOf({ r, g, b }: Color): Pick {
  const brightest = Math.max(r, g, b);
  const range = brightest - Math.min(r, g, b);
  const y = 1 - brightest / 255;
  if (range === 0) return { hue: 0, x: 0, y };

  let sixths = 4 + (r - b) / range;
  if (brightest === r) sixths = 6 + (b - g) / range;
  else if (brightest === b) sixths = 2 + (g - r) / range;
  return { hue: (sixths % 6) / 6, x: range / brightest, y };
}
