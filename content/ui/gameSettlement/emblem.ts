// The head of a battle's result. `top` is that of the frame, and the controller "CC_winCtrl" chooses the look.
import { rule } from '../kit/frames';
import { fadeIn, float, glide, spin, transition } from '../kit/motion';
import { effect, group, image, text } from '../kit/objects';
import { color, prose } from '../kit/style';

/**
 * How far above the frame's edge the emblem is centred: with a top of 200, the light lies at 80
 * and the emblem at 85.
 */
const LIFT = 120;

/**
 * These two are spread into options, and need CC_winCtrl on the dialog that uses them.
 */
export const won = { show: { CC_winCtrl: true } };
export const lost = { show: { CC_winCtrl: false } };

/**
 * Its keys are the names of the groups below. The emblem falls 120 while shrinking to size from
 * 0.1 s to 0.4 s, and the light opens behind it from 0.2 s to 0.45 s. On a defeat the light's
 * group is hidden, so only the emblem is seen to move.
 */
export const emblemArrives = transition('in', {
  emblem: [...glide({ scale: 1.8, dy: -120 }, { scale: 1, dy: 0 }, 0.3, 0.1, 'backOut'), ...fadeIn(0.1, 0.1)],
  light: glide({ scale: 0 }, { scale: 1 }, 0.25, 0.2),
});

/** What lies behind the frame. */
export const emblemLight = (top: number) => [
  group('light', { size: 840, center: [320, top - LIFT], pivot: 0.5, ...won }, [
    image('', 'ui://gameSettlement/rays', { motion: spin() }),
  ]),
  effect('', 'effects/stage', 'lost', { at: [320, top - LIFT], ...lost }),
  effect('', 'effects/stage', 'won', { at: [320, top - LIFT], ...won }),
];

/**
 * Both emblems share one group, so a single arrival serves either result; only the winning one
 * goes on floating. The 320 is the middle of a dialog 640 wide.
 */
export const emblem = (top: number) =>
  group('emblem', { size: [380, 330], center: [320, top - LIFT + 5], pivot: 0.5 }, [
    image('CC_nodeWin', 'ui://gameSettlement/emblem-won', { motion: float(4, 1.8), ...won }),
    image('CC_nodeLose', 'ui://gameSettlement/emblem-lost', lost),
  ]);

/**
 * Each rule ends 70 + 186 = 256 from its side, which leaves 128 of the 640 for the words between
 * them.
 */
export const rewardCaption = (midY: number) => [
  rule({ width: 186, left: 70, midY }),
  text('', '获得奖励', { ...prose(22, color.soft), bold: true, centerX: 0, midY }),
  rule({ width: 186, right: 70, midY }),
];
