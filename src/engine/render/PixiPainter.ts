/*
 * Takes the paint calls of a frame, given in the space of each node, and turns them into batched
 * geometry in screen pixels. Entering and leaving nodes selects the current matrix and alpha,
 * while look and tint set the colour that later pieces pick up from the shared `batches`. The pen
 * then drops or cuts what the current clip hides. Calls belong between `beginFrame`, which resets
 * this state, and `endFrame`, which uploads the glyphs and flushes the tiles that the frame has
 * used.
 */
import type { TextureSource } from 'pixi.js';
import type { Face, Look, Painter, Painting, Shape } from '../draw/Painter';
import { Matrix } from '../math/Matrix';
import { Rect } from '../math/Rect';
import type { Node } from '../Node';
import type { SpriteFrame } from '../resources/SpriteFrame';
import type { Texture } from '../resources/Texture';
import { screen } from '../screen';
import { Batches } from './Batches';
import { Clips } from './Clips';
import { GlyphAtlas } from './GlyphAtlas';
import { Pen } from './Pen';
import { Spaces } from './Spaces';
import { ADDITIVE, GRAYED } from './shaderKinds';
import { TILE, Tiles } from './Tiles';
import { figureOf, uploadedTexture } from './uploads';

const WHITE = 0xffffff;
/** Text on an enlarged node is drawn from larger glyphs. Few steps, or a tween would fill the atlas. */
const GLYPH_ZOOMS = [1, 1.6, 2.5, 4];

const SQUARE = { points: [0, 0, 1, 0, 1, 1, 0, 1], inside: [0, 1, 2, 0, 2, 3] };
const UNMOVED = new Matrix();
/**
 * This and the objects below are scratch space, overwritten by later calls, so no reference to
 * them may be kept.
 */
const toScreen = new Matrix();
const glyphPlacement = new Matrix();
const box = new Rect();
const boxSpot = new Rect();

/**
 * Multiplies one channel of two colours. The result may have a fraction, which the bit operators
 * of the caller cut off: 128 with 128 gives 64.25 and ends as 64.
 */
const channel = (rgb: number, other: number, shift: number) =>
  (((rgb >> shift) & 255) * ((other >> shift) & 255)) / 255;

/** Turns what components paint into batches of triangles. */
export class PixiPainter implements Painter {
  readonly batches = new Batches();
  readonly glyphs = new GlyphAtlas();
  private readonly spaces = new Spaces();
  private readonly clips = new Clips();
  /**
   * Fields are set up in order, so `batches` and `clips` must stand above this one.
   */
  private readonly pen = new Pen(this.batches, this.clips);
  private readonly scissor = new Rect();
  private readonly tiles = new Map<Painting, Tiles>();
  private lookRgb = WHITE;
  private lookAlpha = 1;
  private glyphScale = 0;
  private lastTexture: Texture | null = null;
  private lastUploaded: TextureSource | null = null;

  get tileBytes(): number {
    return [...this.tiles.values()].reduce((bytes, { width, height }) => bytes + 4 * width * height, 0);
  }

  beginFrame(): void {
    this.lastTexture = null;
    this.batches.clear();
    this.spaces.reset();
    this.clips.reset();
    // Glyphs are made for one screen scale, so a new scale makes the atlas useless. The initial 0
    // differs from any real scale.
    if (this.glyphScale !== screen.scale) this.glyphs.clear();
    this.glyphScale = screen.scale;
    this.glyphs.beginFrame();
  }

  endFrame(): void {
    this.glyphs.upload();
    for (const [painting, tiles] of this.tiles) {
      // Tiles whose `flush` returns false are given up here. A Map allows entries to be deleted
      // while it is walked.
      if (tiles.flush()) continue;
      tiles.destroy();
      this.tiles.delete(painting);
    }
  }

  /**
   * The area has y pointing up, the scissor has it pointing down. Edges are rounded outwards so
   * that no touched pixel is lost: in a frame 100 high, y from 10.5 to 60.2 becomes rows 39 to 90.
   * Null opens the whole frame.
   */
  confineTo(area: Readonly<Rect> | null): void {
    const { width, height } = screen.frameSize;
    const left = area ? Math.floor(area.x) : 0;
    const top = area ? Math.floor(height - area.yMax) : 0;
    this.scissor.set(
      left,
      top,
      area ? Math.ceil(area.xMax) - left : width,
      area ? Math.ceil(height - area.y) - top : height,
    );
    this.clips.setScissor(this.scissor);
    this.batches.setScissor(this.scissor);
  }

  enter(child: Node): boolean {
    return this.spaces.enter(child);
  }

  jumpTo(node: Node): boolean {
    return this.spaces.jumpTo(node);
  }

  leave(): void {
    this.spaces.leave();
  }

  pushClip(area: Rect, radius: number, inverted: boolean): void {
    this.clips.push(this.spaces.current.matrix, area, radius, inverted);
  }

  popClip(): void {
    this.clips.pop();
  }

  /**
   * Must come after the node is entered, since the node's alpha is multiplied in here and not
   * again later. The switches go into the byte above the overlay's colour. Any earlier tint is
   * dropped.
   */
  setLook({ color, overlay, grayed, additive }: Look): void {
    this.lookRgb = color.rgb;
    this.lookAlpha = color.a * this.spaces.current.alpha;
    this.batches.overlay = overlay.rgb | (((grayed ? GRAYED : 0) | (additive ? ADDITIVE : 0)) << 24);
    this.setTint(WHITE, 1);
  }

  /**
   * Starts from the look each time, so tints do not pile up. Adding 0.5 before the shift cuts off
   * the fraction rounds the alpha: 255 * 0.5 becomes 128.
   */
  setTint(rgb: number, alpha: number): void {
    const own = this.lookRgb;
    const tinted =
      rgb === WHITE ? own : (channel(rgb, own, 16) << 16) | (channel(rgb, own, 8) << 8) | channel(rgb, own, 0);
    this.batches.color = tinted | (Math.max(0, Math.min(this.lookAlpha * alpha + 0.5, 255)) << 24);
  }

  cover(area: Readonly<Rect>): void {
    if (this.batches.isOpaque) this.pen.cover(this.spaces.current.matrix, area);
  }

  picture(frame: SpriteFrame, placement: Matrix, part?: Rect): void {
    const { content, spot } = frame;
    const texture = this.upload(frame.texture);
    if (!part) {
      this.quad(texture, placement, content, spot);
      return;
    }
    // Keeps only what `part` and the content share, and nothing is drawn if they do not meet. The
    // spot shrinks in proportion: 20 units of a content 100 wide, whose spot is 0.5 wide, take 0.1
    // of the texture.
    const left = Math.max(content.x, part.x);
    const top = Math.max(content.y, part.y);
    box.set(left, top, Math.min(content.xMax, part.xMax) - left, Math.min(content.yMax, part.yMax) - top);
    if (box.width <= 0 || box.height <= 0) return;
    const width = (box.width * spot.width) / content.width;
    const height = (box.height * spot.height) / content.height;
    this.quad(texture, placement, box, boxSpot.set(frame.spotX(left), frame.spotY(top), width, height));
  }

  triangles(frame: SpriteFrame, positions: ArrayLike<number>, spots: ArrayLike<number>, indices: number[]): void {
    this.pen.triangles(this.upload(frame.texture), frame, this.spaces.current.matrix, positions, spots, indices);
  }

  fan(frame: SpriteFrame, positions: ArrayLike<number>, spots: ArrayLike<number>, count: number): void {
    this.pen.fan(this.upload(frame.texture), frame, this.spaces.current.matrix, positions, spots, count);
  }

  rectangle(x: number, y: number, width: number, height: number): void {
    // Stretches the unit square to the rectangle, so its corner 1, 1 lands at x + width, y +
    // height. `toScreen` is both an operand and the result, so `multiply` must read its operands
    // before it writes.
    this.pen.fill(toScreen.multiply(this.spaces.current.matrix, toScreen.set(width, 0, 0, height, x, y)), SQUARE);
  }

  glyph(face: Face, codePoint: number, x: number, y: number, outline: number): void {
    const { a, b, c, d, tx, ty } = this.spaces.current.matrix;
    const penX = a * x + c * y + tx;
    const penY = b * x + d * y + ty;
    const scale = Math.sqrt(c * c + d * d);
    const reach = 2 * face.size * scale;
    // Spaces, control characters and hidden glyphs stop here, before `find` is asked for them. The
    // reach of twice the font size is a rough bound that needs no glyph measurements.
    if (codePoint <= 32 || this.clips.current.hides(penX - reach, penY - reach, penX + reach, penY + reach)) return;

    let step = 0;
    // A glyph may be enlarged by up to 1.3 before the next step is taken. At a screen scale of 1,
    // a scale of 1.5 exceeds 1.3 and takes zoom 1.6, which serves up to 2.08. Above the last step
    // glyphs are simply stretched.
    while (step < GLYPH_ZOOMS.length - 1 && scale > screen.scale * GLYPH_ZOOMS[step] * 1.3) step += 1;
    const zoom = screen.scale * GLYPH_ZOOMS[step];
    const glyph = this.glyphs.find(face, codePoint, outline, zoom, step);
    // Between pixels a glyph would look blurred.
    const snaps = b === 0 && a > 0 && Math.abs(scale - zoom) < 1e-3;
    // The shift is found in pixels and divided back into node units: at 10.3 with a scale of 2 it
    // is -0.15. Turned or rescaled text is not snapped.
    const nudgeX = snaps ? (Math.round(penX) - penX) / a : 0;
    const nudgeY = snaps ? (Math.round(penY) - penY) / d : 0;
    // Brings the glyph's pixels back to node units, and the minus sign turns its downward y to the
    // node's upward one.
    glyphPlacement.set(1 / zoom, 0, 0, -1 / zoom, x + nudgeX, y + nudgeY);
    this.quad(glyph.texture, glyphPlacement, glyph.box, glyph.spot);
  }

  shape(shape: Shape): void {
    const { matrix } = this.spaces.current;
    // This tint stays in force after the shape, until the next tint or look.
    this.setTint(shape.color.rgb, shape.color.a / 255);
    if (shape.lineWidth === 0) this.pen.fill(matrix, figureOf(shape), shape.fadesTo);
    else this.pen.stroke(matrix, figureOf(shape).points, shape.lineWidth, shape.closed);
  }

  /**
   * Tiles are placed directly in screen pixels, and only `matrix.a` decides their zoom. The early
   * return comes before the clip is pushed, so pushes and pops stay paired.
   */
  painting(painting: Painting, area: Rect): void {
    const { matrix } = this.spaces.current;
    if (matrix.a <= 0) return;
    const tiles = this.tilesOf(painting, matrix.a);
    // On whole pixels, like its tiles.
    const originX = Math.round(matrix.tx);
    const originY = Math.round(matrix.ty);
    this.clips.push(matrix, area, 0, false);
    const { left, top, right, bottom } = this.clips.current;
    this.batches.setBlending(!this.batches.isOpaque);
    // Starts at the tile that holds the clip's upper edge, so only tiles in view are asked for.
    // Rows and columns are negative where the clip begins before the origin. The pen cuts the
    // outer tiles to the clip.
    for (let row = Math.floor((top - originY) / TILE); originY + row * TILE < bottom; row++) {
      for (let column = Math.floor((left - originX) / TILE); originX + column * TILE < right; column++) {
        box.set(originX + column * TILE, originY + row * TILE, TILE, TILE);
        this.pen.quad(tiles, UNMOVED, UNMOVED, box, tiles.place(column, row, boxSpot));
      }
    }
    // Blending may be off for an opaque painting and must be on again for whatever follows.
    this.batches.setBlending(true);
    this.clips.pop();
  }

  /**
   * Each painting has one set of tiles. A set that does not serve this zoom and scissor is
   * destroyed and replaced.
   */
  private tilesOf(painting: Painting, zoom: number): Tiles {
    const held = this.tiles.get(painting);
    if (held?.serves(zoom, this.scissor)) return held;
    held?.destroy();
    const tiles = new Tiles(painting, zoom, this.scissor);
    this.tiles.set(painting, tiles);
    return tiles;
  }

  private upload(texture: Texture): TextureSource {
    // Saves the lookup while one texture is drawn many times in a row. A texture with patches goes
    // through `uploadedTexture` each time, and `beginFrame` forces the first one of a frame
    // through it too.
    const isSame = texture === this.lastTexture && texture.patches.length === 0;
    if (!isSame || !this.lastUploaded) this.lastUploaded = uploadedTexture(texture);
    this.lastTexture = texture;
    return this.lastUploaded;
  }

  /** Shows a spot of the texture, in parts of 1, in an area that `placement` leads into the node's space. */
  private quad(texture: TextureSource, placement: Matrix, area: Readonly<Rect>, spot: Readonly<Rect>): void {
    this.pen.quad(texture, this.spaces.current.matrix, placement, area, spot);
  }
}
