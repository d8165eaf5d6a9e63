/*
 * Lets the player choose a book, lock skills and learn, with bookIndex and lockedSlots as the
 * state behind the choices. SkillSlots draws the slots, and SlotLight plays the result and calls
 * back through three stages. onClickButtonLearn refuses or calls learn, which changes the pet's
 * data at once; the slots are drawn again when the light reaches reveal. slotCount is read once on
 * loading and bounds both the light's round and the locks.
 */
import { ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { ERROR_CODE } from '@/config/ERROR_CODE';
import type { PetData } from '@/config/ItemData';
import { followBag } from '@/screens/followBag';
import { EIGHT, numbered, THREE } from '@/screens/numbered';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPet } from '@/systems/mgrPet';
import { canPay } from '@/systems/rules/costs';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { Appearance } from '@/toolkit/input/Appearance';
import { Controller } from '@/toolkit/motion/Controller';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { CustomPetSkillLock } from './CustomPetSkillLock';
import { SkillSlots, skillSlotMembers } from './SkillSlots';
import { SlotLight, slotLightMembers } from './SlotLight';

const MOST_LOCKS = 4;
/**
 * Index 0, the first button, is PET_SKILL_BOOK3; the buttons, the amounts and bookIndex all follow
 * this order.
 */
const BOOK_IDS = [ITEM_ID.PET_SKILL_BOOK3, ITEM_ID.PET_SKILL_BOOK2, ITEM_ID.PET_SKILL_BOOK1];

export interface PanelPetLearnContext {
  petData: PetData;
}

/** Teaches a pet a skill from a book. Once its slots are full, the skill replaces one that isn't locked. */
export class PanelPetLearn extends defineView(PopupBase<PanelPetLearnContext>, 'ui://pet/PanelPetLearn', () => ({
  ...skillSlotMembers(),
  ...slotLightMembers(),
  ...numbered('CC_buttonBook', THREE, UiButton),
  ...numbered('CC_buttonLock', EIGHT, CustomPetSkillLock),
  CC_buttonLearn: UiButton,
  CC_buttonBg: UiComponent,
  ...numbered('CC_labelAmount', THREE, UiText),
  CC_labelSkillBookName: UiText,
  CC_labelSkillBookDesc: UiText,
  CC_labelLearnCost: UiText,
  CC_ctrlSelectBook: Controller,
  CC_ctrlCost: Controller,
  CC_ctrlRunning: Controller,
})) {
  private bookIndex = 0;
  private slotCount = 0;
  private readonly lockedSlots = new Set<number>();
  private skillSlots: SkillSlots | undefined;
  private light: SlotLight | undefined;

  override isClickShadowClose(): boolean {
    return !this.light?.isRunning;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Must come first, because the slice below, fill and the locks all use it.
    this.slotCount = mgrPet.getSkillSlotCount(this.context.petData);
    this.skillSlots = new SkillSlots(this);
    // Cut down to the open slots so that the light can't stop on a closed one. Positions still
    // match the indexes of skillIds.
    const openSlots = this.skillSlots.slots.slice(0, this.slotCount);
    this.light = new SlotLight(this, openSlots, {
      onStop: () => {
        this.buttonLearn.appearance = new Appearance(false);
      },
      reveal: () => this.fill(),
      onShown: () => {
        this.buttonLearn.appearance = new Appearance();
        this.ctrlRunning.selectedPage = false;
      },
    });
    followBag(this, () => this.showBooks());
    this.fill();
    this.selectBook(0);
  }

  override update(dt: number): void {
    this.light?.update(dt);
  }

  readonly onClickButtonBook1 = () => this.selectBook(0);
  readonly onClickButtonBook2 = () => this.selectBook(1);
  readonly onClickButtonBook3 = () => this.selectBook(2);
  readonly onClickButtonLock1 = () => this.changeLock(0);
  readonly onClickButtonLock2 = () => this.changeLock(1);
  readonly onClickButtonLock3 = () => this.changeLock(2);
  readonly onClickButtonLock4 = () => this.changeLock(3);
  readonly onClickButtonLock5 = () => this.changeLock(4);
  readonly onClickButtonLock6 = () => this.changeLock(5);
  readonly onClickButtonLock7 = () => this.changeLock(6);
  readonly onClickButtonLock8 = () => this.changeLock(7);

  /** The click is only reported. */
  onClickButtonBg(): void {}

  onClickButtonLearn(): void {
    if (!this.light || this.light.isRunning) return;
    const refusal = this.refusalToLearn();
    if (refusal) mgrTip.showMsgTip(refusal);
    else this.learn(this.light);
  }

  /**
   * Gives the text of the first obstacle, or undefined when learning may go ahead: a book without
   * a row, too few books, then too few coins. Coins are checked only while a slot is locked.
   */
  private refusalToLearn(): string | undefined {
    const bookId = BOOK_IDS[this.bookIndex];
    if (!db.get_from_pet_skill_book_db(bookId)) return '请先选择要使用的技能卡！';
    if (!canPay([[bookId, 1]])) return '技能卡不足！';
    return this.lockedSlots.size > 0 && !canPay([[ITEM_ID.COIN, this.lockPrice()]]) ? '货币不足' : undefined;
  }

  private learn(light: SlotLight): void {
    const { petData } = this.context;
    // The pet's data changes here, before any animation, which is why the new skill's icon can be
    // looked up below at randomIdx. The locks go in as a copy and stay set for the next lesson.
    const result = mgrPet.tryLearnSkill(petData, BOOK_IDS[this.bookIndex], [...this.lockedSlots]);
    if (!result) {
      mgrTip.showMsgTip('没有可学习的技能！');
      return;
    }
    const { code, randomIdx } = result;
    const icon = db.get_from_pet_skill_db(petData.param.skillIds[randomIdx])?.icon ?? '';
    this.ctrlRunning.selectedPage = true;
    // BIG_SUCCESS sends the light round the slots; any other code lights the slot directly,
    // without a run.
    if (code === ERROR_CODE.BIG_SUCCESS) light.runTo(randomIdx, icon);
    else light.highlight(randomIdx);
  }

  private fill(): void {
    this.skillSlots?.fill(this.context.petData, this.slotCount);
    this.refreshLocks();
    this.showBooks();
  }

  private showBooks(): void {
    THREE.forEach((number, index) => {
      this[`labelAmount${number}`].text = `${mgrItems.getItemAmount(BOOK_IDS[index])}`;
    });
  }

  private selectBook(index: number): void {
    const book = db.get_from_pet_skill_book_db(BOOK_IDS[index]);
    this.bookIndex = index;
    this.ctrlSelectBook.selectedPage = index;
    // A book without a row blanks the texts but is still selected; refusalToLearn then stops the
    // lesson.
    this.labelSkillBookName.text = book ? `「${book.name}」` : '';
    this.labelSkillBookDesc.text = book?.desc2 ?? '';
  }

  private changeLock(slot: number): void {
    if (this.light?.isRunning) return;
    // Leaves at least one slot replaceable: 3 slots allow 2 locks, 8 slots allow 4. A locked slot
    // can be unlocked even at the limit.
    const mostLocks = Math.min(MOST_LOCKS, this.slotCount - 1);
    if (this.lockedSlots.has(slot)) this.lockedSlots.delete(slot);
    else if (this.lockedSlots.size < mostLocks) this.lockedSlots.add(slot);
    else mgrTip.showMsgTip(`当前最多锁定${mostLocks}个技能`);

    this.ctrlCost.selectedPage = this.lockedSlots.size > 0;
    this.labelLearnCost.text = `${this.lockPrice()}`;
    this.refreshLocks();
  }

  /**
   * The price goes by the number of locks, not by which slots they are on; a number without a row
   * costs 0.
   */
  private lockPrice(): number {
    return db.get_from_pet_skill_lock_price_db(this.lockedSlots.size, true)?.price ?? 0;
  }

  /** While a slot is free the next skill goes there, so nothing needs a lock. */
  private refreshLocks(): void {
    // With 5 open slots and 4 skills no toggle shows; with 5 skills five do. A single slot gets
    // none, since locking it would leave nothing to replace.
    const canLock = this.slotCount > 1 && this.context.petData.param.skillIds.length >= this.slotCount;
    EIGHT.forEach((number, slot) => {
      const toggle = this[`buttonLock${number}`];
      toggle.visible = canLock && slot < this.slotCount;
      toggle.fillData(this.lockedSlots.has(slot));
    });
  }
}
