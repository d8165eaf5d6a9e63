/*
 * Builds the camp page: a scene of 720 by 1280, kept in the middle of the screen, with a fire and
 * four buildings that work as buttons. Each building is one record in `PLACES`, and two functions
 * read it: `building` makes the button with its picture and moving parts, `signs` makes the lock
 * and the title. The panel lays out all the buildings before the signs, so a building's picture
 * can't cover a neighbour's title.
 */
import type { Pair } from '@/toolkit/packageData';
import { plaque, spark } from '../kit/frames';
import { blink, entrance, float, loop, popIn, sway, swing } from '../kit/motion';
import { type Child, customButton, graph, group, image, panel, row, text } from '../kit/objects';
import { channelSlot } from '../kit/slots';
import { outlined } from '../kit/style';

const art = (name: string) => `ui://mainCamp/${name}`;

/**
 * The two names in `members` can differ: the arena has "Rank" and "Pvp", which gives CC_buttonRank
 * but CC_lockPvp and CC_titlePvp.
 */
interface Place {
  /** What follows "CC_button", and what follows "CC_lock" and "CC_title". */
  members: [button: string, sign: string];
  title: string;
  picture: string;
  /** The middle of its foot. */
  foot: Pair;
  /** What moves on it, placed from its foot. */
  life: Child[];
}

/**
 * `side` is -1 or 1. The negative scale mirrors the left banner, and both hang 130 from the foot's
 * middle. The pivot in the upper left corner keeps the inner edge still while the cloth narrows to
 * 0.86. `side + 1` gives 0 and 2, so the two don't swing alike.
 */
const banner = (side: number) =>
  group('', { at: [130 * side, -246], size: 0, scale: [side, 1] }, [
    image('', art('banner'), {
      at: [-4, -4],
      pivot: [0, 0],
      motion: swing({ scaleX: 1 }, { scaleX: 0.86 }, 1.7, side + 1),
    }),
  ]);

const PLACES: Place[] = [
  { members: ['Rank', 'Pvp'], title: '擂台', picture: 'arena', foot: [204, 424], life: [banner(-1), banner(1)] },
  {
    members: ['Shop', 'Shop'],
    title: '商铺',
    picture: 'shop',
    foot: [548, 464],
    life: [
      image('', art('coin-sign'), { center: [0, -240], motion: sway(10, 2.6) }),
      spark({ center: [-62, -110] }),
      spark({ center: [16, -256], size: 20 }, 0.7),
    ],
  },
  {
    members: ['Wardrobe', 'Closet'],
    title: '衣坊',
    picture: 'wardrobe',
    foot: [176, 904],
    life: [
      image('', art('flag'), { at: [-4, -288], pivot: [0.1, 0.5], motion: sway(8, 0.9) }),
      spark({ center: [130, -62], size: 22 }, 0.4),
    ],
  },
  {
    members: ['Wing', 'Wing'],
    title: '羽阁',
    picture: 'moon-gate',
    foot: [540, 928],
    life: [
      image('', art('wings'), { at: [-110, -254], motion: [swing({ scaleX: 1 }, { scaleX: 1.05 }, 2), float(6, 2)] }),
    ],
  },
];

/**
 * The inner group puts its origin on the foot, so that `life` can be placed from there. For the
 * arena the foot is [204, 424], the button's centre [204, 324] and its corner [64, 174]; adding
 * [140, 250] leads back to [204, 424]. A change to the size or the centre needs a new `at` as
 * well.
 */
const building = ({ members: [name], picture, foot: [x, y], life }: Place) =>
  customButton(`CC_button${name}`, { size: [280, 300], center: [x, y - 100], anchor: true }, [
    group('', { at: [140, 250], size: 0 }, [image('', art(picture), { at: [-200, -300] }), life]),
  ]);

const signs = ({ members: [, name], title, foot: [x, y] }: Place) => [
  image(`CC_lock${name}`, art('locked'), { center: [x, y + 24] }),
  // The code hangs the badge from the upper right corner, so that lies off the plaque's own.
  group(`CC_title${name}`, { size: [152, 68], center: [x - 8, y + 22], motion: entrance(popIn()) }, [
    plaque({ left: 0, top: 16, width: 168, height: 52 }),
    text('', title, { ...outlined(29), centerX: 8, centerY: 7 }),
  ]),
];

/**
 * The three embers start 18 apart and fan out by -16, 0 and 16 as they rise and fade. Their loops
 * are shifted by 0, 0.5 and 1, thirds of the 1.5 that one rise takes, which spreads them evenly
 * over time.
 */
const ember = (index: number) =>
  spark({
    center: [-18 + index * 18, -70],
    size: 14,
    color: '#FFC94A',
    motion: loop(
      [
        [0, { dx: 0, dy: 0, alpha: 1 }],
        [1.5, { dx: (index - 1) * 16, dy: -90, alpha: 0 }, 'sineOut'],
      ],
      index * 0.5,
    ),
  });

/**
 * The flame's pivot is the middle of its lower edge, so it stretches and sways from its foot. The
 * hearth comes after it and lies over that foot.
 */
const fire = group('', { at: [356, 676], size: 0 }, [
  image('', art('firelight'), { center: [0, 0], motion: blink(0.6, 0.9) }),
  image('', art('flame'), {
    at: [-46, -110],
    pivot: [0.5, 1],
    motion: [swing({ scaleY: 1 }, { scaleY: 1.06 }, 0.24), sway(3, 1.1)],
  }),
  image('', art('hearth'), { at: [-70, -30] }),
  [0, 1, 2].map(ember),
]);

export default panel({}, [
  graph('', { left: 0, right: 0, top: -200, height: 300, color: '#BFDBA0' }),
  image('', art('clearing'), { centerX: 0, centerY: 0 }),
  group('', { size: [720, 1280], centerX: 0, centerY: 0 }, [fire, PLACES.map(building), PLACES.map(signs)]),
  row('', { centerX: 0, bottom: 150, gap: 28 }, [
    channelSlot('channel_more_game_list'),
    channelSlot('more_game_box'),
    channelSlot('tavo_more_game'),
  ]),
]);
