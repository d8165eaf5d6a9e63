import type { UiObject } from '../objects/UiObject';

/** Holds an object away from its place. It only adds differences, so others may move the object meanwhile. */
export class Offset {
  x = 0;
  y = 0;

  constructor(private readonly object: UiObject) {}

  set(x = 0, y = 0): void {
    if ((x === this.x && y === this.y) || this.object.isDisposed) return;
    this.object.setPosition(this.object.x + x - this.x, this.object.y + y - this.y);
    this.x = x;
    this.y = y;
  }
}
