import { InstructionSet, Texture as PixiTexture, type Renderer } from 'pixi.js';
import type { Face, Look, MeshData, Painter, Shape } from '../draw/Painter';
import { Matrix } from '../math/Matrix';
import { Rect } from '../math/Rect';
import type { Node } from '../Node';
import type { SpriteFrame } from '../resources/SpriteFrame';
import type { Texture } from '../resources/Texture';
import { screen } from '../screen';
import { Clips } from './Clips';
import { GlyphAtlas, PAGE_SIZE } from './GlyphAtlas';
import { ADDITIVE, GRAYED } from './LookBatcher';
import { Piece, VertexStore } from './Piece';
import { Spaces } from './Spaces';
import { trianglesOf, uploadedMesh, uploadedTexture } from './uploads';

const WHITE = 0xffffff;
/** Text on an enlarged node is drawn from larger glyphs. Few steps, or a tween would fill the atlas. */
const GLYPH_ZOOMS = [1, 1.6, 2.5, 4];
/** On screens with no more pixels to a unit than this, glyphs between pixels would look blurred. */
const COARSE_SCALE = 1.25;

const combined = new Matrix();
const box = new Rect();
const spot = new Rect();

const channel = (rgb: number, other: number, shift: number) =>
  (((rgb >> shift) & 255) * ((other >> shift) & 255)) / 255;
const toBgr = (rgb: number) => ((rgb & 255) << 16) | (rgb & 0xff00) | (rgb >> 16);

/** Turns what components paint into pieces for PixiJS's batches, leaving out what cannot be seen. */
export class PixiPainter implements Painter {
  readonly glyphs = new GlyphAtlas();
  private readonly spaces = new Spaces();
  private readonly clips = new Clips();
  private readonly vertices = new VertexStore();
  private readonly pieces: Piece[] = [];
  private pieceCount = 0;
  private instructions = new InstructionSet();
  private lookRgb = WHITE;
  private lookAlpha = 1;
  private color = 0;
  private overlay = 0;
  private glyphScale = 0;
  private lastTexture: Texture | null = null;
  private lastUploaded: PixiTexture = PixiTexture.WHITE;

  constructor(private readonly renderer: Renderer) {}

  beginFrame(instructions: InstructionSet): void {
    this.instructions = instructions;
    this.pieceCount = 0;
    this.lastTexture = null;
    this.vertices.clear();
    this.spaces.reset();
    this.clips.reset(screen.frameSize.width, screen.frameSize.height);
    if (this.glyphScale !== screen.scale) this.glyphs.clear();
    this.glyphScale = screen.scale;
    this.glyphs.beginFrame();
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

  setLook({ color, overlay, grayed, additive }: Look): void {
    this.lookRgb = color.rgb;
    this.lookAlpha = color.a * this.spaces.current.alpha;
    this.overlay = toBgr(overlay.rgb) | (((grayed ? GRAYED : 0) | (additive ? ADDITIVE : 0)) << 24);
    this.setTint(WHITE, 1);
  }

  setTint(rgb: number, alpha: number): void {
    const own = this.lookRgb;
    const bgr =
      rgb === WHITE ? toBgr(own) : (channel(rgb, own, 0) << 16) | (channel(rgb, own, 8) << 8) | channel(rgb, own, 16);
    this.color = bgr | (Math.max(0, Math.min(this.lookAlpha * alpha + 0.5, 255)) << 24);
  }

  picture(frame: SpriteFrame, placement: Matrix, part?: Rect): void {
    const { content, rect, texture } = frame;
    const left = part ? Math.max(content.x, part.x) : content.x;
    const top = part ? Math.max(content.y, part.y) : content.y;
    const width = (part ? Math.min(content.xMax, part.xMax) : content.xMax) - left;
    const height = (part ? Math.min(content.yMax, part.yMax) : content.yMax) - top;
    if (width <= 0 || height <= 0) return;
    const perUnitX = rect.width / content.width / texture.width;
    const perUnitY = rect.height / content.height / texture.height;
    box.x = left;
    box.y = top;
    box.width = width;
    box.height = height;
    spot.x = rect.x / texture.width + (left - content.x) * perUnitX;
    spot.y = rect.y / texture.height + (top - content.y) * perUnitY;
    spot.width = width * perUnitX;
    spot.height = height * perUnitY;
    this.quad(this.upload(texture), combined.multiply(this.spaces.current.matrix, placement));
  }

  triangles(frame: SpriteFrame, positions: ArrayLike<number>, spots: ArrayLike<number>, indices: number[]): void {
    const { content, rect, texture } = frame;
    const start = this.polygon(this.upload(texture), positions, indices);
    const { data } = this.vertices;
    for (let index = 0; index < spots.length; index += 2) {
      const across = (spots[index] - content.x) / content.width;
      const down = (spots[index + 1] - content.y) / content.height;
      data[start + index * 2 + 2] = (rect.x + across * rect.width) / texture.width;
      data[start + index * 2 + 3] = (rect.y + down * rect.height) / texture.height;
    }
  }

  rectangle(x: number, y: number, width: number, height: number): void {
    box.set(x, y, width, height);
    spot.set(0, 0, 1, 1);
    this.quad(PixiTexture.WHITE, this.spaces.current.matrix);
  }

  glyph(face: Face, codePoint: number, x: number, y: number, outline: number): void {
    const { a, b, c, d, tx, ty } = this.spaces.current.matrix;
    const penX = a * x + c * y + tx;
    const penY = b * x + d * y + ty;
    const scale = Math.sqrt(c * c + d * d);
    const reach = 2 * face.size * scale;
    if (codePoint <= 32 || this.clips.current.hides(penX - reach, penY - reach, penX + reach, penY + reach)) return;

    let step = 0;
    while (step < GLYPH_ZOOMS.length - 1 && scale > screen.scale * GLYPH_ZOOMS[step] * 1.3) step += 1;
    const zoom = screen.scale * GLYPH_ZOOMS[step];
    const glyph = this.glyphs.find(face, codePoint, outline, zoom, step);
    const snaps = zoom <= COARSE_SCALE && b === 0 && Math.abs(scale - zoom) < 1e-3;
    combined.set(
      a / zoom,
      b / zoom,
      -c / zoom,
      -d / zoom,
      snaps ? Math.round(penX) : penX,
      snaps ? Math.round(penY) : penY,
    );
    box.set(glyph.left, glyph.top, glyph.width, glyph.height);
    spot.set(glyph.pageX / PAGE_SIZE, glyph.pageY / PAGE_SIZE, glyph.width / PAGE_SIZE, glyph.height / PAGE_SIZE);
    this.quad(glyph.texture, combined);
  }

  shape(shape: Shape): void {
    const { positions, indices } = trianglesOf(shape);
    this.setTint(shape.color.rgb, shape.color.a / 255);
    if (indices.length > 0) this.polygon(PixiTexture.WHITE, positions, indices);
  }

  mesh(data: MeshData): void {
    const mesh = uploadedMesh(data);
    const { a, b, c, d, tx, ty } = this.spaces.current.matrix;
    mesh.groupTransform.set(a, b, c, d, tx, ty);
    mesh.groupColorAlpha = this.color;
    this.renderer.renderPipes.mesh.addRenderable(mesh, this.instructions);
  }

  private upload(texture: Texture): PixiTexture {
    if (texture !== this.lastTexture || texture.patches.length > 0) this.lastUploaded = uploadedTexture(texture);
    this.lastTexture = texture;
    return this.lastUploaded;
  }

  /** Shows `spot` of the texture in `box`. */
  private quad(texture: PixiTexture, matrix: Matrix): void {
    const x = matrix.a * box.x + matrix.c * box.y + matrix.tx;
    const y = matrix.b * box.x + matrix.d * box.y + matrix.ty;
    const acrossX = matrix.a * box.width;
    const acrossY = matrix.b * box.width;
    const downX = matrix.c * box.height;
    const downY = matrix.d * box.height;
    const middleX = x + (acrossX + downX) / 2;
    const middleY = y + (acrossY + downY) / 2;
    const reachX = (Math.abs(acrossX) + Math.abs(downX)) / 2;
    const reachY = (Math.abs(acrossY) + Math.abs(downY)) / 2;
    if (this.clips.current.hides(middleX - reachX, middleY - reachY, middleX + reachX, middleY + reachY)) return;

    const start = this.addPiece(texture, 4, null);
    const { data } = this.vertices;
    data[start] = x;
    data[start + 1] = y;
    data[start + 4] = x + acrossX;
    data[start + 5] = y + acrossY;
    data[start + 8] = x + acrossX + downX;
    data[start + 9] = y + acrossY + downY;
    data[start + 12] = x + downX;
    data[start + 13] = y + downY;
    data[start + 2] = data[start + 14] = spot.x;
    data[start + 3] = data[start + 7] = spot.y;
    data[start + 6] = data[start + 10] = spot.x + spot.width;
    data[start + 11] = data[start + 15] = spot.y + spot.height;
  }

  /** Answers where its vertices begin. Their places on the texture are left as they are. */
  private polygon(texture: PixiTexture, positions: ArrayLike<number>, indices: number[]): number {
    const start = this.addPiece(texture, positions.length / 2, indices);
    const { data } = this.vertices;
    const { a, b, c, d, tx, ty } = this.spaces.current.matrix;
    for (let index = 0; index < positions.length; index += 2) {
      data[start + index * 2] = a * positions[index] + c * positions[index + 1] + tx;
      data[start + index * 2 + 1] = b * positions[index] + d * positions[index + 1] + ty;
    }
    return start;
  }

  /** The batcher reads the vertices only when its batch ends, so they can be written afterwards. */
  private addPiece(texture: PixiTexture, vertexCount: number, indices: number[] | null): number {
    if (this.pieceCount === this.pieces.length) this.pieces.push(new Piece(this.vertices));
    const piece = this.pieces[this.pieceCount++];
    const clip = this.clips.current;
    piece.texture = texture;
    piece.packAsQuad = indices === null;
    piece.attributeSize = vertexCount;
    piece.indexSize = indices ? indices.length : 6;
    if (indices) piece.indices = indices;
    piece.firstVertex = this.vertices.reserve(vertexCount);
    piece.color = this.color;
    piece.overlay = this.overlay;
    piece.clipLow = clip.low;
    piece.clipHigh = clip.high;
    piece.clipShape = clip.shape;
    this.renderer.renderPipes.batch.addToBatch(piece, this.instructions);
    return piece.firstVertex;
  }
}
