/*
 * Shows one skill slot in one of three states; SkillSlots.fill picks the state and hands over the
 * skill or the star count, and skillId is read back when the slot is clicked.
 */
import { db } from '@/config/db';
import { textEnum } from '@/config/textEnum';
import { Controller } from '@/toolkit/motion/Controller';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** A skill slot is closed, open and empty, or filled. */
export const PET_NORMAL_SKILL_TYPE = textEnum(['lock', 'unlock', 'wear']);
export type PET_NORMAL_SKILL_TYPE = keyof typeof PET_NORMAL_SKILL_TYPE;

/** One of a pet's eight skill slots. */
export class CustomPetNormalSkill extends defineView(CustomComponentBase, 'ui://pet/CustomPetNormalSkill', () => ({
  CC_controllerState: Controller,
  CC_labelNeedStar: UiText,
  CC_loaderIcon: UiLoader,
})) {
  skillId = '';

  @requireResourceLoaded
  fillData(skillId: string | null, state: PET_NORMAL_SKILL_TYPE, needStar?: number): void {
    this.skillId = skillId ?? '';
    // Without a skill the loader keeps its former icon, so the state page, not the icon, tells an
    // empty slot from a filled one.
    if (skillId) this.loaderIcon.url = db.get_from_pet_skill_db(skillId)?.icon;
    this.controllerState.selectedPage = state;
    // Without a star count the label is emptied rather than showing undefined.
    this.labelNeedStar.text = `${needStar ?? ''}`;
  }
}
