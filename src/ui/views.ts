/*
 * Collects view classes under their own names. They are wrapped in a function so that the imports
 * are read when it is called, not while this module loads, which leaves modules that import each
 * other time to finish.
 */
import { PanelGuide } from './guide/PanelGuide';
import { SceneDevtest, SceneEmpty } from './scene/plainScenes';
import { CustomScreenEdge } from './screen/CustomScreenEdge';
import { CustomComponentInBase } from './small/CustomComponentInBase';
import { CustomDeamonAdDebugArea } from './small/CustomDeamonAdDebugArea';
import { CustomFightPowerChange } from './tips/CustomFightPowerChange';
import { CustomMsgTip } from './tips/CustomMsgTip';
import { CustomRedPoint } from './tips/CustomRedPoint';
import { CustomTextureTip } from './tips/CustomTextureTip';
import { PanelPrompt } from './tips/PanelPrompt';

export const frameworkViews = () => ({
  SceneDevtest,
  SceneEmpty,
  PanelGuide,
  PanelPrompt,
  CustomComponentInBase,
  CustomDeamonAdDebugArea,
  CustomFightPowerChange,
  CustomMsgTip,
  CustomRedPoint,
  CustomScreenEdge,
  CustomTextureTip,
});
