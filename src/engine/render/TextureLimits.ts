import { GlLimitsSystem, type WebGLRenderer } from 'pixi.js';

/**
 * Takes the place of PixiJS's own system, which also tries out how many textures a shader can tell apart. When the
 * context is lost meanwhile, that never ends and the page hangs. Our batches count their textures themselves.
 */
export class TextureLimits extends GlLimitsSystem {
  constructor(private readonly renderer: WebGLRenderer) {
    super(renderer);
  }

  override contextChange(): void {
    const { gl } = this.renderer;
    this.maxTextures = gl.getParameter(gl.MAX_TEXTURE_IMAGE_UNITS);
    this.maxBatchableTextures = this.maxTextures;
  }
}
