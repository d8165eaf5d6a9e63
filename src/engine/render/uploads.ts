import {
  buildLine,
  CanvasSource,
  earcut,
  GlProgram,
  ImageSource,
  Mesh,
  MeshGeometry,
  Texture as PixiTexture,
  Shader,
  type TextureShader,
} from 'pixi.js';
import type { MeshData, Shape } from '../draw/Painter';
import type { Texture } from '../resources/Texture';
import { makeCanvas } from './GlyphAtlas';

// What PixiJS makes of the engine's plain data, made at the first drawing and gone with that data.

const textures = new WeakMap<Texture, PixiTexture>();
const canvases = new WeakMap<Texture, CanvasRenderingContext2D>();
const shapes = new WeakMap<Shape, { positions: number[]; indices: number[] }>();
const meshes = new WeakMap<MeshData, Mesh>();

function remembered<Data extends object, Made>(made: WeakMap<Data, Made>, data: Data, make: (data: Data) => Made) {
  let result = made.get(data);
  if (!result) {
    result = make(data);
    made.set(data, result);
  }
  return result;
}

const canvasOf = (texture: Texture) => remembered(canvases, texture, ({ width, height }) => makeCanvas(width, height));

function makeTexture(texture: Texture): PixiTexture {
  const { pixels } = texture.picture;
  const source = pixels
    ? new ImageSource({ resource: pixels, autoGenerateMipmaps: true })
    : new CanvasSource({ resource: canvasOf(texture).canvas, autoGenerateMipmaps: true });
  texture.onDestroy = () => source.unload();
  return new PixiTexture({ source });
}

export function uploadedTexture(texture: Texture): PixiTexture {
  const uploaded = remembered(textures, texture, makeTexture);
  if (texture.patches.length === 0) return uploaded;
  const canvas = canvasOf(texture);
  for (const { picture, x, y } of texture.patches.splice(0)) {
    canvas.clearRect(x, y, picture.width, picture.height);
    if (picture.pixels) canvas.drawImage(picture.pixels, x, y);
  }
  uploaded.source.update();
  return uploaded;
}

function triangulate({ points, closed, lineWidth }: Shape): { positions: number[]; indices: number[] } {
  if (lineWidth === 0) return { positions: points, indices: earcut(points) };
  const positions: number[] = [];
  const indices: number[] = [];
  const line = { width: lineWidth, alignment: 0.5, join: 'miter', cap: 'butt', miterLimit: 4 } as const;
  if (points.length >= 4) buildLine([...points], line, false, closed, positions, indices);
  return { positions, indices };
}

export const trianglesOf = (shape: Shape) => remembered(shapes, shape, triangulate);

const MESH_VERTEX = `
in vec2 aPosition;
in vec4 aColor;
out vec4 vColor;
uniform mat3 uProjectionMatrix;
uniform mat3 uTransformMatrix;
uniform vec4 uColor;

void main() {
  gl_Position = vec4((uProjectionMatrix * uTransformMatrix * vec3(aPosition, 1.0)).xy, 0.0, 1.0);
  vColor = vec4(aColor.rgb * aColor.a, aColor.a) * uColor;
}`;

/** With multisampling, a rim thinner than a pixel is shaded beyond its corners, where it would be more than opaque. */
const MESH_FRAGMENT = `
in vec4 vColor;
out vec4 finalColor;

void main() {
  finalColor = vColor / max(vColor.a, 1.0);
}`;

function makeMesh({ positions, colors, indices }: MeshData): Mesh {
  const geometry = new MeshGeometry({ positions, indices });
  geometry.addAttribute('aColor', { buffer: colors, format: 'unorm8x4' });
  const glProgram = GlProgram.from({ name: 'colored-mesh', vertex: MESH_VERTEX, fragment: MESH_FRAGMENT });
  const shader = Object.assign(new Shader({ glProgram, resources: {} }), { texture: PixiTexture.WHITE });
  return new Mesh<MeshGeometry, TextureShader>({ geometry, shader });
}

export const uploadedMesh = (data: MeshData) => remembered(meshes, data, makeMesh);
