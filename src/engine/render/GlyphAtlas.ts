import type { Face } from '../draw/Painter';
import { Rect } from '../math/Rect';
import type { Size } from '../math/Vec2';
import { makeCanvas } from './canvases';
import { GlyphPageSource } from './GlyphPageSource';

export interface Glyph {
  texture: GlyphPageSource;
  /** In pixels from the start of its baseline, y down. */
  box: Rect;
  /** On the texture, in parts of 1. */
  spot: Rect;
}

interface Page {
  context: CanvasRenderingContext2D;
  texture: GlyphPageSource;
  shelves: { y: number; height: number; filled: number }[];
  filled: number;
}

/** With more than this, the atlas starts again with what is on the screen. */
const PAGE_LIMIT = 6;
const SHELF_STEP = 8;
const FALLBACK_FAMILIES = '"Vesqora Text", system-ui, sans-serif';

/** White characters and their outlines, drawn when they are first needed at the size at which they are shown. */
export class GlyphAtlas {
  private readonly pages: Page[] = [];
  private readonly faces = new Map<string, Map<number, Glyph>>();
  private pagesInUse = 0;
  private pageSize: Size = { width: 1024, height: 1024 };

  /** `zoom` is pixels to a unit; `zoomStep`, from 0 to 3, tells the zooms in use apart. */
  find(face: Face, codePoint: number, outline: number, zoom: number, zoomStep: number): Glyph {
    let glyphs = this.faces.get(face.key);
    if (!glyphs) {
      glyphs = new Map();
      this.faces.set(face.key, glyphs);
    }
    const key = codePoint | (zoomStep << 21) | (Math.round(outline * 2) << 23);
    let glyph = glyphs.get(key);
    if (!glyph) {
      glyph = this.draw(face, String.fromCodePoint(codePoint), outline * zoom, zoom);
      glyphs.set(key, glyph);
    }
    return glyph;
  }

  /** Between frames only. */
  clear(): void {
    this.faces.clear();
    this.pagesInUse = 0;
  }

  /** Between frames only. A character that is larger than a page is cut off. */
  setPageSize(size: Size): void {
    this.pageSize = size;
    for (const page of this.pages.splice(0)) page.texture.unload();
    this.clear();
  }

  beginFrame(): void {
    if (this.pagesInUse > PAGE_LIMIT) this.clear();
  }

  upload(): void {
    for (const page of this.pages) page.texture.flush();
  }

  private draw({ family, size, bold, italic }: Face, character: string, outline: number, zoom: number): Glyph {
    const font = `${italic ? 'italic ' : ''}${bold ? 'bold ' : ''}${size * zoom}px "${family}", ${FALLBACK_FAMILIES}`;
    const ruler = (this.pages[0] ?? this.addPage()).context;
    ruler.font = font;
    const ink = ruler.measureText(character);
    const { width: pageWidth, height: pageHeight } = this.pageSize;
    // One clear pixel is enough for the filter, and a crowded fight fills hundreds of these margins.
    const margin = outline + 1;
    const left = -Math.ceil(ink.actualBoundingBoxLeft + margin);
    const top = -Math.ceil(ink.actualBoundingBoxAscent + margin);
    const width = Math.min(Math.ceil(ink.actualBoundingBoxRight + margin) - left, pageWidth);
    const height = Math.min(Math.ceil(ink.actualBoundingBoxDescent + margin) - top, pageHeight);

    const shelfHeight = Math.min(Math.ceil(height / SHELF_STEP) * SHELF_STEP, pageHeight);
    const { page, pageX, pageY } = this.findRoom(width, shelfHeight);
    const { context, texture } = page;
    context.font = font;
    context.lineWidth = outline * 2;
    if (outline > 0) context.strokeText(character, pageX - left, pageY - top);
    context.fillText(character, pageX - left, pageY - top);
    texture.markChanged(pageY, shelfHeight);
    const spot = new Rect(pageX / pageWidth, pageY / pageHeight, width / pageWidth, height / pageHeight);
    return { texture, box: new Rect(left, top, width, height), spot };
  }

  private findRoom(width: number, height: number): { page: Page; pageX: number; pageY: number } {
    for (let index = 0; ; index++) {
      const page = index < this.pagesInUse ? this.pages[index] : this.openPage();
      let shelf = page.shelves.find(each => each.height === height && each.filled + width <= this.pageSize.width);
      if (!shelf && page.filled + height <= this.pageSize.height) {
        shelf = { y: page.filled, height, filled: 0 };
        page.shelves.push(shelf);
        page.filled += height;
      }
      if (!shelf) continue;
      shelf.filled += width;
      return { page, pageX: shelf.filled - width, pageY: shelf.y };
    }
  }

  private openPage(): Page {
    const page = this.pages[this.pagesInUse++] ?? this.addPage();
    page.context.clearRect(0, 0, this.pageSize.width, this.pageSize.height);
    Object.assign(page.context, { fillStyle: '#fff', strokeStyle: '#fff', lineJoin: 'round' });
    page.shelves = [];
    page.filled = 0;
    return page;
  }

  private addPage(): Page {
    const context = makeCanvas(this.pageSize.width, this.pageSize.height);
    context.canvas.addEventListener('contextrestored', () => this.clear());
    const texture = new GlyphPageSource(context);
    const page = { context, texture, shelves: [], filled: 0 };
    this.pages.push(page);
    return page;
  }
}
