/*
 * Draws one row of the invite table and pays out its coins. The row's base task decides both the
 * progress text and the page shown, so the cell itself stores nothing but the row. Tapping invite
 * opens the host's share and logs an event, without touching the task. Tapping obtain moves the
 * task from Finished to GetedReward, redraws the cell and then grants the coins.
 */
import { ITEM_ID } from '@/config/Const';
import type { Row } from '@/config/tables/list';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { StatisticalManager } from '@/platform/StatisticalManager';
import { REASON } from '@/systems/data/REASON';
import { E_BASE_TASK_STATE, mgrBaseTask } from '@/systems/mgrBaseTask';
import { grantWithTip } from '@/systems/rules/costs';
import { UiButton } from '@/toolkit/components/UiButton';
import { GRichTextField } from '@/toolkit/text/GRichTextField';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

const INVITE_EVENT = 91011;

/**
 * A locked task shares the page of a running one, so the player sees no difference between them.
 * The Record type demands an entry for every state of the enum.
 */
const PAGE_OF_STATE: Record<E_BASE_TASK_STATE, string> = {
  [E_BASE_TASK_STATE.locked]: 'open',
  [E_BASE_TASK_STATE.Executing]: 'open',
  [E_BASE_TASK_STATE.Finished]: 'finish',
  [E_BASE_TASK_STATE.GetedReward]: 'obtained',
};

/** One number of shares to reach, with its coins. */
export class CustomInviteItem extends defineView(CustomComponentBase, 'ui://invite/CustomInviteItem', () => ({
  CC_buttonInvite: UiButton,
  CC_buttonObatined: UiButton,
  CC_buttonObtain: UiButton,
  CC_labelDesc: GRichTextField,
  CC_labelProgress: UiText,
  CC_labelReward: UiText,
})) {
  private row?: Row<'invite_reward_db'>;

  /**
   * Runs again and again on the same cell, possibly with another row, so it must write every label
   * and the page each time.
   */
  @requireResourceLoaded
  fillData(row: Row<'invite_reward_db'>): void {
    this.row = row;
    this.labelDesc.text = row.desc;
    this.labelReward.text = String(row.goldNum);
    // The parts of the progress are joined, so 2 and 5 read as "2/5".
    this.labelProgress.text = mgrBaseTask.getBaseTaskProgress(row.baseTaskId).join('/');
    this.setPage('state', PAGE_OF_STATE[mgrBaseTask.getBaseTaskState(row.baseTaskId)]);
  }

  onClickButtonInvite(): void {
    SdkBridgeTavoSDKV7.openShare();
    StatisticalManager.commonEvent(INVITE_EVENT);
  }

  onClickButtonObtain(): void {
    const { row } = this;
    // The state is read afresh, because the page on screen may be older than the task. Before the
    // first fill there is no row, and the tap does nothing.
    if (!row || mgrBaseTask.getBaseTaskState(row.baseTaskId) !== E_BASE_TASK_STATE.Finished) return;
    // Set before the grant, so that a second tap stops at the check above and the coins are paid
    // once.
    mgrBaseTask.setBaseTaskState(row.baseTaskId, E_BASE_TASK_STATE.GetedReward);
    this.fillData(row);
    StatisticalManager.commonEvent(row.statisId);
    grantWithTip(ITEM_ID.COIN, row.goldNum, REASON.INVITE_REWARD);
  }

  onClickButtonObatined(): void {
    mgrTip.showMsgTip('已领取!');
  }
}
