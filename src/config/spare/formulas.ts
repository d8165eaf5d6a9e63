import { clamp } from '@/foundation/helpers/numbers';
import { HURT_2_CATEGORY, HURT_CATEGORY, type HURT_TYPE } from '../Const';

export function calcAvoidance(avoidance: number, accuracy: number): number {
  return avoidance / (avoidance + Math.max(accuracy, 1));
}

/** The share by which haste shortens a cooldown. */
export function calcSkillFast(haste: number): number {
  return clamp(haste / (haste + 100), 0, 0.9);
}

/** Whether the damage may play the target's hit animation. */
export function canBeAttackAnimation(hurt: { hurtTypes: readonly HURT_TYPE[] }): boolean {
  const category =
    hurt.hurtTypes.map(type => HURT_2_CATEGORY[type]).find(each => each !== undefined) ?? HURT_CATEGORY.NORMAL;
  return category === HURT_CATEGORY.TOP || category === HURT_CATEGORY.NORMAL;
}
