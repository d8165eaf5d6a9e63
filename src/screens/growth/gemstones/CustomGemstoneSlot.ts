/*
 * Shows one of the player's own gemstone slots. Each fill asks mgrGemstone for the slot's state:
 * an open slot shows 'have' or 'none', a closed one 'ad' if it can be unlocked and 'lock' if not.
 * Selection and slot icon are set in every case, while the inlay transition is started by a
 * separate call.
 */
import { db } from '@/config/db';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { Controller } from '@/toolkit/motion/Controller';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { mgrTip } from '@/ui/tips/mgrTip';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { showGemstone } from './gemstoneLook';

/** One of the nine plates of the turtle's shell. */
export class CustomGemstoneSlot extends defineView(CustomComponentBase, 'ui://gemstone/CustomGemstoneSlot', () => ({
  CC_controllerState: Controller,
  CC_controllerSelect: Controller,
  CC_loaderGemstone: UiLoader,
  CC_loaderKuangEff: UiLoader,
  CC_loaderSlotName: UiLoader,
})) {
  @requireResourceLoaded
  fillData(slotId: number, selectedSlotId: number): void {
    if (mgrGemstone.isSlotUnlock(slotId)) this.showOpenSlot(slotId);
    else this.controllerState.selectedPage = mgrGemstone.isSlotCanUnlock(slotId) ? 'ad' : 'lock';
    // The comparison's boolean is itself the page.
    this.controllerSelect.selectedPage = slotId === selectedSlotId;
    this.loaderSlotName.url = db.get_from_gemstone_slot_db(slotId)?.icon;
  }

  /** The stone drops into its hole. */
  playInlay(): void {
    this.playTransition('inlay');
  }

  private showOpenSlot(slotId: number): void {
    // Worn stones are indexed by slot id; an open slot without a stone gives undefined, which
    // leads to 'none'.
    const stone = mgrGemstone.wearedGemstones[slotId];
    this.controllerState.selectedPage = stone ? 'have' : 'none';
    showGemstone(this.loaderGemstone, this.loaderKuangEff, stone);
    // Called on each fill of an open slot, with 1 if a better stone is at hand and 0 if not.
    mgrTip.addRedPoint(this, Number(mgrGemstone.isHaveBetterGemstone(slotId)), -27, 21, 0.75);
  }
}
