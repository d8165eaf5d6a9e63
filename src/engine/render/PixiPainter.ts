import { InstructionSet, Texture as PixiTexture, type Renderer } from 'pixi.js';
import type { Face, Look, MeshData, Painter, Shape } from '../draw/Painter';
import { Matrix } from '../math/Matrix';
import { Rect } from '../math/Rect';
import { clamp } from '../math/scalar';
import type { Node } from '../Node';
import type { SpriteFrame } from '../resources/SpriteFrame';
import type { Texture } from '../resources/Texture';
import { screen } from '../screen';
import { Clips } from './Clips';
import { GlyphAtlas } from './GlyphAtlas';
import { ADDITIVE, GRAYED } from './LookBatcher';
import { Spaces } from './Spaces';
import { trianglesOf, uploadedMesh, uploadedTexture } from './uploads';
import { SPOT_UNITS, VertexStream } from './VertexStream';

const WHITE = 0xffffff;
/** Text on an enlarged node is drawn from larger glyphs. Few steps, or a tween would fill the atlas. */
const GLYPH_ZOOMS = [1, 1.6, 2.5, 4];
/** On screens with no more pixels to a unit than this, glyphs between pixels would look blurred. */
const COARSE_SCALE = 1.25;

const UNMOVED = new Matrix();
const glyphPlacement = new Matrix();
const box = new Rect();
const boxSpot = new Rect();

const toSpot = (part: number) => (part * SPOT_UNITS + 0.5) | 0;
const channel = (rgb: number, other: number, shift: number) =>
  (((rgb >> shift) & 255) * ((other >> shift) & 255)) / 255;
const toBgr = (rgb: number) => ((rgb & 255) << 16) | (rgb & 0xff00) | (rgb >> 16);

/** Turns what components paint into pieces for PixiJS's batches, leaving out what cannot be seen. */
export class PixiPainter implements Painter {
  readonly glyphs = new GlyphAtlas();
  private readonly spaces = new Spaces();
  private readonly clips = new Clips();
  private readonly vertices = new VertexStream(piece =>
    this.renderer.renderPipes.batch.addToBatch(piece, this.instructions),
  );
  private instructions = new InstructionSet();
  private lookRgb = WHITE;
  private lookAlpha = 1;
  private glyphScale = 0;
  private lastTexture: Texture | null = null;
  private lastUploaded: PixiTexture = PixiTexture.WHITE;

  constructor(private readonly renderer: Renderer) {}

  beginFrame(instructions: InstructionSet): void {
    this.instructions = instructions;
    this.lastTexture = null;
    this.vertices.clear();
    this.spaces.reset();
    this.clips.reset(screen.frameSize.width, screen.frameSize.height);
    if (this.glyphScale !== screen.scale) this.glyphs.clear();
    this.glyphScale = screen.scale;
    this.glyphs.beginFrame();
  }

  endFrame(): void {
    this.vertices.flush();
    this.glyphs.upload();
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
    this.vertices.overlay = toBgr(overlay.rgb) | (((grayed ? GRAYED : 0) | (additive ? ADDITIVE : 0)) << 24);
    this.setTint(WHITE, 1);
  }

  setTint(rgb: number, alpha: number): void {
    const own = this.lookRgb;
    const bgr =
      rgb === WHITE ? toBgr(own) : (channel(rgb, own, 0) << 16) | (channel(rgb, own, 8) << 8) | channel(rgb, own, 16);
    this.vertices.color = bgr | (Math.max(0, Math.min(this.lookAlpha * alpha + 0.5, 255)) << 24);
  }

  picture(frame: SpriteFrame, placement: Matrix, part?: Rect): void {
    const { content, spot } = frame;
    const texture = this.upload(frame.texture);
    if (!part) {
      this.quad(texture, placement, content, spot);
      return;
    }
    const left = Math.max(content.x, part.x);
    const top = Math.max(content.y, part.y);
    box.set(left, top, Math.min(content.xMax, part.xMax) - left, Math.min(content.yMax, part.yMax) - top);
    if (box.width <= 0 || box.height <= 0) return;
    const width = (box.width * spot.width) / content.width;
    const height = (box.height * spot.height) / content.height;
    this.quad(texture, placement, box, boxSpot.set(frame.spotX(left), frame.spotY(top), width, height));
  }

  triangles(frame: SpriteFrame, positions: ArrayLike<number>, spots: ArrayLike<number>, indices: number[]): void {
    this.vertices.beginTriangles(this.upload(frame.texture), positions.length / 2, indices);
    for (let index = 0; index < positions.length; index += 2) {
      this.corner(positions[index], positions[index + 1], frame.spotX(spots[index]), frame.spotY(spots[index + 1]));
    }
  }

  rectangle(x: number, y: number, width: number, height: number): void {
    this.quad(PixiTexture.WHITE, UNMOVED, box.set(x, y, width, height), boxSpot.set(0, 0, 1, 1));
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
    const snaps = zoom <= COARSE_SCALE && b === 0 && a > 0 && Math.abs(scale - zoom) < 1e-3;
    const nudgeX = snaps ? (Math.round(penX) - penX) / a : 0;
    const nudgeY = snaps ? (Math.round(penY) - penY) / d : 0;
    glyphPlacement.set(1 / zoom, 0, 0, -1 / zoom, x + nudgeX, y + nudgeY);
    this.quad(glyph.texture, glyphPlacement, glyph.box, glyph.spot);
  }

  shape(shape: Shape): void {
    const { positions, indices } = trianglesOf(shape);
    this.setTint(shape.color.rgb, shape.color.a / 255);
    if (indices.length === 0) return;
    this.vertices.beginTriangles(PixiTexture.WHITE, positions.length / 2, indices);
    for (let index = 0; index < positions.length; index += 2) this.corner(positions[index], positions[index + 1], 0, 0);
  }

  mesh(data: MeshData): void {
    const mesh = uploadedMesh(data);
    const { a, b, c, d, tx, ty } = this.spaces.current.matrix;
    mesh.groupTransform.set(a, b, c, d, tx, ty);
    mesh.groupColorAlpha = this.vertices.color;
    this.vertices.flush();
    this.renderer.renderPipes.mesh.addRenderable(mesh, this.instructions);
  }

  private upload(texture: Texture): PixiTexture {
    if (texture !== this.lastTexture || texture.patches.length > 0) this.lastUploaded = uploadedTexture(texture);
    this.lastTexture = texture;
    return this.lastUploaded;
  }

  /** Shows a spot of the texture, in parts of 1, in an area that `placement` leads into the node's space. */
  private quad(texture: PixiTexture, placement: Matrix, area: Readonly<Rect>, spot: Readonly<Rect>): void {
    const { a, b, c, d, tx, ty } = this.spaces.current.matrix;
    const startX = placement.a * area.x + placement.c * area.y + placement.tx;
    const startY = placement.b * area.x + placement.d * area.y + placement.ty;
    const x = a * startX + c * startY + tx;
    const y = b * startX + d * startY + ty;
    const acrossX = (a * placement.a + c * placement.b) * area.width;
    const acrossY = (b * placement.a + d * placement.b) * area.width;
    const downX = (a * placement.c + c * placement.d) * area.height;
    const downY = (b * placement.c + d * placement.d) * area.height;
    const middleX = x + (acrossX + downX) / 2;
    const middleY = y + (acrossY + downY) / 2;
    const reachX = (Math.abs(acrossX) + Math.abs(downX)) / 2;
    const reachY = (Math.abs(acrossY) + Math.abs(downY)) / 2;
    const clip = this.clips.current;
    if (clip.hides(middleX - reachX, middleY - reachY, middleX + reachX, middleY + reachY)) return;

    const { vertices } = this;
    const left = toSpot(spot.x);
    const top = toSpot(spot.y);
    const right = toSpot(spot.x + spot.width);
    const bottom = toSpot(spot.y + spot.height);
    vertices.beginQuad(texture);
    vertices.vertex(x, y, left, top, clip);
    vertices.vertex(x + acrossX, y + acrossY, right, top, clip);
    vertices.vertex(x + acrossX + downX, y + acrossY + downY, right, bottom, clip);
    vertices.vertex(x + downX, y + downY, left, bottom, clip);
  }

  private corner(x: number, y: number, u: number, v: number): void {
    const { a, b, c, d, tx, ty } = this.spaces.current.matrix;
    const spotX = toSpot(clamp(u, 0, 1));
    const spotY = toSpot(clamp(v, 0, 1));
    this.vertices.vertex(a * x + c * y + tx, b * x + d * y + ty, spotX, spotY, this.clips.current);
  }
}
