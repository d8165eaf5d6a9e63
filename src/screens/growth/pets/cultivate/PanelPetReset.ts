/*
 * Lists what a reset would give back, then carries it out once watchAd calls back. The refunds are
 * worked out when the panel loads, from the same pet that is reset later. Whoever opened the panel
 * can pass a callback to redraw its own view.
 */
import { db } from '@/config/db';
import type { PetData } from '@/config/ItemData';
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { watchAd } from '@/screens/watchAd';
import { mgrPet } from '@/systems/mgrPet';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { fillEach } from '../fillEach';

export interface PanelPetResetContext {
  petData: PetData;
  fOnReset?: () => void;
}

/** Takes a pet back to its first level for an advertisement, and tells what that refunds. */
export class PanelPetReset extends defineView(PopupBase<PanelPetResetContext>, 'ui://pet/PanelPetReset', () => ({
  CC_nodeRefund1: UiComponent,
  CC_nodeRefund2: UiComponent,
  CC_loaderItem1: UiLoader,
  CC_loaderItem2: UiLoader,
  CC_labelAmount1: UiText,
  CC_labelAmount2: UiText,
  CC_buttonReset: UiButton,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const icons = [this.loaderItem1, this.loaderItem2];
    const labels = [this.labelAmount1, this.labelAmount2];
    const refunds = mgrPet.getResetPetResults(this.context.petData);
    // Icons and labels are matched to their cards by index. A single refund fills the first card
    // and hides the second.
    fillEach([this.nodeRefund1, this.nodeRefund2], refunds, (_card, { itemId, amount }, index) => {
      icons[index].url = db.get_from_item_db(itemId)?.icon;
      labels[index].text = `${amount}`;
    });
  }

  onClickButtonReset(): void {
    watchAd(AD_EVENT_DB_ID.reward_reset_pet, () => this.reset());
  }

  private reset(): void {
    // Only the tip depends on success. The panel closes and the callback runs either way, so the
    // callback must not take a reset for granted.
    if (mgrPet.resetPet(this.context.petData)) mgrTip.showMsgTip('宠物已重置！');
    this.close();
    this.context.fOnReset?.();
  }
}
