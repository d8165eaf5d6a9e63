import { Emitter } from './Emitter';
import { Rect } from './math/Rect';
import type { Size } from './math/Vec2';
import type { Node } from './Node';

export enum ResolutionPolicy {
  /** The design width fills the screen; the height follows. */
  FIXED_WIDTH,
  FIXED_HEIGHT,
  /** The whole design area is seen, in the middle of the screen. */
  SHOW_ALL,
}

interface ScreenEvents {
  'canvas-resize': [];
  'design-resolution-changed': [];
  'orientation-change': [];
}

const FIRST_DESIGN_SIZE: Size = { width: 720, height: 1280 };

/** The pixels to a design unit with which pictures are made: phones show the design's 720 units on about 1080. */
export const ART_DENSITY = 1.5;

/** More pixels than this to a point of such a window cost time and battery, and the art has nothing to put in them. */
export const mostUsefulRatio = (width: number, height: number) =>
  ART_DENSITY * Math.max(FIRST_DESIGN_SIZE.width / width, FIRST_DESIGN_SIZE.height / height);

/** How design units become pixels. Screen points are pixels from the bottom left. */
class Screen extends Emitter<ScreenEvents> {
  /** In pixels. */
  frameSize = FIRST_DESIGN_SIZE;
  designSize = FIRST_DESIGN_SIZE;
  /** The whole screen in design units. */
  visibleSize = FIRST_DESIGN_SIZE;
  /** Where the design area lies, in pixels. */
  readonly viewport = new Rect(0, 0, FIRST_DESIGN_SIZE.width, FIRST_DESIGN_SIZE.height);
  /** Pixels to a design unit. */
  scale = 1;
  /** The pixels at each edge that a notch or the system's bars may cover. */
  safeInsets = { top: 0, right: 0, bottom: 0, left: 0 };
  /** Covers all that lies outside the viewport. While it is shown, nothing is drawn under it. */
  border: Node | null = null;
  private policy = ResolutionPolicy.SHOW_ALL;

  setDesignResolution(width: number, height: number, policy: ResolutionPolicy): void {
    this.designSize = { width, height };
    this.policy = policy;
    this.fit();
    this.emit('design-resolution-changed');
  }

  /** For the world, when the window changes. */
  resize(width: number, height: number): void {
    const before = this.frameSize;
    if (width === before.width && height === before.height) return;
    this.frameSize = { width, height };
    this.fit();
    this.emit('canvas-resize');
    if (width > height !== before.width > before.height) this.emit('orientation-change');
  }

  reset(): void {
    this.removeAllListeners();
    this.border = null;
    this.setDesignResolution(FIRST_DESIGN_SIZE.width, FIRST_DESIGN_SIZE.height, ResolutionPolicy.SHOW_ALL);
  }

  private fit(): void {
    const { frameSize, designSize, policy } = this;
    const byWidth = frameSize.width / designSize.width;
    const byHeight = frameSize.height / designSize.height;
    const showsAll = policy === ResolutionPolicy.SHOW_ALL;
    const fixed = policy === ResolutionPolicy.FIXED_WIDTH ? byWidth : byHeight;
    this.scale = showsAll ? Math.min(byWidth, byHeight) : fixed;
    this.visibleSize = { width: frameSize.width / this.scale, height: frameSize.height / this.scale };
    const width = showsAll ? designSize.width * this.scale : frameSize.width;
    const height = showsAll ? designSize.height * this.scale : frameSize.height;
    this.viewport.set((frameSize.width - width) / 2, (frameSize.height - height) / 2, width, height);
  }
}

export const screen = new Screen();
