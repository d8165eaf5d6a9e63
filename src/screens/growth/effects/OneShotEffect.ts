import { Node } from '@/engine/Node';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { CTools } from '@/foundation/CTools';

/** A skeleton that stays hidden until one of its animations is played. Before it has loaded, that shows nothing. */
export class OneShotEffect {
  protected readonly node: Node;
  private readonly skeleton: Skeleton;

  constructor(name: string, url: string, parent: Node) {
    this.node = new Node(name);
    this.skeleton = this.node.addComponent(Skeleton);
    this.node.active = false;
    this.node.parent = parent;
    CTools.loadSkeleton(this.skeleton, url);
  }

  protected playOnce(animation: string): void {
    if (!this.skeleton.skeletonData) return;
    this.node.active = true;
    this.skeleton.setAnimation(animation, false);
  }
}
