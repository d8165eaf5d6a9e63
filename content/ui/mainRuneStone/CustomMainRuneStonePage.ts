/*
 * Builds the rune page: a night scene with three rune slots on their pedestals above, and below it
 * a panel with the three final bonuses and a short lesson on how runes work. The slots are
 * instances of a separate widget, found by the number in their names. The scene has a fixed height
 * while the panel hangs from the bottom, so a taller screen leaves space between them.
 */
import { card, frame, rule } from '../kit/frames';
import { landscape } from '../kit/landscape';
import { blink, drift } from '../kit/motion';
import { graph, group, image, instance, panel, text } from '../kit/objects';
import { color, common, outlined, prose } from '../kit/style';
import { words } from '../mainPlayer/sheet';

/**
 * What the panel leaves free on a screen of 1280: 1280 - 128 - 368 = 784. If the panel's height or
 * bottom changes, this has to follow, or the two overlap or part.
 */
const SCENE_HEIGHT = 784;

/** From the screen's middle and the scene's top. */
const FIREFLIES = [
  [-190, 330],
  [-134, 262],
  [200, 352],
  [126, 300],
  [-98, 420],
  [252, 410],
  [-240, 400],
];

/** By slot and from back to front: where the pedestal's foot stands. */
const PEDESTALS = [
  [2, 0, 520],
  [1, -222, 712],
  [3, 222, 712],
];

const TOTALS = [
  ['Attack', 'attack', '最终攻击'],
  ['Defense', 'defence', '最终防御'],
  ['Hp', 'recovery', '最终生命'],
];

const mark = (kind: string) => common(`mark-${kind}`);

// On a taller screen the altar stays midway between the top and the panel.
const altar = group('', { left: 0, right: 0, height: SCENE_HEIGHT, centerY: (SCENE_HEIGHT - 1280) / 2 }, [
  landscape(
    {
      folder: 'mainRuneStone',
      zenith: '#262A63',
      ground: '#33666F',
      landTop: 160,
      cloudColor: '#A9C2E0',
      clouds: [
        [-230, 110],
        [130, 150],
      ],
    },
    image('', 'ui://mainRuneStone/moon', { centerX: 160, midY: 150 }),
  ),
  FIREFLIES.map(([centerX, midY], index) =>
    image('', 'ui://mainRuneStone/firefly', {
      centerX,
      midY,
      motion: [drift(10, 3, index * 0.7), blink(0.3, 2.2, index * 0.5)],
    }),
  ),
  PEDESTALS.map(([slot, centerX, foot]) =>
    instance(`CC_nodeRuneStoneSlot${slot}`, 'ui://mainRuneStone/CustomRuneStoneSlot', { centerX, top: foot - 280 }),
  ),
]);

/**
 * Cards of 204 every 214, which leaves gaps of 10; the indexes 0, 1 and 2 give -214, 0 and 214
 * from the middle.
 */
const totals = TOTALS.map(([name, kind, title], index) =>
  group('', { size: [204, 152], centerX: (index - 1) * 214, top: 34 }, [
    card(),
    image('', mark(kind), { size: 72, centerX: 0, midY: 38 }),
    text(`CC_labelFinal${name}`, '+0%', { ...outlined(34), centerX: 0, midY: 94 }),
    text('', title, { ...words(), centerX: 0, midY: 129 }),
  ]),
);

/**
 * The bar runs from 40 to 204, between the middles of the outer marks, and comes first so that the
 * marks cover its ends.
 */
const lesson = group('', { size: [620, 100], centerX: 0, top: 225 }, [
  graph('', { at: [40, 44], size: [164, 12], color: '#FFC2A0', lineSize: 2, lineColor: color.ink }),
  [40, 122, 204].map(midX => image('', mark('attack'), { size: 80, midX, midY: 50 })),
  text('', '印记亮了就点它', { ...words(22), left: 270, midY: 33 }),
  text('', '同类的挨在一起会齐发，招式更强', { ...prose(19, color.soft), left: 270, midY: 65 }),
]);

export default panel({}, [
  altar,
  group('', { left: 10, right: 10, bottom: 128, height: 368 }, [
    frame(),
    totals,
    rule({ width: 600, centerX: 0, midY: 210 }),
    lesson,
  ]),
]);
