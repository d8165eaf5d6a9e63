/*
 * Lays out the season's reward dialog, with the player's own rank and a countdown above the list
 * of rewards. Rays and cup come before the frame's group and so stand behind it. That group starts
 * at TOP, so positions inside it count from the frame's upper edge and not from the dialog's.
 */
import { closeHint, dialogFrame, rays } from '../kit/frames';
import { float } from '../kit/motion';
import { type Child, dialog, graph, group, image, list, text } from '../kit/objects';
import type { Options } from '../kit/options';
import { color, inked, prose } from '../kit/style';
import { picture } from './parts';

/** The room above the frame, for the cup. */
const TOP = 160;

/**
 * `options` is spread last, so a caller may replace the top and height given here. The two strips
 * end at 282 and start at 296.
 */
const strip = (options: Options, children: Child[]) =>
  group('', { top: 62, height: 50, ...options }, [graph('', { fill: true, radius: 12, color: '#F0DDB4' }), children]);

export default dialog({ size: [640, TOP + 776] }, [
  rays({ size: 660, centerX: 0, midY: TOP - 80, alpha: 0.3 }),
  image('', picture('cup-toad'), { centerX: 0, top: TOP - 346, motion: float(4, 2.4) }),
  group('', { fill: [0, TOP, 0, 0] }, [
    dialogFrame('排名奖励', { close: false, titleWidth: 264 }),
    strip({ left: 32, width: 250 }, [
      text('', '我的排名', { ...prose(22, color.soft), bold: true, left: 18, centerY: 0 }),
      text('CC_labelMyRank', '', { ...inked(27), right: 18, centerY: 0 }),
    ]),
    strip({ right: 32, width: 312 }, [text('CC_labelSeasonTimer', '', { ...inked(24), centerX: 0, centerY: 0 })]),
    text('', '倒计时结束后的一天内进擂台领奖，过期作废', { ...prose(19, color.soft), centerX: 0, top: 117 }),
    list('CC_listRewardItems', {
      item: 'ui://pvp/CustomPvpSeasonRewardItem',
      fill: [19, 144, 19, 19],
      gap: 8,
      padding: 13,
    }),
  ]),
  closeHint(),
]);
