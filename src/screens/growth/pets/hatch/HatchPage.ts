/*
 * Runs the egg screen from loading to granted pets. The constructor loads a skeleton for each egg,
 * and when the last load has reported, fill selects the first egg. hatchEgg checks the eggs and
 * calls playOpenEgg, which draws the pets and reaches grant either at once or after a chain of
 * timed animations. A successful grant leaves bInHatchEgg set until the item panel's closing
 * message leads to endHatching, which selects the same egg afresh.
 */
import { db } from '@/config/db';
import { GUIDE_ID } from '@/config/ids/guides';
import type { PetEggRow } from '@/config/tables/pets';
import { Node } from '@/engine/Node';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { SkeletonData } from '@/engine/skeleton/SkeletonData';
import { CTools } from '@/foundation/CTools';
import { log } from '@/foundation/log';
import { MESSAGE } from '@/foundation/MESSAGE';
import type { ICaller } from '@/foundation/MsgHandler';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrSound } from '@/foundation/mgrSound';
import { Timer } from '@/foundation/Timer';
import { numbered, THREE } from '@/screens/numbered';
import { mgrDrop } from '@/systems/mgrDrop';
import { mgrPet } from '@/systems/mgrPet';
import { canPay, type Price, pay } from '@/systems/rules/costs';
import { qualityOf } from '@/systems/rules/quality';
import { UiButton } from '@/toolkit/components/UiButton';
import { Controller } from '@/toolkit/motion/Controller';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { GuideManager } from '@/ui/guide/GuideManager';
import { mgrTip } from '@/ui/tips/mgrTip';
import type { BoundMembers } from '@/ui/view/defineView';
import { fillEach } from '../fillEach';
import { CustomPetEgg } from './CustomPetEgg';
import { CustomPetQuality, type QualityOdds } from './CustomPetQuality';

const MANY_EGGS = 10;
/** The tutorial speaks of this pet. */
const GUIDE_PET_ID = 'pet_1';

/** Another guide may be waiting for a screen that the player has left. That one has no say here. */
export const isPetGuideRunning = () => GuideManager.getRunnungGuideId() === GUIDE_ID.PETS;

export const hatchMembers = () => ({
  CC_loaderEgg: UiLoader,
  ...numbered('CC_buttonEgg', THREE, CustomPetEgg),
  ...numbered('CC_quality', THREE, CustomPetQuality),
  CC_labelEggName: UiText,
  CC_buttonHatch: UiButton,
  CC_buttonTenHatch: UiButton,
  CC_buttonSkipHatch: UiButton,
  CC_ctrlTenHatch: Controller,
  CC_ctrlSkipHatch: Controller,
  CC_ctrlHen: Controller,
});

/** The hen's nest. A hatch draws its pets first, plays the egg's animations and only then pays and grants. */
export class HatchPage {
  bInHatchEgg = false;
  private bTenHatch = false;
  private bSkipHatch = false;
  /** While the egg is still opening, a dialog that closes can't be the one with its pets. */
  private bOpening = false;
  private eggIndex = -1;
  private readonly eggs = Object.values(db.get_pet_egg_db());
  private readonly skeletons = new Map<string, Skeleton>();
  /**
   * Counts the loads that have not reported yet. It has its full value before the constructor
   * starts the first load, so a load that reports at once can't bring it to zero early.
   */
  private loadingCount = this.eggs.length;

  constructor(private readonly view: BoundMembers<ReturnType<typeof hatchMembers>> & ICaller) {
    for (const egg of this.eggs) this.loadEgg(egg);
    MsgHandler.registerListeners(view, {
      [MESSAGE.MSG_GOT_ITEM_PANEL_CLOSE]: () => {
        if (!this.bOpening) this.endHatching();
      },
    });
  }

  fill(): void {
    if (this.loadingCount === 0) this.clickEgg(0);
  }

  /** Says so, if a hatch is under way. */
  refusesInput(): boolean {
    if (this.bInHatchEgg) mgrTip.showMsgTip('正在孵蛋！');
    return this.bInHatchEgg;
  }

  clickEgg(index: number): void {
    if (this.refusesInput() || index === this.eggIndex) return;
    const { view, eggs } = this;
    const egg = eggs.at(index);
    const skeleton = egg && this.skeletons.get(egg.id);
    // An egg whose load failed has no entry in skeletons, so it can't be selected and eggIndex
    // keeps its value.
    if (!egg || !skeleton) {
      log.error('PanelPet.clickEgg the egg has not loaded', index);
      return;
    }
    this.eggIndex = index;
    for (const other of this.skeletons.values()) other.node.active = other === skeleton;
    skeleton.setAnimation('idle', true);
    view.labelEggName.text = `「${egg.name}」`;
    view.labelEggName.color = egg.nameColor;
    fillEach([view.quality1, view.quality2, view.quality3], oddsOf(egg), (widget, odds) => widget.fillData(odds));
    fillEach([view.buttonEgg1, view.buttonEgg2, view.buttonEgg3], eggs, (button, { id }) =>
      button.fillData(id, id === egg.id),
    );
  }

  toggleTenHatch(): void {
    const egg = this.selectedEgg();
    // Ten eggs are needed just to switch the mode on. It stays on after a hatch, so with 12 eggs a
    // second hatch finds 2 left and hasEggs refuses it.
    if (!this.bTenHatch && !(egg && canPay([[egg.id, MANY_EGGS]]))) {
      mgrTip.showMsgTip('宠物蛋不足10个');
      return;
    }
    this.bTenHatch = !this.bTenHatch;
    this.view.ctrlTenHatch.selectedPage = this.bTenHatch;
  }

  toggleSkipHatch(): void {
    this.bSkipHatch = !this.bSkipHatch;
    this.view.ctrlSkipHatch.selectedPage = this.bSkipHatch;
  }

  hatchEgg(): void {
    if (this.refusesInput()) return;
    const egg = this.selectedEgg();
    if (!egg) {
      log.error('PanelPet.hatchEgg no egg is selected');
      return;
    }
    const count = this.bTenHatch ? MANY_EGGS : 1;
    if (hasEggs([egg.id, count])) this.playOpenEgg(egg, count);
  }

  private selectedEgg(): PetEggRow | undefined {
    // An index of -1 gives undefined here, whereas at(-1) would give the last egg.
    return this.eggs[this.eggIndex];
  }

  private loadEgg({ id, url }: PetEggRow): void {
    const skeleton = new Node(id).addComponent(Skeleton);
    skeleton.node.active = false;
    skeleton.node.parent = this.view.loaderEgg.node;
    skeleton.setEventListener(event => this.onEggEvent(event));
    CTools.loadRes(url, SkeletonData, (_error, data) => {
      // The node may be gone by the time the load ends. Then nothing is stored or counted, so this
      // load can't set off fill.
      if (!skeleton.isValid) return;
      skeleton.skeletonData = data;
      if (data) this.skeletons.set(id, skeleton);
      // A failed load counts as well, otherwise one bad egg would keep fill from selecting any.
      this.loadingCount -= 1;
      this.fill();
    });
  }

  private onEggEvent(event: string): void {
    const isBroken = event === 'crack';
    this.view.ctrlHen.selectedPage = isBroken ? 'startled' : 'peeking';
    mgrSound.playSound(isBroken ? 'egg_crack' : 'egg_shake');
  }

  private playOpenEgg(egg: PetEggRow, count: number): void {
    // Both flags go up before grant can run, because with skipping on, or without a skeleton,
    // grant runs within this call and clears bOpening.
    this.bInHatchEgg = true;
    this.bOpening = true;
    const petIds = drawPets(egg, count);
    const grant = () => this.grant([egg.id, count], petIds);
    const skeleton = this.skeletons.get(egg.id);
    if (this.bSkipHatch || !skeleton) grant();
    else playInTurn(skeleton, openingAnimations(petIds), grant);
  }

  /**
   * Checks the eggs again, since they may have been spent while the animation ran. If nothing was
   * drawn or the eggs are short, the hatch ends without payment.
   */
  private grant(price: Price, petIds: string[]): void {
    this.bOpening = false;
    if (petIds.length === 0 || !hasEggs(price)) {
      this.endHatching();
      return;
    }
    pay([price]);
    for (const petId of petIds) mgrPet.addPet(petId);
  }

  private endHatching(): void {
    const { eggIndex } = this;
    this.bInHatchEgg = false;
    this.view.ctrlHen.selectedPage = 'calm';
    // clickEgg ignores the index that is already selected, so the selection is cleared first, and
    // bInHatchEgg is lowered above or the call would be refused. If no egg was selected, -1 meets
    // -1 and nothing happens.
    this.eggIndex = -1;
    this.clickEgg(eggIndex);
  }
}

/** Says so, if they are missing. */
function hasEggs(price: Price): boolean {
  if (canPay([price])) return true;
  mgrTip.showMsgTip(price[1] > 1 ? '蛋不足，无法十连！' : '蛋不足！');
  return false;
}

/** From the lowest quality up. */
function oddsOf(egg: PetEggRow): QualityOdds[] {
  // Adds up the items of one quality: ratios of 0.25 and 0.5 at quality 3 become one line of 0.75.
  const sums = new Map<number, number>();
  for (const { itemId, ratio } of mgrDrop.getDropItemRatios(egg.dropId)) {
    const quality = qualityOf({ itemId });
    sums.set(quality, (sums.get(quality) ?? 0) + ratio);
  }
  return Array.from(sums, ([quality, ratio]) => ({ quality, ratio })).sort((a, b) => a.quality - b.quality);
}

function drawPets(egg: PetEggRow, count: number): string[] {
  // Only a single hatch gets the guide's fixed pet; ten at once are drawn from the egg's drops
  // even while the guide runs.
  if (count === 1 && isPetGuideRunning()) return [GUIDE_PET_ID];
  const draws = Array.from({ length: count }, () => mgrDrop.drop(egg.dropId, false));
  return draws.flatMap(({ items }) => items.at(0)?.itemId ?? []);
}

/** The better the best pet, the longer the egg shakes. */
function openingAnimations(petIds: string[]): string[] {
  // The best quality less 2, but at least 1. With qualities 3 and 5 the level is 3 and the list
  // yao1, yao2, yao3, po3, idle02_3; qualities 1 and 2, or no pets at all, give level 1.
  const level = Math.max(1, ...petIds.map(itemId => qualityOf({ itemId }) - 2));
  const shakes = Array.from({ length: level }, (_, index) => `yao${index + 1}`);
  return [...shakes, `po${level}`, `idle02_${level}`];
}

/** The last animation loops on after the call back. */
function playInTurn(skeleton: Skeleton, [name, ...later]: string[], onEnd: () => void): void {
  // A timer starts the next name after the current animation's duration. The last one is set to
  // loop, and onEnd comes after its first round.
  const isLast = later.length === 0;
  skeleton.setAnimation(name, isLast);
  Timer.callLater(skeleton.durationOf(name), isLast ? onEnd : () => playInTurn(skeleton, later, onEnd), skeleton.node);
}
