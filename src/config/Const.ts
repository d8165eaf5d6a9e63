/*
 * Collects the constants that the game shares: item ids, categories, fighter attributes, damage
 * kinds, layers, asset paths and debug flags. Many groups of names are built by textEnum from one
 * list and come with a type of the same name, so the values and the compiler's checks cannot drift
 * apart. Other groups are numeric enums, whose numbers mostly follow from the order of their
 * members. The debug flags at the end can change while the game runs.
 */
import { pathEnum, textEnum } from './textEnum';

/** True under the development server only. */
export const DEBUG_BUILD: boolean = import.meta.env?.MODE === 'development';

export type { ItemPair } from '@/foundation/FrameworkAdapter';

/** The items that code names. Item ids are texts, also where they look like numbers. */
export const ITEM_ID = {
  DIAMOND: '1',
  COIN: '2',
  ENERGY: '3',
  LOYALTY: '4',
  AD_FREE: '5',
  EXP: '6',
  BREAK_MATERIAL: '11',
  EQUIPMENT_PROTECTED_ITEM: '16',
  PVP_CHALLENGE_ITEM: '17',
  RUNE_STONE_INSTANCE_ITEM: '14',
  TRIL_INSTANCE_ITEM: '15',
  ENERGY_FILL_COUPEN: '18',
  SECRET_DOUBLE_TICKET: '19',
  FREE_LEVEL_UP: '1005',
  SKY_GEMSTONE: '26',
  PET_COIN: '28',
  PET_SKILL_BOOK1: '44',
  PET_SKILL_BOOK2: '45',
  PET_SKILL_BOOK3: '46',
} as const;

export const ITEM_CATEGORY = textEnum([
  'NONE',
  'COIN',
  'MATERIALS',
  'ROLE',
  'SKIN',
  'EQUIPMENT',
  'TREASURE',
  'RELIC',
  'FASHION',
  'GEMSTONE',
  'PET',
  'PET_EGG',
  'PET_SKILL_BOOK',
]);
/**
 * Shares its name with the object above: in an expression the name means the object, in a type it
 * means this union of its keys. A name added to the list joins both. The other pairs below work
 * the same way, except SOUND_ID.
 */
export type ITEM_CATEGORY = keyof typeof ITEM_CATEGORY;

export const EQUIPMENT_PART = textEnum([
  'WEAPON',
  'HEADWEAR',
  'TOP',
  'BOTTOMS',
  'BOOTS',
  'HAND_GUARD',
  'RING',
  'NECKLACE',
]);
export type EQUIPMENT_PART = keyof typeof EQUIPMENT_PART;

export const SHOP_CATEGORY = textEnum(['DAILY', 'CLOTH', 'PVP']);
export type SHOP_CATEGORY = keyof typeof SHOP_CATEGORY;

export const PRICE_TYPE = textEnum(['ADV', 'COIN']);
export type PRICE_TYPE = keyof typeof PRICE_TYPE;

/** The keys of what a fighter is made of. Ratios are fractions. */
export const ATTRIBUTE = textEnum([
  'DETECTION_GROUP',
  'TARGET_DETECTION_GROUP',
  'PREFAB_URL',
  'LEVEL',
  'EXP',
  'CUR_EXP',
  'MAX_EXP',
  'RANGE',
  'SEARCH_RANGE',
  'SPEED',
  'HP',
  'BASE_HP_RATIO',
  'FINAL_HP_RATIO',
  'ATTACK',
  'BASE_ATTACK_RATIO',
  'FINAL_ATTACK_RATIO',
  'DEFENSE',
  'BASE_DEFENSE_RATIO',
  'FINAL_DEFENSE_RATIO',
  'CRITICAL_RATIO',
  'CRITICAL_DAMAGE',
  'ATTACK_SPEED',
  'NORMAL_SKILL_RATIO',
  'FINAL_SKILL_RATIO',
  'HPSTEAL',
  'MISS_RATIO',
  'PARRY',
  'DAMAGE_REDUCTION',
  'CD_REDUCTION',
  'HP_RESUME',
  'HP_RESUME_PERCENT',
  'FINAL_SKILL_REAL_HURT_RATIO',
  'SHIELD',
  'REBOUND_RATIO',
  'REVERSE_HURT_RATIO',
  'DAMAGE_INCREASE',
  'RAMPAGE_SPEED',
  'MARK_SPEED',
  'BREAK_DOWN_RATIO',
  'DROP_RATIO',
  'WING_DAMAGE_INCREASE',
  'WING_DAMAGE_REDUCTION',
  'PET_ATTACK_RATIO',
  'PET_DEFENCE_RATIO',
  'PET_HP_RATIO',
  'EASY_INJURED_RATIO',
  'QIANG_GONG_DAMAGE_INCREASE',
]);
export type ATTRIBUTE = keyof typeof ATTRIBUTE;

/**
 * NORML is also a key of HURT_2_CATEGORY and a member of HURT_TYPE_ORDER, so renaming it takes a
 * change in all three places.
 */
export const HURT_TYPE = textEnum([
  'HP_RESUME',
  'NORML',
  'CRITICAL',
  'PARRY',
  'POISON',
  'MISS',
  'INVINCIBLE',
  'KNIFE',
  'DEATHBLOW',
  'BURN',
  'BREAK_ICE',
  'NORMAL_SKILL',
  'FINAL_SKILL',
  'SHIELD',
  'HP_STEAL',
  'THRON',
]);
export type HURT_TYPE = keyof typeof HURT_TYPE;

/** The order in which damage numbers are shown. */
export enum HURT_TYPE_ORDER {
  /**
   * Counts on from 1, so BURN is 2 and NORML, the last, is 10. A member put in between shifts
   * those after it. PARRY, NORMAL_SKILL, FINAL_SKILL, SHIELD, HP_STEAL and THRON have no place
   * here, so looking one of them up by name gives undefined.
   */
  HP_RESUME = 1,
  BURN,
  BREAK_ICE,
  KNIFE,
  DEATHBLOW,
  INVINCIBLE,
  MISS,
  POISON,
  CRITICAL,
  NORML,
}

/**
 * TOP is 0, so a plain truth test cannot tell it from a missing category; compare with undefined
 * instead.
 */
export enum HURT_CATEGORY {
  TOP,
  EFFECT,
  NORMAL,
  HP_RESUME,
}

/**
 * Only NORML has an entry. Other kinds give undefined, and the Partial type makes the compiler
 * remind the caller to handle that.
 */
export const HURT_2_CATEGORY: Readonly<Partial<Record<HURT_TYPE, HURT_CATEGORY>>> = { NORML: HURT_CATEGORY.NORMAL };
export const HURT_CANT_HPSTEAL: ReadonlySet<HURT_TYPE> = new Set([HURT_TYPE.POISON]);
export const HURT_CANT_MISS: ReadonlySet<HURT_TYPE> = new Set([HURT_TYPE.POISON]);

export const ATTACK_TYPE = textEnum(['GROUP', 'SINGLE']);
export type ATTACK_TYPE = keyof typeof ATTACK_TYPE;

export const PROP_SHOOT_CATEGORY = textEnum(['ALL', 'MELEE', 'RANGE']);
export type PROP_SHOOT_CATEGORY = keyof typeof PROP_SHOOT_CATEGORY;

export const ENTRY_CATEGORY = textEnum(['RUNTIME', 'OTHER']);
export type ENTRY_CATEGORY = keyof typeof ENTRY_CATEGORY;

export const RUNTIME_ENTRY_CATEGORY = textEnum(['SKILL', 'BUFF', 'CHILD_ENTRY']);
export type RUNTIME_ENTRY_CATEGORY = keyof typeof RUNTIME_ENTRY_CATEGORY;

/**
 * Continues from 999: ROLE is 1000, ENEMY 1001, ROLE_FLYER 1002 and ENEMY_FLYER 1003. These are
 * plain consecutive numbers, not bits, so groups cannot be combined into a mask.
 */
export enum DETECTION_GROUP {
  NONE = 999,
  ROLE,
  ENEMY,
  ROLE_FLYER,
  ENEMY_FLYER,
}

/** The pairs of groups whose contacts the collision system reports by itself. */
export const DETECTION_MAP: [source: DETECTION_GROUP, target: DETECTION_GROUP][] = [];

export enum COLLIDER_TYPE {
  CIRCLE,
  BOX,
  POLYGON,
}

/**
 * MAIN is 0 and therefore falsy, so a check for a missing mode has to compare with undefined.
 */
export enum GAME_MODE {
  MAIN,
  TRAINING,
  PVP,
  SECRET_REALM,
}

/**
 * A category added here may also need an entry in ACTOR_CATEGORY_LAYER. That table is Partial, so
 * the compiler does not complain when one is left out.
 */
export const ACTOR_CATEGORY = textEnum([
  'NONE',
  'BACKGROUND',
  'ROLE',
  'PET',
  'BULLET',
  'MONSTER',
  'ELITE',
  'BOSS',
  'EFFECT',
  'EFFECT_BACK',
  'EFFECT_BACK_ADD',
  'FLY',
  'DECORATE',
  'BOX',
  'RUNE',
  'SWORD',
]);
export type ACTOR_CATEGORY = keyof typeof ACTOR_CATEGORY;

/** What a category adds to an actor's z order. Runes and swords have none: they always lie on top. */
export const ACTOR_CATEGORY_LAYER: Readonly<Partial<Record<ACTOR_CATEGORY, number>>> = {
  BACKGROUND: -10000,
  EFFECT_BACK_ADD: -4000,
  EFFECT_BACK: -2000,
  NONE: 0,
  ROLE: 0,
  PET: 0,
  MONSTER: 0,
  ELITE: 0,
  BOSS: 0,
  DECORATE: 0,
  BOX: 0,
  BULLET: 2000,
  EFFECT: 6000,
  FLY: 8000,
};

export const ACTOR_TYPE = textEnum(['STATIC_CLEAN', 'STATIC_ZINDEX', 'DYNAMIC']);
export type ACTOR_TYPE = keyof typeof ACTOR_TYPE;

/**
 * Numbered from 0 by position. Adding a member at the end keeps the existing numbers; adding one
 * in between changes those after it.
 */
export enum ACTOR_COMPONENT_TYPE {
  TRANSFORM,
  SPRITE,
  SKELETON,
  RIGIBODY2D,
  POLYGONCOLLIDER,
  SPOTLIGHT,
  POINTLIGHT,
  PREFAB,
  BOXCOLLIDER,
}

export enum GAME_LAYER {
  BACKGROUND,
  BACKGROUND_PACKABLE,
  MAIN_GAME,
  FRONTGROUND,
  PHYSICS,
}

/** The layers whose sprites go into the dynamic atlases. */
export const CAN_PACKABLE_LAYERS: readonly GAME_LAYER[] = [GAME_LAYER.BACKGROUND_PACKABLE, GAME_LAYER.MAIN_GAME];

/**
 * Each member is a separate bit, so groups combine with | and are tested with &: Role | RoleDodge
 * is 8 + 16 = 24. A further group would have to take the next free bit, 32, and not 17.
 */
export enum PHYSICS_GROUP_MASK {
  DEFAULT = 1,
  Physics = 2,
  PhysicsDodge = 4,
  Role = 8,
  RoleDodge = 16,
}

/** How an effect is placed. */
export enum LIFE_EFFECT_MODE {
  FIX_POS,
  FOLLOW_ACTOR,
  FOLLOW_ACTOR_BACK,
}

/** An animation that does not loop counts as ended once more than this share of it has played. */
export const SPINE_ANI_END_RATIO = 0.99;
/** Above a fighter's feet. What stands before him and reaches higher hides him. */
export const FACE_HEIGHT = 90;
export const ACTOR_SCALE = 0.4;
export const DYNAMIC_ATLAS_GRID_SIZE = 128;

/**
 * The listed names serve as keys and values alike. Only bgm_1 stands for a different text, 'bgm',
 * and so is written out by hand.
 */
export const SOUND_ID = {
  ...textEnum([
    'hit',
    'shootChangQiang',
    'arrow',
    'electric02',
    'electric',
    'rocket',
    'boom',
    'merge',
    'fail',
    'propLvUp',
    'talentUp',
    'openBox',
    'coin',
    'shopEnter',
    'atk',
    'atk1',
    'atk2',
    'atk3',
    'bgm_instance',
    'enter_shop',
    'kuang',
    'shoot',
    'strengthen_suc',
    'strengthen_fail',
    'win',
    'lose',
    'xiaochu',
    'pet1ExSkill',
    'pet2ExSkill',
    'pet3ExSkill',
    'pet4ExSkill',
    'game01_bgm',
    'game01_atk',
    'game01_heavy_atk',
    'game01_lose',
    'game01_pick_up',
    'game01_speed_up',
    'game01_win',
  ]),
  bgm_1: 'bgm',
} as const;
/**
 * Takes the values and not the keys, because the two differ for bgm_1: 'bgm' belongs to this type,
 * 'bgm_1' does not.
 */
export type SOUND_ID = (typeof SOUND_ID)[keyof typeof SOUND_ID];

/**
 * The two lists differ in how a name becomes a path: 'ice' gives '2d/frameAnimation/ice', while
 * 'boss' gives '2d/wuqi/boss/boss', with a folder named like its file. The entries after them fit
 * neither pattern and are spelled out. A name must stay unique across all three groups, since a
 * later one silently replaces an earlier one.
 */
export const EFF_PATH = {
  ...pathEnum(
    [
      'chongjiBehind',
      'electric',
      'huixue',
      'yinfu',
      'explode',
      'hudun',
      'hudun_suilie',
      'luoxuanwanbao',
      'ice',
      'iceFront',
      'baozhaBehind',
      'mozhibaozha',
      'dubao_zise',
      'chongjibo',
      'zadi',
      'zhongdu_zise',
      'xuanyun',
      'bing',
      'zhuoshang',
      'jiansu',
    ],
    name => `2d/frameAnimation/${name}`,
  ),
  ...pathEnum(
    [
      'fuhuo',
      'baoji',
      'zhansha',
      'shanguang',
      'glow',
      'dubaokai',
      'zhongdu',
      'feng3',
      'feng2',
      'glow2',
      'shandianbaokai',
      'boss',
      'jingying',
      'glow3',
      'glow4',
      'UIjiesuo',
    ],
    name => `2d/wuqi/${name}/${name}`,
  ),
  xueqing_xunhuan: 'game/prefab/monsterBullet/monsterBullet_02',
  monsterBullet_03: 'game/prefab/monsterBullet/monsterBullet_03',
  propBulletDryIceArrow: 'game/prefab/otherBullet/propBulletDryIceArrow',
  propBulletLangYaBangCi: 'game/prefab/otherBullet/propBulletLangYaBangCi',
  propBulletDian: 'game/prefab/otherBullet/propBulletDian',
  mabi: 'game/effect/EffMabi',
  elephantBuff: '2d/wuqi/elephantBuff',
} as const;

/** Limits, tags, and the flags that the debug menu flips. */
export class Const {
  /**
   * With MIN_ZINDEX this spans the signed 16-bit range. The offsets in ACTOR_CATEGORY_LAYER use up
   * part of it: above FLY's 8000 there is room for 24767 more, below BACKGROUND's -10000 for
   * 22768.
   */
  static readonly MAX_ZINDEX = 32767;
  static readonly MIN_ZINDEX = -32768;
  /**
   * Zero is a real id here, so test for a missing id against undefined and not by truth.
   */
  static readonly MAIN_ROLE_ID = 0;
  /**
   * A text tag, not an item id: ITEM_ID.COIN is '2', so the two never compare equal.
   */
  static readonly ITEM_FLAG_COIN = 'COIN';
  static readonly FIX_AMPLIFY_BUFF = 'FIX_AMPLIFY_BUFF';
  static readonly PERSENT_AMPLIFY_BUFF = 'PERSENT_AMPLIFY_BUFF';
  static readonly REINCARNATION_USE_HOUR = 2;
  static readonly ALTAR_OFFERRING_USE_HOUR = 4;
  static readonly MAX_RUNE_QUALITY = 11;
  static readonly DEBUG_MOVE_SPEED = 1;

  /** Draws collision shapes. */
  static DETECTION_DEBUG = DEBUG_BUILD;
  /** Logs every hit. */
  static FIGHT_LOG_DEBUG = DEBUG_BUILD;
  /**
   * Like the other flags here, not readonly: DEBUG_BUILD only sets the starting value. Under
   * Vitest the mode is 'test' by default, so the flags start off there as well.
   */
  static GAME_LAYER_DEBUG = DEBUG_BUILD;
  static INVINCIBLE_DEBUG = DEBUG_BUILD;
  static ROLE_ATTACK_DEBUG = DEBUG_BUILD;
  static MAGIC_DEBUG = DEBUG_BUILD;
  static DELAUNAY_TRIANGLATION_DEBUG = DEBUG_BUILD;
  static DEBUG_TRIANGULATION = DEBUG_BUILD;
  static FIGHT_POS_DEBUG = DEBUG_BUILD;
}
