import { HURT_TYPE } from '@/config/Const';
import { IntervalTimer } from '../IntervalTimer';
import { BuffBase } from './BuffBase';

/** Takes a share of the remaining hit points every second, past all shields and reductions. */
export class DebuffBurn extends BuffBase {
  private burnRatio = 0;
  private readonly burns = new IntervalTimer();

  override update(dt: number): void {
    super.update(dt);
    if (!this.burns.tick(dt) || this.actor.bDead) return;

    const amount = this.actor.hp * this.burnRatio;
    this.actor.hp -= amount;
    this.actor.controller.showHurtValue(this.actor, amount, [HURT_TYPE.BURN]);
  }

  protected override onSetParam(): void {
    this.burnRatio = this.numberParam(0);
  }
}
