/*
 * Displays whether a slot is locked and holds no state of its own; PanelPetLearn keeps the set of
 * locked slots and passes the answer in again after each change.
 */
import { Controller } from '@/toolkit/motion/Controller';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** The toggle that keeps a slot's skill from being replaced. */
export class CustomPetSkillLock extends defineView(CustomComponentBase, 'ui://pet/CustomPetSkillLock', () => ({
  CC_ctrlLock: Controller,
})) {
  @requireResourceLoaded
  fillData(bLocked: boolean): void {
    this.ctrlLock.selectedPage = bLocked;
  }
}
