/*
 * Asks the player to subscribe for a reward, with a paper plane floating over the frame and its
 * trail behind. The dialog grows with the reward text, and both buttons hang from the bottom to
 * stay below it.
 */
import { button } from '../kit/buttons';
import { frame, ribbon } from '../kit/frames';
import { float } from '../kit/motion';
import { dialog } from '../kit/objects';
import { illustration, rewardLines } from './looks';

export default dialog({ size: [600, 356], heightWith: 'CC_labeContent' }, [
  illustration('subscribe/trail', [4, -226], [612, 212]),
  frame(),
  illustration('subscribe/plane', [202, -280], [300, 284], { motion: float(8) }),
  ribbon('订阅有礼', { centerX: 0, top: -30 }, 'CC_labelTitle'),
  rewardLines(94),
  button('CC_buttonCancel', '取消', { left: 48, bottom: 56, size: [208, 80], fontSize: 32 }),
  button('CC_buttonSubscribe', '订阅', { color: 'gold', right: 48, bottom: 56, size: [276, 80], fontSize: 36 }),
]);
