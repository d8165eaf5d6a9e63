/*
 * Shows one category of the shop at a time as a virtual list of shelves. selectPage is the centre:
 * it filters the shop table into shopCfgs, sets the number of shelves and refreshes the coin, both
 * for the opening page and for the two tabs. The shelves read shopCfgs whenever they are rendered,
 * so the array and the shelf count have to change together.
 */
import { SHOP_CATEGORY, SOUND_ID } from '@/config/Const';
import { db } from '@/config/db';
import type { ShopRow } from '@/config/tables/items';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrSound } from '@/foundation/mgrSound';
import { CoverBase } from '@/screens/CoverBase';
import { Condition } from '@/systems/conditions/Condition';
import { mgrItems } from '@/systems/mgrItems';
import { isRankClosed } from '@/systems/rules/switches';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiList } from '@/toolkit/components/UiList';
import { Controller } from '@/toolkit/motion/Controller';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { CustomShopItem, GOODS_IN_A_ROW } from './CustomShopItem';

export interface PanelShopContext {
  /** The first page; the daily one when absent. */
  shopCategory?: SHOP_CATEGORY;
}

/** The daily goods and those of the arena, on shelves. */
export class PanelShop extends defineView(CoverBase<PanelShopContext>, 'ui://shop/PanelShop', () => ({
  CC_buttonBack: UiButton,
  CC_buttonDailyShop: UiButton,
  CC_buttonPvpShop: UiButton,
  CC_pageCtrl: Controller,
  CC_listGoods: UiList,
  CC_loaderCoin: UiLoader,
  CC_labelCoin: UiText,
})) {
  /**
   * Undefined until the first selectPage, so that the opening page isn't taken for one already
   * shown.
   */
  private curPage: SHOP_CATEGORY | undefined;
  private shopCfgs: ShopRow[] = [];

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    mgrSound.playSound(SOUND_ID.enter_shop);
    this.listGoods.setVirtual();
    // Each shelf gets the full list and its own index. The field is read at render time, so a
    // change of page needs no new renderer.
    this.listGoods.setRenderer(CustomShopItem, (index, row) => row.fillData(index, this.shopCfgs));

    // A new day can change what is left to buy, so the visible shelves are drawn again. The goods
    // themselves aren't filtered anew.
    MsgHandler.registerListeners(this, { [MESSAGE.MSG_DAY_TURNED]: () => this.listGoods.refreshVirtualList() });

    const { shopCategory = SHOP_CATEGORY.DAILY } = this.context;
    // A caller may ask for the arena's page while rankings are closed. Its tab is hidden then, so
    // the daily page opens instead.
    const isClosed = shopCategory === SHOP_CATEGORY.PVP && isRankClosed();
    this.selectPage(isClosed ? SHOP_CATEGORY.DAILY : shopCategory);
  }

  override update(dt: number): void {
    super.update(dt);
    // Reading the amount on each update keeps it right after a purchase without listening for
    // changes of the bag.
    this.refreshCoin();
  }

  onClickButtonBack(): void {
    this.close();
  }

  onClickButtonDailyShop(): void {
    this.selectPage(SHOP_CATEGORY.DAILY);
  }

  onClickButtonPvpShop(): void {
    this.selectPage(SHOP_CATEGORY.PVP);
  }

  private selectPage(page: SHOP_CATEGORY): void {
    // A tap on the open tab changes nothing and keeps the list as it is.
    if (page === this.curPage) return;
    this.curPage = page;
    this.pageCtrl.selectedPage = page;
    // Keeps the goods of this page whose condition holds now. This comes before numItems, since
    // setting the count may render shelves, and they read this array.
    this.shopCfgs = Object.values(db.get_shop_db()).filter(
      ({ type, condition }) => type === page && Condition.tryAnalysisCondition(condition),
    );
    // Seven goods need three shelves, the last with a single good; no goods give no shelves.
    this.listGoods.numItems = Math.ceil(this.shopCfgs.length / GOODS_IN_A_ROW);
    this.buttonPvpShop.visible = !isRankClosed();
    this.refreshCoin();
  }

  private refreshCoin(): void {
    // The first good speaks for the whole page. If the page is empty or names no main coin, the
    // icon and amount are left untouched.
    const coinId = this.shopCfgs.at(0)?.mainCoinId;
    if (!coinId) return;
    this.loaderCoin.url = db.get_from_item_db(coinId)?.icon;
    this.labelCoin.text = `${mgrItems.getItemAmount(coinId)}`;
  }
}
