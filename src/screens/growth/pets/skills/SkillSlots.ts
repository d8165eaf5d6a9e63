/*
 * Draws a pet's slots and answers clicks on them, for whichever view has the bound members. fill
 * decides what is closed, free or filled and stores openCount, which the click handlers from the
 * constructor read later. A click on a filled slot toggles the tip for its skill, and a click on a
 * free slot goes to the callback, if one was given.
 */
import { db } from '@/config/db';
import type { PetData } from '@/config/ItemData';
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { EIGHT, numbered } from '@/screens/numbered';
import { mgrPet } from '@/systems/mgrPet';
import { UiComponent } from '@/toolkit/components/UiComponent';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { GRichTextField } from '@/toolkit/text/GRichTextField';
import { UiText } from '@/toolkit/text/UiText';
import { FguiTools } from '@/ui/touch/FguiTools';
import { showBubble } from '@/ui/touch/showBubble';
import type { BoundMembers } from '@/ui/view/defineView';
import { CustomPetNormalSkill, PET_NORMAL_SKILL_TYPE } from './CustomPetNormalSkill';

export const skillSlotMembers = () => ({
  ...numbered('CC_petSkill', EIGHT, CustomPetNormalSkill),
  CC_nodeSkillTip: UiComponent,
  CC_labelSkillName: UiText,
  CC_labelSkillDesc: GRichTextField,
});

/** A pet's eight skill slots, and the tip that explains a skill. */
export class SkillSlots {
  readonly slots: readonly CustomPetNormalSkill[];
  private openCount = 0;
  /**
   * Stays set after hideTip, so it counts only together with the tip's visibility.
   */
  private tipSkillId = '';

  constructor(
    private readonly view: BoundMembers<ReturnType<typeof skillSlotMembers>>,
    private readonly onClickFreeSlot?: () => void,
  ) {
    this.slots = EIGHT.map(number => view[`petSkill${number}`]);
    this.slots.forEach((slot, index) => {
      FguiTools.registerTouchHandler(slot, event => {
        // openCount is read at the time of the click, so handlers registered once keep up with
        // each fill. Before the first fill it is 0 and no slot reacts.
        if (event.bClicked && index < this.openCount) this.onClickOpenSlot(slot);
      });
    });
    // In another window the tip would point at nothing.
    MsgHandler.registerListeners(this, { [BaseMsg.VIEW_MANAGER_RESULATION_CHANGED]: this.hideTip });
  }

  get bCallerValid(): boolean {
    // Ties this object's validity as a listener to its view: it turns false once the tip is
    // disposed.
    return !this.view.nodeSkillTip.isDisposed;
  }

  fill(pet: PetData, openCount = mgrPet.getSkillSlotCount(pet)): void {
    this.openCount = openCount;
    this.slots.forEach((slot, index) => {
      // Past the end of the list this is undefined, which marks a free slot. The open count is
      // tested first, so a skill beyond it shows as closed.
      const skillId = pet.param.skillIds.at(index);
      if (index >= openCount)
        slot.fillData(null, PET_NORMAL_SKILL_TYPE.lock, mgrPet.getSlotNeedStar(pet.itemId, index + 1));
      else if (skillId) slot.fillData(skillId, PET_NORMAL_SKILL_TYPE.wear);
      else slot.fillData(null, PET_NORMAL_SKILL_TYPE.unlock);
    });
  }

  /** Stands the tip on an object that shares its parent, or takes it away when it already tells of this skill. */
  toggleTip(target: UiObject, skillId: string, skill: { name: string; desc: string } | undefined): void {
    const { nodeSkillTip, labelSkillName, labelSkillDesc } = this.view;
    if (!skill || (nodeSkillTip.visible && this.tipSkillId === skillId)) {
      this.hideTip();
      return;
    }
    this.tipSkillId = skillId;
    labelSkillName.text = skill.name;
    labelSkillDesc.text = skill.desc;
    // Half the target's height above its y: a target at y 200 with height 80 puts the tip at 160.
    nodeSkillTip.setPosition(target.x, target.y - target.height / 2);
    showBubble(nodeSkillTip, target);
  }

  hideTip(): void {
    this.view.nodeSkillTip.visible = false;
  }

  private onClickOpenSlot(slot: CustomPetNormalSkill): void {
    if (slot.skillId) this.toggleTip(slot, slot.skillId, db.get_from_pet_skill_db(slot.skillId));
    else this.onClickFreeSlot?.();
  }
}
