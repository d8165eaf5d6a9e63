import { BufferImageSource, earcut, ImageSource, type TextureSource } from 'pixi.js';
import type { Shape } from '../draw/Painter';
import type { Texture } from '../resources/Texture';
import { screen } from '../screen';
import { Collage } from './Collage';

// What PixiJS makes of the engine's plain data, made at the first drawing and gone with that data.

/** A shape's corners, and the triangles between them that fill it. */
export interface Figure {
  points: number[];
  inside: number[];
}

const textures = new WeakMap<Texture, TextureSource>();
const shapes = new WeakMap<Shape, Figure>();

function remembered<Data extends object, Made>(made: WeakMap<Data, Made>, data: Data, make: (data: Data) => Made) {
  let result = made.get(data);
  if (!result) {
    result = make(data);
    made.set(data, result);
  }
  return result;
}

function makeSource(texture: Texture): TextureSource {
  const { width, height, pixels } = texture.picture;
  if (!pixels) return new Collage(texture);
  if (pixels instanceof ImageBitmap) return new ImageSource({ resource: pixels, autoGenerateMipmaps: true });
  return new BufferImageSource({
    resource: pixels,
    width,
    height,
    format: 'rgba8unorm',
    alphaMode: 'premultiplied-alpha',
    autoGenerateMipmaps: true,
  });
}

function makeTexture(texture: Texture): TextureSource {
  const source = makeSource(texture);
  texture.onDestroy = () => source.unload();
  return source;
}

export function uploadedTexture(texture: Texture): TextureSource {
  const uploaded = remembered(textures, texture, makeTexture);
  // Blending two of the smaller copies costs half as much again. It shows only in a small window, which can afford it.
  const mipmapFilter = screen.scale < 1 ? 'linear' : 'nearest';
  if (uploaded.mipmapFilter !== mipmapFilter) {
    uploaded.mipmapFilter = mipmapFilter;
    uploaded.style.update();
  }
  if (texture.patches.length > 0) uploaded.update();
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
