import { ExtensionType, type GlRenderingContext, type GlTexture, TextureSource } from 'pixi.js';

const UPLOAD_METHOD = 'piecemeal';

/** Copies pixels into the texture, with their upper left corner at x, y. */
export type Put = (pixels: ImageData | HTMLCanvasElement | ImageBitmap, x: number, y: number) => void;

/** A texture that sends the graphics card only the parts that have changed, not megabytes of old ones. */
export abstract class PiecemealSource extends TextureSource {
  /** The extension that does the sending. It must be added before the renderer is made. */
  static readonly uploader = {
    extension: { type: ExtensionType.TextureUploaderWebGL, name: UPLOAD_METHOD },
    id: UPLOAD_METHOD,
    upload(source: TextureSource, texture: GlTexture, gl: GlRenderingContext): void {
      if (!(source instanceof PiecemealSource)) return;
      const { pixelWidth: width, pixelHeight: height } = source;
      const isEmpty = texture.width !== width;
      if (isEmpty)
        gl.texImage2D(gl.TEXTURE_2D, 0, texture.internalFormat, width, height, 0, gl.RGBA, texture.type, null);
      texture.width = width;
      texture.height = height;
      source.send((pixels, x, y) => gl.texSubImage2D(gl.TEXTURE_2D, 0, x, y, gl.RGBA, texture.type, pixels), isEmpty);
    },
  };

  override uploadMethodId = UPLOAD_METHOD;

  /** Runs after each `update`, and with `isEmpty` before the first drawing and after a lost context. */
  protected abstract send(put: Put, isEmpty: boolean): void;
}
