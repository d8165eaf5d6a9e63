/*
 * Keeps a colour as four whole channels plus a packed number, all fixed in the constructor.
 * Parsing, graying and changing the alpha each end in that constructor, so their results are
 * rounded and held to 0 to 255 there and the source colour is left alone.
 */
import { clamp } from './scalar';

const toChannel = (value: number) => clamp(Math.round(value), 0, 255);

/** Red, green, blue and alpha from 0 to 255. It never changes, so it can be shared freely. */
export class Color {
  static readonly WHITE = new Color(255, 255, 255);
  static readonly BLACK = new Color(0, 0, 0);
  static readonly RED = new Color(255, 0, 0);
  static readonly GREEN = new Color(0, 255, 0);
  static readonly BLUE = new Color(0, 0, 255);
  static readonly YELLOW = new Color(255, 255, 0);

  readonly r: number;
  readonly g: number;
  readonly b: number;
  readonly a: number;
  /** 0xrrggbb. */
  readonly rgb: number;

  constructor(r = 0, g = 0, b = 0, a = 255) {
    this.r = toChannel(r);
    this.g = toChannel(g);
    this.b = toChannel(b);
    this.a = toChannel(a);
    // Alpha is left out of the packed number, which is why `equals` compares it separately.
    this.rgb = (this.r << 16) | (this.g << 8) | this.b;
  }

  /** Reads "#rgb", "#rrggbb" or "#rrggbbaa", with or without the "#". */
  static fromHex(text: string): Color {
    const given = text.replace('#', '');
    const digits = given.length === 3 ? given.replace(/./g, '$&$&') : given;
    // A pair that is missing or does not start with a hex digit parses to NaN and becomes 0.
    const channel = (index: number) => Number.parseInt(digits.slice(index * 2, index * 2 + 2), 16) || 0;
    return new Color(channel(0), channel(1), channel(2), digits.length > 6 ? channel(3) : 255);
  }

  /** "#rrggbb". */
  toHex(): string {
    return `#${this.rgb.toString(16).padStart(6, '0')}`;
  }

  withAlpha(alpha: number): Color {
    return new Color(this.r, this.g, this.b, alpha);
  }

  grayed(): Color {
    // The weights add up to 1, so white stays at 255, while pure red gives 76.245 and ends as 76.
    const brightness = this.r * 0.299 + this.g * 0.587 + this.b * 0.114;
    return new Color(brightness, brightness, brightness, this.a);
  }

  equals(other: Color): boolean {
    return this.rgb === other.rgb && this.a === other.a;
  }
}
