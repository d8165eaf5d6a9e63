/*
 * Shows one picture at a time in a widget that PopUps reuses: fillData sets it, and hideIcon hides
 * it before the widget rests.
 */
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** The lettering of a skill's name. */
export class CustomSkillName extends defineView(CustomComponentBase, 'ui://game/CustomSkillName', () => ({
  CC_loaderName: UiLoader,
})) {
  @requireResourceLoaded
  fillData(icon: string): void {
    this.loaderName.url = icon;
    // Undoes an earlier hideIcon, without which a reused widget would stay blank.
    this.loaderName.visible = true;
  }

  @requireResourceLoaded
  hideIcon(): void {
    this.loaderName.visible = false;
  }
}
