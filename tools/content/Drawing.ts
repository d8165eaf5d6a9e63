/*
 * Turns an SVG file into pictures for an atlas. The constructor reads the root tag and its view
 * box, which gives the size in the drawing's own units. A call to pictures then renders the whole
 * drawing once, and its frames are windows on that one buffer. Each picture carries an entry that
 * leads from its pixels back to the drawing's units.
 */
import sharp from 'sharp';
import { isEmpty, largestSolid, type Picture, type Pixels, withoutEmptyEdges } from './atlas';
import { readText } from './files';

/** In texture pixels. What is not stretched hides less of a screen than is worth knowing. */
const LEAST_SOLID = 100_000;

const rounded = (value: number) => Math.round(value * 1000) / 1000;

/**
 * The margins come as left, top, right and bottom. Where they meet or overlap, one pixel remains,
 * so that there is still something to test.
 */
const between = (pixels: Pixels, [left, top, right, bottom]: number[]): Pixels => ({
  ...pixels,
  x: pixels.x + left,
  y: pixels.y + top,
  width: Math.max(1, pixels.width - left - right),
  height: Math.max(1, pixels.height - top - bottom),
});

/** An SVG file, on its way to becoming pixels. */
export class Drawing {
  private readonly svg: string;
  private readonly rootTag: string;
  readonly left: number;
  readonly top: number;
  readonly width: number;
  readonly height: number;

  constructor(file: string) {
    this.svg = readText(file);
    this.rootTag = this.svg.match(/<svg[^>]*>/)?.[0] ?? '';
    const viewBox = this.numbers('viewBox');
    if (viewBox?.length !== 4) throw new Error('it has no view box');
    [this.left, this.top, this.width, this.height] = viewBox;
  }

  /** The density that the drawing itself asks for. */
  get density(): number | undefined {
    return this.numbers('data-density')?.[0];
  }

  /** The drawing as `count` pictures that lie side by side in it. */
  async pictures(pathOf: (frame: number) => string, wishedDensity: number, count = 1, trim = true): Promise<Picture[]> {
    const width = this.width / count;
    const frameWidth = Math.max(1, Math.round(width * wishedDensity));
    // The wished density gives way to whole pixels: a frame 33 units wide at 1.5 becomes 50
    // pixels, so its density is 50 / 33, about 1.515. All later conversions must use this one.
    const density = frameWidth / width;
    const whole = await this.rasterise(frameWidth * count, Math.max(1, Math.round(this.height * density)));
    const slice = this.numbers('data-slice');

    return Array.from({ length: count }, (_, frame) => {
      const uncut = { ...whole, x: frame * frameWidth, width: frameWidth };
      // A sliced picture keeps its empty edges, because its margins are measured from the uncut
      // border. Others keep about one unit of emptiness around them.
      const pixels = trim && !slice ? withoutEmptyEdges(uncut, Math.max(1, Math.round(density))) : uncut;
      const entry: Picture['entry'] = { density: Number(density.toFixed(5)), size: [width, this.height] };
      if (pixels.width !== uncut.width || pixels.height !== uncut.height) {
        entry.trim = [rounded((pixels.x - uncut.x) / density), rounded(pixels.y / density)];
      }
      if (this.left !== 0 || this.top !== 0) entry.origin = [-this.left, -this.top];
      if (slice) entry.slice = [slice[0], slice[1], slice[2], slice[3]];
      if (
        slice &&
        isEmpty(
          between(
            pixels,
            slice.map(margin => Math.floor(margin * density)),
          ),
        )
      )
        entry.hollow = true;
      const [x, y, across, down] = largestSolid(pixels);
      const [trimX, trimY] = entry.trim ?? [0, 0];
      // Rounding goes inwards, so that no partly covered unit counts as solid. At density 2
      // without a trim, pixels 3 to 13 span units 1.5 to 6.5, which leaves 2 to 6.
      const left = Math.ceil(trimX + x / density);
      const top = Math.ceil(trimY + y / density);
      const right = Math.floor(trimX + (x + across) / density);
      const bottom = Math.floor(trimY + (y + down) / density);
      const isWorthIt = slice ? right > left && bottom > top : across * down >= LEAST_SOLID;
      if (isWorthIt) entry.solid = [left, top, right - left, bottom - top];
      return { path: pathOf(frame), pixels, entry };
    });
  }

  private async rasterise(width: number, height: number): Promise<Pixels> {
    // The old size must go first, as an attribute may not occur twice in a tag. Without a kept
    // aspect ratio, the drawing fills the rounded size exactly.
    const sizedTag = this.rootTag
      .replace(/ (width|height|preserveAspectRatio)="[^"]*"/g, '')
      .replace('<svg', `<svg width="${width}" height="${height}" preserveAspectRatio="none"`);
    const svg = Buffer.from(this.svg.replace(this.rootTag, sizedTag));
    // The atlas code reads four bytes per pixel, so an alpha channel has to be there.
    const data = await sharp(svg, { unlimited: true }).ensureAlpha().raw().toBuffer();
    return { data, stride: width, x: 0, y: 0, width, height };
  }

  private numbers(attribute: string): number[] | undefined {
    const text = this.rootTag.match(new RegExp(` ${attribute}="([^"]*)"`))?.[1];
    return text
      ?.trim()
      .split(/[\s,]+/)
      .map(Number);
  }
}
