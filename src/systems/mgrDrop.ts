import * as v from 'valibot';
import { db } from '@/config/db';
import type { ItemAmount } from '@/config/ItemData';
import type { DropItem, DropRow } from '@/config/tables/items';
import { count, finite, texts } from '@/contract/shapes';
import { log } from '@/foundation/log';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Storage } from '@/foundation/Storage';
import { Tools } from '@/foundation/Tools';
import { dropDamaged } from '@/systems/data/schemas';
import { canPay, pay } from '@/systems/rules/costs';
import { pickWeighted, snapToWhole, sumOf } from '@/systems/rules/numbers';
import { mgrTip } from '@/ui/tips/mgrTip';
import { Condition } from './conditions/Condition';
import { mgrGameTimer } from './mgrGameTimer';
import { mgrItems } from './mgrItems';
import { mgrPet } from './mgrPet';

export const DROP_MODE = {
  /** Every row rolls on its own. */
  NORMAL: 'NORMAL',
  /** One row, by weight. */
  TABLE: 'TABLE',
  /** One row by weight, with the sum of the weights as the chance of any. */
  RATIOTABLE: 'RATIOTABLE',
  /** A prize wheel: one row by weight, paid for, and each row only so often. */
  LIMITTABLE: 'LIMITTABLE',
} as const;
export type DROP_MODE = keyof typeof DROP_MODE;

export const DROP_NONE_REPEAT_MODE = {
  /** Only items that the player doesn't hold. */
  G: 'G',
  /** Only items that the row never gave. */
  L: 'L',
  /** Any item. */
  N: 'N',
} as const;

export interface DropResult {
  /** The last row that dropped, or -1. */
  dropIndex: number;
  quality: number;
  items: ItemAmount[];
}

const rowRecordSchema = v.object({ count, itemIds: texts });
const dropInfoSchema = v.object({
  freeCount: count,
  lastFreeRefreshTime: finite,
  record: v.record(v.string(), rowRecordSchema),
});
type RowRecord = v.InferOutput<typeof rowRecordSchema>;
type DropInfo = v.InferOutput<typeof dropInfoSchema>;

/** Rolls drop tables, and remembers the prize wheel's wins and free turns. */
export class mgrDrop extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrDrop';

  private static dropInfo: Partial<Record<string, DropInfo>> = {};

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
  }

  static override loadRecord(): void {
    this.dropInfo = dropDamaged(this.readRecord({ dropInfo: {} }).dropInfo, dropInfoSchema);
  }

  /** Asks for no write: the items that come with a roll do. */
  static override saveRecord(): void {
    Storage.setData(this.RECORD_KEY, { dropInfo: this.dropInfo });
  }

  static drop(dropId: string, bGive = true, bFree = false, reason = ''): DropResult {
    const result: DropResult = { dropIndex: -1, quality: 0, items: [] };
    const first = dropId ? db.get_from_drop_db(dropId, 0) : undefined;
    if (!first) return result;

    const bWheel = first.type === DROP_MODE.LIMITTABLE;
    for (const row of drawRows(this.getDropRowDatas(dropId, first.type), first.type)) {
      if (bWheel && !bFree && !this.tryUseFreeTurn(first) && !tryPayTurn(row, reason)) break;
      result.dropIndex = row.dropIndex;
      result.quality = row.quality;
      result.items.push(...this.drawItems(row));
      if (!bWheel) continue;
      this.getRowRecord(row).count += 1;
      this.saveRecord();
    }
    if (bGive) for (const item of result.items) give(item, reason);
    return result;
  }

  /** The rows that can drop now. */
  static getDropRowDatas(dropId: string, mode: DROP_MODE): DropRow[] {
    const isLeft = (row: DropRow) =>
      mode !== DROP_MODE.LIMITTABLE || this.getRowDropCount(dropId, row.dropIndex) < row.count;
    return rowsOf(dropId).filter(row => Condition.tryAnalysisCondition(row.condition) && isLeft(row));
  }

  /** The odds to show for a table, rounded up to four decimals. */
  static getDropItemRatios(dropId: string): { itemId: string; ratio: number }[] {
    const rows = rowsOf(dropId);
    const total = sumOf(rows, row => row.dropProbability);
    return rows.flatMap(row => {
      const entries = row.dropItems.filter(([itemId]) => itemId);
      const rowWeight = sumOf(entries, entryWeight);
      return entries.map(entry => {
        const ratio = (entryWeight(entry) / rowWeight) * (row.dropProbability / total) || 0;
        return { itemId: entry[0], ratio: Math.ceil(snapToWhole(ratio * 10_000)) / 10_000 };
      });
    });
  }

  static getRowDropCount(dropId: string, dropIndex: number): number {
    return this.dropInfo[dropId]?.record[dropIndex]?.count ?? 0;
  }

  /** Puts all prizes back on a wheel, but for the row `keepIndex`. */
  static resetRowDropCount(dropId: string, keepIndex: number): void {
    const info = this.dropInfo[dropId];
    if (!info) return;
    for (const [dropIndex, record] of Object.entries(info.record)) {
      if (Number(dropIndex) !== keepIndex) record.count = 0;
    }
    log.log('重置转盘');
    this.saveRecord();
  }

  /** The shown price of a turn of the wheel. */
  static getPrice(dropId: string): ItemAmount {
    const [itemId = '', amount = 0] = db.get_from_drop_db(dropId, 0)?.turnPrice ?? [];
    return { itemId, amount };
  }

  private static drawItems(row: DropRow): ItemAmount[] {
    // Paying for the turn may have changed what the condition reads.
    if (!Condition.tryAnalysisCondition(row.condition)) return [];
    const items: ItemAmount[] = [];
    let candidates = row.dropItems.filter(([itemId]) => this.isCandidate(row, itemId));
    for (let drawn = 0; drawn < row.dropAmount; drawn++) {
      const picked = pickWeighted(candidates, entryWeight);
      if (!picked) break;
      const [itemId, min, max] = picked;
      if (row.noneRepeatMode !== DROP_NONE_REPEAT_MODE.N) candidates = candidates.filter(entry => entry !== picked);
      if (row.noneRepeatMode === DROP_NONE_REPEAT_MODE.L) {
        this.getRowRecord(row).itemIds.push(itemId);
        this.saveRecord();
      }
      items.push(...splitIntoUnits(itemId, Tools.random(min, max)));
    }
    return items;
  }

  private static isCandidate(row: DropRow, itemId: string): boolean {
    if (row.noneRepeatMode === DROP_NONE_REPEAT_MODE.G) return mgrItems.getItemAmount(itemId) <= 0;
    if (row.noneRepeatMode === DROP_NONE_REPEAT_MODE.L) return !this.getRowRecord(row).itemIds.includes(itemId);
    return true;
  }

  private static tryUseFreeTurn(first: DropRow): boolean {
    if (first.maxFreeCount <= 0 || this.refreshFreeTurns(first).freeCount <= 0) return false;
    this.refreshFreeTurns(first).freeCount -= 1;
    return true;
  }

  /** Each refresh brings back one free turn at most. */
  private static refreshFreeTurns({ id, maxFreeCount, freeGap }: DropRow): DropInfo {
    const info = this.getDropInfo(id);
    const now = mgrGameTimer.getRealWorldTime();
    if (info.freeCount >= maxFreeCount) {
      info.lastFreeRefreshTime = now;
    } else if (now - info.lastFreeRefreshTime >= freeGap) {
      info.lastFreeRefreshTime += freeGap;
      info.freeCount += 1;
    }
    this.saveRecord();
    return info;
  }

  private static getDropInfo(dropId: string): DropInfo {
    this.dropInfo[dropId] ??= { freeCount: 0, lastFreeRefreshTime: 0, record: {} };
    return this.dropInfo[dropId];
  }

  private static getRowRecord({ id, dropIndex }: DropRow): RowRecord {
    const { record } = this.getDropInfo(id);
    record[dropIndex] ??= { count: 0, itemIds: [] };
    return record[dropIndex];
  }
}

function rowsOf(dropId: string): readonly DropRow[] {
  return db.getArr_from_drop_db(dropId) ?? [];
}

function entryWeight([, , , weight]: DropItem): number {
  return weight;
}

/** Chances count in whole percents. */
function roll(chance: number): boolean {
  return Tools.random(1, 100) <= snapToWhole(100 * chance);
}

function drawRows(rows: DropRow[], mode: DROP_MODE): DropRow[] {
  if (mode === DROP_MODE.NORMAL) return rows.filter(row => roll(row.dropProbability));
  if (mode === DROP_MODE.RATIOTABLE && !roll(sumOf(rows, row => row.dropProbability))) return [];
  const picked = pickWeighted(rows, row => row.dropProbability);
  return picked ? [picked] : [];
}

function tryPayTurn({ turnPrice }: DropRow, reason: string): boolean {
  if (!turnPrice) return true;
  if (!canPay([turnPrice])) {
    const [itemId] = turnPrice;
    mgrTip.showMsgTip(`${db.get_from_item_db(itemId)?.name ?? itemId}不足`);
    return false;
  }
  pay([turnPrice], reason);
  return true;
}

/** Things with an id of their own don't stack. */
function splitIntoUnits(itemId: string, amount: number): ItemAmount[] {
  const row = db.get_from_item_db(itemId, true);
  if (row && !row.bHaveUUID) return [{ itemId, amount }];
  return Array.from({ length: amount }, () => ({ itemId, amount: 1 }));
}

/** Pets show themselves; whoever rolls shows the rest. */
function give({ itemId, amount }: ItemAmount, reason: string): void {
  if (mgrPet.isItemPet(itemId)) for (let given = 0; given < amount; given++) mgrPet.addPet(itemId);
  else mgrItems.receive(itemId, amount, reason);
}
