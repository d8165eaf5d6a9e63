/*
 * Shows the prompts, the click guide and the floating tips with sample texts. The two guide scenes
 * share one routine that puts the guide over an open prompt and differ in the kind of mask.
 */
import { Panels } from '@/config/Panels';
import { GuideType, MaskType } from '@/ui/guide/guideTypes';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import { type Scene, step } from '../scene';

const ask = () => mgrTip.alertPrompt2('提示', '退出将无法获得奖励，\n是否退出？', '退出', '继续');

async function pointAtAnswer(maskType: MaskType): Promise<void> {
  ask();
  // The guide finds its target by the path of a button in the prompt, so the prompt must be open
  // and built first.
  await step(0.5);
  ViewManager.openPanel(Panels.PanelGuide, {
    id: 0,
    stepIndex: 0,
    maskType,
    guideType: GuideType.click,
    ndoeUrls: ['view://PanelPrompt/button2'],
    nodeAreaExt: [8],
    tipContent: '两枚[color=#E4502F]红印[/color]连在一起了！点一下，使出更强的剑招',
    tipOffset: { x: 0, y: 24 },
  });
}

export default {
  PanelPrompt: ask,
  'PanelPrompt-long': () => mgrTip.alertPrompt('提示', '退出将无法获得奖励。'.repeat(30), '确定'),
  PanelGuide: () => pointAtAnswer(MaskType.black_holeCanClick),
  'PanelGuide-white': () => pointAtAnswer(MaskType.white_holeCanClick),
  CustomMsgTip: async () => {
    mgrTip.showMsgTip('材料不足');
    // A short and a long message follow each other directly, which shows both lengths together.
    mgrTip.showMsgTip('两枚红印连在一起了！点一下，使出更强的剑招。退出将无法获得奖励。');
    await step(0.3);
  },
  CustomFightPowerChange: () => mgrTip.showFightPower(27364, 28650),
} satisfies Record<string, Scene>;
