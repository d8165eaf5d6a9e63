import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';

/** The bare dish of a skill slot, which shows while the slot is free. */
export class CustomPetSkillItem extends defineView(CustomComponentBase, 'ui://pet/CustomPetSkillItem') {}
