/*
 * Ties each game message key to the type of its payload; these are types alone, so nothing here
 * checks a payload at run time.
 */
import type { Node } from '@/engine/Node';

/** The payload of each of the game's messages; `undefined` where there is none. */
export interface GameMessages {
  MSG_BASE_TASK_FINISHED: string;
  MSG_BASE_TASK_REWARD: string;
  /**
   * Not interchangeable with the framework's `ITEM_AMOUNT_CHANGED`, whose number is called
   * `amountDelta`.
   */
  MSG_ITEM_AMOUNT_CHANGED: { itemId: string; amount: number; reason?: string | number };
  MSG_GAME_TIME_UPDATE: undefined;
  MONSTER_DIE: { uuid: number };
  MSG_CLOSE_ALL_PANEL: undefined;
  /**
   * A bare number, unlike `MONSTER_DIE`, which wraps its number in an object.
   */
  MSG_ROLE_DIE: number;
  MSG_RANK_LIST_REFRESH: undefined;
  /**
   * A listener has to narrow this before it can read anything from it.
   */
  MSG_RANK_USER_REFRESH: unknown;
  MSG_UPDATE_SELFDATA: undefined;
  SHOP_TO_MERCHANT: undefined;
  ROLE_LEVEL_UP: undefined;
  MONSTER_WAVE_REFRESH: undefined;
  ROLE_EXP_CHANGED: undefined;
  MSG_ROLE_ENTRY_CHANGED: undefined;
  MSG_POST_LOOKED: undefined;
  MSG_POST_TAKED: undefined;
  MSG_POST_STAR: undefined;
  MSG_POST_GET_MAILS_SUC: undefined;
  MSG_POST_DELETE: undefined;
  MSG_POST_ADD: undefined;
  RELIC_LEVEL_CHANGED: undefined;
  MSG_ENTER_SECRET: undefined;
  MSG_GOT_ITEM_PANEL_CLOSE: undefined;
  /** What comes back daily is there again: at 05:00, and the arena's tickets at midnight. */
  MSG_DAY_TURNED: undefined;
  MSG_UNLOCK_GEMSTONE: undefined;
  MSG_RECEIVE_START_REWARD: undefined;
  MSG_WEAR_FASHION: undefined;
  MSG_CHANGE_MY_RANK_SCORE: undefined;
  MSG_UNLOCK_PET: undefined;
  MSG_CHANGE_FOLLOW_PET: undefined;
  GAME_BEGIN: undefined;
  GAME_PAUSE: undefined;
  GAME_RESUME: undefined;
  GAME_OVER: undefined;
  GAME_HEAVY_ATK: undefined;
  GAME_SPRINT: undefined;
  /**
   * Carries a live engine node, not plain data like the other payloads.
   */
  GAME_ENEMY_HERO_DEAD: Node;
  GAME_REFRESH_HERO_INFO: undefined;
  GAME_DROP_FOLLOW_SOLDIER: { pos: { x: number; y: number } };

  // Keys that are written as plain texts.
  MSG_CANCEL_GUIDE: undefined;
  SWORD_DANCE_HIT: string;
  DO_TOUCH_BEGIN: undefined;
  MSG_DEBUG_KEY_DOWN: string;
  MSG_DEBUG_KEY_UP: string;
  MSG_POST_SEND: undefined;
  MSG_CTRL_1: undefined;
  MSG_TEST_MSG_SYSTEM: unknown;
  /**
   * `mgrSound` listens for this to let its music go on, unless a pause or a volume of 0 keeps it
   * silent.
   */
  MSG_SCENE_LOADED: undefined;
}
