import { Panels } from '@/config/Panels';
import { log } from '@/foundation/log';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { StatisticalManager } from '@/platform/StatisticalManager';
import { UiButton } from '@/toolkit/components/UiButton';
import { GEvent } from '@/toolkit/input/GEvent';
import { GTextInput } from '@/toolkit/text/GTextInput';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';

/** The dialog itself tells it: it guards against a slip of the finger, not against a person. */
const PHRASE = 'pejz';

/** Wipes the player's progress and starts the game over from its story. */
export class PanelResetRecord extends defineView(PopupBase, 'ui://setting/PanelResetRecord', () => ({
  CC_buttonOk: UiButton,
  CC_labelInput: GTextInput,
  CC_nodeDefault: UiText,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.labelInput.on(GEvent.TEXT_CHANGE, text => {
      this.nodeDefault.visible = text === '';
    });
  }

  onClickButtonOk(): void {
    log.log('PanelResetRecord.onClickButtonOk');
    if (this.labelInput.text !== PHRASE) {
      mgrTip.showMsgTip('请输入正确的命令！');
      return;
    }
    // At once: a screen that is still fading out would read the record that is gone.
    ViewManager.closeAllPanels(true);
    WillResetRecordManager.resetAllRecord();
    ViewManager.openPanel(Panels.PanelStartPlot);
    StatisticalManager.commonEvent('reset_record');
  }
}
