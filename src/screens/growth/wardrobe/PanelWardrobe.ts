/*
 * Lets the player go through the fashions of each body part on a standing hero, and act on the
 * selected one. A click on a tab or a fashion ends in select(), which puts the look on the hero
 * and calls refresh(). Wearing, taking off, claiming and buying change the state in their managers
 * and come back to refresh() as well, so names, prices, totals, buttons and both lists are drawn
 * from one place. What the hero tries on is remembered for each part until the screen goes, apart
 * from what he really wears.
 */
import type { RoleAvatar } from '@/battle/fight/avatars/RoleAvatar';
import { ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { FASHION_ACCESS, MAIN_PAGE } from '@/config/kinds';
import type { FashionRow } from '@/config/tables/hero';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { standHero } from '@/screens/figures';
import { attributeName, showItemName } from '@/screens/names';
import { formatPercent } from '@/screens/percent';
import { mgrClothing } from '@/systems/mgrClothing';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrItems } from '@/systems/mgrItems';
import { mgrShop } from '@/systems/mgrShop';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiList } from '@/toolkit/components/UiList';
import { Controller } from '@/toolkit/motion/Controller';
import { Transition } from '@/toolkit/motion/Transition';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomPanelBase } from '@/ui/view/CustomPanelBase';
import { defineView } from '@/ui/view/defineView';
import { CustomFashionItem } from './CustomFashionItem';
import { CustomWardrobePart } from './CustomWardrobePart';
import { fashionsOf } from './fashions';

/**
 * The order of the tabs, whose first part is shown on opening. Each entry must equal the part
 * value of the fashion rows, since fashionsOf compares the two exactly.
 */
const PARTS = ['WEAPON', 'HEADWEAR', 'TOP', 'BOTTOMS', 'BOOTS'];

/** Tries fashions on, and buys, claims and wears them. */
export class PanelWardrobe extends defineView(CustomPanelBase, 'ui://wardrobe/PanelWardrobe', () => ({
  CC_listPart: UiList,
  CC_listItems: UiList,
  CC_nodeSpine: UiComponent,
  CC_labelName: UiText,
  CC_loaderAttriIcon: UiLoader,
  CC_labelCurAttri: UiText,
  CC_labelAccess: UiText,
  CC_loaderCoin: UiLoader,
  CC_labelCoin: UiText,
  CC_labelAttri1: UiText,
  CC_labelAttri2: UiText,
  CC_labelAttri3: UiText,
  CC_buttonBack: UiButton,
  CC_buttonWear: UiButton,
  CC_buttonTakeOff: UiButton,
  CC_buttonUnlock: UiButton,
  CC_buttonBuy: UiButton,
  CC_buttonAccess: UiButton,
  CC_stateCtrl: Controller,
  CC_transitionTryOn: Transition,
  CC_transitionGain: Transition,
})) {
  override readonly PANEL_NAME = '衣橱界面';

  /** Those of the part that is shown. */
  private fashions = fashionsOf(PARTS[0]);
  /**
   * Taken from the list without a check. A part needs at least one fashion, because select() reads
   * its part and id at once.
   */
  private selected = this.fashions[0];
  /** By part: the id that the hero is trying on. It may be a look of equipment that is no fashion. */
  private readonly selections = new Map<string, string>();
  /**
   * Empty until the resources are loaded, hence the optional call in tryOn.
   */
  private hero: RoleAvatar | undefined;

  override isScreenSized(): boolean {
    return true;
  }

  override isHideAllBottomPanel(): boolean {
    return true;
  }

  override isContentFullScreen(): boolean {
    return true;
  }

  override isTimeStop(): boolean {
    return false;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.hero = standHero(this.nodeSpine);
    // The own look goes on first and select() then lays the first weapon fashion over it. In the
    // reverse order the player's own weapon would cover the selected one.
    this.putOnOwnLook();
    this.setUpLists();
    this.select(this.selected);
    this.update();
  }

  override update(): void {
    this.labelCoin.text = `${mgrItems.getItemAmount(ITEM_ID.COIN)}`;
  }

  onClickButtonBack(): void {
    this.close();
  }

  onClickButtonWear(): void {
    mgrClothing.wearFashion(this.selected.id);
    this.transitionTryOn.play();
    this.refresh();
  }

  onClickButtonTakeOff(): void {
    // Only the worn state changes: the hero is given no other look here and goes on showing the
    // one being tried on.
    mgrClothing.takeOffFashion(this.selected.part);
    this.refresh();
  }

  onClickButtonUnlock(): void {
    this.showGain(mgrClothing.unlockFashion(this.selected.id));
  }

  onClickButtonBuy(): void {
    // For a fashion that is bought, the second part of access is the shop key, the same one
    // showAccess takes the price from. The result comes through a callback, perhaps after the
    // screen has closed.
    mgrShop.buyShop(this.selected.access[1], 1, bSuccess => this.showGain(bSuccess));
  }

  onClickButtonAccess(): void {
    this.close();
    MsgHandler.sendMsg(MESSAGE.MSG_CHANGE_MAIN_PAGE, MAIN_PAGE.STAGE);
  }

  private putOnOwnLook(): void {
    const equipmentLook = mgrEquipment.getCurAllPartClothingIds();
    for (const part of PARTS) {
      // A worn fashion goes before the look of the equipment, and a part that has neither is left
      // alone.
      const id = mgrClothing.getFashionByPart(part) ?? equipmentLook[part];
      if (id) this.tryOn(part, id);
    }
  }

  private tryOn(part: string, id: string): void {
    this.selections.set(part, id);
    this.hero?.updateRolePartByClothingId(id);
  }

  private setUpLists(): void {
    const { listPart, listItems } = this;
    listPart.setVirtual();
    listPart.setRenderer(CustomWardrobePart, (index, cell) => {
      cell.fillData(PARTS[index], PARTS[index] === this.selected.part);
    });
    listPart.onClickItem(index => this.selectPart(PARTS[index]));
    listPart.numItems = PARTS.length;

    listItems.setVirtual();
    listItems.setRenderer(CustomFashionItem, (index, cell) => {
      // Compared as objects, which works because selected is always an element taken from
      // fashions.
      cell.fillData(this.fashions[index].id, this.fashions[index] === this.selected);
    });
    listItems.onClickItem(index => {
      this.select(this.fashions[index]);
      this.transitionTryOn.play();
    });
  }

  private selectPart(part: string): void {
    this.fashions = fashionsOf(part);
    // Returning to a part brings back what was last tried on there: weapons, then boots, then
    // weapons again finds the same weapon. If the remembered id is a look of equipment that is no
    // fashion, the first fashion is selected and put on instead.
    this.select(this.fashions.find(({ id }) => id === this.selections.get(part)) ?? this.fashions[0]);
  }

  private select(fashion: FashionRow): void {
    this.selected = fashion;
    this.tryOn(fashion.part, fashion.id);
    this.refresh();
  }

  private showGain(isGained: boolean): void {
    // The answer to a purchase may arrive after the screen is gone, and then there is nothing left
    // to draw on.
    if (this.isDisposed) return;
    if (isGained) this.transitionGain.play();
    this.refresh();
  }

  private refresh(): void {
    const { id, attributeNames, attributeValues } = this.selected;
    showItemName(this.labelName, id);
    this.loaderAttriIcon.url = db.get_from_role_attribute_db(attributeNames[0])?.icon;
    this.labelCurAttri.text = `${attributeName(attributeNames[0])}+${formatPercent(attributeValues[0])}`;
    this.stateCtrl.selectedPage = stateOf(this.selected);
    this.showAccess();
    this.showTotals();
    // The number of fashions changes with the part, so it is set anew. The number of tabs is
    // fixed, and they need only a redraw for their selection and badges.
    this.listItems.numItems = this.fashions.length;
    this.listPart.refreshVirtualList();
  }

  private showAccess(): void {
    const [kind, key] = this.selected.access;
    this.labelAccess.text = { BUY: '直售解锁', EQUIPMENT: '掉落装备解锁', VIP: `VIP${key}解锁` }[kind];
    // Fashions that are not bought yield false here and a missing shop row yields undefined.
    // Either way the price is left untouched.
    const cost = kind === FASHION_ACCESS.BUY && db.get_from_shop_db(key)?.cost;
    if (!cost) return;

    const [itemId, amount] = cost;
    this.loaderCoin.url = db.get_from_item_db(itemId)?.icon;
    this.buttonBuy.icon = this.loaderCoin.url;
    this.buttonBuy.title = `${amount}`;
  }

  private showTotals(): void {
    // The totals count every fashion the player has, worn or not. A ratio that none of them brings
    // counts as 0.
    const totals = mgrClothing.getFashionAttributes(mgrClothing.getAllHaveFashionIds());
    this.labelAttri1.text = `+${formatPercent(totals.FINAL_ATTACK_RATIO ?? 0)}`;
    this.labelAttri2.text = `+${formatPercent(totals.FINAL_DEFENSE_RATIO ?? 0)}`;
    this.labelAttri3.text = `+${formatPercent(totals.FINAL_HP_RATIO ?? 0)}`;
  }
}

/** The page with the one button that makes sense for a fashion. On "lock" it can be claimed. */
function stateOf({ id, part, access }: FashionRow): string {
  // The order decides: a worn fashion must be caught before the test for unlocked ones, or it
  // would get the page "have" and its take-off button would be out of reach.
  if (mgrClothing.getFashionByPart(part) === id) return 'weared';
  if (mgrClothing.isFashionUnlock(id)) return 'have';
  if (mgrClothing.isFashinCanUnlock(id)) return 'lock';
  // What is left can neither be worn nor claimed yet: it is bought, or the player is sent to where
  // it is earned.
  return access[0] === FASHION_ACCESS.BUY ? 'buy' : 'jumpto';
}
