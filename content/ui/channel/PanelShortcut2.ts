/*
 * Tells a player whose shortcut is missing to allow it in the phone's settings, while the icon
 * plays hide-and-seek behind the frame.
 */
import { button } from '../kit/buttons';
import { frame, ribbon } from '../kit/frames';
import { loop } from '../kit/motion';
import { dialog } from '../kit/objects';
import { illustration, lines } from './looks';

/**
 * The icon rests for 3 seconds, drops 110, hides until 3.7 and springs back by 4.
 */
const ducking = loop([
  [0, { dy: 0 }],
  [3, { dy: 0 }],
  [3.2, { dy: 110 }],
  [3.7, { dy: 110 }],
  [4, { dy: 0 }, 'backOut'],
]);

/**
 * Order matters: the icon precedes the frame and so ducks behind it, while the hands follow and
 * lie over its edge.
 */
export default dialog({ size: [576, 348] }, [
  illustration('shortcut/icon', [424, -116], [136, 136], { rotation: 10, motion: ducking }),
  frame(),
  illustration('shortcut/hand', [410, -23], [44, 50], { rotation: -10 }),
  illustration('shortcut/hand', [524, -23], [44, 50], { rotation: 12 }),
  ribbon('小提示', { midX: 228, top: -30, width: 230 }),
  lines('', '桌面上没有找到图标？\n请在手机设置里允许「创建桌面快捷方式」，\n再回来试一次。', {
    midY: 136,
    leading: 14,
  }),
  button('CC_buttonOk', '知道了', { color: 'gold', centerX: 0, top: 224 }),
]);
