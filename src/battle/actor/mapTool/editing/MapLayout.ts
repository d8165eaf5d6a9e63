/*
 * Rebuilds a grid of sprites when an update finds the node's size changed: it destroys all
 * children, including ones not made here, and picks a frame for each cell by its row and column.
 */
import { Component } from '@/engine/Component';
import { Sprite } from '@/engine/draw/Sprite';
import { Node } from '@/engine/Node';
import type { SpriteFrame } from '@/engine/resources/SpriteFrame';

const TILE_KINDS = [
  ['leftTop', 'top', 'rightTop'],
  ['left', 'center', 'right'],
  ['leftBottom', 'bottom', 'rightBottom'],
] as const;

/** First, middle or last. The only one counts as the first. */
function third(index: number, count: number): number {
  // With four columns the results are 0, 1, 1, 2; with one it is 0, so a single column uses the
  // left tiles.
  if (index === 0) return 0;
  return index === count - 1 ? 2 : 1;
}

/** Fills its node with square tiles of nine kinds, from the upper left, and again whenever it is resized. */
export class MapLayout extends Component {
  leftTop: SpriteFrame | null = null;
  top: SpriteFrame | null = null;
  rightTop: SpriteFrame | null = null;
  left: SpriteFrame | null = null;
  center: SpriteFrame | null = null;
  right: SpriteFrame | null = null;
  leftBottom: SpriteFrame | null = null;
  bottom: SpriteFrame | null = null;
  rightBottom: SpriteFrame | null = null;
  gridWidth = 512;
  /**
   * No real size equals -1, so the first update lays out.
   */
  private laidOut = { width: -1, height: -1 };

  override update(): void {
    const { width, height } = this.node;
    if (width === this.laidOut.width && height === this.laidOut.height) return;

    this.laidOut = { width, height };
    this.node.destroyAllChildren();
    // Rounded up, so the node is covered: a width of 1100 needs 3 columns of 512, which reach 436
    // beyond it.
    const rows = Math.ceil(height / this.gridWidth);
    const columns = Math.ceil(width / this.gridWidth);
    for (let row = 0; row < rows; row++) {
      for (let column = 0; column < columns; column++) {
        const kind = TILE_KINDS[third(row, rows)][third(column, columns)];
        const tile = new Node(kind);
        tile.setContentSize(this.gridWidth, this.gridWidth);
        tile.setAnchorPoint(0, 1);
        tile.setPosition(column * this.gridWidth, -row * this.gridWidth);
        tile.addComponent(Sprite).spriteFrame = this[kind];
        tile.parent = this.node;
      }
    }
  }
}
