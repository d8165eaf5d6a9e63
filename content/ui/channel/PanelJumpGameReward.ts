/*
 * Lists the games that give a reward for a visit, three to a row, under a toad perched on the
 * frame.
 */
import { closeHint, frame, ribbon } from '../kit/frames';
import { dialog, list } from '../kit/objects';
import { illustration, lines } from './looks';

/**
 * Three cards fill the list's width exactly: 3 × 176 + 2 × 18 + 2 × 6 = 576.
 */
export default dialog({ size: [640, 616] }, [
  frame(),
  illustration('promotions/toad', [196, -256], [270, 260]),
  ribbon('试玩有礼', { centerX: 0, top: -30 }),
  lines('', '去别的游戏里逛一圈，回来就有奖励', { midY: 70 }),
  list('CC_list', {
    item: 'ui://channel/CustomJumpGameRewardItem',
    at: [32, 98],
    size: [576, 484],
    columns: 3,
    gap: [18, 16],
    padding: 6,
  }),
  closeHint(),
]);
