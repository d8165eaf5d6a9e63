import { HURT_TYPE } from '@/config/Const';
import { BuffBase } from './BuffBase';

/** Takes a share of the remaining hit points every second, past all shields and reductions. */
export class DebuffBurn extends BuffBase {
  private burnRatio = 0;
  private sinceBurn = 0;

  override update(dt: number): void {
    super.update(dt);
    this.sinceBurn += dt;
    if (this.sinceBurn < 1 || this.actor.bDead) return;

    this.sinceBurn = 0;
    const amount = this.actor.hp * this.burnRatio;
    this.actor.hp -= amount;
    this.actor.controller.showHurtValue(this.actor, amount, [HURT_TYPE.BURN]);
  }

  protected override onSetParam(): void {
    this.burnRatio = this.numberParam(0);
  }
}
