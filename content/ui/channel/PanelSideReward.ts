/*
 * Explains how to come back through the platform's sidebar, and hands out the reward for it. Code
 * sets the controller "page", which picks one of three buttons, and fills the game's name in two
 * places, in the picture and in the third step.
 */
import { button } from '../kit/buttons';
import { card, closeHint, dialogFrame } from '../kit/frames';
import { entrance, glide } from '../kit/motion';
import { dialog, richText, text } from '../kit/objects';
import { color, inked, outlined, prose } from '../kit/style';
import { badge } from '../kit/widgets';
import { coinCell, illustration, seal } from './looks';

const STEP = { ...prose(24), bold: true, left: 62, singleLine: true, maxWidth: 500 };
/**
 * The three buttons share one place, and each shows on a single page, so exactly one is seen at a
 * time.
 */
const on = (page: string) => ({ left: 268, top: 616, width: 312, height: 84, fontSize: 36, show: { page } });
/**
 * The runner starts 130 to the left and transparent, then slides into place as it fades in.
 */
const runningOut = entrance(glide({ dx: -130, alpha: 0 }, { dx: 0, alpha: 1 }, 0.6, 0.2));

/**
 * The seal shows on 'obtained' and lies over the coin, whose centre x is 44 + 104 / 2 = 96.
 */
export default dialog({ size: [620, 812], controllers: { page: ['needFinish', 'canReward', 'obtained'] } }, [
  dialogFrame('侧边栏有礼', { close: false, titleWidth: 270 }),
  illustration('sidebar/phone', [32, 52], [556, 324]),
  illustration('sidebar/runner', [350, 146], [210, 212], { motion: runningOut }),
  text('', '侧边栏', { ...inked(24, color.lacquer), left: 99, midY: 130 }),
  richText('CC_labelGameName2', '', { ...inked(26), left: 167, midY: 266, singleLine: true, maxWidth: 124 }),
  card({ at: [36, 392], size: [548, 184] }),
  text('', '1. 点下面的按钮，回到平台首页', { ...STEP, midY: 430 }),
  text('', '2. 从左边拉出侧边栏', { ...STEP, midY: 480 }),
  richText('CC_labelGameName', '', { ...STEP, midY: 530 }),
  coinCell([44, 606], 104),
  text('', '奖励', { ...inked(24, color.soft), left: 164, midY: 636 }),
  text('CC_labelRewardAmount', '', { ...outlined(42), left: 164, midY: 678 }),
  seal({ width: 106, center: [96, 660], show: { page: 'obtained' } }),
  button('CC_buttonGo', '去侧边栏', { color: 'gold', ...on('needFinish') }),
  button('CC_buttonReward', '领取奖励', { color: 'gold', ...on('canReward') }, [badge('')]),
  button('CC_buttonFinished', '已领取', { color: 'grey', ...on('obtained') }),
  text('', '每个账号可以领一次', { ...prose(20, color.soft), centerX: 0, midY: 744 }),
  closeHint(),
]);
