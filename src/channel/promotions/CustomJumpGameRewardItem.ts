/*
 * Shows one promoted game, its reward and whether that was received. A tap jumps to the game with
 * the jump type 'reward'. The cell pays nothing itself and only displays what the promotion says.
 */
import { db } from '@/config/db';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { Transition } from '@/toolkit/motion/Transition';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { jumpTo, type Promotion, showIcon } from './Promotion';

/** A promoted game with what the host pays for trying it. */
export class CustomJumpGameRewardItem extends defineView(
  CustomComponentBase,
  'ui://channel/CustomJumpGameRewardItem',
  () => ({
    CC_button: UiButton,
    CC_labelReceivedFlag: UiComponent,
    CC_labelRewardAmount: UiText,
    CC_loaderIcon: UiLoader,
    CC_loaderRewardIcon: UiLoader,
    CC_transShake: Transition,
  }),
) {
  private promotion?: Promotion;

  @requireResourceLoaded
  fillData(promotion: Promotion): void {
    // Kept for the tap, which thus leads to the game filled in last.
    this.promotion = promotion;
    showIcon(this.loaderIcon, promotion.url);
    this.labelReceivedFlag.visible = promotion.bReceived;

    const { reward } = promotion;
    // Set in both directions, because a cell may show a game with a reward after one without. The
    // early return below leaves the old icon and amount in place, but hidden.
    this.loaderRewardIcon.visible = reward !== undefined;
    this.labelRewardAmount.visible = reward !== undefined;
    if (!reward) return;
    const [itemId, amount] = reward;
    this.loaderRewardIcon.url = db.get_from_item_db(itemId)?.icon;
    // An amount of 20 reads as "*20".
    this.labelRewardAmount.text = `*${amount}`;
  }

  onClickButton(): void {
    jumpTo(this.promotion?.index, 'reward');
  }
}
