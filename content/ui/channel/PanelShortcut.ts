/*
 * Offers a reward for adding the game to the phone's desktop: a picture with a floating carrier,
 * the explanation, the reward on a card, and two buttons. Code fills in the amount.
 */
import { button } from '../kit/buttons';
import { card, dialogFrame, spark } from '../kit/frames';
import { float } from '../kit/motion';
import { dialog, text } from '../kit/objects';
import { color, inked, outlined } from '../kit/style';
import { coinCell, illustration, lines } from './looks';

/**
 * The carrier comes after the desktop picture, so it floats over it. The amount is squeezed at 90
 * wide, which ends it at 442, inside the card's right edge at 450.
 */
export default dialog({ size: [600, 718] }, [
  dialogFrame('添加到桌面', { close: false, titleWidth: 270 }),
  illustration('shortcut/desktop', [32, 52], [536, 300]),
  illustration('shortcut/carrier', [256, 40], [192, 224], { motion: float(-40, 2) }),
  spark({ center: [440, 142] }),
  spark({ center: [280, 196] }, 0.7),
  lines('CC_labeContent', '把少侠放到手机桌面，下次一点就出发。\n添加成功，奖励马上送到背包。', { midY: 402 }),
  card({ at: [150, 456], size: [300, 116] }),
  text('', '奖励', { ...inked(24, color.soft), left: 180, midY: 514 }),
  coinCell([252, 468], 88),
  text('CC_labelRewardAmount', '', { ...outlined(30), left: 352, midY: 514, singleLine: true, maxWidth: 90 }),
  button('CC_buttonCancel', '取消', { at: [44, 598], size: [200, 76] }),
  button('CC_buttonInstall', '添加', { color: 'gold', at: [264, 598], size: [292, 76], fontSize: 34 }),
]);
