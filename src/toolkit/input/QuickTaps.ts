import { director, FRAME_SECONDS } from '@/engine/director';
import { type Point, Vec2 } from '@/engine/math/Vec2';
import type { UiObject } from '../objects/UiObject';
import { appearanceOf } from './Appearance';
import { tapTargetOf } from './nearMisses';

/** A tap that follows another sooner than this is not an answer to what the first has changed. */
const PAUSE_FRAMES = Math.round(0.45 / FRAME_SECONDS);
const SAME_PLACE = 60;

/** Quick taps at one place, which are all meant for what the first of them met. */
export class QuickTap {
  readonly place: Point;
  readonly appearance;
  lastFrame = director.totalFrames;
  private readonly target: UiObject | undefined;

  constructor({ x, y }: Point, target: UiObject | undefined) {
    this.place = { x, y };
    this.target = tapTargetOf(target);
    this.appearance = appearanceOf(target);
  }

  isFor(target: UiObject | undefined): boolean {
    return this.target === tapTargetOf(target) && this.appearance === appearanceOf(target);
  }
}

/** Remembers them for as long as another may follow. */
export class QuickTaps {
  private recent: QuickTap[] = [];

  find(place: Point): QuickTap | undefined {
    const soon = director.totalFrames - PAUSE_FRAMES;
    this.recent = this.recent.filter(({ lastFrame }) => lastFrame > soon);
    return this.recent.findLast(tap => Vec2.distance(tap.place, place) < SAME_PLACE);
  }

  /** The taps that this touch continues, or the first of others when it is for a neighbour. */
  join(place: Point, target: UiObject | undefined, isIdle: boolean): QuickTap {
    const known = this.find(place);
    if (known && (isIdle || known.isFor(target))) return known;
    const first = new QuickTap(place, target);
    this.recent.push(first);
    return first;
  }
}
