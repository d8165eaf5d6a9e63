/*
 * Runs the pet screen as a shell around three pages. selectPage moves the page controller, builds
 * the page object if need be and has it fill its widgets, while the button handlers pass clicks on
 * to the page they belong to. The hatch and wheel pages can refuse input, which holds up both page
 * changes and the back button. update keeps the power watch and the visible wheel running.
 */
import { Panels } from '@/config/Panels';
import { textEnum } from '@/config/textEnum';
import { CoverBase } from '@/screens/CoverBase';
import { FightPowerWatch } from '@/screens/FightPowerWatch';
import { mgrPet } from '@/systems/mgrPet';
import { UiButton } from '@/toolkit/components/UiButton';
import { Controller } from '@/toolkit/motion/Controller';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { CultivatePage, cultivateMembers } from './cultivate/CultivatePage';
import { HatchPage, hatchMembers, isPetGuideRunning } from './hatch/HatchPage';
import { MANY_TURNS, WheelPage, wheelMembers } from './wheel/WheelPage';

export const PET_PAGE = textEnum(['HATCH', 'CULTIVATE', 'TURNTABLE']);
export type PET_PAGE = keyof typeof PET_PAGE;

/** The pet screen. It binds the members of all three pages, since guides and click reports name them under it. */
export class PanelPet extends defineView(CoverBase, 'ui://pet/PanelPet', () => ({
  ...hatchMembers(),
  ...cultivateMembers(),
  ...wheelMembers(),
  CC_controllerPage: Controller,
  CC_buttonBack: UiButton,
  CC_buttonMenuHatch: UiButton,
  CC_buttonMenuCultivate: UiButton,
  CC_buttonMenuTurntable: UiButton,
})) {
  /**
   * The pages stay undefined until pageNamed builds them, which is why the click handlers use
   * optional calls: a click for an unbuilt page does nothing.
   */
  private hatchPage: HatchPage | undefined;
  private cultivatePage: CultivatePage | undefined;
  private wheelPage: WheelPage | undefined;
  /** The main screen's own, or it would announce the same gain again when the pets' closes. */
  private readonly powerWatch = ViewManager.getPanelByViewName(Panels.PanelMain)?.powerWatch ?? new FightPowerWatch();

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.selectPage(isPetGuideRunning() ? PET_PAGE.HATCH : PET_PAGE.CULTIVATE);
  }

  override update(): void {
    this.powerWatch.update();
    // The wheel advances only while its page is the selected one.
    if (this.controllerPage.selectedPage === PET_PAGE.TURNTABLE) this.wheelPage?.update();
  }

  selectPage(page: PET_PAGE): void {
    if (this.refusesInput()) return;
    // CultivatePage can't be built without a pet, so the request ends here, before the controller
    // moves or pageNamed runs.
    if (page === PET_PAGE.CULTIVATE && mgrPet.getAllPets().length === 0) {
      mgrTip.showMsgTip('暂无宠物！');
      return;
    }
    this.controllerPage.selectedPage = page;
    // fill runs on every accepted selection, even of the page already shown, so a page built
    // earlier takes up what has changed since.
    this.pageNamed(page).fill();
  }

  onClickButtonBack(): void {
    if (!this.refusesInput() && !isPetGuideRunning()) this.close();
  }

  readonly onClickButtonMenuHatch = () => this.selectPage(PET_PAGE.HATCH);
  readonly onClickButtonMenuCultivate = () => this.selectPage(PET_PAGE.CULTIVATE);
  readonly onClickButtonMenuTurntable = () => this.selectPage(PET_PAGE.TURNTABLE);

  readonly onClickButtonEgg1 = () => this.hatchPage?.clickEgg(0);
  /**
   * Buttons count from 1 and eggs from 0, so the second button passes 1.
   */
  readonly onClickButtonEgg2 = () => this.hatchPage?.clickEgg(1);
  readonly onClickButtonEgg3 = () => this.hatchPage?.clickEgg(2);
  readonly onClickButtonHatch = () => this.hatchPage?.hatchEgg();
  readonly onClickButtonTenHatch = () => this.hatchPage?.toggleTenHatch();
  readonly onClickButtonSkipHatch = () => this.hatchPage?.toggleSkipHatch();

  readonly onClickButtonUpgrade = () => this.cultivatePage?.upgrade();
  readonly onClickButtonUpStar = () => this.cultivatePage?.upStar();
  readonly onClickButtonFollow = () => this.cultivatePage?.follow();
  readonly onClickButtonLearn = () => this.cultivatePage?.openLearning();
  readonly onClickButtonRestPet = () => this.cultivatePage?.openReset();
  readonly onClickButtonCloseTip = () => this.cultivatePage?.skillSlots.hideTip();

  readonly onClickButtonTurn = () => this.wheelPage?.turn(1);
  readonly onClickButtonTurnTen = () => this.wheelPage?.turn(MANY_TURNS);
  readonly onClickButtonAddPetGold = () => this.wheelPage?.openShop();

  private refusesInput(): boolean {
    // An unbuilt page refuses nothing: its undefined becomes false here, which lets the first
    // selection through.
    return Boolean(this.hatchPage?.refusesInput() || this.wheelPage?.refusesInput());
  }

  /** A page is built when it is first asked for. */
  private pageNamed(page: PET_PAGE): { fill(): void } {
    // Later calls return the same page object, so its state lasts as long as the panel, and its
    // constructor wires the widgets just once.
    switch (page) {
      case PET_PAGE.HATCH:
        this.hatchPage ??= new HatchPage(this);
        return this.hatchPage;
      case PET_PAGE.CULTIVATE:
        this.cultivatePage ??= new CultivatePage(this);
        return this.cultivatePage;
      case PET_PAGE.TURNTABLE:
        this.wheelPage ??= new WheelPage(this);
        return this.wheelPage;
    }
  }
}
