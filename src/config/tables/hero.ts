// The hero, what he wears and his wings.

import type { ATTRIBUTE, EQUIPMENT_PART, ItemPair } from '../Const';
import type { FASHION_ACCESS } from '../kinds';
import type { ItemLook } from './items';

export type AttributePair = [key: ATTRIBUTE, value: number];
export type Attachment = [avatarSlot: string, sourceSlot: string, attachmentName: string];

/** Attribute keys and their values, in the same order. */
export interface AttributeLists {
  attributeNames: ATTRIBUTE[];
  attributeValues: number[];
}

export interface RoleAttributeRow {
  attributeId: ATTRIBUTE;
  defaultValue: number;
  name: string;
  relicName: string;
  bPercent: boolean;
  icon: string;
}

export interface RoleLevelRow extends AttributeLists {
  level: number;
  /** What leaving this level costs. */
  needExp: number;
}

export interface VipRow {
  level: number;
  /** The total of counted ads at which the level ends. */
  levelUpExp: number;
  attributes: AttributePair[];
  dailyRewards: ItemPair[];
}

export interface EquipmentRow extends ItemLook {
  part: EQUIPMENT_PART;
  baseLevel: number;
  maxLevel: number;
  baseAttributeNames: ATTRIBUTE[];
  baseAttributeValues: number[];
  /** Growth for each level above `baseLevel`. */
  baseAttributeFloats: number[];
  breakItems: ItemPair[];
  /** Empty for a piece that does not show on the hero. */
  clothingId: string;
}

export interface EquipmentDropOrderRow {
  equipments: [equipmentId: string, level: number][];
}

export interface EquipmentPartRow {
  name: string;
}

/** Hexadecimal colours of a name and its outline. */
export interface NameColors {
  nameColcor: string;
  nameStrokeColor: string;
}

export interface EquipmentQualityRow extends NameColors {
  name: string;
  qualityBg: string;
  qualityBgFromItem: string;
  nameIcon: string;
  selectLight: string;
  dropLvlBg: string;
  /** The glow on the ground, empty for none. */
  dropEffUrl: string;
}

export interface EquipmentSlotLevelRow {
  attributeNames: ATTRIBUTE[];
  attributeRatios: number[];
  /** The price of an attempt to leave this level. */
  costs: ItemPair[];
  successRatio: number;
}

export interface FashionRow extends ItemLook, AttributeLists {
  part: EQUIPMENT_PART;
  clothingId: string;
  /** The kind, then the equipment ids, the shop id or the VIP level. */
  access: [kind: FASHION_ACCESS, ...sources: string[]];
  statistics: number;
}

export interface ClothingRow {
  id: string;
  part: EQUIPMENT_PART;
  partSpine: string;
  attachments: Attachment[];
  effectFrameRate: number;
  effAttachments: Attachment[];
}

export interface WingRow {
  id: string;
  name: string;
  icon: string;
  spineUrl: string;
  condition: string;
  unlockDesc: string;
}

export interface WingLevelRow {
  level: number;
  grade: number;
  upgradeCost: ItemPair;
  increaseFactor: number;
  reduceFactor: number;
  wingId: string;
}

export interface HeroTables {
  role_attribute_db: RoleAttributeRow;
  role_level_db: RoleLevelRow;
  vip_db: VipRow;
  equipment_db: EquipmentRow;
  equipment_drop_order_db: EquipmentDropOrderRow;
  equipment_part_db: EquipmentPartRow;
  equipment_quality_db: EquipmentQualityRow;
  equipment_slot_level_db: EquipmentSlotLevelRow;
  fashion_db: FashionRow;
  clothing_db: ClothingRow;
  wing_db: WingRow;
  wing_level_db: WingLevelRow;
}
