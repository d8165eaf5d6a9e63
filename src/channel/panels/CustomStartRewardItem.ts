/*
 * Shows the start reward of one id and lets the player claim it. The config tables give title,
 * amount, icon and frame, while mgrStartReward decides which of the three pages appears. A tap
 * only passes the id on to that manager, and the cell changes its page when its list fills it
 * again.
 */
import { db } from '@/config/db';
import { mgrStartReward } from '@/systems/mgrStartReward';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** The reward of one day: still to earn, ready, or taken. */
export class CustomStartRewardItem extends defineView(
  CustomComponentBase,
  'ui://channel/CustomStartRewardItem',
  () => ({
    CC_buttonReceive: UiButton,
    CC_labelAmount: UiText,
    CC_labelTitle: UiText,
    CC_loaderIcon: UiLoader,
    CC_loaderKuang: UiLoader,
    CC_nodeNoReward: UiComponent,
    CC_nodeReceived: UiComponent,
  }),
) {
  private rewardId = 0;

  @requireResourceLoaded
  fillData(rewardId: number): void {
    const row = db.get_from_weixin_login_reward_db(rewardId);
    // An unknown id leaves the cell as it was, with the earlier id still behind the button.
    if (!row) return;
    const [itemId, amount] = row.reward;
    const item = db.get_from_item_db(itemId);
    this.rewardId = rewardId;
    this.labelTitle.text = row.title;
    this.labelAmount.text = String(amount);
    this.loaderIcon.url = item?.icon;
    // The frame comes from the item's quality. Without an item, both the icon and the frame are
    // cleared.
    this.loaderKuang.url = item && db.get_from_equipment_quality_db(item.quality)?.qualityBgFromItem;

    // Taken is tested first, so a received reward shows as taken whatever isCanReceiveReward
    // answers.
    if (mgrStartReward.isStartRewardReceived(rewardId)) this.setPage('state', 'taken');
    else this.setPage('state', mgrStartReward.isCanReceiveReward(rewardId) ? 'ready' : 'waiting');
  }

  onClickButtonReceive(): void {
    mgrStartReward.receivedStartReward(this.rewardId);
  }
}
