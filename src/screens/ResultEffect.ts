import { ERROR_CODE } from '@/config/ERROR_CODE';
import { Node } from '@/engine/Node';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { CTools } from '@/foundation/CTools';
import type { UiComponent } from '@/toolkit/components/UiComponent';

const LIFT = 50;

/** The star that tells whether an attempt has worked, a little above the middle of a dialog. */
export class ResultEffect {
  private readonly node = new Node('result');
  private readonly skeleton = this.node.addComponent(Skeleton);

  constructor(dialog: UiComponent) {
    this.node.parent = dialog.container;
    this.node.setPosition(dialog.width / 2, LIFT - dialog.height / 2);
    this.node.active = false;
    CTools.loadSkeleton(this.skeleton, '2d/spine/jiesuan_d/jiesuan');
  }

  /** Shows a success or a failure. An attempt that was refused shows nothing. */
  play(result: ERROR_CODE | boolean): void {
    if (!this.skeleton.skeletonData || (result !== ERROR_CODE.SUCCESS && result !== ERROR_CODE.FAILED)) return;
    this.node.active = true;
    this.skeleton.setAnimation(result === ERROR_CODE.SUCCESS ? 'chenggong' : 'shibai', false);
  }
}
