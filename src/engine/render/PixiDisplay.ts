// In place of code that it would write and run itself, which a page's security policy may forbid.
import 'pixi.js/unsafe-eval';
import { extensions, GlLimitsSystem, RenderContainer, Ticker, WebGLRenderer } from 'pixi.js';
import type { Painter } from '../draw/Painter';
import { screen } from '../screen';
import type { Display } from '../world';
import { BatchDrawer } from './BatchDrawer';
import { PiecemealSource } from './PiecemealSource';
import { PixiPainter } from './PixiPainter';
import { TextureLimits } from './TextureLimits';

/** Draws frames on a canvas. After a lost context PixiJS uploads everything again from the pixels we keep. */
export class PixiDisplay implements Display {
  private readonly painter = new PixiPainter();
  private readonly drawer = new BatchDrawer();
  /** PixiJS's whole tree: one container that draws what was painted from our own. */
  private readonly stage = new RenderContainer(() => this.drawer.draw(this.renderer, this.painter.batches));

  private constructor(private readonly renderer: WebGLRenderer) {}

  /** Rejects where there is no WebGL. */
  static async open(canvas: HTMLCanvasElement): Promise<PixiDisplay> {
    extensions.remove(GlLimitsSystem);
    extensions.add(PiecemealSource.uploader, TextureLimits);
    // PixiJS tidies up in frames that it asks for by itself. It gets ours.
    Ticker.system.autoStart = false;
    const renderer = new WebGLRenderer();
    // Multisampling would double the cost of a frame. The painter smooths the edges that need it.
    await renderer.init({ canvas, antialias: false, skipExtensionImports: true, powerPreference: 'high-performance' });
    return new PixiDisplay(renderer);
  }

  get drawCalls(): number {
    const { all, count } = this.painter.batches;
    return all.slice(0, count).reduce((calls, { parts }) => calls + parts.length, 0);
  }

  get tileBytes(): number {
    return this.painter.tileBytes;
  }

  draw(background: number, paint: (painter: Painter) => void): void {
    const { renderer, painter } = this;
    const { width, height } = screen.frameSize;
    if (renderer.context.isLost) return;
    if (renderer.width !== width || renderer.height !== height) renderer.resize(width, height);
    if (renderer.background.color.toNumber() !== background) renderer.background.color = background;
    painter.beginFrame();
    paint(painter);
    painter.endFrame();
    renderer.render(this.stage);
    Ticker.system.update();
  }

  setGlyphPageSize(width: number, height: number): void {
    this.painter.glyphs.setPageSize({ width, height });
  }

  /** Characters that were drawn before their font arrived are drawn again. */
  forgetGlyphs(): void {
    this.painter.glyphs.clear();
  }
}
