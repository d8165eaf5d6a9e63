import { director, FRAME_SECONDS } from '@/engine/director';
import { type Point, Vec2 } from '@/engine/math/Vec2';
import type { Appearance } from './Appearance';

/** A tap that follows another sooner than this is not an answer to what the first has changed. */
const PAUSE_FRAMES = Math.round(0.45 / FRAME_SECONDS);
const SAME_PLACE = 60;

export interface QuickTap {
  readonly place: Point;
  /** What the first tap of the run met. */
  readonly target: Appearance | undefined;
  lastFrame: number;
}

/** Quick taps at one place are all meant for what the first of them met, whatever has come or gone there since. */
export class QuickTaps {
  private recent: QuickTap[] = [];

  /** The run that a touch at this place would continue. */
  find(place: Point): QuickTap | undefined {
    const soon = director.totalFrames - PAUSE_FRAMES;
    this.recent = this.recent.filter(({ lastFrame }) => lastFrame > soon);
    return this.recent.findLast(tap => Vec2.distance(tap.place, place) < SAME_PLACE);
  }

  add({ x, y }: Point, target: Appearance | undefined): QuickTap {
    const tap = { place: { x, y }, target, lastFrame: director.totalFrames };
    this.recent.push(tap);
    return tap;
  }
}
