import { db } from '@/config/db';
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Tools } from '@/foundation/Tools';
import { nextMidnight } from '@/systems/rules/days';
import { mgrGameTimer } from './mgrGameTimer';

/** Only advertisements that this switch governs count towards a level. */
const COUNTED_RATIO_SWITCH = 'a_reward_ad_ratios';

const newRecord = () => ({ bUnlocked: false, adCount: 0, lastVipLevel: 0, lastObtainTime: 0 });

/** VIP levels, earned by watching advertisements. The game doesn't register it, so everybody is at level 0. */
export class mgrVip extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrVip';

  private static saved = newRecord();

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    MsgHandler.registerListeners(this, {
      [BaseMsg.AD_MANAGER_REWARD_AD_SUCCESS]: ({ adEventId }) => this.countAd(adEventId),
    });
  }

  static override loadRecord(): void {
    this.saved = this.readRecord(newRecord());
  }

  static override saveRecord(): void {
    this.writeRecord(this.saved);
  }

  static getAdCount(): number {
    return this.saved.adCount;
  }

  /** A new level may claim the daily reward again. */
  static getVipLevel(): number {
    if (!this.saved.bUnlocked) return 0;
    const rows = Object.values(db.get_vip_db());
    const level = (rows.find(row => row.levelUpExp > this.saved.adCount) ?? rows.at(-1))?.level ?? 0;
    if (level !== this.saved.lastVipLevel) {
      this.saved.lastVipLevel = level;
      this.saved.lastObtainTime = 0;
      this.saveRecord();
    }
    return level;
  }

  static getMaxVipLevel(): number {
    let level = 0;
    while (db.get_from_vip_db(level + 1, true)) level += 1;
    return level;
  }

  /** Whether today's reward has been claimed. */
  static isObtain(): boolean {
    return Tools.isOneDay(this.saved.lastObtainTime, mgrGameTimer.getRealWorldTime());
  }

  /** Seconds until the next claim. */
  static geObtaintLeftTime(): number {
    return Math.max(0, nextMidnight(this.saved.lastObtainTime) - mgrGameTimer.getRealWorldTime());
  }

  private static countAd(adEventId: string): void {
    if (db.get_from_ad_event_db(adEventId)?.ratioCopId !== COUNTED_RATIO_SWITCH) return;
    this.saved.adCount += 1;
    this.saveRecord();
  }
}
