/*
 * Keeps item amounts and changes them through purchases, boxes, exchanges and timed recovery.
 * onLoad reads the tables, restores the record, starts a one-second recovery loop and listens for
 * payment results, so it must run before the rest is useful. Every change of an amount after
 * loading goes through changeAmount, which clamps, reports, sends a message and saves. An exchange
 * is checked, paid for and then rewarded; one with a pay id is parked in pendingPurchases until
 * the host answers. State is static, and most methods first ask warnIfDisabled and return a
 * neutral value when the manager is off.
 */
import * as v from 'valibot';
import type { ItemPair } from '@/config/Const';
import { AluManager } from '@/config/conditions/AluManager';
import type { Key } from '@/config/DataBase';
import { db } from '@/config/db';
import { number, readOptionalTable, text, texts } from '@/config/optionalTable';
import { BaseMsg } from '@/foundation/BaseMsg';
import { FrameworkAdapter, type ItemPairs } from '@/foundation/FrameworkAdapter';
import { time } from '@/foundation/helpers/clock';
import { log } from '@/foundation/log';
import { MsgHandler, type Payload } from '@/foundation/MsgHandler';
import { Manager } from '@/foundation/managers/Manager';
import { Timer } from '@/foundation/Timer';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { StatisticalManager } from '@/platform/StatisticalManager';
import { expectedTables } from './expectedTables';
import { type BoxContent, ItemBoxes } from './ItemBoxes';
import { RecoverRule, recover, secondsToRecovery } from './recovery';

export interface ExchangeResult {
  bSuccess: boolean;
  rewards: ItemPair[];
}

/**
 * A reason of 0 counts as none: changeAmount then reports no statistics.
 */
type Reason = string | number;
type OnShortfall = (itemId: string, missing: number) => void;

/**
 * What has to survive between opening the payment and the message with its result.
 */
interface Purchase {
  callback?: (result: ExchangeResult) => void;
  exchangeCount?: number;
  reason?: Reason;
}

const RECORD_KEY = 'ItemManager';

const id = v.union([v.string(), v.number()]);
/**
 * A missing list becomes an empty one, so an exchange may leave out its costs or its rewards.
 */
const pairs = v.optional(v.array(v.tuple([v.string(), v.number()])), []);
const Exchange = v.object({
  condition: text,
  costs: pairs,
  rewards: pairs,
  rewardBoxIds: texts,
  maxExchangeCount: number,
  payInfo: v.optional(v.array(id), []),
  statisiticsId: v.optional(id),
});
/**
 * Each map falls back by itself, so a malformed recoverCostTimes doesn't cost the player the
 * stored items.
 */
const amounts = v.fallback(v.record(v.string(), v.number()), {});
const ItemRecord = v.fallback(v.object({ items: amounts, recoverCostTimes: amounts }), {
  items: {},
  recoverCostTimes: {},
});

const failure = (): ExchangeResult => ({ bSuccess: false, rewards: [] });

/** A count below 1 stands for 1. */
export function multiplied(items: ItemPairs | undefined, count = 1): ItemPair[] {
  // Pairs of ['2', 10] with a count of 3 become ['2', 30]; missing items give an empty list.
  return items?.map(([itemId, amount]) => [itemId, amount * Math.max(1, count)]) ?? [];
}

/**
 * The framework's inventory: amounts, recovery, boxes and exchanges. This game switches it off and keeps its own;
 * only what needs no state, such as `combineItems`, works then.
 */
export class ItemManager extends Manager {
  /**
   * Filled by loadRecord with stored amounts and, for the rest of item_db, with defaults.
   */
  private static items = new Map<string, number>();
  /**
   * The second from which each item's recovery counts; 0 or no entry means that it isn't counting.
   */
  private static recoverCostTimes = new Map<string, number>();
  private static recoverRules = new Map<string, RecoverRule[]>();
  private static exchanges = new Map<string, v.InferOutput<typeof Exchange>>();
  /**
   * Leads from a payment message, which names only the pay id, back to the exchange.
   */
  private static exchangeIdsByPayId = new Map<string, string>();
  /**
   * Keyed by the pay id as a string, because the table and the host may use a number or a string.
   * One purchase can wait for each pay id.
   */
  private static pendingPurchases = new Map<string, Purchase>();
  private static boxes?: ItemBoxes;
  private static recoverTimer?: Timer;

  static override init(): void {
    super.init();
    this.pendingPurchases.clear();
    this.recoverTimer = undefined;
  }

  static override onLoad(): void {
    super.onLoad();
    // A new instance starts with an empty map, so boxes of an earlier load don't linger.
    this.boxes = new ItemBoxes();
    this.boxes.load();
    // A table of single rows under this name belongs to the game's own inventory.
    this.recoverRules = readOptionalTable('item_recover_db', v.fallback(v.array(RecoverRule), []));
    this.exchanges = readOptionalTable('item_exchange_db', Exchange);
    // Depends on the exchanges read just above.
    this.exchangeIdsByPayId = new Map(this.payIds());
    this.loadRecord();
    // Stops the loop of an earlier onLoad, which would otherwise go on beside the new one.
    this.recoverTimer?.stop();
    this.recoverTimer = Timer.callLoop(1, () => this.refreshRecoverItems(), true);
    // Both messages lead to the same handler, which grants only for a purchase that still waits.
    MsgHandler.registerListeners(this, {
      [BaseMsg.SDK_PAY_RESULT]: this.onMsgSdkPayResult,
      [BaseMsg.SDK_PRE_PAY_RESULT]: this.onMsgSdkPayResult,
    });
  }

  static override loadRecord(): void {
    // The fallbacks make this parse yield an empty record instead of throwing when nothing usable
    // is stored.
    const record = v.parse(ItemRecord, FrameworkAdapter.RecordManager_getData(RECORD_KEY));
    this.items = new Map(Object.entries(record.items));
    this.recoverCostTimes = new Map(Object.entries(record.recoverCostTimes));
    // Items without a row are only warned about and stay in memory, but the next saveRecord leaves
    // them out.
    for (const itemId of this.items.keys()) {
      if (db.get_from_item_db(itemId, true)) continue;
      log.warn('[警告] ItemManager.loadRecord 存档中出现了item_db未配置的物品！itemId=[%s]', itemId);
    }
    // Fills the gaps that saveRecord leaves. A default changed in the table therefore reaches
    // players whose amount wasn't stored.
    db.foreach_from_item_db((itemId, row) => {
      if (!this.items.has(itemId)) this.items.set(itemId, row.defaultAmount);
    });
  }

  /** Only amounts that differ from their defaults are stored. */
  static override saveRecord(): void {
    // An amount of 0 is stored when the default is 5, since loading would otherwise bring the 5
    // back.
    const changed = [...this.items].filter(([itemId, amount]) => {
      const row = db.get_from_item_db(itemId, true);
      return row && row.defaultAmount !== amount;
    });
    FrameworkAdapter.RecordManager_setData(RECORD_KEY, {
      items: Object.fromEntries(changed),
      recoverCostTimes: Object.fromEntries(this.recoverCostTimes),
    });
  }

  static override _runInspection(): boolean {
    const payIds = this.payIds().map(([payId]) => payId);
    // Marks the second and later appearances: of a, b, a only the last is repeated. Pay ids must
    // be unique because exchangeIdsByPayId keeps one exchange for each.
    const repeated = payIds.filter((payId, index) => payIds.indexOf(payId) < index);
    for (const payId of repeated) log.warn('[警告] item_exchagne_db自检未通过：payId[%s]重复！', payId);
    // The map runs over all tables before every looks at the results, so one failing table doesn't
    // hide the others.
    return [repeated.length === 0, ...expectedTables().map(table => this._inspectionDb(...table))].every(Boolean);
  }

  /** One pair for each item, in the order of first appearance. A total of 0 stays. */
  static combineItems(...lists: ItemPairs[]): ItemPair[] {
    const totals = new Map<string, number>();
    // The pairs ['9', 5], ['2', 0] and ['9', 2] give ['9', 7] and ['2', 0], as a map keeps a key
    // at its first place.
    for (const [itemId, amount] of lists.flat()) totals.set(itemId, (totals.get(itemId) ?? 0) + amount);
    return [...totals];
  }

  static itemsToString(items: ItemPairs): string {
    // Items without a row are left out of the text, and an amount of 2.9 is written as 2.
    const parts = items.flatMap(([itemId, amount]) => {
      const row = db.get_from_item_db(itemId);
      return row ? `${row.name}*${Math.trunc(amount)}` : [];
    });
    return parts.join(', ');
  }

  static findAmountFromItems(itemId: string, items: ItemPairs): number {
    return items.reduce((total, [each, amount]) => (each === itemId ? total + amount : total), 0);
  }

  static getItemAmount(itemId: string): number {
    return this.warnIfDisabled() ? 0 : (this.items.get(itemId) ?? 0);
  }

  static addItemAmount(itemId: string, amount: number, reason?: Reason): void {
    // An amount of 0 or NaN ends here, without a message or a save.
    if (this.warnIfDisabled() || !itemId || !amount) return;
    if (amount < 0)
      log.warn(`ItemManager.addItemAmount("${itemId}", ${amount}) addAmount < 0，消耗物品请使用subItemAmount`);
    else this.changeAmount(itemId, amount, reason);
  }

  /** Takes what there is when less is held. */
  static subItemAmount(itemId: string, amount: number, reason?: Reason): void {
    if (this.warnIfDisabled() || !itemId || !amount) return;
    if (amount < 0)
      log.warn(`ItemManager.subItemAmount("${itemId}", ${amount}) subAmount < 0，增加物品请使用addItemAmount`);
    else this.changeAmount(itemId, -amount, reason);
  }

  /**
   * Returns the multiplied pairs as asked for, including items without a row, whose amounts
   * changeAmount leaves alone.
   */
  static addItems(items?: ItemPairs, count?: number, reason?: Reason): ItemPair[] | undefined {
    if (this.warnIfDisabled()) return undefined;
    const added = multiplied(items, count);
    for (const [itemId, amount] of added) this.addItemAmount(itemId, amount, reason);
    return added;
  }

  static subItems(items?: ItemPairs, count?: number, reason?: Reason): void {
    if (this.warnIfDisabled()) return;
    for (const [itemId, amount] of multiplied(items, count)) this.subItemAmount(itemId, amount, reason);
  }

  /** Whether all are held. Every one that is short is reported. */
  static checkItems(items?: ItemPairs, count?: number, onShortfall?: OnShortfall): boolean {
    if (this.warnIfDisabled()) return false;
    // With 15 held, a cost of 10 and a count of 2 needs 20, so 5 are reported as missing. An empty
    // list passes.
    const short = multiplied(items, count).filter(([itemId, amount]) => this.getItemAmount(itemId) < amount);
    for (const [itemId, amount] of short) onShortfall?.(itemId, amount - this.getItemAmount(itemId));
    return short.length === 0;
  }

  static openItemBox(boxId: Key): ItemPair[] {
    return this.openItemBoxs([boxId]);
  }

  /**
   * Only draws: nothing is added to the inventory, and the same item may appear in several pairs.
   * requestExchange merges and adds them.
   */
  static openItemBoxs(boxIds: readonly Key[]): ItemPair[] {
    return this.warnIfDisabled() ? [] : boxIds.flatMap(boxId => this.boxes?.open(boxId) ?? []);
  }

  static calcBoxsPreviewItemIds(boxIds: readonly Key[]): string[] {
    return this.warnIfDisabled() ? [] : (this.boxes?.preview(boxIds) ?? []);
  }

  static isBoxContentEnabeld(content: BoxContent): boolean {
    return FrameworkAdapter.ItemManager_isBoxContentEnabeld(content);
  }

  /** The first of the item's rules whose condition passes. */
  static getRecoverData(itemId: string): RecoverRule | undefined {
    if (this.warnIfDisabled()) return undefined;
    // The conditions are evaluated on each call, so the rule in force can change while the game
    // runs.
    return this.recoverRules.get(itemId)?.find(rule => AluManager.parseLogicExpressions(rule.condition));
  }

  static getRecoverRemainTime(itemId: string): number | undefined {
    const rule = this.getRecoverData(itemId);
    // Undefined when no rule applies, and also for a periodic rule whose stamp is 0.
    return rule && secondsToRecovery(rule, this.recoverCostTimes.get(itemId) ?? 0, time());
  }

  static refreshRecoverItems(): void {
    if (this.warnIfDisabled()) return;
    for (const itemId of this.recoverRules.keys()) this.refreshRecoverItem(itemId);
  }

  static checkExchange(exchangeId: string, count?: number, onShortfall?: OnShortfall): boolean {
    if (this.warnIfDisabled()) return false;
    const exchange = this.exchanges.get(exchangeId);
    if (!exchange || !AluManager.parseLogicExpressions(exchange.condition)) return false;
    // The limit holds for one request, not for the sum of them; 0 or less means no limit. A
    // missing count passes here and is treated as 1 by checkItems.
    if (exchange.maxExchangeCount > 0 && exchange.maxExchangeCount < (count ?? 0)) return false;
    return this.checkItems(exchange.costs, count, onShortfall);
  }

  static requestExchange(exchangeId: string, count = 1, reason?: Reason, paid = false): ExchangeResult {
    const exchange = this.exchanges.get(exchangeId);
    if (!this.checkExchange(exchangeId, count) || !exchange) return failure();
    // Only onMsgSdkPayResult passes paid as true, so a direct call can't skip the payment.
    if (exchange.payInfo[0] && !paid) {
      FrameworkAdapter.TipManager_showMsgTip('带有计费点的兑换物品，请使用requestExchagneAsync进行购买');
      return failure();
    }
    // The costs go before the boxes are opened, and the check above has made sure that they are
    // held.
    this.subItems(exchange.costs, count, reason);
    // Each round opens the boxes anew, so three exchanges roll three times instead of tripling one
    // result.
    const yields = Array.from({ length: Math.max(1, count) }, () => [
      ...exchange.rewards,
      ...this.openItemBoxs(exchange.rewardBoxIds),
    ]);
    const rewards = this.combineItems(...yields);
    // The count is 1 because the rounds are already summed up in rewards.
    this.addItems(rewards, 1, reason);
    if (exchange.statisiticsId) StatisticalManager.onBuyAction(reason ?? '', exchange.statisiticsId, 2);
    return { bSuccess: true, rewards };
  }

  /** An exchange with a pay id waits for the host's payment; any other runs at once. */
  static requestExchangeAsync(
    exchangeId: string,
    count?: number,
    reason?: Reason,
    callback?: Purchase['callback'],
  ): void {
    const payId = this.exchanges.get(exchangeId)?.payInfo[0];
    // Checked before the payment opens, so that the player isn't asked to pay for an exchange that
    // is refused already. requestExchange checks again once the result is in.
    if (!this.checkExchange(exchangeId, count)) {
      callback?.(failure());
    } else if (payId) {
      // Stored before openPay, so that a result sent during that call finds its purchase.
      this.pendingPurchases.set(String(payId), { callback, exchangeCount: count, reason });
      SdkBridgeTavoSDKV7.openPay(payId);
    } else {
      const result = this.requestExchange(exchangeId, count, reason);
      callback?.(result);
    }
  }

  /** A result that no purchase waits for, such as a repeated one, grants nothing. */
  private static onMsgSdkPayResult({ payId, bSuccessful }: Payload<'SDK_PAY_RESULT'>): void {
    const exchangeId = this.exchangeIdsByPayId.get(String(payId));
    const purchase = this.pendingPurchases.get(String(payId));
    if (!exchangeId || !purchase) return;

    // Removed before the exchange and the callback run, so that a new purchase made by the
    // callback isn't deleted with the old one.
    this.pendingPurchases.delete(String(payId));
    const result = bSuccessful
      ? this.requestExchange(exchangeId, purchase.exchangeCount, purchase.reason, true)
      : failure();
    purchase.callback?.(result);
  }

  private static payIds(): [payId: string, exchangeId: string][] {
    // Only the first entry of payInfo counts; exchanges without one are left out.
    return [...this.exchanges].flatMap(([exchangeId, { payInfo }]) =>
      payInfo[0] ? [[String(payInfo[0]), exchangeId]] : [],
    );
  }

  private static refreshRecoverItem(itemId: string): void {
    const rule = this.getRecoverData(itemId);
    if (!rule) return;

    const before = { held: this.getItemAmount(itemId), last: this.recoverCostTimes.get(itemId) ?? 0 };
    const { held, last, count } = recover(rule, before, time());
    // The stamp can move without a recovery, as when counting starts. Saving it at once keeps the
    // elapsed time across a restart.
    if (last !== before.last) {
      this.recoverCostTimes.set(itemId, last);
      this.saveRecord();
    }
    if (count <= 0) return;
    log.log('客户端恢复物品 %s-%s 恢复%d次，finally：%d', itemId, db.get_from_item_db(itemId)?.name, count, held);
    // For a rule that sets the amount, the difference can be negative: from 9 to 5 it is -4. A
    // difference of 0 changes nothing.
    this.changeAmount(itemId, held - before.held, FrameworkAdapter.ITEM_CHANGE_REASON_RECOVER);
  }

  /** The amount stops at 0, but what is reported is the change that was asked for. */
  private static changeAmount(itemId: string, amountDelta: number, reason?: Reason): void {
    // Items without a row in item_db never change, and a delta of 0 sends no message.
    const row = db.get_from_item_db(itemId);
    if (!row || amountDelta === 0) return;

    // Taking 100 from 15 leaves 0, while the message and the statistics still say 100. The amount
    // is set before the message goes out, so listeners read the new one.
    this.items.set(itemId, Math.max(0, this.getItemAmount(itemId) + amountDelta));
    if (reason && row.statisiticsId) {
      if (amountDelta > 0) StatisticalManager.onAddItemAmount(row.statisiticsId, amountDelta, reason);
      else StatisticalManager.onSubItemAmount(row.statisiticsId, -amountDelta, reason);
    }
    MsgHandler.sendMsg(BaseMsg.ITEM_AMOUNT_CHANGED, { itemId, amountDelta });
    this.saveRecord();
  }
}
