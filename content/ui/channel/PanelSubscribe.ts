/*
 * Offers a reward for subscribing to messages, under a swinging bell. Code sets CC_stateCtrl, and
 * the space at the bottom then holds a subscribe button, a claim button, a seal, or a note that
 * the state can't be read.
 */
import { button } from '../kit/buttons';
import { card, closeHint, frame, rays, ribbon } from '../kit/frames';
import { blink } from '../kit/motion';
import { dialog, group, text } from '../kit/objects';
import { color, inked, outlined } from '../kit/style';
import { badge, cellFrame, cellIcon } from '../kit/widgets';
import { illustration, lines, ringing, seal } from './looks';

/**
 * Takes several pages, because the ringing lines stay for both 'subscribe' and 'reward'.
 */
const on = (...pages: string[]) => ({ show: { CC_stateCtrl: pages } });
/**
 * Shared by the two action buttons, so changing page swaps one for the other without a shift.
 */
const ACTION = { color: 'gold', width: 300, height: 80, centerX: 0, top: 316, fontSize: 36 } as const;

/**
 * The bell's pivot lies near its top, so it swings as if hung there. The ringing lines blink just
 * while there is something to do.
 */
export default dialog(
  { size: [576, 452], controllers: { CC_stateCtrl: ['none', 'subscribe', 'reward', 'obtained'] } },
  [
    rays({ size: 660, centerX: 0, midY: -110, alpha: 0.26 }),
    frame(),
    illustration('subscribe/bell', [148, -276], [240, 256], { pivot: [0.5, 0.15], motion: ringing }),
    illustration('subscribe/ringing', [98, -222], [328, 142], { motion: blink(0), ...on('subscribe', 'reward') }),
    illustration('subscribe/ringer', [286, -138], [224, 156]),
    ribbon('订阅消息', { centerX: 0, top: -30 }),
    lines('', '新地图、新活动开放时，\n第一时间告诉你。', { fontSize: 23, midY: 100 }),
    card({ at: [138, 152], size: [300, 128] }),
    group('', { at: [162, 166], size: 96 }, [
      cellFrame('', { size: 96, quality: 'purple' }),
      cellIcon('CC_loaderIcon', { size: 96 }),
    ]),
    text('', '强化保护券', { ...inked(24), left: 276, midY: 194 }),
    text('CC_labelAmount', '', { ...outlined(36), left: 276, midY: 238 }),
    button('CC_buttonSubscribe', '订阅', { ...ACTION, ...on('subscribe') }),
    button('CC_buttonObtain', '领取', { ...ACTION, ...on('reward') }, [badge('')]),
    seal({ width: 170, centerX: 0, midY: 354, ...on('obtained') }),
    lines('', '现在查不到订阅状态，\n过一会儿再来看看。', { color: color.soft, midY: 348, ...on('none') }),
    closeHint(),
  ],
);
