import { DelayAction } from '@/battle/actor/actions/DelayAction';
import type { BTNode } from '@/battle/actor/tree/BTNode';
import { tween } from '@/engine/tween/Tween';
import { act, sequence } from '../branches';
import { MonsterBase } from './MonsterBase';

/** A monster that is not on the map from the start, but pops up out of nothing. */
export abstract class SummonedMonster extends MonsterBase {
  override loadBaseData(): void {
    super.loadBaseData();
    this.database.setData('fall', true);
    this.setScale(0, 0);
  }

  /** The arrival: whatever announces it, the pop, and a second to look round. */
  protected createArrivalBranch(announcement: BTNode[] = []): BTNode {
    return sequence('fall', 0, () => this.database.getData('fall') === true, [
      ...announcement,
      act(() => this.popIn()),
      new DelayAction(1),
      act(() => this.database.setData('fall', false)),
    ]);
  }

  protected popIn(): void {
    const scaleX = this.hero && this.x > this.hero.x ? -1 : 1;
    this.playIdleAnim();
    tween<MonsterBase>(this).to(0.3, { scaleX, scaleY: 1 }, { easing: 'backOut' }).start();
  }
}
