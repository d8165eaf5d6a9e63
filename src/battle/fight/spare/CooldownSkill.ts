import type { HURT_TYPE } from '@/config/Const';
import { attackBy } from '../damage/AttackInfo';
import type { FightActor } from '../FightActor';
import { HeroSkill } from '../skills/HeroSkill';

/** A skill that a trigger switches on once it has cooled down. Like all in this folder, none is registered yet. */
export abstract class CooldownSkill extends HeroSkill {
  override triggerSkill(): boolean {
    return this.bCanTrigger && !this.isActive() && super.triggerSkill();
  }

  protected override onTrigger(): void {
    this.setActive(true);
  }

  protected strike(enemy: FightActor | undefined, factor: number, kind: HURT_TYPE): void {
    this.role.attackProcess(enemy, attackBy(this.role, { factor, hurtTypes: [kind] }));
  }
}
