import { Container, extensions, type InstructionSet, WebGLRenderer } from 'pixi.js';
import type { Painter } from '../draw/Painter';
import { screen } from '../screen';
import type { Display } from '../world';
import { GlyphPageSource } from './GlyphPageSource';
import { LookBatcher } from './LookBatcher';
import { PixiPainter } from './PixiPainter';

/** PixiJS's whole tree: one container that hands over to our own when it is asked what to draw. */
class Stage extends Container {
  collect: (instructions: InstructionSet) => void = () => {};

  override collectRenderablesSimple(instructions: InstructionSet): void {
    this.collect(instructions);
  }
}

/** Draws frames on a canvas. After a lost context PixiJS uploads everything again from the pixels we keep. */
export class PixiDisplay implements Display {
  private readonly stage = new Stage({ isRenderGroup: true });
  private readonly painter: PixiPainter;
  private paint: (painter: Painter) => void = () => {};

  private constructor(private readonly renderer: WebGLRenderer) {
    this.painter = new PixiPainter(renderer);
    this.stage.collect = instructions => {
      this.painter.beginFrame(instructions);
      this.paint(this.painter);
      this.painter.endFrame();
    };
  }

  /** Rejects where there is no WebGL. */
  static async open(canvas: HTMLCanvasElement, antialias: boolean): Promise<PixiDisplay> {
    extensions.add(LookBatcher, GlyphPageSource.uploader);
    const renderer = new WebGLRenderer();
    await renderer.init({ canvas, antialias, skipExtensionImports: true, powerPreference: 'high-performance' });
    return new PixiDisplay(renderer);
  }

  get drawCalls(): number {
    return this.stage.renderGroup?.instructionSet.instructionSize ?? 0;
  }

  draw(background: number, paint: (painter: Painter) => void): void {
    const { renderer, stage } = this;
    const { width, height } = screen.frameSize;
    if (renderer.context.isLost || !stage.renderGroup) return;
    if (renderer.width !== width || renderer.height !== height) renderer.resize(width, height);
    if (renderer.background.color.toNumber() !== background) renderer.background.color = background;
    this.paint = paint;
    stage.renderGroup.structureDidChange = true;
    renderer.render(stage);
  }

  /** Characters that were drawn before their font arrived are drawn again. */
  forgetGlyphs(): void {
    this.painter.glyphs.clear();
  }
}
