import { PanelGuide } from './guide/PanelGuide';
import { PanelLoading } from './loading/PanelLoading';
import { SceneDevtest, SceneEmpty } from './scene/plainScenes';
import { SceneMain } from './scene/SceneMain';
import { CustomScreenEdge } from './screen/CustomScreenEdge';
import { CustomComponentInBase } from './small/CustomComponentInBase';
import { CustomFightPowerChange } from './tips/CustomFightPowerChange';
import { CustomMsgTip } from './tips/CustomMsgTip';
import { CustomRedPoint } from './tips/CustomRedPoint';
import { CustomTextureTip } from './tips/CustomTextureTip';
import { PanelPrompt } from './tips/PanelPrompt';

export const frameworkViews = () => ({
  SceneDevtest,
  SceneEmpty,
  SceneMain,
  PanelGuide,
  PanelLoading,
  PanelPrompt,
  CustomComponentInBase,
  CustomFightPowerChange,
  CustomMsgTip,
  CustomRedPoint,
  CustomScreenEdge,
  CustomTextureTip,
});
