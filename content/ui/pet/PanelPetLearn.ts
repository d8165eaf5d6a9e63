/*
 * Builds the dialog in which a pet learns skills: three books to choose from, eight slots with a
 * lock under each, and a button with an optional price. CC_ctrlSelectBook marks the chosen book,
 * CC_ctrlCost makes room for the price, and CC_ctrlRunning greys the button and hides the closing
 * hint. The light, the flying icon and the tip start out invisible.
 */
import { button } from '../kit/buttons';
import { card, closeHint, frame, ribbon } from '../kit/frames';
import { float, glide } from '../kit/motion';
import { customButton, dialog, FLAG, graph, group, image, instance, loader, movieClip, text } from '../kit/objects';
import { color, inked, outlined, prose } from '../kit/style';
import { choiceCard, picture, SLOTS, skillSlots, skillTip, upTo } from './parts';

/**
 * Columns 0 to 3 stand at 110, 250, 390 and 530. Locks and slots both use these two functions,
 * which keeps them aligned.
 */
const slotX = (column: number) => 110 + 140 * column;
/**
 * The lines stand at 322 and 500. A slot of 80 ends 40 below its middle and its lock starts at 52,
 * so 12 stay free between them.
 */
const slotY = (line: number) => 322 + 178 * line;
/** Below the middle of its slot, with room between the two for a thumb. */
const LOCK_TOP = 52;

/** The best book comes first. */
const bookButton = (number: number) =>
  customButton(`CC_buttonBook${number}`, { at: [192 * number - 152, 60], size: [176, 118] }, [
    choiceCard({ CC_ctrlSelectBook: number - 1 }),
    image('', `art/items/item-pet-card-${4 - number}`, { size: 96, center: [64, 56] }),
    text(`CC_labelAmount${number}`, '', { ...outlined(29), right: 12, midY: 88 }),
  ]);

/**
 * CC_buttonBg fills the dialog and has to stay before the other controls, since later children lie
 * above it and get the touch first. Without a price the button is centred, from 166 to 474. With
 * one it moves by 126 to 292, which leaves 16 beside the price card that ends at 276. The light
 * and the icon come after the slots so that they pass over them.
 */
export default dialog(
  { size: [640, 784], controllers: { CC_ctrlSelectBook: [0, 1, 2], CC_ctrlCost: FLAG, CC_ctrlRunning: FLAG } },
  [
    image('', picture('teacher'), { at: [200, -226], motion: float(5, 3) }),
    frame(),
    customButton('CC_buttonBg', { fill: true }, []),
    ribbon('学技能', { centerX: 0, top: -30 }),
    upTo(3).map(bookButton),
    text('CC_labelSkillBookName', '', { ...inked(27), centerX: 0, midY: 211 }),
    text('CC_labelSkillBookDesc', '', { ...prose(20, color.soft), centerX: 0, midY: 243 }),
    graph('', {
      at: [40, 268],
      size: [560, 364],
      radius: 14,
      color: '#F9ECD0',
      lineSize: 1.25,
      lineColor: color.paperLine,
    }),
    SLOTS.map((slot, index) =>
      instance(`CC_buttonLock${slot}`, picture('CustomPetSkillLock'), {
        midX: slotX(index % 4),
        top: slotY(Math.floor(index / 4)) + LOCK_TOP,
      }),
    ),
    skillSlots(80, (column, line) => ({ center: [slotX(column), slotY(line)] })),
    movieClip(
      'CC_movieLight',
      { size: 144, anchor: true, visible: false, touchable: false, framesPerSecond: 12 },
      [image('rays', picture('slot-light'), { at: [0, 4] })],
      { rays: glide({ rotation: 0 }, { rotation: 360 }, 2.5, 0, 'linear') },
    ),
    loader('CC_loaderSkillIcon', { size: 88, anchor: true, visible: false }),
    group('', { at: [40, 656], size: [236, 80], show: { CC_ctrlCost: true } }, [
      card(),
      image('', 'art/items/item-coin', { size: 64, center: [44, 38] }),
      text('CC_labelLearnCost', '', { ...outlined(31), right: 22, centerY: -2 }),
    ]),
    button('CC_buttonLearn', '学习', {
      at: [166, 654],
      size: [308, 84],
      color: 'gold',
      fontSize: 40,
      colors: { CC_ctrlRunning: { true: 'grey' } },
      pages: { CC_ctrlCost: { true: { dx: 126 } } },
    }),
    skillTip(280, 140),
    closeHint({ centerX: 0, bottom: -68, show: { CC_ctrlRunning: false } }),
  ],
);
