import type { BTNode } from '@/battle/actor/tree/BTNode';
import { RoleTrain } from '../roles/RoleTrain';
import { SummonedMonster } from './SummonedMonster';

/** A dummy of the training ground, which fights back only while the switch allows it. */
export class NormalTrainingMonster extends SummonedMonster {
  override loadBaseData(): void {
    super.loadBaseData();
    this.active = true;
  }

  protected createCustomBTBranch(): BTNode[] {
    const mayFight = () => this.hero instanceof RoleTrain && this.hero.bCanEnemyAttack && !this.hero.bDead;
    return [this.createArrivalBranch(), this.createFightBranch(mayFight, this.createChaseSteps())];
  }
}
