import type { TextureSource } from 'pixi.js';
import type { Matrix } from '../math/Matrix';
import { Rect } from '../math/Rect';
import { clamp } from '../math/scalar';
import type { Clip } from './Clips';
import { ADDITIVE, CLIP_SLOTS, cheapestKind, NO_SLOT, SHADER_KINDS, type ShaderKind, Skill } from './shaderKinds';

/** The 32-bit words of a vertex: x, y, place on the texture, colour, overlay, slots of texture and clip. */
export const WORDS = 6;
/** A draw call is taken to cost as much as one picture over this share of the screen. */
const DRAW_CALL_SHARE = 1 / 10;
/** Of that, since a call that only draws another part has nothing to set up. */
const REPEATED_CALL_SHARE = 1 / 4;
/** What hides less of the screen is not worth the draw calls that go round it. */
const LEAST_COVER_SHARE = 1 / 6;

/** A part of a texture's width or height, as a vertex holds it. */
const toSpot = (part: number) => (part * 0xffff + 0.5) | 0;

/** One draw call. */
class Batch<Source> {
  kind = SHADER_KINDS[0];
  readonly textures: Source[] = [];
  readonly clips: Clip[] = [];
  /** In pixels from the top left. Nothing is filled outside. */
  readonly scissor = new Rect();
  private readonly whole = [this.scissor];
  /** What later pieces leave to be seen of that area. Each part takes a draw call. */
  parts = this.whole;
  /** Off where nothing behind it can show through. */
  blends = true;
  firstIndex = 0;
  pixels = 0;

  begin(kind: ShaderKind, scissor: Readonly<Rect>, blends: boolean, firstIndex: number): void {
    this.kind = kind;
    this.scissor.set(scissor);
    this.parts = this.whole;
    this.blends = blends;
    this.firstIndex = firstIndex;
    this.pixels = 0;
  }
}

/** The parts of a rectangle that another leaves free. */
function around(rect: Rect, { x, y, xMax, yMax }: Readonly<Rect>): Rect[] {
  const top = clamp(y, rect.y, rect.yMax);
  const bottom = clamp(yMax, top, rect.yMax);
  const left = clamp(x, rect.x, rect.xMax);
  const right = clamp(xMax, left, rect.xMax);
  if (left === right || top === bottom) return [rect];
  return [
    new Rect(rect.x, rect.y, rect.width, top - rect.y),
    new Rect(rect.x, top, left - rect.x, bottom - top),
    new Rect(right, top, rect.xMax - right, bottom - top),
    new Rect(rect.x, bottom, rect.width, rect.yMax - bottom),
  ].filter(part => part.width > 0 && part.height > 0);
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
  private drawCallPixels = 0;
  // Of the last piece.
  private texture: Source | null = null;
  private clip: Clip | null = null;
  private skill = Skill.TINT;
  private slots = NO_SLOT;
  private firstVertex = 0;
  /** What each of its pixels costs beyond what it would in a call of its own. */
  private extraCost = 0;
  /** What the pieces since the last change of texture have lost by sharing their call. */
  private waste = 0;

  /** Whether the present colour hides what lies behind it. */
  get isOpaque(): boolean {
    return this.color >>> 24 === 255 && !(this.overlay & (ADDITIVE << 24));
  }

  clear(): void {
    // They would keep released pictures alive.
    for (const batch of this.all) {
      batch.textures.length = 0;
      batch.clips.length = 0;
    }
    this.wordCount = 0;
    this.indexCount = 0;
    this.count = 0;
    this.open = null;
  }

  /** Tells that the next piece hides all behind an area, so that nothing need be filled there before it. */
  cover(left: number, top: number, right: number, bottom: number): void {
    const least = this.scissor.width * this.scissor.height * LEAST_COVER_SHARE;
    if (this.count === 0 || right <= left || (right - left) * (bottom - top) < least) return;
    const x = Math.ceil(left);
    const y = Math.ceil(top);
    const area = new Rect(x, y, Math.floor(right) - x, Math.floor(bottom) - y);
    const share = (area.width * area.height) / (this.scissor.width * this.scissor.height);
    for (let index = 0; index < this.count; index++) {
      const batch = this.all[index];
      const parts = batch.parts.flatMap(part => around(part, area));
      const savedPixels = batch.pixels * batch.kind.cost * share;
      const price = (parts.length - batch.parts.length) * this.drawCallPixels * REPEATED_CALL_SHARE;
      if (savedPixels > price) batch.parts = parts;
    }
    this.open = null;
  }

  /** For all that follows. */
  setScissor(area: Readonly<Rect>): void {
    this.scissor.set(area);
    this.drawCallPixels = area.width * area.height * DRAW_CALL_SHARE;
    this.open = null;
  }

  /** For all that follows. Without blending a pixel is cheaper, and what it covers is lost. */
  setBlending(blends: boolean): void {
    this.blends = blends;
    this.open = null;
  }

  /** Begins a piece that covers about so many pixels, cut by a clip or not. Its vertices and triangles must follow. */
  begin(texture: Source | null, pixels: number, clip: Clip | null): void {
    const hasLook = (this.overlay & ~(ADDITIVE << 24)) !== 0;
    const skill = clip ? Skill.CLIPS : hasLook ? Skill.LOOKS : Skill.TINT;
    const isMoreOfTheSame = texture === this.texture && skill === this.skill && clip === this.clip;
    const mayStay = isMoreOfTheSame && this.waste + pixels * this.extraCost <= this.drawCallPixels;
    const batch = (mayStay && this.open) || this.findBatch(texture, clip, skill, pixels);
    this.waste += pixels * this.extraCost;
    batch.pixels += pixels;
    this.firstVertex = this.wordCount / WORDS;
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

  /** `u` and `v` are parts of the texture's width and height. */
  vertex(x: number, y: number, u: number, v: number, color = this.color): void {
    const at = this.addVertices(1, color);
    this.floats[at] = x;
    this.floats[at + 1] = y;
    this.words[at + 2] = toSpot(u) | (toSpot(v) << 16);
  }

  /** A whole piece in one go, since nearly all are such. `sides` leads from the corners of a unit square to its own. */
  quad(texture: Source, sides: Matrix, spot: Readonly<Rect>, clip: Clip | null): void {
    const { a, b, c, d, tx, ty } = sides;
    this.begin(texture, Math.abs(a * d - b * c) | 0, clip);
    this.triangle(0, 1, 2);
    this.triangle(1, 3, 2);
    const at = this.addVertices(4, this.color);
    const { words, floats } = this;
    const left = toSpot(spot.x);
    const right = toSpot(spot.x + spot.width);
    const top = toSpot(spot.y) << 16;
    const bottom = toSpot(spot.y + spot.height) << 16;
    floats[at] = tx;
    floats[at + 1] = ty;
    words[at + 2] = left | top;
    floats[at + WORDS] = tx + a;
    floats[at + WORDS + 1] = ty + b;
    words[at + WORDS + 2] = right | top;
    floats[at + 2 * WORDS] = tx + c;
    floats[at + 2 * WORDS + 1] = ty + d;
    words[at + 2 * WORDS + 2] = left | bottom;
    floats[at + 3 * WORDS] = tx + a + c;
    floats[at + 3 * WORDS + 1] = ty + b + d;
    words[at + 3 * WORDS + 2] = right | bottom;
  }

  /** Writes all but their places, and answers the first word. */
  private addVertices(count: number, color: number): number {
    const first = this.wordCount;
    this.wordCount += count * WORDS;
    if (this.wordCount > this.words.length) {
      this.words = doubled(this.words);
      this.floats = new Float32Array(this.words.buffer);
    }
    const { words, wordCount, overlay, slots } = this;
    for (let at = first; at < wordCount; at += WORDS) {
      words[at + 3] = color;
      words[at + 4] = overlay;
      words[at + 5] = slots;
    }
    return first;
  }

  /** The open batch, unless sharing it would cost more than a new one. */
  private findBatch(texture: Source | null, clip: Clip | null, skill: Skill, pixels: number): Batch<Source> {
    const own = cheapestKind(texture ? 1 : 0, skill) ?? SHADER_KINDS[0];
    if (texture !== this.texture) this.waste = 0;
    const batch = this.join(texture, clip, pixels, own) ?? this.addBatch(own);
    const clipSlot = clip ? 1 + slotOf(clip, batch.clips) : 0;
    this.slots = (texture ? slotOf(texture, batch.textures) : NO_SLOT) | (clipSlot << 8);
    this.texture = texture;
    this.clip = clip;
    this.skill = skill;
    this.extraCost = batch.kind.cost - own.cost;
    return batch;
  }

  private join(texture: Source | null, clip: Clip | null, pixels: number, own: ShaderKind): Batch<Source> | null {
    const { open } = this;
    if (!open || (clip && open.clips.length === CLIP_SLOTS && !open.clips.includes(clip))) return null;
    const isNew = texture !== null && !open.textures.includes(texture);
    const shared = cheapestKind(open.textures.length + (isNew ? 1 : 0), Math.max(own.skill, open.kind.skill));
    if (!shared) return null;

    const waste = pixels * (shared.cost - own.cost) + open.pixels * (shared.cost - open.kind.cost);
    if (this.waste + waste > this.drawCallPixels) return null;
    open.kind = shared;
    return open;
  }

  private addBatch(kind: ShaderKind): Batch<Source> {
    this.all[this.count] ??= new Batch();
    const batch = this.all[this.count++];
    batch.begin(kind, this.scissor, this.blends, this.indexCount);
    this.waste = 0;
    this.open = batch;
    return batch;
  }
}

function slotOf<Thing>(thing: Thing, slots: Thing[]): number {
  const slot = slots.indexOf(thing);
  return slot < 0 ? slots.push(thing) - 1 : slot;
}

function doubled(array: Uint32Array): Uint32Array<ArrayBuffer> {
  const larger = new Uint32Array(array.length * 2);
  larger.set(array);
  return larger;
}
