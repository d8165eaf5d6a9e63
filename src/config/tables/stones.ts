// Rune stones, relics and gemstones.

import type { ItemPair } from '../Const';
import type { GEMSTONE_TYPE, MARK_TYPE, RELIC_TYPE } from '../kinds';
import type { AttributeLists, AttributePair, NameColors } from './hero';
import type { ItemLook } from './items';

export interface TreasureRow extends Omit<ItemLook, 'quality'> {
  type: MARK_TYPE;
}

export interface TreasureLevelRow extends AttributeLists {
  level: number;
  icon: string;
  quality: number;
  upgradeCosts: ItemPair[];
  treasureSkillId1: string;
  treasureSkillId2: string;
  treasureSkillId3: string;
  treasureSkill1Level: number;
  treasureSkill2Level: number;
  treasureSkill3Level: number;
  /** The old and the new text of what this level changes, or nothing. */
  skill1LevelUpDesc: string[];
  skill2LevelUpDesc: string[];
  skill3LevelUpDesc: string[];
}

export interface TreasureSkillRow {
  id: string;
  level: number;
  skillId: string;
  skillLv: number;
  name: string;
  icon: string;
  /** What the skill does at this level. */
  baseDesc: string;
  /** What this level adds. */
  desc: string;
}

export interface RelicRow extends ItemLook {
  type: RELIC_TYPE;
  /** A core relic's first entry is its fixed skill. */
  charactWeights: [charactId: string, weight: number][];
  nameIcon: string;
}

export interface RelicCharactRow extends AttributeLists {
  id: string;
  name: string;
  icon: string;
  desc: string;
  /** Empty for a trait that only gives attributes. */
  skillId: string;
  skillLv: number;
  /** The skill's parameters that add up over several relics. */
  canStackingSkillParamIdxes: number[];
}

export interface RelicLevelRow {
  attributeAddValues: AttributePair[];
  upgradeCosts: ItemPair[];
  upgradeSuccessRate: number;
  breakItems: ItemPair[];
}

export interface RelicQualityRow extends NameColors {
  bgIcon: string;
  coreEff: string;
  baseAttributeNumWeights: [lines: number, weight: number][];
  charactRatio: number;
}

export interface RelicSlotRow {
  id: number;
  unlockCondition: string;
  unlockConditionDesc: string;
}

export interface GemstoneRow extends ItemLook, AttributeLists {
  type: GEMSTONE_TYPE;
}

export interface GemstoneSlotRow {
  id: number;
  type: GEMSTONE_TYPE;
  bDefault: boolean;
  icon: string;
}

export interface GemstoneQualityRow {
  mergeSuccessRatio: number;
  boxExp: number;
  kuangEff: string;
  mergeIcon: string;
}

export interface GemstoneBoxLevelRow {
  level: number;
  dropId: string;
  betterDropId: string;
  upgradeExp: number;
}

export interface GemstoneBaseConfigRow {
  /** Minutes between two free openings. */
  freeBoxCd: number;
  boxOneCost: number;
  boxTenCost: number;
}

export interface StoneTables {
  treasure_db: TreasureRow;
  treasure_level_db: TreasureLevelRow;
  treasure_skill_db: TreasureSkillRow;
  relic_db: RelicRow;
  relic_charact_db: RelicCharactRow;
  relic_level_db: RelicLevelRow;
  relic_quality_db: RelicQualityRow;
  relic_slot_db: RelicSlotRow;
  gemstone_db: GemstoneRow;
  gemstone_slot_db: GemstoneSlotRow;
  gemstone_quality_db: GemstoneQualityRow;
  gemstone_box_level_db: GemstoneBoxLevelRow;
  gemstone_base_config_db: GemstoneBaseConfigRow;
}
