/*
 * Invites the player to follow an account for a reward, with one wide button above two smaller
 * ones.
 */
import { button } from '../kit/buttons';
import { dialogFrame } from '../kit/frames';
import { dialog, row } from '../kit/objects';
import { illustration, rewardLines } from './looks';

/**
 * The height follows the reward text, and the buttons hang from the bottom, so extra lines don't
 * run into them.
 */
export default dialog({ size: [600, 636], heightWith: 'CC_labeContent' }, [
  dialogFrame('关注有礼', { close: false, titleName: 'CC_labelTitle' }),
  illustration('follow/parade', [32, 52], [536, 244]),
  rewardLines(320),
  button('CC_buttonFollow', '关注领取', { color: 'gold', size: [480, 76], centerX: 0, bottom: 136, fontSize: 34 }),
  row('', { centerX: 0, bottom: 48, gap: 20 }, [
    button('CC_buttonCancel', '取消', { size: [230, 68] }),
    button('CC_buttonFollowKuaishou', '关注快手', { color: 'blue', size: [230, 68] }),
  ]),
]);
