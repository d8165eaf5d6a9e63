/*
 * Lets the player look through wings: the figure in a window, the wing's name, a grid to choose
 * from and one place for an action.
 */
import { type ButtonOptions, button } from '../kit/buttons';
import { closeHint, dialogFrame, plaque } from '../kit/frames';
import { glide, transition } from '../kit/motion';
import { dialog, image, list, loader, text } from '../kit/objects';
import { figureHolder } from '../kit/scenery';
import { common, outlined } from '../kit/style';

/**
 * The three buttons share one spot and the dialog declares no controller to choose among them, so
 * whoever fills it has to show one at a time.
 */
const action = (name: string, title: string, options: ButtonOptions) =>
  button(name, title, { centerX: 0, top: 806, size: [340, 80], fontSize: 36, ...options });

/**
 * Three items of 176, two gaps of 16 and the padding make exactly 580, and two rows of 126 make
 * 286. The padding of 10 also holds what the pictures of `CustomWingItem` overhang.
 */
export default dialog(
  {
    size: [640, 924],
    transitions: [
      transition('CC_transitionTryOn', { CC_loaderRole: glide({ scaleX: 0.6 }, { scaleX: 1 }, 0.25, 0, 'backOut') }),
    ],
  },
  [
    dialogFrame('羽翼外观', { close: false }),
    image('', 'ui://wing/window', { at: [36, 44] }),
    loader('CC_loaderRole', figureHolder([324, 416])),
    plaque({ centerX: 0, top: 418, size: [240, 62] }),
    text('CC_labelName', '', { ...outlined(34), centerX: 0, midY: 448 }),
    list('CC_listWing', {
      item: 'ui://wing/CustomWingItem',
      at: [30, 496],
      size: [580, 286],
      columns: 3,
      gap: [16, 14],
      padding: 10,
    }),
    action('CC_buttonChange', '换上', { color: 'gold' }),
    action('CC_buttonCancel', '恢复', { color: 'blue' }),
    action('CC_buttonLock', '', { color: 'grey', fontSize: 29, icon: common('padlock') }),
    closeHint(),
  ],
);
