import { Component } from '../Component';
import { clamp } from '../math/scalar';
import { type Sprite, SpriteType } from './Sprite';

/** Shows so much of a sprite, from its left. */
export class ProgressBar extends Component {
  barSprite: Sprite | null = null;
  /** 0 to 1. */
  progress = 1;

  override lateUpdate(): void {
    if (!this.barSprite) return;
    this.barSprite.type = SpriteType.FILLED;
    this.barSprite.fillRange = clamp(this.progress, 0, 1);
  }
}
