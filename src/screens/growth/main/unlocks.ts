import { MAIN_PAGE, type PLAY_METHOD } from '@/config/kinds';

interface Unlock {
  page: MAIN_PAGE;
  /** Tells the page that it has a new button. */
  message?: 'MSG_UNLOCK_GEMSTONE' | 'MSG_UNLOCK_PET';
}

/** Where on the main screen each play method lives. */
export const UNLOCKS: Record<PLAY_METHOD, Unlock> = {
  RUNE: { page: MAIN_PAGE.RUNE_STONE },
  CLOSET: { page: MAIN_PAGE.CAMP },
  PVP: { page: MAIN_PAGE.CAMP },
  SHOP: { page: MAIN_PAGE.CAMP },
  WING: { page: MAIN_PAGE.CAMP },
  RELIC: { page: MAIN_PAGE.RELIC },
  GEMSTONE: { page: MAIN_PAGE.ROLE, message: 'MSG_UNLOCK_GEMSTONE' },
  PET: { page: MAIN_PAGE.ROLE, message: 'MSG_UNLOCK_PET' },
};
