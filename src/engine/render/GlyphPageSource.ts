import { CanvasSource, ExtensionType, type GlRenderingContext, type GlTexture, type TextureSource } from 'pixi.js';

const UPLOAD_METHOD = 'glyph-page';

/** A page of glyphs. A new character sends only its own rows to the graphics card, not megabytes of old ones. */
export class GlyphPageSource extends CanvasSource {
  /** The extension that does the sending. It must be added before the renderer is made. */
  static readonly uploader = {
    extension: { type: ExtensionType.TextureUploaderWebGL, name: UPLOAD_METHOD },
    id: UPLOAD_METHOD,
    upload(source: TextureSource, texture: GlTexture, gl: GlRenderingContext): void {
      if (source instanceof GlyphPageSource) source.send(texture, gl);
    },
  };

  override uploadMethodId = UPLOAD_METHOD;
  /** Every row from this one down is empty. */
  private inkedHeight = 0;
  private readonly changedRows = new Map<number, number>();

  constructor(private readonly context: CanvasRenderingContext2D) {
    super({ resource: context.canvas });
  }

  markChanged(top: number, height: number): void {
    this.changedRows.set(top, height);
    this.inkedHeight = Math.max(this.inkedHeight, top + height);
  }

  /** Before the frame is drawn. */
  flush(): void {
    if (this.changedRows.size > 0) this.update();
  }

  private send(texture: GlTexture, gl: GlRenderingContext): void {
    const { pixelWidth, pixelHeight, changedRows } = this;
    // The texture is new, at the start and after a lost context.
    if (texture.width !== pixelWidth) {
      gl.texImage2D(gl.TEXTURE_2D, 0, texture.internalFormat, pixelWidth, pixelHeight, 0, gl.RGBA, texture.type, null);
      texture.width = pixelWidth;
      texture.height = pixelHeight;
      changedRows.clear();
      if (this.inkedHeight > 0) changedRows.set(0, this.inkedHeight);
    }
    for (const [top, height] of changedRows) {
      // One row more, since filtering reads it and it may still hold what was there before the page was cleared.
      const rows = this.context.getImageData(0, top, pixelWidth, Math.min(height + 1, pixelHeight - top));
      gl.texSubImage2D(gl.TEXTURE_2D, 0, 0, top, gl.RGBA, texture.type, rows);
    }
    changedRows.clear();
  }
}
