/*
 * Draws one cell of the pet list from a pet's data and the table rows for its kind and quality.
 * The list's renderer decides whether the cell is the selected one, while the follow mark is
 * looked up here.
 */
import { db } from '@/config/db';
import type { PetData } from '@/config/ItemData';
import { mgrPet } from '@/systems/mgrPet';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { Controller } from '@/toolkit/motion/Controller';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** An owned pet in the pet list. */
export class CustomPetItem extends defineView(CustomComponentBase, 'ui://pet/CustomPetItem', () => ({
  CC_controllerFollow: Controller,
  CC_controllerSelect: Controller,
  CC_labelLevel: UiText,
  CC_loaderPet: UiLoader,
  CC_loaderQuality: UiLoader,
  CC_nodeFollowed: UiImage,
  CC_nodeStars: UiComponent,
})) {
  petData: PetData | undefined;

  /**
   * A virtual list reuses its cells, so every widget that depends on the pet must be set on each
   * call, or it would keep the look of the pet before.
   */
  @requireResourceLoaded
  fillData(pet: PetData, _index: number, bSelected: boolean): void {
    const row = db.get_from_pet_db(pet.itemId);
    this.petData = pet;
    this.loaderPet.url = row?.icon;
    // Without a row the address is undefined, which replaces the former picture's.
    this.loaderQuality.url = row && db.get_from_pet_quality_db(row.quality)?.qualityBg;
    this.labelLevel.text = `${pet.param.level}`;
    this.nodeStars.setPage('controllerStar', pet.param.starlv);
    this.controllerFollow.selectedPage = mgrPet.getFollowPet()?.itemId === pet.itemId;
    this.controllerSelect.selectedPage = bSelected;
  }
}
