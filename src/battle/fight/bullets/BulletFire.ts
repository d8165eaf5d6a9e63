import { ATTRIBUTE, DETECTION_GROUP, LIFE_EFFECT_MODE } from '@/config/Const';
import { Tools } from '@/foundation/Tools';
import { showEffect } from '../effects';
import type { FightActor } from '../FightActor';
import { BulletBase } from './BulletBase';

const OTHER_SIDE: Partial<Record<DETECTION_GROUP, DETECTION_GROUP>> = {
  [DETECTION_GROUP.ENEMY]: DETECTION_GROUP.ROLE,
  [DETECTION_GROUP.ROLE]: DETECTION_GROUP.ENEMY,
};

/** A monster's shot, which a guard may throw back at it. */
export class BulletFire extends BulletBase {
  protected override touch(fighter: FightActor): void {
    if (Tools.random() < fighter.REBOUND_RATIO) {
      this.reboundFrom(fighter);
      return;
    }
    const look = { mode: LIFE_EFFECT_MODE.FIX_POS, forward: this.dir.x < 0 ? -1 : 1 };
    if (this.hitPrefab) showEffect(this, this.hitPrefab, 3, look);
    super.touch(fighter);
  }

  /** It changes sides, and now hurts with the attack of him who threw it back. */
  private reboundFrom(fighter: FightActor): void {
    this.flyAt(this.attackSource);
    this.updateBaseAttribute(ATTRIBUTE.TARGET_DETECTION_GROUP, fighter.TARGET_DETECTION_GROUP);
    this.updateBaseAttribute(ATTRIBUTE.DETECTION_GROUP, OTHER_SIDE[this.DETECTION_GROUP] ?? this.DETECTION_GROUP);
    this.attackSource = fighter;
  }
}
