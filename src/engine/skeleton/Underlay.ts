import { Component } from '../Component';
import type { Painter } from '../draw/Painter';

/** Lets a component paint part of itself at another place in the drawing order. */
export class Underlay extends Component {
  paint: ((painter: Painter) => void) | null = null;

  override draw(painter: Painter): void {
    this.paint?.(painter);
  }

  /** A copy of the figure is not followed by the effect. */
  override copyFrom(): void {}
}
