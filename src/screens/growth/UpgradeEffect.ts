/*
 * Hangs a hidden skeleton on a holder's node, raised by 100 and scaled to 1.6, and requests its
 * data at once. `play` makes the node visible and starts the animation without looping; nothing
 * here hides the node again afterwards.
 */
import { Node } from '@/engine/Node';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { SkeletonData } from '@/engine/skeleton/SkeletonData';
import { CTools } from '@/foundation/CTools';
import type { UiObject } from '@/toolkit/objects/UiObject';

const EFFECT_URL = '2d/spine/chongwushengji_d/chongwushengji';

/** The light that rises round a pet or the winged hero with a new level. */
export class UpgradeEffect {
  private readonly skeleton = new Node('UpgradeEffect').addComponent(Skeleton);

  constructor(holder: UiObject) {
    const { node } = this.skeleton;
    node.active = false;
    node.parent = holder.node;
    node.setPosition(0, 100);
    node.setScale(1.6);
    CTools.loadRes(EFFECT_URL, SkeletonData, (_error, data) => {
      this.skeleton.skeletonData = data;
    });
  }

  play(): void {
    this.skeleton.node.active = true;
    this.skeleton.setAnimation('chongwushengji', false);
  }
}
