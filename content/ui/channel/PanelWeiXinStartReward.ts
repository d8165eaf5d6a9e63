/*
 * Shows how to enter the game from the sidebar in three steps, with the first day's reward, while
 * a drawer slides out on the left.
 */
import startRewards from '../../tables/weixin_login_reward_db';
import { card, closeHint, dialogFrame } from '../kit/frames';
import { entrance, glide } from '../kit/motion';
import { dialog, graph, group, image, text } from '../kit/objects';
import { color, common, inked, outlined } from '../kit/style';
import { coinCell, illustration, lines } from './looks';

/** The room left of the frame, for the side bar. */
const LEFT = 154;
/**
 * Reads the amount from the reward table, so the panel's opening figure follows the table.
 */
const [, firstAmount] = startRewards[1].reward;

/**
 * Centres fall at x 100, 260 and 420. Each step but the first draws the line to its left, which
 * leaves 18 clear of both discs.
 */
const steps = ['回到首页', '拉出侧边栏', '点开游戏'].map((words, index) =>
  group('', { size: 52, center: [100 + index * 160, 420] }, [
    image('', common('disc-red'), { fill: true, outset: [4, 4, 4, 10] }),
    text('', `${index + 1}`, { ...outlined(30), centerX: 0, centerY: 0 }),
    lines('', words, { midY: 82 }),
    index > 0 && graph('', { size: [72, 4], right: 70, centerY: 0, radius: 2, color: color.paperLine }),
  ]),
);

/**
 * The drawer comes before the frame and starts 162 to the right, wholly behind it, then slides
 * out.
 */
export default dialog({ size: [LEFT + 520, 560] }, [
  illustration('start/drawer', [-4, 92], [198, 314], {
    motion: entrance(glide({ dx: LEFT + 8 }, { dx: 0 }, 0.3, 0.3, 'backOut')),
  }),
  group('', { at: [LEFT, 0], size: [520, 560] }, [
    dialogFrame('启动有礼', { close: false }),
    lines('', '我在侧边栏等你！\n从那里进入游戏，\n前七次，每天多领一份礼物。', { fontSize: 25, midY: 132 }),
    card({ at: [60, 224], size: [400, 132] }),
    coinCell([92, 240], 96),
    text('', '第1天', { ...inked(24, color.soft), left: 210, midY: 270 }),
    text('CC_labelRewardAmount', `${firstAmount}`, { ...outlined(40), left: 210, midY: 312 }),
    steps,
  ]),
  closeHint(),
]);
