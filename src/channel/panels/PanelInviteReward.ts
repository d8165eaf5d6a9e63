/*
 * Lists the invite rewards and keeps their order and progress current while the panel is open. It
 * asks the host once for the shares, then sorts and redraws on a timer, so a changed task appears
 * without any message.
 */
import { db } from '@/config/db';
import type { Row } from '@/config/tables/list';
import { Timer } from '@/foundation/Timer';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { mgrBaseTask } from '@/systems/mgrBaseTask';
import { UiList } from '@/toolkit/components/UiList';
import { CustomPanelBase } from '@/ui/view/CustomPanelBase';
import { defineView } from '@/ui/view/defineView';
import { CustomInviteItem } from './CustomInviteItem';

const REFRESH_SECONDS = 0.2;

const stateOf = (row: Row<'invite_reward_db'>) => mgrBaseTask.getBaseTaskState(row.baseTaskId);

/** Coins for sharing the game: taken rewards first, then those to take, then those on their way. */
export class PanelInviteReward extends defineView(CustomPanelBase, 'ui://invite/PanelInviteReward', () => ({
  CC_listItems: UiList,
})) {
  override readonly PANEL_NAME = '邀请有礼';
  /**
   * Object.values makes a new array, so sorting it in place leaves the config table's order alone.
   */
  private readonly rows = Object.values(db.get_invite_reward_db());

  override isTimeStop(): boolean {
    return false;
  }

  override isContentFullScreen(): boolean {
    return false;
  }

  override isClickShadowClose(): boolean {
    return true;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.listItems.setVirtual();
    this.listItems.setRenderer(CustomInviteItem, (index, cell) => cell.fillData(this.rows[index]));
    this.fill();
    SdkBridgeTavoSDKV7.queryShare();
    Timer.callLoop(REFRESH_SECONDS, () => this.fill(), this.node);
  }

  private fill(): void {
    // Higher state values come first, so the order rests on the numbers of the enum. Equal states
    // give 0, and the id decides: ids 3 and 1 end up as 1, 3.
    this.rows.sort((first, second) => stateOf(second) - stateOf(first) || first.id - second.id);
    // The count stays the same, but this assignment is what makes the cells draw again. It must
    // follow the sort, as the renderer reads rows by index.
    this.listItems.numItems = this.rows.length;
  }
}
