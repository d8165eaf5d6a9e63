import { MaxRectsPacker, Rectangle } from 'maxrects-packer/dist/maxrects-packer.mjs';
import sharp from 'sharp';
import type { SpriteEntry } from '@/engine/resources/manifest';
import type { Output } from './Output';

/** A rectangle of RGBA pixels inside a larger picture. */
export interface Pixels {
  data: Buffer;
  /** The width of the whole picture. */
  stride: number;
  x: number;
  y: number;
  width: number;
  height: number;
}

export interface Picture {
  path: string;
  pixels: Pixels;
  entry: Omit<SpriteEntry, 'kind' | 'file' | 'frame'>;
}

const PAGE_SIZE = 2048;
/** Each picture's edge is repeated around it, so that filtering never mixes in a neighbour. */
const RIM = 2;

const alphaAt = (pixels: Pixels, x: number, y: number) =>
  pixels.data[((pixels.y + y) * pixels.stride + pixels.x + x) * 4 + 3];

export function isEmpty(pixels: Pixels): boolean {
  for (let y = 0; y < pixels.height; y++) {
    for (let x = 0; x < pixels.width; x++) if (alphaAt(pixels, x, y) > 0) return false;
  }
  return true;
}

/** The largest rectangle without a pixel that lets anything through, as x, y, width and height. */
export function largestSolid(pixels: Pixels): [number, number, number, number] {
  let best: [number, number, number, number] = [0, 0, 0, 0];
  const heights = new Array<number>(pixels.width + 1).fill(0);
  for (let y = 0; y < pixels.height; y++) {
    for (let x = 0; x < pixels.width; x++) heights[x] = alphaAt(pixels, x, y) === 255 ? heights[x] + 1 : 0;
    // Columns of rising height, each with the first x from which it could reach to the right.
    const open: { from: number; height: number }[] = [];
    for (let x = 0; x <= pixels.width; x++) {
      let from = x;
      for (let last = open.at(-1); last && last.height >= heights[x]; last = open.at(-1)) {
        from = last.from;
        const width = x - from;
        if (width * last.height > best[2] * best[3]) best = [from, y + 1 - last.height, width, last.height];
        open.pop();
      }
      open.push({ from, height: heights[x] });
    }
  }
  return best;
}

/** Up to `margin` empty pixels stay on each side. The picture fades into them, or its quad's hard edge would show. */
export function withoutEmptyEdges(pixels: Pixels, margin: number): Pixels {
  let left = pixels.width;
  let top = pixels.height;
  let right = 0;
  let bottom = 0;
  for (let y = 0; y < pixels.height; y++) {
    for (let x = 0; x < pixels.width; x++) {
      if (alphaAt(pixels, x, y) === 0) continue;
      left = Math.min(left, Math.max(x - margin, 0));
      top = Math.min(top, Math.max(y - margin, 0));
      right = Math.max(right, Math.min(x + 1 + margin, pixels.width));
      bottom = Math.min(y + 1 + margin, pixels.height);
    }
  }
  if (right === 0) return { ...pixels, width: 1, height: 1 };
  return { ...pixels, x: pixels.x + left, y: pixels.y + top, width: right - left, height: bottom - top };
}

function paste(page: Buffer, pageWidth: number, place: Rectangle, pixels: Pixels): void {
  const clamp = (value: number, size: number) => Math.min(Math.max(value - RIM, 0), size - 1);
  for (let y = 0; y < place.height; y++) {
    const row = (pixels.y + clamp(y, pixels.height)) * pixels.stride + pixels.x;
    for (let x = 0; x < place.width; x++) {
      const colour = pixels.data.readUInt32LE((row + clamp(x, pixels.width)) * 4);
      page.writeUInt32LE(colour, ((place.y + y) * pageWidth + place.x + x) * 4);
    }
  }
}

/** Packs the pictures on as few pages as will hold them, and ships each as a sprite. */
export async function shipAtlas(output: Output, name: string, pictures: Picture[]): Promise<void> {
  const places = new Map<Rectangle, Picture>(
    pictures.map(picture => [new Rectangle(picture.pixels.width + 2 * RIM, picture.pixels.height + 2 * RIM), picture]),
  );
  const packer = new MaxRectsPacker(PAGE_SIZE, PAGE_SIZE, 0, { smart: true, pot: false, square: false });
  packer.addArray([...places.keys()]);

  for (const { width, height, rects } of packer.bins) {
    const onPage = [...places].filter(([place]) => rects.includes(place));
    const page = Buffer.alloc(width * height * 4);
    for (const [place, { pixels }] of onPage) paste(page, width, place, pixels);
    const webp = await sharp(page, { raw: { width, height, channels: 4 } })
      .webp({ quality: 82, alphaQuality: 82, smartSubsample: true, effort: 4 })
      .toBuffer();
    const file = output.file(`${name}.webp`, webp);
    for (const [place, { path, pixels, entry }] of onPage) {
      const frame: SpriteEntry['frame'] = [place.x + RIM, place.y + RIM, pixels.width, pixels.height];
      output.add(path, { kind: 'sprite', file, frame, ...entry });
    }
  }
}
