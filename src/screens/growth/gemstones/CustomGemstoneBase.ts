/*
 * Shows a gemstone slot from its arguments and the slot table alone, without asking the player's
 * own gemstone manager.
 */
import { db } from '@/config/db';
import type { GemstoneData } from '@/config/ItemData';
import { Controller } from '@/toolkit/motion/Controller';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { showGemstone } from './gemstoneLook';

/** A gemstone slot on another player's card. */
export class CustomGemstoneBase extends defineView(CustomComponentBase, 'ui://playerInfo/CustomGemstoneBase', () => ({
  CC_controllerState: Controller,
  CC_loaderGemstone: UiLoader,
  CC_loaderKuangEff: UiLoader,
  CC_loaderSlotName: UiLoader,
})) {
  @requireResourceLoaded
  fillData(slotId: number, stone: GemstoneData | undefined): void {
    // Whether an empty slot has been opened is not among the arguments, so no stone means the
    // 'lock' page; CustomGemstoneSlot tells these cases apart.
    this.controllerState.selectedPage = stone ? 'have' : 'lock';
    showGemstone(this.loaderGemstone, this.loaderKuangEff, stone);
    this.loaderSlotName.url = db.get_from_gemstone_slot_db(slotId)?.icon;
  }
}
