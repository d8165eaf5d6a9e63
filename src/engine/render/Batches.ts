import type { TextureSource } from 'pixi.js';
import { Rect } from '../math/Rect';
import type { Clip } from './Clips';
import { ADDITIVE, cheapestKind, NO_SLOT, SHADER_KINDS, type ShaderKind, Skill } from './shaderKinds';

/** The 32-bit words of a vertex: x, y, place on the texture, colour, overlay, two of clip, clip shape with slot. */
export const WORDS = 8;
/** A part of a texture's width or height, as a vertex holds it. */
const SPOT_UNITS = 0xffff;
/** A draw call is taken to cost as much as one picture over this share of the screen. */
const DRAW_CALL_SHARE = 1 / 10;

/** One draw call. */
class Batch<Source> {
  kind = SHADER_KINDS[0];
  readonly textures: Source[] = [];
  /** In pixels from the top left. Nothing is filled outside. */
  readonly scissor = new Rect();
  /** Off where nothing behind it can show through. */
  blends = true;
  firstIndex = 0;
  pixels = 0;
}

/**
 * The triangles of one frame, in pixels from the top left of the screen, sorted into draw calls. Small things share
 * a call and its costly shader; what covers many pixels gets a call of its own, with the cheapest shader that serves.
 */
export class Batches<Source = TextureSource> {
  words = new Uint32Array(1 << 16);
  wordCount = 0;
  indices = new Uint32Array(1 << 14);
  indexCount = 0;
  /** Only the first `count` are this frame's. */
  readonly all: Batch<Source>[] = [];
  count = 0;
  /** For the vertices that follow. */
  color = 0;
  overlay = 0;

  private floats = new Float32Array(this.words.buffer);
  private readonly scissor = new Rect();
  private blends = true;
  private open: Batch<Source> | null = null;
  private slot = NO_SLOT;
  private firstVertex = 0;
  /** What the pieces since the last change of texture have lost by sharing their call. */
  private waste = 0;

  /** Whether the present colour hides what lies behind it. */
  get isOpaque(): boolean {
    return this.color >>> 24 === 255 && !(this.overlay & (ADDITIVE << 24));
  }

  clear(): void {
    // They would keep released pictures alive.
    for (const batch of this.all) batch.textures.length = 0;
    this.wordCount = 0;
    this.indexCount = 0;
    this.count = 0;
    this.open = null;
  }

  /** For all that follows. */
  setScissor(area: Readonly<Rect>): void {
    this.scissor.set(area);
    this.open = null;
  }

  /** For all that follows. Without blending a pixel is cheaper, and what it covers is lost. */
  setBlending(blends: boolean): void {
    this.blends = blends;
    this.open = null;
  }

  /** Begins a piece that covers about so many pixels; its vertices and triangles must follow. */
  begin(texture: Source | null, pixels: number, needsClip: boolean): void {
    const hasLook = (this.overlay & ~(ADDITIVE << 24)) !== 0;
    const skill = needsClip ? Skill.CLIPS : hasLook ? Skill.LOOKS : Skill.TINT;
    const own = cheapestKind(texture ? 1 : 0, skill) ?? SHADER_KINDS[0];
    const batch = this.join(texture, pixels, own) ?? this.addBatch(own);
    if (texture && !batch.textures.includes(texture)) batch.textures.push(texture);
    this.slot = texture ? batch.textures.indexOf(texture) : NO_SLOT;
    this.firstVertex = this.wordCount / WORDS;
    batch.pixels += pixels;
  }

  /** Between three vertices of the piece, which count from 0. */
  triangle(first: number, second: number, third: number): void {
    if (this.indexCount + 3 > this.indices.length) this.indices = doubled(this.indices);
    const { indices, indexCount, firstVertex } = this;
    indices[indexCount] = firstVertex + first;
    indices[indexCount + 1] = firstVertex + second;
    indices[indexCount + 2] = firstVertex + third;
    this.indexCount = indexCount + 3;
  }

  /** Between four vertices, in order round it. */
  quad(first: number, second: number, third: number, fourth: number): void {
    this.triangle(first, second, third);
    this.triangle(first, third, fourth);
  }

  /** `u` and `v` are parts of the texture's width and height. */
  vertex(x: number, y: number, u: number, v: number, clip: Clip, color = this.color): void {
    if (this.wordCount + WORDS > this.words.length) {
      this.words = doubled(this.words);
      this.floats = new Float32Array(this.words.buffer);
    }
    const { words, floats, wordCount } = this;
    floats[wordCount] = x;
    floats[wordCount + 1] = y;
    words[wordCount + 2] = (u * SPOT_UNITS + 0.5) | ((v * SPOT_UNITS + 0.5) << 16);
    words[wordCount + 3] = color;
    words[wordCount + 4] = this.overlay;
    words[wordCount + 5] = clip.low;
    words[wordCount + 6] = clip.high;
    words[wordCount + 7] = clip.shape | (this.slot << 16);
    this.wordCount = wordCount + WORDS;
  }

  /** The open batch, unless sharing it would cost more than a new one. */
  private join(texture: Source | null, pixels: number, own: ShaderKind): Batch<Source> | null {
    const { open, scissor } = this;
    if (!open) return null;
    const isNew = texture !== null && !open.textures.includes(texture);
    const shared = cheapestKind(open.textures.length + (isNew ? 1 : 0), Math.max(own.skill, open.kind.skill));
    if (!shared) return null;

    if (texture !== (open.textures[this.slot] ?? null)) this.waste = 0;
    this.waste += pixels * (shared.cost - own.cost) + open.pixels * (shared.cost - open.kind.cost);
    if (this.waste > scissor.width * scissor.height * DRAW_CALL_SHARE) return null;
    open.kind = shared;
    return open;
  }

  private addBatch(kind: ShaderKind): Batch<Source> {
    this.all[this.count] ??= new Batch();
    const batch = this.all[this.count++];
    batch.kind = kind;
    batch.scissor.set(this.scissor);
    batch.blends = this.blends;
    batch.firstIndex = this.indexCount;
    batch.pixels = 0;
    this.waste = 0;
    this.open = batch;
    return batch;
  }
}

function doubled(array: Uint32Array): Uint32Array<ArrayBuffer> {
  const larger = new Uint32Array(array.length * 2);
  larger.set(array);
  return larger;
}
