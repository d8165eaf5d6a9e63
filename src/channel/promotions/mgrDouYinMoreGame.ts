/*
 * Listens for the host's answer about its list of games and grants coins the first time a game's
 * name is reported. The names already paid are kept in one static array, which onLoad fills from
 * the record before it registers the listener, so an early answer is checked against past
 * payments. Each payment adds the name, grants the coins and then writes the record.
 */
import { ITEM_ID } from '@/config/Const';
import { BaseMsg } from '@/foundation/BaseMsg';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { succeeded, textOf } from '@/platform/results/fields';
import { REASON } from '@/systems/data/REASON';
import { grantWithTip } from '@/systems/rules/costs';

const COINS = 100;

/** Pays once for each game that the player tries from the host's own list of games. */
export class mgrDouYinMoreGame extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrDouYinMoreGame';

  private static receivedRewardIds: string[] = [];

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    MsgHandler.registerListener(this, BaseMsg.SDK_ON_CHANNEL_MORE_GAME_REWARD_RESULT, answer => {
      if (succeeded(answer)) this.receiveReward(textOf(answer.appName));
      else log.error('展示更多游戏 失败！');
    });
  }

  static override loadRecord(): void {
    this.receivedRewardIds = this.readRecord({ receivedRewardIds: [] }).receivedRewardIds;
  }

  static override saveRecord(): void {
    this.writeRecord({ receivedRewardIds: this.receivedRewardIds });
  }

  static isReceivedReward(appName: string): boolean {
    return this.receivedRewardIds.includes(appName);
  }

  static receiveReward(appName: string): void {
    // An answer without a name, or with one already paid, ends here, so a repeated answer grants
    // nothing.
    if (!appName || this.isReceivedReward(appName)) return;
    this.receivedRewardIds.push(appName);
    grantWithTip(ITEM_ID.COIN, COINS, REASON.MORE_GAMES);
    this.saveRecord();
  }
}
