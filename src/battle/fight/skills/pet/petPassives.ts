// The learnt skills that answer an event with one small gift.
import { ENTRY_ID } from '@/config/ids/rows';
import { IntervalTimer } from '../../IntervalTimer';
import { PetSkill } from './PetSkill';

/** When the pet has performed, the hero gains a share of his gauge. */
export class SkillPetGuWu extends PetSkill {
  protected override onTrigger(): void {
    const board = this.role.markSystem;
    board?.addFinalSkillPower(board.getFinalSkillNeedPower() * this.numberParam(0));
  }
}

/** When the hero's rage ends, the pet gains a share of its gauge. */
export class SkillPetHuiXiang extends PetSkill {
  protected override onTrigger(): void {
    this.pet.addFinalSkillPower(this.pet.getFinalSkillNeedPower() * this.numberParam(0));
  }
}

/** The same gain, when the battle starts. */
export class SkillPetXianJi extends SkillPetHuiXiang {}

/** The hero starts the battle with a shield. */
export class SkillPetShouHu extends PetSkill {
  protected override onTrigger(): void {
    this.role.addShild(this.role.hp * this.numberParam(0), 0);
  }
}

/** The hero deals more damage from the start of the battle. */
export class SkillPetXueZhe extends PetSkill {
  protected override onTrigger(): void {
    if (this.pet.petData.param.skillIds.length === 0) return;

    const entry = { entryId: ENTRY_ID.BUFF_DAMAGE_INCREASE, params: this.entryData.params };
    this.role.buffSystem.addBuff(entry, this, 'skillPetXueZhe');
  }
}

/** Every full gauge raises the hero's damage for the rest of the battle, up to a number of times. */
export class SkillPetQiangGong extends PetSkill {
  private stacks = 0;

  override triggerSkill(): boolean {
    return this.stacks < this.numberParam(1) && super.triggerSkill();
  }

  protected override onTrigger(): void {
    const entry = { entryId: ENTRY_ID.BUFF_QIANG_GONG_DAMAGE_INCREASE, params: this.entryData.params };
    this.role.buffSystem.addBuff(entry, this, `skillPetQiangGong_${this.stacks}`);
    this.stacks += 1;
  }
}

/** The hero heals every second. */
export class SkillPetZaiSheng extends PetSkill {
  private readonly heals = new IntervalTimer();

  override update(dt: number): void {
    if (this.role.bDead || !this.heals.tick(dt)) return;

    this.role.onHpResumeAfter(this.role.HP * this.numberParam(0));
  }
}
