/*
 * Drives the cultivating part of the pet screen on widgets that the panel has bound for it. The
 * page remembers one chosen pet, from which the list marker, the detail, the costs and the dialogs
 * are drawn. A growth action goes to mgrPet first, and the code it returns decides between a tip
 * and an effect followed by a redraw. fill has to follow construction, since the constructor
 * neither settles the choice nor draws the detail.
 */
import { db } from '@/config/db';
import { ERROR_CODE } from '@/config/ERROR_CODE';
import type { PetData } from '@/config/ItemData';
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { Panels } from '@/config/Panels';
import { AdManager } from '@/platform/AdManager';
import { showCost } from '@/screens/cost';
import { followBag } from '@/screens/followBag';
import { UpgradeEffect } from '@/screens/growth/effects/UpgradeEffect';
import { numbered, THREE } from '@/screens/numbered';
import { mgrPet } from '@/systems/mgrPet';
import { canPay } from '@/systems/rules/costs';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiList } from '@/toolkit/components/UiList';
import { Controller } from '@/toolkit/motion/Controller';
import { Transition } from '@/toolkit/motion/Transition';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import type { BoundMembers } from '@/ui/view/defineView';
import { fillEach } from '../fillEach';
import { PetStand } from '../PetStand';
import { SkillSlots, skillSlotMembers } from '../skills/SkillSlots';
import { CustomPetBaseAttributeItem } from './CustomPetBaseAttributeItem';
import { CustomPetItem } from './CustomPetItem';

/**
 * The page reads these members without their prefix: CC_listPet is view.listPet, and the numbered
 * entry gives view.baseAttr1 to view.baseAttr3. Renaming a key therefore means changing its uses
 * too.
 */
export const cultivateMembers = () => ({
  ...skillSlotMembers(),
  CC_listPet: UiList,
  CC_loaderPet: UiLoader,
  CC_labelName: UiText,
  CC_labelPetLevel: UiText,
  CC_nodeStars: UiComponent,
  CC_loaderQualityTitle: UiLoader,
  CC_loaderSkillIcon: UiLoader,
  ...numbered('CC_baseAttr', THREE, CustomPetBaseAttributeItem),
  CC_loaderUpgradeEff: UiLoader,
  CC_loaderUpgradeCost: UiLoader,
  CC_labelUpgradeHave: UiText,
  CC_labelUpgradeNeed: UiText,
  CC_loaderUpStarCost: UiLoader,
  CC_labelUpStarHave: UiText,
  CC_labelUpStarNeed: UiText,
  CC_buttonUpgrade: UiButton,
  CC_buttonUpStar: UiButton,
  CC_buttonFollow: UiButton,
  CC_buttonLearn: UiButton,
  CC_buttonRestPet: UiButton,
  CC_buttonCloseTip: UiButton,
  CC_controllerFollow: Controller,
  CC_ctrlUpgradeEnough: Controller,
  CC_ctrlUpStarEnough: Controller,
  CC_ctrlUpgradeState: Controller,
  CC_transitionGrow: Transition,
});

type CultivateView = BoundMembers<ReturnType<typeof cultivateMembers>> & UiComponent;

/** The yard: the owned pets, and all that can be done for the chosen one. */
export class CultivatePage {
  /**
   * Public because the panel's close button for the tip calls hideTip on it.
   */
  readonly skillSlots: SkillSlots;
  private readonly upgradeEffect: UpgradeEffect;
  private readonly stand: PetStand;
  private pets = mgrPet.getAllPets();
  /**
   * The chosen pet. The first one only stands in until fill or a click on the list picks another.
   */
  private pet = this.pets[0];

  /** The player must own a pet. */
  constructor(private readonly view: CultivateView) {
    this.skillSlots = new SkillSlots(view, () => this.openLearning());
    this.upgradeEffect = new UpgradeEffect(view.loaderUpgradeEff);
    this.stand = new PetStand(view.loaderPet, 2);
    this.offerReset();
    // This callback renews the list and the next step, whose costs depend on what the player owns.
    // The rest of the detail is left as it is.
    followBag(view, () => {
      this.listPets();
      this.showNextStep();
    });
    view.listPet.setVirtual();
    view.listPet.setRenderer(CustomPetItem, (index, cell) => {
      // The selection is matched by itemId, so it doesn't depend on both sides being the same
      // object.
      cell.fillData(this.pets[index], index, this.pets[index].itemId === this.pet.itemId);
    });
    view.listPet.onClickItem(index => this.select(this.pets[index]));
    FguiTools.registerTouchHandler(view.loaderSkillIcon, event => {
      if (event.bClicked) this.toggleUniqueSkillTip();
    });
  }

  fill(): void {
    // Each fill starts again from the following pet, or from the first if none follows, so a
    // choice made earlier on this page is dropped.
    this.pet = mgrPet.getFollowPet() ?? mgrPet.getAllPets()[0];
    // The list is renewed before scrolling, because indexOf searches this.pets.
    this.listPets();
    this.view.listPet.scrollToView(this.pets.indexOf(this.pet));
    this.fillDetail();
  }

  upgrade(): void {
    this.showGrowth(mgrPet.upgradePet(this.pet), '已满级！');
  }

  upStar(): void {
    this.showGrowth(mgrPet.upStarPet(this.pet), '已满星！');
  }

  follow(): void {
    // Selecting the same pet again redraws the follow marks and plays the cheer, but only if the
    // manager accepted the change.
    if (mgrPet.setFollowPet(this.pet.itemId)) this.select(this.pet);
  }

  openLearning(): void {
    // What was learnt shows once the dialog closes, through refresh.
    ViewManager.openPanel(Panels.PanelPetLearn, { petData: this.pet })?.onClose(() => this.refresh());
  }

  openReset(): void {
    // A pet at level 1 has no levels to give back, so it gets a tip and no dialog.
    if (this.pet.param.level <= 1) mgrTip.showMsgTip('当前宠物无需重置！');
    else ViewManager.openPanel(Panels.PanelPetReset, { petData: this.pet, fOnReset: () => this.refresh() });
  }

  private listPets(): void {
    this.pets = mgrPet.getAllPets();
    this.view.listPet.numItems = this.pets.length;
  }

  private offerReset(): void {
    const adEventId = AD_EVENT_DB_ID.reward_reset_pet;
    // Asked once, when the page is built: the button stays as decided here until the panel is
    // opened anew. The advertisement is reported as shown only if the button is.
    const isOffered = AdManager.checkCanOpen(adEventId, false, true);
    if (isOffered) AdManager.onAdUiShow(adEventId);
    this.view.buttonRestPet.visible = isOffered;
  }

  private select(pet: PetData): void {
    // The choice must be stored first, since the cell renderer, fillDetail and cheer all read
    // this.pet.
    this.pet = pet;
    this.refresh();
    this.cheer();
  }

  private showGrowth(code: ERROR_CODE, atMaximumTip: string): void {
    if (code !== ERROR_CODE.SUCCESS) {
      // Every failure other than a lack of material is told as the maximum being reached, in the
      // words the caller passed.
      mgrTip.showMsgTip(code === ERROR_CODE.AMOUNT_NOT_ENOUGH ? '材料不足！' : atMaximumTip);
      return;
    }
    this.upgradeEffect.play();
    this.view.transitionGrow.play();
    this.select(this.pet);
  }

  /** A dialog or an advertisement may outlast the screen. */
  private refresh(): void {
    if (this.view.isDisposed) return;
    // The cells are redrawn without setting the item count again. listPets does that when the
    // owned pets may have changed.
    this.view.listPet.refreshVirtualList();
    this.fillDetail();
  }

  private fillDetail(): void {
    const { view, pet } = this;
    const row = db.get_from_pet_db(pet.itemId);
    if (!row) return;

    this.skillSlots.fill(pet);
    this.stand.show(pet.itemId);
    this.showNextStep();
    const bonuses = Object.entries(mgrPet.getAttributes(pet));
    // With two bonuses the third widget is hidden, and a fourth bonus would not be shown. A bonus
    // without a value counts as 0.
    fillEach([view.baseAttr1, view.baseAttr2, view.baseAttr3], bonuses, (widget, [attributeName, value = 0]) =>
      widget.fillData({ attributeName, value }),
    );
    view.labelName.text = row.name;
    view.labelPetLevel.text = `${pet.param.level}`;
    view.nodeStars.setPage('controllerStar', pet.param.starlv);
    view.loaderSkillIcon.url = db.get_from_pet_unique_skill_db(row.skillId)?.icon;
    view.loaderQualityTitle.url = db.get_from_pet_quality_db(row.quality)?.qualityTitle;
    // With no following pet the left side is undefined, so the comparison gives false.
    view.controllerFollow.selectedPage = mgrPet.getFollowPet()?.itemId === pet.itemId;
  }

  private cheer(): void {
    // fillDetail has called show for this pet before, so its avatar is normally in the map. One
    // that failed to load has been removed, and then nothing plays.
    this.stand.petAvatar.get(this.pet.itemId)?.getSkeleton(skeleton => {
      // A cheer under way is left to finish, so quick clicks neither restart it nor queue more
      // idles.
      if (skeleton.animation === 'happy') return;
      skeleton.setAnimation('happy', false);
      skeleton.addAnimation('idle', true);
    });
  }

  /** A star that is due comes before any further level. */
  private showNextStep(): void {
    const { view } = this;
    const { itemId, param } = this.pet;
    const starRow = db.get_from_pet_star_db(itemId, param.starlv);
    const levelRow = db.get_from_pet_level_db(itemId, param.level);
    // With a needLevel of 10, a pet at level 9 is offered a level and at level 10 the star, until
    // its stars are at their maximum. Then only the level limit counts.
    if (starRow && param.starlv < mgrPet.getPetMaxStar(itemId) && param.level >= starRow.needLevel) {
      view.ctrlUpgradeState.selectedPage = 'upStar';
      view.ctrlUpStarEnough.selectedPage = canPay([starRow.cost]);
      showCost(starRow.cost, view.labelUpStarHave, view.labelUpStarNeed, view.loaderUpStarCost);
    } else if (levelRow && param.level < mgrPet.getPetMaxLevel(itemId)) {
      view.ctrlUpgradeState.selectedPage = 'upgrade';
      view.ctrlUpgradeEnough.selectedPage = canPay([levelRow.cost]);
      showCost(levelRow.cost, view.labelUpgradeHave, view.labelUpgradeNeed, view.loaderUpgradeCost);
    } else {
      view.ctrlUpgradeState.selectedPage = 'max';
    }
  }

  private toggleUniqueSkillTip(): void {
    const skillId = db.get_from_pet_db(this.pet.itemId)?.skillId ?? '';
    this.skillSlots.toggleTip(this.view.loaderSkillIcon, skillId, db.get_from_pet_unique_skill_db(skillId));
  }
}
