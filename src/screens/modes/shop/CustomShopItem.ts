/*
 * Draws one shelf of goods out of the full list that the shop panel hands over, and sells them.
 * The shelf keeps only its index and that list; goodAt turns a place into a good, and drawing,
 * details and buying go through it, so a shelf reused by the list needs nothing but a new
 * fillData. Names, limits and icons change on fillData, prices also on each update, because a
 * cooldown may be running. A finished purchase fills the shelf again.
 */
import { db } from '@/config/db';
import { SHOP_COST_TYPE } from '@/config/kinds';
import { Panels } from '@/config/Panels';
import type { ShopRow } from '@/config/tables/items';
import { Tools } from '@/foundation/Tools';
import { AdManager } from '@/platform/AdManager';
import { CustomItem } from '@/screens/growth/items/CustomItem';
import { numbered, THREE } from '@/screens/numbered';
import { mgrShop, NO_LIMIT, type SHOP_REFRESH_TYPE } from '@/systems/mgrShop';
import { UiButton } from '@/toolkit/components/UiButton';
import { Controller } from '@/toolkit/motion/Controller';
import { UiText } from '@/toolkit/text/UiText';
import { ViewManager } from '@/ui/ViewManager';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/**
 * PanelShop divides by it to count its shelves and goodAt multiplies by it to find a good. It has
 * to agree with the places in THREE, or goods would be left out or shown twice.
 */
export const GOODS_IN_A_ROW = 3;

/**
 * Refresh types that aren't listed get no prefix, only the amount.
 */
const LIMIT_PREFIXES: Partial<Record<SHOP_REFRESH_TYPE, string>> = {
  DAY: '今日剩余:',
  WEEK: '本周剩余:',
  MONTH: '本月剩余:',
  SEASON: '赛季剩余:',
};

/**
 * The literal place numbers, counted from 1. They let the compiler check member names built from a
 * place, such as good1State.
 */
type Place = (typeof THREE)[number];

/** A shelf of the shop, with three places for goods. */
export class CustomShopItem extends defineView(CustomComponentBase, 'ui://shop/CustomShopItem', () => ({
  CC_good1State: Controller,
  CC_good2State: Controller,
  CC_good3State: Controller,
  ...numbered('CC_labelName', THREE, UiText),
  ...numbered('CC_labelAmount', THREE, UiText),
  ...numbered('CC_nodeItem', THREE, CustomItem),
  ...numbered('CC_buttonBuy', THREE, UiButton),
})) {
  private idx = 0;
  private shopCfgs: readonly ShopRow[] = [];

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Attached once. The good is looked up at the moment of the click, so the handler stays right
    // when the shelf is filled with other goods.
    for (const place of THREE) this[`nodeItem${place}`].onClick(() => this.showDetail(place));
  }

  @requireResourceLoaded
  fillData(idx: number, shopCfgs: readonly ShopRow[]): void {
    this.idx = idx;
    this.shopCfgs = shopCfgs;
    for (const place of THREE) this.fillPlace(place);
  }

  override update(dt: number): void {
    super.update(dt);
    for (const place of THREE) this.refreshPrice(place);
  }

  onClickButtonBuy1(): void {
    this.buyShop(1);
  }

  onClickButtonBuy2(): void {
    this.buyShop(2);
  }

  onClickButtonBuy3(): void {
    this.buyShop(3);
  }

  private goodAt(place: Place): ShopRow | undefined {
    // Place 1 of shelf 2 is 3 * 2 + 1 - 1 = 6, the seventh good. On a last shelf that isn't full
    // the index runs past the end and gives undefined, which the callers check. The same holds
    // before the first fillData, while the list is empty.
    return this.shopCfgs[GOODS_IN_A_ROW * this.idx + place - 1];
  }

  private fillPlace(place: Place): void {
    const good = this.goodAt(place);
    const state = this[`good${place}State`];
    if (!good) {
      // The labels keep their former contents; only the page tells that the place is empty.
      state.selectedPage = 'none';
      return;
    }

    const { buyLimitCount, refreshType, costType, cost } = good;
    const isLimited = buyLimitCount !== NO_LIMIT;
    // A limit of 5 with 3 bought leaves 2 and shows as 2/5. For unlimited goods the number means
    // nothing, so both uses below ask isLimited first.
    const left = buyLimitCount - mgrShop.getShopData(good.id).buyCount;
    const isForAds = costType === SHOP_COST_TYPE.AD;
    // Goods may hold several items, but the first one alone is shown, here and in the details.
    const [[itemId, amount]] = good.items;
    state.selectedPage = isLimited && left <= 0 ? 'saleout' : 'normal';
    this[`labelName${place}`].text = good.name;
    this[`labelAmount${place}`].text =
      (LIMIT_PREFIXES[refreshType] ?? '') + (isLimited ? `${left}/${buyLimitCount}` : '不限');
    this[`nodeItem${place}`].fillData({ itemId, type: 'item', amount });
    // cost[0] is an item's id for ordinary goods but goes to AdManager for those paid with
    // advertisements, so only the former is looked up in the item table.
    this[`buttonBuy${place}`].icon = isForAds ? 'ui://shop/ad' : (db.get_from_item_db(cost[0])?.icon ?? '');
    this.refreshPrice(place);
    if (isForAds) AdManager.onAdUiShow(cost[0]);
  }

  private refreshPrice(place: Place): void {
    const good = this.goodAt(place);
    if (!good) return;
    const button = this[`buttonBuy${place}`];
    // While the cooldown lasts, the remaining time takes the place of the price on the button.
    const cooldown = mgrShop.getLeftBuyGap(good.id);
    button.setPage('bTiming', cooldown > 0);
    button.title = cooldown > 0 ? Tools.formatTime(cooldown, '%M:%S') : priceOf(good);
  }

  private showDetail(place: Place): void {
    const good = this.goodAt(place);
    if (good) ViewManager.openPanel(Panels.PanelItemDetail, { itemId: good.items[0][0] });
  }

  private buyShop(place: Place): void {
    const good = this.goodAt(place);
    if (!good) return;
    // Buys one piece. The shelf is redrawn after a failure as well; only the transition depends on
    // success.
    mgrShop.buyShop(good.id, 1, bSuccess => {
      // An advertisement may end after the shop has closed.
      if (this.isDisposed) return;
      this.fillData(this.idx, this.shopCfgs);
      if (bSuccess) this.playTransition(`bought${place}`);
    });
  }
}

/**
 * Item prices are plain numbers. Otherwise the price counts advertisements: 1 reads as free, and 3
 * with one already watched reads as 1/3.
 */
function priceOf({ id, costType, cost: [, price] }: ShopRow): string {
  if (costType === SHOP_COST_TYPE.ITEM) return `${price}`;
  return price === 1 ? '免费' : `${mgrShop.getShopData(id).adWatchCount}/${price}`;
}
