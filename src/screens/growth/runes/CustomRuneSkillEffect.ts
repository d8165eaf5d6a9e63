import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';

/** Turning light and sparks, to lie behind the icon of a rune stone's skill. No screen places one. */
export class CustomRuneSkillEffect extends defineView(
  CustomComponentBase,
  'ui://mainRuneStone/CustomRuneSkillEffect',
) {}
