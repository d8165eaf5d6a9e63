// Enums that belong to the game's data formats, though no rule reads them at present.
import { DEBUG_BUILD } from '../Const';
import { textEnum } from '../textEnum';

/**
 * Has the same fifteen keys as `PROP_ID` below, in the same order. Nothing enforces this, so a
 * change to one list has to be repeated in the other.
 */
export const CHOSEN_EFFECT = textEnum([
  'KNIFE',
  'DART',
  'TIECIQIU',
  'CHANGQIANG',
  'ARROW',
  'AXE',
  'SHIELD',
  'POISON',
  'AIR',
  'ELECTRIC',
  'ICE',
  'GRENADE',
  'ROCKET',
  'HANDGUARD',
  'BELT',
]);

/**
 * The numbering starts again in each group: 01 to 07 for `coldProp`, 01 to 06 for `thermalProp`,
 * 01 and 02 for `coreProp`. The number alone is therefore not unique.
 */
export const PROP_ID = {
  KNIFE: 'coldProp_01',
  DART: 'coldProp_02',
  TIECIQIU: 'coldProp_03',
  CHANGQIANG: 'coldProp_04',
  ARROW: 'coldProp_05',
  AXE: 'coldProp_06',
  SHIELD: 'coldProp_07',
  POISON: 'thermalProp_01',
  AIR: 'thermalProp_02',
  ELECTRIC: 'thermalProp_03',
  ICE: 'thermalProp_04',
  GRENADE: 'thermalProp_05',
  ROCKET: 'thermalProp_06',
  HANDGUARD: 'coreProp_01',
  BELT: 'coreProp_02',
} as const;

export const BAG_TARGET_CATEGORY = textEnum(['NEIGHBOR', 'ALL']);
export const PROP_CATEGORY = textEnum(['ALL', 'NONFIREARMS', 'FIREARMS']);
export const PROP_ATTACK_CATEGORY = textEnum(['ALL', 'ATTACK', 'DEFENSE']);
export const ENTRY_TYPE = textEnum(['COMMON', 'PROP']);
export const INSTANCE_HARD = textEnum(['EPIC', 'LEGENDARY', 'MYTHIC']);
export const ITEM_FLAG = textEnum(['COIN']);
export const ATTRIBUTE_UPGRADE_TYPE = textEnum(['FIX', 'FORMULA1', 'FORMULA2']);
export const PHYSICS_GROUP = textEnum(['DEFAULT', 'Physics', 'PhysicsDodge', 'Role', 'RoleDodge']);
export const SKILL_STATE = textEnum(['lock', 'level0', 'cooledDown', 'activiting', 'coolingDown']);
export const GEMSTONE_CATEGORY = textEnum([
  'GoldenGlowstone',
  'CrimsonFlamestone',
  'EmeraldGreenstone',
  'Aquamarine',
  'PurpleAmethyst',
  'Ruby',
]);
export const SKILL_SHOOT_TYPE = { DEFAULT: '', ...textEnum(['THROW_LIGHT', 'THROW_HEAVY', 'SHELL']) } as const;
/**
 * Written out because key and text are not always equal: NEAREST stands for the text NEAR. Compare
 * data with the value, not with the key.
 */
export const GAME_TARGET_GROUP = { SELF: 'SELF', NEAREST: 'NEAR', RANDOM: 'RANDOM', ALL: 'ALL' } as const;
/**
 * The circle's text is STANDARD_CYCLE, unlike its key, so a search for the key's spelling in the
 * data finds nothing.
 */
export const STANDARD_SHAPE = { STANDARD_CIRCLE: 'STANDARD_CYCLE', STANDARD_BOX: 'STANDARD_BOX' } as const;
/**
 * The colours have no leading `#`; code that hands them to something expecting CSS notation has to
 * add it.
 */
export const QUALITY_COLOR = {
  level0: 'ffffff',
  level1: '64ffd5',
  level2: '88d6ff',
  level3: 'e69aff',
  level4: 'fefc31',
  level5: 'fe8c92',
} as const;

/**
 * The numbers are explicit and leave a gap between 2 and 98. A member appended without a number
 * would become 100.
 */
export enum PROP_TYPE {
  attack = 1,
  defense = 2,
  coin = 98,
  grid = 99,
}

/**
 * Only the first number is written, and the rest count on from it: spine 2, prefab 3, particle 4.
 * Inserting a member in the middle renumbers those after it.
 */
export enum ResourceType {
  sprite = 1,
  spine,
  prefab,
  particle,
}

/**
 * Counts from 0, so SECRET_REALM is falsy. Test for a missing category with a comparison to
 * undefined, not by truthiness.
 */
export enum INSTANCE_CATEGORY {
  SECRET_REALM,
  ABYSS,
}

/**
 * ACTIVE is 0 here, so a plain truth test would take an active talent for none.
 */
export enum TALENT_STATE {
  ACTIVE,
  UNACTIVE,
  LOCK,
}

export const DYNAMIC_ATLAS_DEBUG = DEBUG_BUILD;
export const CHAR_ATLAS_DEBUG = DEBUG_BUILD;
export const ENEMY_TIME_SCALE = 1.5;
export const DIS_EXCHANGE = 1;
