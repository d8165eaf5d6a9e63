import * as v from 'valibot';
import { db } from '@/config/db';
import type { ItemAmount, ItemData, ItemParam } from '@/config/ItemData';
import { NEED_STATISTIC_AMOUNT_ITEM_IDS } from '@/config/ids/analytics';
import type { ItemRow } from '@/config/tables/items';
import { count } from '@/contract/shapes';
import { log } from '@/foundation/log';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Tools } from '@/foundation/Tools';
import { StatisticalManager } from '@/platform/StatisticalManager';
import { dropDamaged, itemSchema } from '@/systems/data/schemas';
import { fitToTables } from '@/systems/rules/fitToTables';
import { sumOf } from '@/systems/rules/numbers';

type ItemTable = Record<string, ItemRow>;
type CombineConfig = (items: ItemTable) => void;
type ItemFilter = (item: ItemData) => boolean;

/** The fields that a growth table shares with the item table. */
type ItemSource = Pick<ItemRow, 'id' | 'name' | 'icon' | 'desc'> &
  Partial<Pick<ItemRow, 'quality' | 'access' | 'defaultAmount'>>;

/** A kind of item whose pieces carry data of their own, so that a bare amount of it is worth nothing. */
interface UnitKind {
  isUnit(item: ItemData): boolean;
  /** Puts a new piece into the bag, or what a second one turns into. Answers nothing when neither fits. */
  add(itemId: string): ItemAmount | undefined;
}

/** More at once is no reward but a slip, and to make millions of pieces would stop the game, at every launch. */
const MOST_PIECES = 200;

interface ItemsRecord {
  itemDatas: Partial<Record<string, ItemData[]>>;
  _UUID_: number;
}

const newRecord = (): ItemsRecord => ({ itemDatas: {}, _UUID_: 0 });

/** The bag. Every change of an amount in the game goes through `addItemAmount`. */
export class mgrItems extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrItems';

  private static saved = newRecord();
  private static readonly combineConfigFuncs = new Map<string, CombineConfig>();
  /** By item category. */
  private static readonly unitKinds = new Map<string, UnitKind>();

  static override init(): void {
    this.combineConfigFuncs.clear();
    this.unitKinds.clear();
    super.init();
  }

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    this.combineConfigs();
    this.dropUnknown();
    this.grantDefaults();
  }

  static override loadRecord(): void {
    this.saved = this.readRecord(newRecord());
    if (!v.is(count, this.saved._UUID_)) this.saved._UUID_ = 0;
    const bag = dropDamaged(this.saved.itemDatas, v.array(v.unknown()));
    for (const [itemId, entries = []] of Object.entries(bag)) {
      bag[itemId] = entries.filter(entry => v.is(itemSchema, entry) && entry.itemId === itemId);
      this.reserveUUIds(bag[itemId]);
    }
  }

  static override saveRecord(): void {
    this.writeRecord(this.saved);
  }

  /** Registers a function that adds a growth manager's rows to the item table at each load. */
  static registerCombineConfigFunc(key: string, owner: object, combine: CombineConfig): void {
    if (!key || !owner || !combine) {
      log.error('配置表合并注册： 参数异常', `key=${!key}`, `key=${!owner}`, `key=${!combine}`);
      return;
    }
    if (this.combineConfigFuncs.has(key)) log.warn('配置表合并注册：重复注册', key);
    this.combineConfigFuncs.set(key, combine.bind(owner));
  }

  /** Makes items of a growth table's rows; `kind` holds what all of them have in common. */
  static addItemRows(
    items: ItemTable,
    rows: Readonly<Record<string, ItemSource>>,
    kind: Pick<ItemRow, 'category'> & Partial<ItemRow>,
  ): void {
    for (const { id, name, icon, desc, quality = 1, access = [], defaultAmount = 0 } of Object.values(rows)) {
      items[id] = { id, name, icon, desc, quality, access, defaultAmount, bHaveUUID: false, ...kind };
    }
  }

  static registerUnits(category: string, kind: UnitKind): void {
    this.unitKinds.set(category, kind);
  }

  /**
   * Makes real pieces of the bare amounts that older versions granted. Each manager calls it for its own kind as it
   * loads, since a new piece may depend on the hero.
   */
  static healUnits(category: string): void {
    const kind = this.unitKinds.get(category);
    for (const [itemId, entries = []] of Object.entries(this.saved.itemDatas)) {
      if (!kind || db.get_from_item_db(itemId, true)?.category !== category || entries.every(kind.isUnit)) continue;
      const amount = sumOf(entries, entry => (kind.isUnit(entry) ? 0 : entry.amount));
      this.saved.itemDatas[itemId] = entries.filter(kind.isUnit);
      if (amount > 0) this.receive(itemId, amount);
    }
  }

  /** Puts a reward into the bag, and lists what came of it. */
  static receive(itemId: string, amount: number, reason: string | number = ''): ItemAmount[] {
    const kind = this.unitKinds.get(db.get_from_item_db(itemId, true)?.category ?? '');
    if (!kind) return this.addItemAmount(itemId, amount, reason) ? [{ itemId, amount }] : [];

    const received = new Map<string, number>();
    for (let piece = 0; piece < Math.min(amount, MOST_PIECES); piece++) {
      const item = kind.add(itemId);
      if (item) received.set(item.itemId, (received.get(item.itemId) ?? 0) + item.amount);
    }
    return Array.from(received, ([itemId, amount]) => ({ itemId, amount }));
  }

  /** The id of a new unit. It is stored with the grant that follows. */
  static newUUId(): number {
    this.saved._UUID_ += 1;
    return this.saved._UUID_;
  }

  /** Keeps the ids of loaded units from being handed out again, even when the stored counter was lost. */
  static reserveUUIds(units: readonly ItemData[]): void {
    for (const { param } of units) this.saved._UUID_ = Math.max(this.saved._UUID_, param?.uuid ?? 0);
  }

  /** The total of an item, which is negative for a debt; with a `param`, of the entries that carry just that. */
  static getItemAmount(itemId: string, param?: ItemParam): number {
    let total = 0;
    for (const entry of this.saved.itemDatas[itemId] ?? []) {
      if (!param || Tools.equal(entry.param, param)) total += entry.amount;
    }
    return total;
  }

  static getItemsByItemId(itemId: string, filter?: ItemFilter): ItemData[] {
    return this.saved.itemDatas[itemId]?.filter(entry => entry.amount !== 0 && (!filter || filter(entry))) ?? [];
  }

  static getItemByItemId(itemId: string, filter?: ItemFilter): ItemData | null {
    return this.getItemsByItemId(itemId, filter)[0] ?? null;
  }

  /**
   * Adds or, with a negative amount, takes away; false when nothing changed. The total is capped but has no floor,
   * so whoever must not overspend tests the amount first.
   */
  static addItemAmount(
    itemId: string,
    amount: number,
    reason: string | number = '',
    bSilent = false,
    param?: ItemParam,
  ): boolean {
    const row = db.get_from_item_db(itemId);
    if (!row) {
      log.error('添加物品失败!', itemId);
      return false;
    }
    if (amount === 0 || !Number.isFinite(amount)) return false;
    if (amount > 0 && !param && this.unitKinds.has(row.category)) return this.receive(itemId, amount).length > 0;
    const cap = row.maxAmount ?? 0;
    const change = cap > 0 ? Math.min(cap - this.getItemAmount(itemId), amount) : amount;
    if (change === 0) return false;

    const entries = this.saved.itemDatas[itemId] ?? [];
    this.saved.itemDatas[itemId] = entries;
    if (change > 0) addToEntries(entries, itemId, change, param);
    else deductFromEntries(entries, itemId, -change, param);

    if (!bSilent) this.announce(itemId, change, reason);
    this.saveRecord();
    return true;
  }

  private static announce(itemId: string, amount: number, reason: string | number): void {
    MsgHandler.sendMsg(MESSAGE.MSG_ITEM_AMOUNT_CHANGED, { itemId, amount, reason });
    if (typeof reason !== 'string' || !reason || !NEED_STATISTIC_AMOUNT_ITEM_IDS.includes(itemId)) return;
    if (amount > 0) StatisticalManager.onAddItemAmount(itemId, amount, reason);
    else StatisticalManager.onSubItemAmount(itemId, -amount, reason);
  }

  private static combineConfigs(): void {
    const items = db.get_item_db();
    for (const row of Object.values(items)) row.bHaveUUID = false;
    for (const combine of this.combineConfigFuncs.values()) combine(items);
  }

  private static dropUnknown(): void {
    for (const [itemId, entries = []] of Object.entries(this.saved.itemDatas)) {
      if (db.get_from_item_db(itemId)) entries.forEach(fitToTables);
      else delete this.saved.itemDatas[itemId];
    }
  }

  /** A spent item keeps an entry, so each default is granted only once. */
  private static grantDefaults(): void {
    for (const { id, defaultAmount } of Object.values(db.get_item_db())) {
      if (defaultAmount > 0 && !this.saved.itemDatas[id]?.length) this.addItemAmount(id, defaultAmount, '', true);
    }
  }
}

function addToEntries(entries: ItemData[], itemId: string, amount: number, param?: ItemParam): void {
  const entry = entries.find(held => Tools.equal(held.param, param));
  if (entry) entry.amount += amount;
  else entries.push(param ? { itemId, amount, param } : { itemId, amount });
}

/** Takes from the last entry towards the first, which is never removed. What no entry covers becomes a debt. */
function deductFromEntries(entries: ItemData[], itemId: string, amount: number, filter?: ItemParam): void {
  let owed = amount;
  for (let index = entries.length - 1; index >= 0; index--) {
    const entry = entries[index];
    if (filter && !Tools.contain(entry.param, filter)) continue;
    if (owed < entry.amount || index === 0) {
      entry.amount -= owed;
      return;
    }
    owed -= entry.amount;
    entries.splice(index, 1);
  }
  if (owed > 0) entries.push({ itemId, amount: -owed, param: null });
}
