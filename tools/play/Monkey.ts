/*
 * Picks random gestures, aimed mostly at what the top panel shows at that moment. All chance comes
 * from the function passed in, so a seeded one repeats the same choices as long as the screens are
 * the same too.
 */
import type { Point } from '@/engine/math/Vec2';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiRoot } from '@/toolkit/components/UiRoot';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { FguiTools } from '@/ui/touch/FguiTools';
import { type Gesture, tapAt } from './moves';
import { topPanel } from './sight';

/** Touches anything, at any moment, also while panels load, open and close. */
export class Monkey {
  private last: Point = { x: 0, y: 0 };

  constructor(private readonly random: () => number) {}

  nextGesture(): Gesture {
    // One roll decides: 1% back, 5% drag, 19% the last spot again, 15% a blind tap and 60% a tap
    // on some object.
    const roll = this.random();
    if (roll < 0.01) return { kind: 'back' };
    if (roll < 0.06) return { kind: 'drag', from: this.anyThing(), to: this.anywhere() };
    if (roll < 0.25) return tapAt(this.last);

    this.last = roll < 0.4 ? this.anywhere() : this.anyThing();
    return tapAt(this.last);
  }

  private anywhere(): Point {
    const { width, height } = UiRoot.inst;
    return { x: this.random() * width, y: this.random() * height };
  }

  /** Blind taps would hardly ever meet a small button. */
  private anyThing(): Point {
    const panel = topPanel();
    const things = panel ? touchablesIn(panel) : [];
    // With no panel or an empty list the index is 0, `at` gives undefined, and the tap lands
    // anywhere.
    const thing = things.at(Math.floor(this.random() * things.length));
    return thing ? FguiTools.getGlobalBoundingBox(thing).center : this.anywhere();
  }
}

/**
 * Lists objects at every depth, a parent before its children. A hidden or untouchable component is
 * left out with all that it holds.
 */
function touchablesIn(component: UiComponent): UiObject[] {
  return component.children
    .filter(child => child.visible && child.touchable)
    .flatMap(child => [child, ...(child instanceof UiComponent ? touchablesIn(child) : [])]);
}
