/*
 * Redraws on every update, for each active child, a small filled dot at its place and a circle of
 * radius `range` around it.
 */
import { Component } from '@/engine/Component';
import { Graphics } from '@/engine/draw/Graphics';
import { Color } from '@/engine/math/Color';

/** Draws around each child of a group how far it sees. */
export class MapAttackRangeShow extends Component {
  range = 300;

  override update(): void {
    // The first update adds the Graphics if the node has none.
    const graphics = this.getComponent(Graphics) ?? this.addComponent(Graphics);
    graphics.clear();
    graphics.strokeColor = Color.BLUE;
    graphics.fillColor = new Color(255, 0, 255);
    graphics.lineWidth = 3;
    for (const { x, y } of this.node.children.filter(child => child.active)) {
      graphics.circle(x, y, 5);
      graphics.fill();
      graphics.circle(x, y, this.range);
      graphics.stroke();
    }
  }
}
