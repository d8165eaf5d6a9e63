import { Node } from '@/engine/Node';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { CTools } from '@/foundation/CTools';
import { ActorPool, type Delivery } from './ActorPool';

/** Nodes with a skeleton, by the path of its data. */
export class ActorSkeletonPool extends ActorPool {
  static ins = new ActorSkeletonPool();

  /** Hands the node over in its skin and playing, fresh or not; also when its data failed to load. */
  get(path: string, skinIndex: number | undefined, animation: string, deliver: Delivery): void {
    const dress = (skeleton: Skeleton) => {
      skeleton.setSkin(skeleton.skeletonData?.skins[skinIndex || 1] ?? 'normal');
      skeleton.setAnimation(animation, true);
      deliver(skeleton.node);
    };
    const idle = this.takeIdle(path)?.getComponent(Skeleton);
    if (idle) {
      dress(idle);
      return;
    }

    const skeleton = this.lend(path, new Node()).addComponent(Skeleton);
    CTools.loadSkeleton(skeleton, path, () => dress(skeleton));
  }
}
