import { db } from '@/config/db';
import { BaseMsg } from '@/foundation/BaseMsg';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { UiList } from '@/toolkit/components/UiList';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { CustomStartRewardItem } from './CustomStartRewardItem';

/** The rewards for the days on which the game was started from the host's side bar. */
export class PanelWeiXinStartLogin extends defineView(PopupBase, 'ui://channel/PanelWeiXinStartLogin', () => ({
  CC_listReward: UiList,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const rows = Object.values(db.get_weixin_login_reward_db());
    this.listReward.setVirtual();
    this.listReward.setRenderer(CustomStartRewardItem, (index, cell) => cell.fillData(rows[index].id));
    this.listReward.numItems = rows.length;
    const refresh = () => this.listReward.refreshVirtualList();
    MsgHandler.registerListeners(this, {
      [MESSAGE.MSG_RECEIVE_START_REWARD]: refresh,
      // The next day's start, when the game only comes back to the front.
      [BaseMsg.SDK_LAUNCH_REWARD_RESULT]: refresh,
    });
  }
}
