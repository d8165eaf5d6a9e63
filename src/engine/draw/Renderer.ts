import { Component } from '../Component';
import { Color } from '../math/Color';
import type { Look, Painter } from './Painter';

/** A component that shows something. It draws into its node's rectangle and never resizes it. */
export abstract class Renderer extends Component implements Look {
  /** Multiplies what is drawn. */
  color = Color.WHITE;
  /** Lights up what is drawn, as for a hit flash, but for its dark lines; black is none. It costs no draw call. */
  overlay = Color.BLACK;
  grayed = false;
  /** Adds its light to what lies behind instead of covering it. */
  additive = false;

  override draw(painter: Painter): void {
    painter.setLook(this);
    this.paint(painter);
  }

  protected abstract paint(painter: Painter): void;
}
