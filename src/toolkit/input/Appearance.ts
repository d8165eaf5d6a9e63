import { director, FRAME_SECONDS } from '@/engine/director';
import type { UiObject } from '../objects/UiObject';

/** Nobody reads a screen and taps it sooner than this. Frames count what was painted, also on a slow device. */
const SEEING_FRAMES = Math.round(0.35 / FRAME_SECONDS);

/** One coming into view of a panel, a page or their next contents. A touch acts only on what the player has seen. */
export class Appearance {
  private readonly firstFrame = director.totalFrames;

  /** Whoever still moves in passes false, and completes it on arrival. */
  constructor(public isComplete = true) {}

  get isSeen(): boolean {
    return this.isComplete && director.totalFrames - this.firstFrame >= SEEING_FRAMES;
  }
}

/** Of the innermost panel or page that holds the object. */
export function appearanceOf(object: UiObject | undefined): Appearance | undefined {
  let owner = object;
  while (owner && !owner.appearance) owner = owner.parent;
  return owner?.appearance;
}

export function isSeen(object: UiObject | undefined): boolean {
  for (let owner = object; owner; owner = owner.parent) {
    if (owner.appearance?.isSeen === false) return false;
  }
  return true;
}

export function isPlayed(object: UiObject | undefined): boolean {
  return object !== undefined && (object.takesTouchesAtOnce || isPlayed(object.parent));
}
