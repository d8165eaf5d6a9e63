/*
 * Hosts three gemstone pages in one full-screen panel and passes every button click on to the page
 * object behind it. Each page object holds a reference to this panel and draws on its components,
 * while the panel decides which page is current. A page is built at its first selection and filled
 * at each selection, and a change in the bag updates the page in view. While a chest is opening,
 * neither the page nor the panel can be left by its buttons. Progress itself lives in mgrGemstone.
 */
import { Panels } from '@/config/Panels';
import { textEnum } from '@/config/textEnum';
import { Timer } from '@/foundation/Timer';
import { CoverBase } from '@/screens/CoverBase';
import { followBag } from '@/screens/followBag';
import { NINE, numbered, THREE } from '@/screens/numbered';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { GProgressBar } from '@/toolkit/components/GProgressBar';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiList } from '@/toolkit/components/UiList';
import { Controller } from '@/toolkit/motion/Controller';
import { Transition } from '@/toolkit/motion/Transition';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PanelStype } from '@/ui/view/PanelBase';
import { ChestPage } from './ChestPage';
import { CustomGemstoneSlot } from './CustomGemstoneSlot';
import { MergePage } from './MergePage';
import { SlotsPage } from './SlotsPage';

/**
 * These names serve twice, as the pages of controllerPage and as the keys of `pages`, so a new
 * name needs an entry in both.
 */
export const GEMSTONE_PAGE = textEnum(['MAIN', 'MERGE', 'BOX']);
export type GEMSTONE_PAGE = keyof typeof GEMSTONE_PAGE;

/** The pond with its three pages: the turtle wears gemstones, the lotus merges them, the toad hands them out. */
export class PanelGemstone extends defineView(CoverBase, 'ui://gemstone/PanelGemstone', () => ({
  CC_controllerPage: Controller,
  CC_buttonMenuMain: UiButton,
  CC_buttonMenuMerge: UiButton,
  CC_buttonMenuBox: UiButton,
  CC_buttonBack: UiButton,

  CC_controllerMainState: Controller,
  ...numbered('CC_slot', NINE, CustomGemstoneSlot),
  CC_listGemstone: UiList,
  CC_nodeNoGemstone: UiComponent,
  CC_buttonCloseList: UiButton,
  CC_buttonCloseList2: UiButton,
  ...numbered('CC_attributeName', NINE, UiText),
  ...numbered('CC_attributeValue', NINE, UiText),
  CC_nodeNoAddAttr: UiComponent,

  CC_listGemstone2: UiList,
  CC_nodeNoGemstone2: UiComponent,
  ...numbered('CC_loaderMergeStone', THREE, UiLoader),
  ...numbered('CC_loaderKuangEff', THREE, UiLoader),
  CC_loaderMergeStone: UiLoader,
  CC_loaderMergeKuangEff: UiLoader,
  CC_labelSuccessRatio: UiText,
  CC_labelSkyStoneNum: UiText,
  CC_nodeUseStone: UiImage,
  CC_buttonUseStone: UiButton,
  CC_buttonAddSkyStone: UiButton,
  CC_buttonMerge: UiButton,

  CC_labelBoxLevel: UiText,
  CC_labelBoxExp: UiText,
  CC_progressBarBoxExp: GProgressBar,
  CC_labelGoldNum: UiText,
  CC_labelOpenBoxCount1: UiText,
  CC_labelOpenBoxCount10: UiText,
  CC_labelRestFreeBoxTime: UiText,
  CC_labelRestBoxAdCount: UiText,
  CC_loaderQuality: UiLoader,
  CC_buttonOpenBoxFree: UiButton,
  CC_buttonOpenBoxOne: UiButton,
  CC_buttonOpenBoxTen: UiButton,
  CC_buttonOpenBoxAd: UiButton,
  CC_buttonBoxDetail: UiButton,
  CC_effBoxIdle: Transition,
  CC_effBoxOpen: Transition,
  CC_loaderBoxEffIdle: UiLoader,
  CC_loaderBoxEffOpen: UiLoader,
})) {
  curPage: GEMSTONE_PAGE | undefined;
  /**
   * Pages whose build() has been started. build() registers handlers, so it must not run again for
   * the same page.
   */
  private readonly buildedPage = new Set<GEMSTONE_PAGE>();
  /**
   * Made together with the panel, before its resources are loaded, so work on components belongs
   * in build() and fill(), not in a constructor.
   */
  private readonly pages = { MAIN: new SlotsPage(this), MERGE: new MergePage(this), BOX: new ChestPage(this) };

  override _getPanelStyle(): PanelStype {
    return PanelStype.full;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // An opening still owed to the player takes precedence over the usual first page.
    this.selectPage(mgrGemstone.hasOwedBox() ? GEMSTONE_PAGE.BOX : GEMSTONE_PAGE.MAIN);
    followBag(this, () => this.refreshPage());
    this.refreshRedPoint();
    // The free chest's cooldown runs out with time alone, without any change in the bag, so the
    // badges are polled.
    Timer.callLoop(1, () => this.refreshRedPoint(), this.node);
  }

  override onDestroy(): void {
    super.onDestroy();
    // Closed during its show, an opening that an ad has paid need not wait for the next visit.
    mgrGemstone.openOwedBox();
  }

  onClickButtonMenuMain(): void {
    this.selectPage(GEMSTONE_PAGE.MAIN);
  }

  onClickButtonMenuMerge(): void {
    this.selectPage(GEMSTONE_PAGE.MERGE);
  }

  onClickButtonMenuBox(): void {
    this.selectPage(GEMSTONE_PAGE.BOX);
  }

  onClickButtonBack(): void {
    // Ignored while a chest is opening, so the show can't be cut short from here.
    if (!this.pages.BOX.bInOpenBox) this.close();
  }

  onClickButtonCloseList(): void {
    this.pages.MAIN.closeList();
  }

  onClickButtonCloseList2(): void {
    this.pages.MAIN.closeList();
  }

  onClickButtonUseStone(): void {
    this.pages.MERGE.switchSkyStone();
  }

  onClickButtonAddSkyStone(): void {
    ViewManager.openPanel(Panels.PanelShop);
  }

  onClickButtonMerge(): void {
    this.pages.MERGE.merge();
  }

  onClickButtonOpenBoxFree(): void {
    this.pages.BOX.openFree();
  }

  onClickButtonOpenBoxOne(): void {
    // The price and the opening go over together, the opening as a callback, so nothing is opened
    // here before the chest page runs it.
    this.pages.BOX.buy(mgrGemstone.baseConfig.boxOneCost, () => mgrGemstone.openBoxOnce());
  }

  onClickButtonOpenBoxTen(): void {
    this.pages.BOX.buy(mgrGemstone.baseConfig.boxTenCost, () => mgrGemstone.openBoxTen());
  }

  onClickButtonOpenBoxAd(): void {
    this.pages.BOX.openByAd();
  }

  onClickButtonBoxDetail(): void {
    ViewManager.openPanel(Panels.PanelBoxDropDetail);
  }

  selectPage(page: GEMSTONE_PAGE): void {
    // Leaves curPage and the controller untouched during an opening, so the tabs do nothing until
    // it ends.
    if (this.pages.BOX.bInOpenBox) return;
    this.curPage = page;
    this.controllerPage.selectedPage = page;
    // The chest's page may begin with an opening, which selects that page again.
    const isNew = !this.buildedPage.has(page);
    // Marked before build() runs: a nested call for the same page then finds it in the set. Marked
    // afterwards, it would be built a second time from within its own build().
    this.buildedPage.add(page);
    if (isNew) this.pages[page].build();
    // Runs on each visit, including the first one after build(), so a page may rely on its
    // handlers and renderers being in place.
    this.pages[page].fill();
  }

  private refreshPage(): void {
    // Filled anew, the lotus would drop the stones that lie on its petals.
    if (this.curPage === GEMSTONE_PAGE.MERGE) this.pages.MERGE.refresh();
    else if (this.curPage) this.pages[this.curPage].fill();
  }

  private refreshRedPoint(): void {
    // The boolean becomes 0 or 1, and the call is made in both cases, so a badge that is no longer
    // due is updated too.
    mgrTip.addRedPoint(this.buttonMenuMain, Number(mgrGemstone.isHaveAnyBetterGemstone()), -20, 10);
    mgrTip.addRedPoint(this.buttonMenuBox, Number(mgrGemstone.getRestFreeBoxCd() === 0), -20, 10);
  }
}
