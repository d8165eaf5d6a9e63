/*
 * Turns attribute keys into the names that players read, and into short bonus texts.
 */
import type { ATTRIBUTE } from '@/config/Const';
import { percent } from './numbers';

/** The attributes that players get to see. */
const NAMES: Partial<Record<ATTRIBUTE, string>> = {
  ATTACK: '攻击',
  DEFENSE: '防御',
  HP: '生命',
  BASE_ATTACK_RATIO: '基础攻击',
  BASE_DEFENSE_RATIO: '基础防御',
  BASE_HP_RATIO: '基础生命',
  FINAL_ATTACK_RATIO: '最终攻击',
  FINAL_DEFENSE_RATIO: '最终防御',
  FINAL_HP_RATIO: '最终生命',
  PET_ATTACK_RATIO: '宠物攻击',
  PET_DEFENCE_RATIO: '宠物防御',
  PET_HP_RATIO: '宠物生命',
  CRITICAL_RATIO: '暴击率',
  CRITICAL_DAMAGE: '暴击伤害',
  ATTACK_SPEED: '攻击速度',
  HPSTEAL: '吸血',
  PARRY: '闪避率',
  DAMAGE_REDUCTION: '伤害减免',
  DAMAGE_INCREASE: '伤害增加',
  RAMPAGE_SPEED: '怒气增长',
  MARK_SPEED: '印记充能',
  BREAK_DOWN_RATIO: '基础分解收益',
  DROP_RATIO: '秘境材料',
  WING_DAMAGE_INCREASE: '羽翼增伤',
  WING_DAMAGE_REDUCTION: '羽翼减伤',
};

/**
 * A key without a name comes back as itself, as RANGE does in role_attribute_db. That table also
 * swaps 最终 for 符石 to get the relic name, so the names of the FINAL_ ratios must keep that word.
 */
export const attributeName = (key: ATTRIBUTE): string => NAMES[key] ?? key;

/** As in 吸血+0.15%. The screens cut the text at the plus sign. */
export const bonusText = (key: ATTRIBUTE, value: number): string => `${attributeName(key)}+${percent(value)}`;
