import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';

/** Explains the start rewards to somebody who has earned none yet. All that it says is in its layout. */
export class PanelWeiXinStartReward extends defineView(PopupBase, 'ui://channel/PanelWeiXinStartReward', () => ({
  CC_labelRewardAmount: UiText,
})) {}
