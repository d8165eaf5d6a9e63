import { db } from '@/config/db';
import { Panels } from '@/config/Panels';
import { resources } from '@/engine/resources/resources';
import { log } from '@/foundation/log';
import { watchAd } from '@/screens/watchAd';
import { UiButton } from '@/toolkit/components/UiButton';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { enterSideGame } from './doors';

/** Explains the side game and starts it for a rewarded ad. */
export class PanelPreSecondaryGame extends defineView(PopupBase, 'ui://secondaryGame/PanelPreSecondaryGame', () => ({
  CC_buttonAdStart: UiButton,
  CC_buttonClose: UiButton,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.onAdUiShow(db.AD_EVENT_DB_ID.reward_start_secondary_game);
  }

  onClickButtonAdStart(): void {
    log.log('PanelPreSecondaryGame.onClickButtonAdStart');
    // The square loads while the ad plays, so that no empty screen follows it.
    resources.preload('scene/SceneGame02');
    resources.preload('prefab/bg/bg');
    watchAd(db.AD_EVENT_DB_ID.reward_start_secondary_game, () => {
      // A slow ad may end in the middle of a battle, which the match must not cost him.
      if (ViewManager.isPanelOpening(Panels.PanelMain)) enterSideGame();
    });
  }

  onClickButtonClose(): void {
    log.log('PanelPreSecondaryGame.onClickButtonClose');
    this.close();
  }
}
