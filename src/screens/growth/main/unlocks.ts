import { GUIDE_ID } from '@/config/ids/guides';
import { MAIN_PAGE, type PLAY_METHOD } from '@/config/kinds';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrGame } from '@/systems/mgrGame';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { GuideManager } from '@/ui/guide/GuideManager';

interface Unlock {
  page: MAIN_PAGE;
  /** What follows once the icon has landed and the play method counts as open. */
  introduce?: () => void;
}

/** Starts a guide together with the secret realm that it tells of. */
function guideToRealm(guideId: number, stageId: number, templateId: number): void {
  if (!mgrGame.isCanTrigerGuide(guideId)) return;
  mgrSecretRealm.tryTriggerSecretRealm(stageId, templateId);
  GuideManager.tryStartGuide(guideId);
}

/** Where on the main screen each play method lives, and how it is introduced. */
export const UNLOCKS: Record<PLAY_METHOD, Unlock> = {
  RUNE: { page: MAIN_PAGE.RUNE_STONE, introduce: () => guideToRealm(GUIDE_ID.RUNE_STONES, 1, 1001) },
  CLOSET: { page: MAIN_PAGE.CAMP, introduce: () => GuideManager.tryStartUnlessCompleted(GUIDE_ID.CLOTHES) },
  PVP: { page: MAIN_PAGE.CAMP },
  SHOP: { page: MAIN_PAGE.CAMP },
  WING: { page: MAIN_PAGE.CAMP, introduce: () => GuideManager.tryStartUnlessCompleted(GUIDE_ID.WINGS) },
  RELIC: {
    page: MAIN_PAGE.RELIC,
    introduce() {
      if (mgrRelic.getAllCoreRelics().length > 0) guideToRealm(GUIDE_ID.CORE_RELIC, 2, 2001);
    },
  },
  GEMSTONE: {
    page: MAIN_PAGE.ROLE,
    introduce() {
      MsgHandler.sendMsg(MESSAGE.MSG_UNLOCK_GEMSTONE);
      GuideManager.tryStartGuide(GUIDE_ID.GEMSTONES);
    },
  },
  PET: {
    page: MAIN_PAGE.ROLE,
    introduce() {
      MsgHandler.sendMsg(MESSAGE.MSG_UNLOCK_PET);
      GuideManager.tryStartGuide(GUIDE_ID.PETS);
    },
  },
};
