// The closed sets of texts that table rows share with the managers that read them.
import { textEnum } from './textEnum';

/**
 * The constant and the type share one name: expressions use the object, type positions the union
 * of its keys. A text added to the list therefore widens the type too, here and in the pairs
 * below.
 */
export const MARK_TYPE = textEnum(['ATTACK', 'DEFENCE', 'HP']);
export type MARK_TYPE = keyof typeof MARK_TYPE;

export const RELIC_TYPE = textEnum([
  'CORE',
  'NORMAL',
  'WEAPON',
  'HEADWEAR',
  'TOP',
  'BOTTOMS',
  'BOOTS',
  'HAND_GUARD',
  'RING',
  'NECKLACE',
]);
export type RELIC_TYPE = keyof typeof RELIC_TYPE;

export const GEMSTONE_TYPE = textEnum([
  'CRITICAL_RATIO',
  'CRITICAL_DAMAGE',
  'HPSTEAL',
  'PARRY',
  'RAMPAGE_SPEED',
  'MARK_SPEED',
  'BREAK_DOWN_RATIO',
  'DROP_RATIO',
  'DAMAGE_REDUCTION',
]);
export type GEMSTONE_TYPE = keyof typeof GEMSTONE_TYPE;

export const SECRET_REALM_TYPE = textEnum(['TREASURE', 'TRIAL_TOWER', 'MATERIAL', 'PET']);
export type SECRET_REALM_TYPE = keyof typeof SECRET_REALM_TYPE;

export const PLAY_METHOD = textEnum(['RUNE', 'CLOSET', 'PVP', 'SHOP', 'RELIC', 'GEMSTONE', 'WING', 'PET']);
export type PLAY_METHOD = keyof typeof PLAY_METHOD;

/**
 * The first element of a fashion row's `access`. It decides how the texts after it are to be read,
 * so a new kind needs its own reading of them.
 */
export const FASHION_ACCESS = textEnum(['EQUIPMENT', 'BUY', 'VIP']);
export type FASHION_ACCESS = keyof typeof FASHION_ACCESS;

export const SHOP_COST_TYPE = textEnum(['ITEM', 'AD']);
export type SHOP_COST_TYPE = keyof typeof SHOP_COST_TYPE;

/** The pages of the main screen. */
export const MAIN_PAGE = textEnum(['ROLE', 'RUNE_STONE', 'CAMP', 'RELIC', 'STAGE']);
export type MAIN_PAGE = keyof typeof MAIN_PAGE;

/**
 * Merges two entries into the `Messages` interface of the handler's module. This types the
 * payloads at compile time and registers nothing at run time.
 */
declare module '@/foundation/MsgHandler' {
  interface Messages {
    /**
     * The payload is an object with one field, whereas the message below carries the bare page
     * text.
     */
    MSG_UNLOCK_NEW_PALY_METHOD: { playMethodId: PLAY_METHOD };
    MSG_CHANGE_MAIN_PAGE: MAIN_PAGE;
  }
}
