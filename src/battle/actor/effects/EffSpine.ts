import type { ActorResNode } from '../ActorResNode';
import { LifeEffect } from './LifeEffect';

/** A timed effect with one skeleton, whose animation its creator chooses. */
export class EffSpine extends LifeEffect {
  /** It shows from the start. Being placed at once lets the culling find it where it belongs. */
  override loadBaseData(): void {
    super.loadBaseData();
    this.opacity = 255;
  }

  playAnim(name: string, bLoop: boolean, speed = 1, onEnd?: (() => void) | null): void {
    this.setAnimation(name, true, speed, bLoop, onEnd);
  }

  protected override bindContent(node: ActorResNode): void {
    this.setSkeletonUrl(node, node.name, null, null, false, false);
  }
}
