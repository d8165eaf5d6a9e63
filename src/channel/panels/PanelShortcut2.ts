import { UiButton } from '@/toolkit/components/UiButton';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';

/** Tells what to do when no icon appears on the desktop. A module's row may name it as its panel. */
export class PanelShortcut2 extends defineView(PanelBase, 'ui://channel/PanelShortcut2', () => ({
  CC_buttonOk: UiButton,
})) {
  onClickButtonOk(): void {
    this.close();
  }
}
