/*
 * Refills items over time by comparing the corrected clock with one saved stamp per item. A
 * repeating timer goes through the table twice a second and hands each row to the timed or the
 * daily rule, and both add items through refill. Since the stamps are saved, time spent away from
 * the game is made up on the first pass after loading.
 */
import { db } from '@/config/db';
import type { ItemRecoverRow } from '@/config/tables/items';
import { finite } from '@/contract/shapes';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Timer } from '@/foundation/Timer';
import { Tools } from '@/foundation/Tools';
import { REASON } from '@/systems/data/REASON';
import { dropDamaged } from '@/systems/data/schemas';
import { nextMidnight } from '@/systems/rules/days';
import { mgrGameTimer } from './mgrGameTimer';
import { mgrItems } from './mgrItems';

const RECOVER_MODE = { TIMED: 1, DAILY: 2 } as const;
/**
 * In seconds.
 */
const PASS_INTERVAL = 0.5;

/** Refills items, period by period or once a day. */
export class mgrItemRecover extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrItemRecover';

  /** By item: when the running period began, or when the last daily refill was. 0 while nothing counts. */
  private static recoverCostTimes: Partial<Record<string, number>> = {};
  private static timer?: Timer;

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    // Loading can happen again, and a loop left running would double the passes.
    this.timer?.stop();
    this.timer = Timer.callLoop(PASS_INTERVAL, () => this.refillAll(), true);
  }

  static override loadRecord(): void {
    // A stamp that isn't a finite number is dropped and then reads as 0, so its item starts
    // counting afresh.
    this.recoverCostTimes = dropDamaged(this.readRecord({ recoverCostTimes: {} }).recoverCostTimes, finite);
  }

  static override saveRecord(): void {
    this.writeRecord({ recoverCostTimes: this.recoverCostTimes });
  }

  static getRecoverMaxAmount(itemId: string): number {
    return db.get_from_item_recover_db(itemId)?.maxAmount ?? 0;
  }

  /** Seconds until the next refill, or null when none is coming. */
  static getRecoverRemainTime(itemId: string): number | null {
    const row = db.get_from_item_recover_db(itemId);
    const now = mgrGameTimer.getRealWorldTime();
    const stamp = this.getStamp(itemId);
    // The floor of 0 covers the moment between the end of a period and the pass that notices it.
    if (row?.mode === RECOVER_MODE.TIMED && stamp) return Math.max(0, row.recoverTime - (now - stamp));
    if (row?.mode !== RECOVER_MODE.DAILY || mgrItems.getItemAmount(itemId) >= row.maxAmount) return null;
    // The day turns recoverTime seconds after midnight. With 18000 (five hours) and a clock at
    // 03:00, the shifted time is 22:00, its next midnight shifted back is 05:00, and 7200 seconds
    // remain.
    return nextMidnight(now - row.recoverTime) + row.recoverTime - now;
  }

  static _setRecoverCostTime(itemId: string, stamp: number): void {
    // Each pass sets stamps, mostly unchanged ones; without this test the record would be written
    // twice a second.
    if (stamp === this.getStamp(itemId)) return;
    this.recoverCostTimes[itemId] = stamp;
    this.saveRecord();
  }

  private static getStamp(itemId: string): number {
    return this.recoverCostTimes[itemId] ?? 0;
  }

  private static refillAll(): void {
    const now = mgrGameTimer.getRealWorldTime();
    let hasDayTurned = false;
    for (const row of Object.values(db.get_item_recover_db())) {
      if (row.mode === RECOVER_MODE.TIMED) this.refillTimed(row, now);
      else if (row.mode === RECOVER_MODE.DAILY && this.refillDaily(row, now)) hasDayTurned = true;
    }
    // Sent once, after all rows are done, so listeners find every refill in place however many
    // daily items there are.
    if (hasDayTurned) MsgHandler.sendMsg(MESSAGE.MSG_DAY_TURNED);
  }

  private static refillTimed(row: ItemRecoverRow, now: number): void {
    if (mgrItems.getItemAmount(row.id) >= row.maxAmount) {
      // Clearing the stamp while full means that a new period starts only at the first pass after
      // something is spent.
      this._setRecoverCostTime(row.id, 0);
      return;
    }
    // After the clock moved back, the period starts again.
    const start = Math.min(this.getStamp(row.id) || now, now);
    const periods = Math.floor((now - start) / row.recoverTime);
    // Keeps the unfinished part of a period: with a period of 300, a stamp of 1000 and a clock at
    // 1750, two periods are paid and the stamp moves to 1600. It must precede refill, which may
    // clear the stamp.
    this._setRecoverCostTime(row.id, start + periods * row.recoverTime);
    if (periods > 0) this.refill(row, periods);
  }

  /** Tells whether a new day has begun. */
  private static refillDaily(row: ItemRecoverRow, now: number): boolean {
    const stamp = this.getStamp(row.id);
    if (stamp && Tools.isOneDay(now - row.recoverTime, stamp - row.recoverTime)) return false;
    this._setRecoverCostTime(row.id, now);
    // An item seen for the first time is only stamped; its first refill comes with the next day.
    if (stamp) this.refill(row, 1);
    return stamp > 0;
  }

  private static refill(row: ItemRecoverRow, periods: number): void {
    const held = mgrItems.getItemAmount(row.id);
    const target = Math.min(held + row.recoverAmount * periods, row.maxAmount);
    // A daily item cleared here gets a new stamp on the next pass, without a second refill,
    // because refillDaily takes 0 for a first sight.
    if (target === row.maxAmount) this._setRecoverCostTime(row.id, 0);
    mgrItems.addItemAmount(row.id, target - held, REASON.REFILL);
  }
}
