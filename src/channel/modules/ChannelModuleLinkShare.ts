/*
 * Opens the host's share dialog and pays when a share result reports success. The request and the
 * reward are linked only through messages, so shares started elsewhere pay as well. A daily count,
 * kept in the record, caps the rewards.
 */
import { CopManager } from '@/config/CopManager';
import { BaseMsg } from '@/foundation/BaseMsg';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { countOfToday, NO_REWARDS } from './dailyCount';
import { FlaggedModule } from './gatedModules';

const RECORD_KEY = 'ChannelModuleLinkShare';
const MAX_DAILY_RECEIVED_COUNT = 3;

/** Pays for a day's first shares of the game, whoever started them. */
export class ChannelModuleLinkShare extends FlaggedModule {
  protected readonly flag = 'isShareEnabled';
  private readonly today = countOfToday(this.readRecord(RECORD_KEY, NO_REWARDS));

  constructor(moduleId: string) {
    super(moduleId);
    for (const message of [BaseMsg.SDK_SHARE_RESULT, BaseMsg.SDK_APP_SHARE_RESULT]) {
      // Both kinds of share result feed the same count.
      MsgHandler.registerListener(this, message, ({ bSuccessful }) => bSuccessful && this.recieveReward());
    }
  }

  openShare(): void {
    SdkBridgeTavoSDKV7.openShare();
  }

  recieveReward(): void {
    // Counts of 0, 1 and 2 pay and end at 3; the fourth success is only logged.
    if (this.today.dailyReceivedCount >= MAX_DAILY_RECEIVED_COUNT) {
      log.log('ChannelModuleLinkShare.receiveReward 今日已领取%d次，跳过发奖。', MAX_DAILY_RECEIVED_COUNT);
      return;
    }
    log.log('ChannelModuleLinkShare.receiveReward 发放奖励');
    this.today.dailyReceivedCount += 1;
    // Recorded before the grant, whose request for a write then takes the new count along.
    this.writeRecord(RECORD_KEY, this.today);
    this.grantRewards(FrameworkAdapter.ITEM_CHANGE_REASON_LINK_SHARE);
  }

  override isTriggerEnabled(index: number): boolean {
    return this.isSupported && super.isTriggerEnabled(index);
  }

  override onTrigger(): void {
    this.openShare();
  }

  protected override get isSupported(): boolean {
    // Host support alone is not enough: the configured switch must be on too, and it is read anew
    // each time.
    return super.isSupported && CopManager.getBooleanValue('b_share_enabled');
  }
}
