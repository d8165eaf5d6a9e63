/*
 * Draws one egg kind with its picture, selection mark and owned amount. After fillData has set the
 * kind, a message about a changed item amount updates the count without a new fill.
 */
import { db } from '@/config/db';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrItems } from '@/systems/mgrItems';
import { Controller } from '@/toolkit/motion/Controller';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** A kind of egg, with a count that follows the bag. */
export class CustomPetEgg extends defineView(CustomComponentBase, 'ui://pet/CustomPetEgg', () => ({
  CC_controllerSelect: Controller,
  CC_labelEggNum: UiText,
  CC_loaderEgg: UiLoader,
  CC_nodeLight: UiImage,
})) {
  /**
   * Serves both as the key of the egg's table row and as the item id whose amount is counted.
   */
  petEggId = '';

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    MsgHandler.registerListeners(this, {
      [MESSAGE.MSG_ITEM_AMOUNT_CHANGED]: ({ itemId }) => {
        // The message comes for other items too, so only a change to this egg redraws the count.
        if (itemId === this.petEggId) this.showAmount();
      },
    });
  }

  @requireResourceLoaded
  fillData(petEggId: string, bSelected: boolean): void {
    // Stored before showAmount, which reads it to look up the count.
    this.petEggId = petEggId;
    this.controllerSelect.selectedPage = bSelected;
    this.loaderEgg.url = db.get_from_pet_egg_db(petEggId)?.hatchIcon;
    this.showAmount();
  }

  private showAmount(): void {
    this.labelEggNum.text = `x${mgrItems.getItemAmount(this.petEggId)}`;
  }
}
