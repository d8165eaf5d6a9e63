import type { Actor } from '@/battle/actor/Actor';
import { DelayAction } from '@/battle/actor/actions/DelayAction';
import type { BTNode } from '@/battle/actor/tree/BTNode';
import { ACTOR_CATEGORY } from '@/config/Const';
import { act } from '../branches';
import { ENDLESS, showEffect } from '../effects';
import { SummonedMonster } from './SummonedMonster';

/** A monster of a wave in the secret realm. It comes through a summoning circle and goes straight for the hero. */
export class NormalTowerMonster extends SummonedMonster {
  /** The halves of the summoning circle, in front of it and under it. */
  private effZhaoHuan1: Actor | undefined;
  private effZhaoHuan2: Actor | undefined;

  override destory(): void {
    this.closeCircle();
    super.destory();
  }

  protected createCustomBTBranch(): BTNode[] {
    const approach = this.createWalkSteps(() => this.findEnemyInFrontPos(this.hero ?? this));
    return [
      this.createArrivalBranch([act(() => this.openCircle()), new DelayAction(2)]),
      this.createFightBranch(() => this.hero !== null, approach),
    ];
  }

  protected override popIn(): void {
    this.closeCircle();
    showEffect(this, 'game/effect/EffZhaoHuan3', 3);
    super.popIn();
  }

  private openCircle(): void {
    this.closeCircle();
    this.effZhaoHuan1 = showEffect(this, 'game/effect/EffZhaoHuan1', ENDLESS);
    this.effZhaoHuan2 = showEffect(this, 'game/effect/EffZhaoHuan2', ENDLESS, { category: ACTOR_CATEGORY.EFFECT_BACK });
  }

  private closeCircle(): void {
    this.effZhaoHuan1?.destory();
    this.effZhaoHuan2?.destory();
  }
}
