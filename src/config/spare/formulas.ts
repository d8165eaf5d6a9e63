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

const PLACEHOLDER = /\[(\d+)([_pf]*)(?:\[(\d+)\])?\]?/g;
const MOST_DECIMALS = 100;

/**
 * Fills a description from its values, counted from 1: `[1]` as it is, `[1_p]` as a percentage, `[1_f[2]]` with two
 * decimals. A placeholder without a value stays, so that the gap shows.
 */
export function convertDesc(text: string, values: readonly number[]): string {
  return text.replace(PLACEHOLDER, (placeholder, position: string, flags: string, digits = '0') => {
    const value = values[Number(position) - 1];
    if (value === undefined) return placeholder;

    const decimals = Math.min(Number(digits), MOST_DECIMALS);
    if (flags.includes('_p')) return `${(value * 100).toFixed(decimals)}%`;
    return flags.includes('_f') ? value.toFixed(decimals) : String(value);
  });
}
