/*
 * Sells the goods of the shop table and keeps a record for each of how many were bought and when.
 * A purchase is tested for cooldown and then for the limit, goes down the item path or the
 * advertisement path, and reaches `deliver` once it is paid for. Records are live objects that are
 * changed in place, so whoever changes one must save afterwards. They have to be fetched through
 * `getShopData`, since it replaces a record whose period has turned.
 */
import * as v from 'valibot';
import { db } from '@/config/db';
import { SHOP_COST_TYPE } from '@/config/kinds';
import type { ShopRow } from '@/config/tables/items';
import { textEnum } from '@/config/textEnum';
import { count, finite, ordinal } from '@/contract/shapes';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Tools } from '@/foundation/Tools';
import { AdManager } from '@/platform/AdManager';
import { StatisticalManager } from '@/platform/StatisticalManager';
import { REASON } from '@/systems/data/REASON';
import { dropDamaged } from '@/systems/data/schemas';
import { canPay, grantWithTip, type Price, pay } from '@/systems/rules/costs';
import { DAY_SHIFT } from '@/systems/rules/days';
import { mgrTip } from '@/ui/tips/mgrTip';
import { mgrGameTimer } from './mgrGameTimer';

export const SHOP_REFRESH_TYPE = textEnum(['DAY', 'WEEK', 'MONTH', 'SEASON']);
export type SHOP_REFRESH_TYPE = keyof typeof SHOP_REFRESH_TYPE;

export const NO_LIMIT = -1;

/**
 * `lastRefreshTime` is when the record was begun, and purchases leave it alone. `adWatchCount`
 * holds the views that have not yet been traded for goods.
 */
const shopDataSchema = v.object({ buyCount: count, lastRefreshTime: finite, adWatchCount: count, lastBuyTime: finite });

/** What was bought of one good in its current period. */
export type ShopData = v.InferOutput<typeof shopDataSchema>;

type OnBought = (bSuccess: boolean) => void;

/** Sells goods for items or for advertisements, within each good's limit and cooldown. */
export class mgrShop extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrShop';

  private static shopDatas: Partial<Record<string, ShopData>> = {};

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
  }

  static override loadRecord(): void {
    // A good without an entry here counts as never bought, because `getShopData` begins a new one
    // for it.
    this.shopDatas = dropDamaged(this.readRecord({ shopDatas: {} }).shopDatas, shopDataSchema);
  }

  static override saveRecord(): void {
    this.writeRecord({ shopDatas: this.shopDatas });
  }

  /** The state of a good, begun anew when its period has turned. */
  static getShopData(shopId: string): ShopData {
    const now = mgrGameTimer.getRealWorldTime();
    const stored = this.shopDatas[shopId];
    const refreshType = db.get_from_shop_db(shopId)?.refreshType;
    // Both times are moved back by the same shift, so a period turns that much later than the
    // calendar does.
    if (stored && isOnePeriod(refreshType, now - DAY_SHIFT, stored.lastRefreshTime - DAY_SHIFT)) return stored;

    // A new period also clears the cooldown and any views short of a delivery, not just the
    // purchases.
    const fresh = { buyCount: 0, lastRefreshTime: now, adWatchCount: 0, lastBuyTime: 0 };
    this.shopDatas[shopId] = fresh;
    this.saveRecord();
    return fresh;
  }

  /** Seconds of cooldown left. A good that is sold out has none. */
  static getLeftBuyGap(shopId: string): number {
    const row = db.get_from_shop_db(shopId);
    if (!row || row.buyGap <= 0 || this.exceedsLimit(row, 1)) return 0;
    // With a gap of 60 and a purchase 45 seconds ago, 15 are left. A `lastBuyTime` of 0 lies so
    // far back that nothing is left.
    return Math.max(0, row.buyGap - mgrGameTimer.secondsFrom(this.getShopData(shopId).lastBuyTime));
  }

  /** During a cooldown there is only a tip, and no call back. A good for advertisements is bought one at a time. */
  static buyShop(shopId: string, units = 1, onBought?: OnBought): void {
    const row = db.get_from_shop_db(shopId);
    if (!row || !v.is(ordinal, units)) {
      onBought?.(false);
      return;
    }
    // This can come before the limit test because a sold-out good reports no cooldown, and so
    // still gets the sold-out tip below.
    if (this.getLeftBuyGap(shopId) > 0) {
      mgrTip.showMsgTip('冷却中');
      return;
    }
    const bForAds = row.costType === SHOP_COST_TYPE.AD;
    if (this.exceedsLimit(row, bForAds ? 1 : units)) {
      mgrTip.showMsgTip('已售罄');
      onBought?.(false);
      return;
    }
    if (bForAds) this.buyWithAd(row, onBought);
    else this.buyWithItems(row, units, onBought);
  }

  private static exceedsLimit(row: ShopRow, units: number): boolean {
    // An order is taken whole or not at all: with a limit of 5 and 3 bought, 2 more pass but 3
    // more are refused.
    return row.buyLimitCount !== NO_LIMIT && this.getShopData(row.id).buyCount + units > row.buyLimitCount;
  }

  private static buyWithItems(row: ShopRow, units: number, onBought?: OnBought): void {
    const [itemId, unitPrice] = row.cost;
    const price: Price = [itemId, unitPrice * units];
    if (!canPay([price])) {
      mgrTip.showMsgTip(row.costTip);
      onBought?.(false);
      return;
    }
    pay([price], REASON.SHOP_PRICE);
    this.getShopData(row.id).lastBuyTime = mgrGameTimer.getRealWorldTime();
    this.deliver(row, units, REASON.SHOP_GOODS);
    // Saved after `deliver`, so that the purchase time and the raised count are stored together.
    this.saveRecord();
    onBought?.(true);
  }

  private static buyWithAd(row: ShopRow, onBought?: OnBought): void {
    const [adEventId] = row.cost;
    // While this advertisement event is still awaited, a second request is dropped without a call
    // back.
    if (AdManager.isAwaited(adEventId)) return;
    AdManager.openAdEvent(adEventId, null, true, bWatched => {
      if (bWatched) this.countAd(row);
      // Reports whether the advertisement was watched, which doesn't mean that goods were
      // delivered.
      onBought?.(bWatched);
    });
  }

  private static countAd(row: ShopRow): void {
    const adsNeeded = row.cost[1];
    const data = this.getShopData(row.id);
    data.adWatchCount += 1;
    // Each view starts the cooldown, even one that doesn't yet earn the goods.
    data.lastBuyTime = mgrGameTimer.getRealWorldTime();
    // If 3 views are needed, the first two are only counted; the third delivers one unit and takes
    // the count back to 0. `buyCount` rises only on delivery, so the limit is on deliveries and
    // not on views.
    if (data.adWatchCount >= adsNeeded) {
      data.adWatchCount -= adsNeeded;
      this.deliver(row, 1, REASON.SHOP_AD_GOODS);
    }
    this.saveRecord();
  }

  private static deliver(row: ShopRow, units: number, reason: string): void {
    // Doesn't save; both callers do so afterwards.
    this.getShopData(row.id).buyCount += units;
    for (const [itemId, amount] of row.items) grantWithTip(itemId, amount * units, reason);
    StatisticalManager.commonEvent(row.statistics);
  }
}

function isOnePeriod(type: SHOP_REFRESH_TYPE | undefined, now: number, then: number): boolean {
  switch (type) {
    case SHOP_REFRESH_TYPE.DAY:
      return Tools.isOneDay(now, then);
    case SHOP_REFRESH_TYPE.WEEK:
      return Tools.isOneWeek(now, then);
    case SHOP_REFRESH_TYPE.MONTH:
      return Tools.isOneMonth(now, then);
    // Without a case for the type, or without a type, the period never turns and the counts are
    // kept for good.
    default:
      return true;
  }
}
