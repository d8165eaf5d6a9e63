// The passives that only tune the bolt, through the thunder parameters of the hero.
import type { Role } from '../../roles/Role';
import { HeroSkill } from '../HeroSkill';

type ThunderParams = Partial<Pick<Role, Extract<keyof Role, `param_${string}`>>>;

/** Keeps some of the hero's thunder parameters set for as long as it exists. */
export abstract class ThunderPassive extends HeroSkill {
  private params: ThunderParams = {};

  override destroy(): void {
    Object.assign(this.role, Object.fromEntries(Object.keys(this.params).map(name => [name, 0])));
    super.destroy();
  }

  protected abstract readParams(): ThunderParams;

  protected override onSetParam(): void {
    this.params = this.readParams();
    Object.assign(this.role, this.params);
  }
}

/** More bolts. */
export class SkillThunderExtraRatio extends ThunderPassive {
  protected readParams(): ThunderParams {
    return { param_extraTriggertRatio: this.numberParam(0) };
  }
}

/** Marks pile up on an enemy, and each makes him take more damage. */
export class SkillThunderMarkStacking extends ThunderPassive {
  protected readParams(): ThunderParams {
    return { param_thunderMarkLimitNum: this.numberParam(0), param_markAddFactor: this.numberParam(1) };
  }
}

/** The tenth mark bursts. The number is fixed, however many relics add up their parameters. */
export class SkillThunderBoom extends ThunderPassive {
  protected readParams(): ThunderParams {
    return { param_boomNeedMarkNum: 10, param_boomFactor: this.numberParam(1) };
  }
}

/** A bolt may numb. */
export class SkillThunderNumb extends ThunderPassive {
  protected readParams(): ThunderParams {
    return { param_numbRatio: this.numberParam(0), param_numbCd: this.numberParam(1) };
  }
}
