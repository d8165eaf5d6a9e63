// The wheel page: a red panda holds the prize wheel.

import { button, type Tone } from '../kit/buttons';
import { glide, loop, swing, transition } from '../kit/motion';
import { type Child, graph, group, image, instance, row, text } from '../kit/objects';
import { footing, prop, sheet } from '../kit/scenery';
import { color, outlined, prose } from '../kit/style';
import { currency } from '../kit/widgets';
import { picture, upTo, WHEEL_SIZE } from './parts';

/**
 * Goes together with the 436 given to `sheet` below; raising one by some amount means lowering the
 * other by the same.
 */
const SHEET_TOP = 716;
const COIN = 'art/items/item-pet-coin';

/** A turn by one lamp swaps their colours. */
const flashing = loop([
  [0, { rotation: 0 }],
  [0.399, { rotation: 0 }],
  [0.4, { rotation: 15 }],
  [0.8, { rotation: 15 }],
]);

/**
 * CC_nodeContainer is the empty holder between the base and the lamps, and it has the same
 * WHEEL_SIZE as CustomOneDrop. The transition `nudge` turns the inner group `needle`, not
 * CC_nodePoint, so its kick of 3 degrees adds to whatever rotation the outer group has.
 */
const wheel = group('', { size: 520, center: [360, 420] }, [
  image('', picture('wheel-base')),
  group('CC_nodeContainer', { size: WHEEL_SIZE, centerX: 0, centerY: 0, pivot: 0.5 }),
  image('', picture('wheel-lamps'), { motion: flashing }),
  group(
    'CC_nodePoint',
    { pivot: 0.5, transitions: [transition('nudge', { needle: glide({ rotation: -3 }, { rotation: 0 }, 0.12) })] },
    [group('needle', { pivot: 0.5 }, [image('', picture('wheel-pointer'), { at: [214, 128] })])],
  ),
  image('', picture('wheel-hub'), { centerX: 0, centerY: 0 }),
]);

/**
 * `side` mirrors both place and rotation: the soles are at 148 and 572, the paws at 130 and 590.
 * The paws get the offsets 0 and 2, so they move out of step, whereas the soles move together.
 */
const limbs = [-1, 1].map(side => [
  image('', picture('panda-sole'), {
    center: [360 + 212 * side, 632],
    motion: swing({ rotation: 20 * side }, { rotation: 32 * side }, 1.6),
  }),
  image('', picture('panda-paw'), {
    center: [360 + 230 * side, 240],
    motion: swing({ rotation: 46 * side }, { rotation: 54 * side }, 2.2, side + 1),
  }),
]);

/**
 * The button's own title stays empty because its face has two lines, the title at 38 and the coin
 * with the cost at 82.
 */
const turnButton = (name: string, costName: string, title: string, left: number, tone: Tone) =>
  button(name, '', { at: [left, SHEET_TOP + 256], size: [302, 118], color: tone }, [
    text('', title, { ...outlined(38), centerX: 0, midY: 38 }),
    row('', { centerX: 0, midY: 82, gap: 6 }, [image('', COIN, { size: 44 }), text(costName, '', outlined(27))]),
  ]);

/**
 * The limbs come after the wheel, so the panda seems to grip it. The seven ratios fill two
 * columns: prize 7 has index 6 and lands on the left of the fourth line, at 44 and 902. That
 * leaves the place to its right free for the sentence, centred at 521 and 924 like a table line
 * would be.
 */
export const wheelPage: Child = [
  graph('', { fill: true, color: '#226C7C' }),
  footing([
    prop(picture('fair'), [-120, -400]),
    prop(picture('panda'), [-130, -10]),
    wheel,
    prop(picture('panda-snout'), [350, 130]),
    limbs,
  ]),
  currency('CC_labelGoldNum', COIN, { buttonName: 'CC_buttonAddPetGold', width: 196, top: 18, right: 14 }),
  sheet(436, 128),
  footing([
    upTo(7).map((prize, index) =>
      instance(`CC_nodePetRatio${prize}`, picture('CustomPetTurntableRatio'), {
        at: [44 + 322 * (index % 2), SHEET_TOP + 36 + 50 * Math.floor(index / 2)],
      }),
    ),
    text('', '抽中金格，奖品全部补满', { ...prose(20, color.soft), center: [521, SHEET_TOP + 208] }),
    turnButton('CC_buttonTurnTen', 'CC_labelTurnTenCost', '转5次', 48, 'jade'),
    turnButton('CC_buttonTurn', 'CC_labelTurnOnceCost', '转1次', 370, 'gold'),
  ]),
];
