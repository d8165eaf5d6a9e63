import { CustomBTAction } from '@/battle/actor/actions/CustomBTAction';
import type { BTNode } from '@/battle/actor/tree/BTNode';
import { countDown, startTiming, untilLeft } from '../../branches';
import { onSocket, playEffect } from '../../effects';
import { AttackSkill } from './AttackSkill';

export enum AttackMode {
  idle,
  dashing,
  standing,
}

export interface StrikeLook {
  animation: string;
  speed: number;
  /** The glow along the blade. */
  enchant: string;
  /** The animation of the blade's light. */
  knifeLight: string;
}

const LEFT_AT_STRIKE = 0.4;
const LEFT_AT_END = 0.05;

/** An attack skill that is one animation with one blow in it. */
export abstract class StrikeSkill extends AttackSkill {
  protected attackMode = AttackMode.idle;

  /** The steps after the start. Once the blow has landed the strike counts as done, even when it is cut short. */
  protected strikeSteps(strike: () => void): BTNode[] {
    const recover = (dt: number) => countDown(this, dt, LEFT_AT_END);
    return [untilLeft(this, LEFT_AT_STRIKE), new CustomBTAction(strike, recover, () => this.release())];
  }

  /** The hero should already face his target. */
  protected perform({ animation, speed, enchant, knifeLight }: StrikeLook): void {
    const { role } = this;
    startTiming(this, role.setAnimation(animation, true, speed, false));
    role.triggerEnchantEff(onSocket(role, 'youshou', enchant, this.skillDuration));
    role.dropNormalAtkEff();
    this.holdEffects(playEffect(role, 'game/effect/EffSkillKnifeLight', knifeLight, { forward: role.forward, speed }));
  }

  protected override release(): void {
    super.release();
    this.attackMode = AttackMode.idle;
  }
}
