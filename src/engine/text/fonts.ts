import type { FontFaceEntry } from '../resources/manifest';

interface Metrics {
  advances: Map<number, number>;
  defaultAdvance: number;
}

/** The widths of the shipped fonts' characters, so that text is laid out the same with and without a browser. */
class Fonts {
  defaultFamily = 'Vesqora Display';
  private readonly families = new Map<string, Metrics>();

  /** Several cuts of one family add up. */
  learn(faces: FontFaceEntry[]): void {
    this.families.clear();
    for (const { family, advances, defaultAdvance } of faces) {
      const metrics = this.families.get(family) ?? { advances: new Map(), defaultAdvance };
      for (const [character, width] of Object.entries(advances))
        metrics.advances.set(character.codePointAt(0) ?? 0, width);
      this.families.set(family, metrics);
    }
  }

  /** A family that is not shipped could not be measured: the default stands in. */
  resolve(family: string): string {
    return this.families.has(family) ? family : this.defaultFamily;
  }

  /** In em. */
  advanceOf(family: string, codePoint: number): number {
    const metrics = this.families.get(family);
    const isNarrow = codePoint < 0x2000;
    return metrics?.advances.get(codePoint) ?? (isNarrow ? 0.6 : (metrics?.defaultAdvance ?? 1));
  }
}

export const fonts = new Fonts();
