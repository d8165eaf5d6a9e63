/*
 * Lists the daily rewards for entering the game from the sidebar. Its rows are 548 wide, the
 * list's 560 less 6 of padding on each side.
 */
import { closeHint, frame, ribbon } from '../kit/frames';
import { dialog, list } from '../kit/objects';
import { illustration, lines } from './looks';

export default dialog({ size: [620, 782] }, [
  frame(),
  illustration('start/calendar', [50, -236], [444, 226]),
  ribbon('启动有礼', { centerX: 0, top: -30 }),
  lines('', '从侧边栏进入游戏，每天记一次', { midY: 72 }),
  list('CC_listReward', {
    item: 'ui://channel/CustomStartRewardItem',
    at: [30, 96],
    size: [560, 654],
    gap: 16,
    padding: 6,
  }),
  closeHint(),
]);
