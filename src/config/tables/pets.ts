// Pets, their eggs, their skills and the prize wheel.

import type { ItemPair } from '../Const';
import type { AttributeLists } from './hero';
import type { ItemLook } from './items';

export interface PetRow extends ItemLook {
  /** The prefab that stands for the pet in battle. */
  url: string;
  mapScale: number;
  skillId: string;
  skillNeedPower: number;
  addPowerSpeed: number;
  /** Given in place of a second copy. */
  repeatTransformItem: ItemPair;
}

export interface PetLevelRow extends AttributeLists {
  level: number;
  cost: ItemPair;
}

export interface PetStarRow extends AttributeLists {
  star: number;
  cost: ItemPair;
  skillSlotNum: number;
  needLevel: number;
}

export interface PetUniqueSkillRow {
  name: string;
  icon: string;
  desc: string;
}

export interface PetSkillRow extends AttributeLists {
  id: string;
  name: string;
  icon: string;
  desc: string;
  /** Of several skills of one type only the best counts. */
  type: number;
  quality: number;
  /** Empty for a skill that does nothing in battle. */
  skillId: string;
  skillLv: number;
  extraAttributeRatio: number;
  extraAttributeRatioWithLevel: number;
}

export interface PetSkillBookRow extends ItemLook {
  skillQuality: number;
  desc2: string;
}

export interface PetSkillLockPriceRow {
  price: number;
}

export interface PetEggRow extends ItemLook {
  defaultAmount: number;
  hatchIcon: string;
  /** The egg's skeleton. */
  url: string;
  nameColor: string;
  dropId: string;
}

export interface PetQualityRow {
  qualityBg: string;
  outputQuality: string;
  qualityTitle: string;
}

export interface PetTurntableIconRow {
  name: string;
  icon: string;
}

export interface PetTurntableQualityRow {
  color: string;
}

export interface PetTables {
  pet_db: PetRow;
  pet_level_db: PetLevelRow;
  pet_star_db: PetStarRow;
  pet_unique_skill_db: PetUniqueSkillRow;
  pet_skill_db: PetSkillRow;
  pet_skill_book_db: PetSkillBookRow;
  pet_skill_lock_price_db: PetSkillLockPriceRow;
  pet_egg_db: PetEggRow;
  pet_quality_db: PetQualityRow;
  pet_turntable_icon_db: PetTurntableIconRow;
  pet_turntable_quality_db: PetTurntableQualityRow;
}
