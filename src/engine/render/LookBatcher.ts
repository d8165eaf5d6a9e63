/*
 * Draws pieces whose vertices are already packed as 32-bit words, and leaves overlay, grayness and
 * clipping to the shader. For each piece `packAttributes` copies its words into the batch's buffer
 * and adds the texture's number there, which is known only once the batch is formed. The layout of
 * a vertex must agree in the piece's store, in the offsets of `makeGeometry` and in the inputs of
 * the vertex shader.
 */
import {
  type BatchableElement,
  Batcher,
  type BatcherOptions,
  Buffer,
  BufferUsage,
  ExtensionType,
  Geometry,
  GlProgram,
  getBatchSamplersUniformGroup,
  Shader,
  type VertexFormat,
} from 'pixi.js';
import { BATCHER_NAME, Piece, WORDS } from './Piece';

/** Bits of the overlay's fourth byte. */
export const GRAYED = 1;
/**
 * For this bit the shader writes an alpha of 0. Under premultiplied blending the colour is then
 * added to what lies behind, without a change of blend mode.
 */
export const ADDITIVE = 2;

/** Copying by hand beats making a view, up to about so many words. */
const SHORT_COPY = 256;

/**
 * The clip arrives as left, top, right and bottom and leaves as the distance from its middle and
 * half its size. The clip shape is twice the radius, plus 1 if inverted: 17 means a radius of 8,
 * inverted.
 */
const VERTEX = `
in vec2 aPosition;
in vec2 aUV;
in vec4 aColor;
in vec4 aOverlay;
in vec4 aClip;
in vec2 aClipShapeAndTexture;
out vec2 vUV;
out vec4 vColor;
out vec3 vOverlay;
out highp vec4 vClip;
out vec2 vClipShape;
out vec3 vSwitches;
uniform mat3 uProjectionMatrix;

void main() {
  gl_Position = vec4((uProjectionMatrix * vec3(aPosition, 1.0)).xy, 0.0, 1.0);
  float bits = floor(aOverlay.a * 255.0 + 0.5);
  vUV = aUV;
  vColor = aColor;
  vOverlay = aOverlay.rgb;
  vSwitches = vec3(aClipShapeAndTexture.y, mod(bits, 2.0), floor(bits / 2.0));
  vClip = vec4(aPosition - (aClip.xy + aClip.zw) * 0.5, (aClip.zw - aClip.xy) * 0.5);
  vClipShape = vec2(floor(aClipShapeAndTexture.x / 2.0), mod(aClipShapeAndTexture.x, 2.0));
}`;

/** The bias keeps pictures sharp that are shown a little smaller than they were made. */
const sample = (index: number) => `if (vSwitches.x < ${index}.5) color = texture(uTextures[${index}], vUV, -0.7);`;

/**
 * The textures are tried one by one because GLSL ES cannot index samplers by a varying number.
 * Colours are premultiplied, so the overlay is capped at the alpha. `beyond` is the distance
 * outside the rounded clip: -0.5 gives full cover, 0 gives half and 0.5 none, and an inverted clip
 * turns this round.
 */
const fragment = (textures: number) => `
in highp vec2 vUV;
in vec4 vColor;
in vec3 vOverlay;
in highp vec4 vClip;
in vec2 vClipShape;
in vec3 vSwitches;
out vec4 finalColor;
uniform sampler2D uTextures[${textures}];

void main() {
  vec4 color = vec4(0.0);
  ${Array.from({ length: textures }, (_, index) => sample(index)).join('\n  else ')}
  color.rgb *= vColor.rgb;
  color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), vSwitches.y);
  float strength = max(vOverlay.r, max(vOverlay.g, vOverlay.b));
  color.rgb = min(color.rgb * (1.0 - 0.4 * strength) + vOverlay * 0.6 * color.a, color.a);

  highp vec2 corner = abs(vClip.xy) - vClip.zw + vClipShape.x;
  highp float beyond = length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - vClipShape.x;
  color *= vColor.a * abs(clamp(0.5 - beyond, 0.0, 1.0) - vClipShape.y);
  finalColor = vec4(color.rgb, color.a * (1.0 - vSwitches.z));
}`;

/** Batches in which every vertex carries its overlay, grayness and clip, so that none of them ends a batch. */
export class LookBatcher extends Batcher {
  static readonly extension = { type: [ExtensionType.Batcher], name: BATCHER_NAME } as const;

  readonly name = BATCHER_NAME;
  readonly geometry = makeGeometry();
  readonly shader: Shader;
  protected readonly vertexSize = WORDS;

  constructor({ maxTextures }: BatcherOptions) {
    super({ maxTextures });
    this.shader = new Shader({
      glProgram: GlProgram.from({ name: BATCHER_NAME, vertex: VERTEX, fragment: fragment(maxTextures) }),
      resources: { batchSamplers: getBatchSamplersUniformGroup(maxTextures) },
    });
  }

  /**
   * Copies whole integers, since a word may hold a float, two shorts or four bytes. `start` counts
   * words, not bytes.
   */
  packAttributes(piece: BatchableElement, _: Float32Array, target: Uint32Array, start: number, textureId: number) {
    if (!(piece instanceof Piece)) return;
    const { words } = piece.store;
    const { firstWord } = piece;
    const length = piece.attributeSize * WORDS;
    if (length > SHORT_COPY) target.set(words.subarray(firstWord, firstWord + length), start);
    else for (let word = 0; word < length; word++) target[start + word] = words[firstWord + word];
    if (textureId === 0) return;
    // The upper half of the last word must be empty in the store, as the number is only or-ed in:
    // shape 17 with texture 3 becomes 3 * 65536 + 17. The store itself stays unchanged, so a piece
    // can be packed again under another number.
    for (let last = WORDS - 1; last < length; last += WORDS) target[start + last] |= textureId << 16;
  }

  /** Quads come in runs, through `packAttributes`. */
  packQuadAttributes(): void {}
}

function makeGeometry(): Geometry {
  const usage = BufferUsage.COPY_DST;
  const buffer = new Buffer({ data: new Float32Array(1), usage: usage | BufferUsage.VERTEX, shrinkToFit: false });
  // Only the unorm formats are scaled to 0..1. The clip and its shape reach the shader as plain
  // whole numbers, so clip edges must fit in 16 signed bits.
  const at = (word: number, format: VertexFormat) => ({ buffer, format, stride: WORDS * 4, offset: word * 4 });
  return new Geometry({
    attributes: {
      aPosition: at(0, 'float32x2'),
      aUV: at(2, 'unorm16x2'),
      aColor: at(3, 'unorm8x4'),
      aOverlay: at(4, 'unorm8x4'),
      aClip: at(5, 'sint16x4'),
      aClipShapeAndTexture: at(7, 'uint16x2'),
    },
    indexBuffer: new Buffer({ data: new Uint32Array(1), usage: usage | BufferUsage.INDEX, shrinkToFit: false }),
  });
}
