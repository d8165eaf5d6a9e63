import type { Node } from '@/engine/Node';
import { Skeleton } from '@/engine/skeleton/Skeleton';

/** Skeletons run on the engine's clock. While a battle waits they must wait too, or a blow would land after its swing. */
export class PictureHold {
  private held: readonly Skeleton[] | null = null;

  hold(root: Node): void {
    if (this.held) return;

    this.held = root.getComponentsInChildren(Skeleton).filter(skeleton => !skeleton.paused);
    for (const skeleton of this.held) skeleton.paused = true;
  }

  /** Also frees those that have gone back to their pools meanwhile. */
  release(): void {
    if (!this.held) return;

    for (const skeleton of this.held) skeleton.paused = false;
    this.held = null;
  }
}
