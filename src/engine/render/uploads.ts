import { BufferImageSource, earcut, type TextureSource } from 'pixi.js';
import type { Shape } from '../draw/Painter';
import type { Patch, Texture } from '../resources/Texture';
import { screen } from '../screen';

// What PixiJS makes of the engine's plain data, made at the first drawing and gone with that data.

/** A shape's corners, and the triangles between them that fill it. */
export interface Figure {
  points: number[];
  inside: number[];
}

const textures = new WeakMap<Texture, TextureSource>();
const blankPixels = new WeakMap<Texture, Uint8Array>();
const shapes = new WeakMap<Shape, Figure>();

function remembered<Data extends object, Made>(made: WeakMap<Data, Made>, data: Data, make: (data: Data) => Made) {
  let result = made.get(data);
  if (!result) {
    result = make(data);
    made.set(data, result);
  }
  return result;
}

const pixelsOf = (texture: Texture) =>
  texture.picture.pixels ?? remembered(blankPixels, texture, ({ width, height }) => new Uint8Array(4 * width * height));

function makeTexture(texture: Texture): TextureSource {
  const { width, height } = texture;
  const source = new BufferImageSource({
    resource: pixelsOf(texture),
    width,
    height,
    format: 'rgba8unorm',
    alphaMode: 'premultiplied-alpha',
    autoGenerateMipmaps: true,
  });
  texture.onDestroy = () => source.unload();
  return source;
}

function copyInto(texture: Texture, { picture: { width, height, pixels }, x, y }: Patch): void {
  const target = pixelsOf(texture);
  for (let row = 0; pixels && row < height; row++) {
    target.set(pixels.subarray(4 * row * width, 4 * (row + 1) * width), 4 * ((y + row) * texture.width + x));
  }
}

export function uploadedTexture(texture: Texture): TextureSource {
  const uploaded = remembered(textures, texture, makeTexture);
  // Blending two of the smaller copies costs half as much again. It shows only in a small window, which can afford it.
  const mipmapFilter = screen.scale < 1 ? 'linear' : 'nearest';
  if (uploaded.mipmapFilter !== mipmapFilter) {
    uploaded.mipmapFilter = mipmapFilter;
    uploaded.style.update();
  }
  if (texture.patches.length === 0) return uploaded;
  for (const patch of texture.patches.splice(0)) copyInto(texture, patch);
  uploaded.update();
  return uploaded;
}

function prepare({ points, closed, lineWidth }: Shape): Figure {
  // A point twice in a row has no direction, which an edge needs. A circle ends where it began.
  const isRing = closed || lineWidth === 0;
  const distinct = points.filter((_, index) => {
    const at = index & ~1;
    const next = isRing ? (at + 2) % points.length : at + 2;
    return !(Math.hypot(points[at] - points[next], points[at + 1] - points[next + 1]) < 1e-6);
  });
  return { points: distinct, inside: lineWidth === 0 ? earcut(distinct) : [] };
}

export const figureOf = (shape: Shape) => remembered(shapes, shape, prepare);
