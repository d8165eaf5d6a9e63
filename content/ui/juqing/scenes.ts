// The five scenes of the opening story. Places are those of a page of 720 by 1280.
import type { Pair } from '@/toolkit/packageData';
import { spark } from '../kit/frames';
import { blink, drift, fadeIn, float, glide, type Key, pulse, sway, swing } from '../kit/motion';
import { graph, group, image, skeleton } from '../kit/objects';
import { MIDDLE } from '../kit/options';
import { common } from '../kit/style';
import { snore } from '../stage/snore';
import { art, pan, picture, SCENE_SECONDS, type Scene } from './book';

/**
 * The pivot at the middle of the lower edge keeps the feet still, so the figure grows upward only.
 * `seconds` covers the rise and the return: `breathing(2.6)` reaches 1.018 after 1.3 seconds.
 */
const breathing = (seconds: number) => ({
  pivot: [0.5, 1] satisfies Pair,
  motion: swing({ scaleY: 1 }, { scaleY: 1.018 }, seconds),
});

/**
 * A bigger lantern swings more slowly: size 48 takes 2.48 seconds to and fro, size 124 takes 3.24.
 */
const skyLantern = (name: string, center: Pair, size: number) =>
  image(name, art('sky-lantern'), { center, size, motion: sway(5, 2 + size / 100) });

/**
 * The move lasts the whole scene, the fade only 0.6 seconds. The keys are grouped by property, not
 * sorted by time, so the last one listed is not the latest.
 */
const rise = (dx: number, dy: number): Key[] => [
  ...glide({ dx: 0, dy: 0 }, { dx, dy }, SCENE_SECONDS, 0, 'linear'),
  ...fadeIn(0, 0.6),
];

/** The long red scarf, tied at its right end. */
const scarf = (name: string, knot: Pair, width: number) =>
  image(name, art('scarf'), { at: knot, hold: [1, 0.5], width, pivot: [1, 0.5], motion: sway(3, 0.9) });

/**
 * It has no name, so tracks can't address it directly; they show, hide or move the named group
 * round it.
 */
const hero = (animation: string, at: Pair, scale: number) =>
  skeleton('', 'skeletons/hero', animation, { outfit: 'skeletons/hero-traveller', at, scale });

/**
 * Keys in `tracks` must match the names of the objects they move. The village pans by 24 and the
 * sky by 8, which sets them apart in depth. The lanterns' tracks change place and alpha, leaving
 * the rotation to their sway.
 */
const evening: Scene = {
  lines: ['翠竹山下有座小村，', '石狮守了它|三百年|。'],
  picture: [
    picture('evening-sky'),
    skyLantern('lantern1', [110, 500], 56),
    skyLantern('lantern2', [640, 380], 48),
    picture('lion-asleep', breathing(2.6)),
    snore([190, 330], -1),
    picture('village'),
    skyLantern('lantern3', [150, 740], 84),
  ],
  overflow: [skyLantern('lantern4', [630, 780], 124)],
  tracks: {
    'evening-sky': pan(8),
    village: pan(24),
    lantern1: rise(-20, -190),
    lantern2: rise(10, -170),
    lantern3: rise(-60, -250),
    lantern4: rise(64, -330),
  },
};

/**
 * Both the shudder and the glare are timed from this, with the glare starting 0.1 earlier, at 1.2.
 */
const ROAR = 1.3;
/**
 * Seven keys, 0.06 apart, run from 1.3 to 1.66. The swings shrink, and the 0 at either end leaves
 * the lion where it stood.
 */
const shudder: Key[] = [0, -7, 7, -5, 5, -3, 0].map((dx, beat) => [ROAR + beat * 0.06, { dx }]);
/**
 * Starts at 1.8, just as the fog banks finish their glide (0.2 + 1.6). It sets only the scale,
 * because `float` is already moving both spills up and down.
 */
const spill = glide({ scale: 0 }, { scale: 1 }, 0.3, 1.8, 'backOut');

/**
 * The glare lies inside `guardian`, so it shakes with the lion without keys of its own for that.
 */
const fog: Scene = {
  lines: ['一夜之间，黑雾漫过群山，', '守村的石狮|红了眼睛|。'],
  picture: [
    picture('night-sky'),
    group('guardian', {}, [picture('lion-awake'), picture('glare', { motion: pulse(1.03, 0.5) })]),
    picture('village-dark'),
    picture('fog-left'),
    picture('fog-right'),
  ],
  overflow: [
    image('spillLeft', art('fog-spill'), { at: [-14, 852], pivot: [0.5, 0.4], motion: float(5, 2) }),
    image('spillRight', art('fog-spill'), { at: [548, 858], pivot: [0.5, 0.4], flip: 'x', motion: float() }),
  ],
  tracks: {
    'night-sky': pan(8),
    'village-dark': pan(24),
    guardian: shudder,
    glare: fadeIn(ROAR - 0.1, 0.15),
    'fog-left': glide({ dx: -200, dy: 130 }, { dx: 0, dy: 0 }, 1.6, 0.2, 'sineOut'),
    'fog-right': glide({ dx: 200, dy: 130 }, { dx: 0, dy: 0 }, 1.6, 0.2, 'sineOut'),
    spillLeft: spill,
    spillRight: spill,
  },
};

/**
 * At this moment the separate pupil, sword and scarf give way to the one armed figure. Both gifts
 * set off 0.9 earlier, at 1.0, and arrive exactly now.
 */
const HANDOVER = 1.9;
/**
 * `armed` has the opposite keys at the same time. Move one without the other and the pupil would
 * be missing or doubled for a while.
 */
const untilHandover: Key[] = [
  [0, { visible: true }],
  [HANDOVER, { visible: false }],
];

/**
 * The gift must land where `streamer` is tied: [392 - 216, 706 + 10] gives [176, 716], with its
 * rotation back at 0. The widths nearly meet too, 170 against 210 * 0.8 = 168, so the swap hardly
 * shows before the streamer springs to full length. Change one of these places and the other
 * numbers must follow.
 */
const master: Scene = {
  lines: ['师父把剑交给云起：', '去找|雾的源头|。'],
  picture: [
    picture('yard'),
    picture('lamplight', { motion: [blink(0.65, 1.3), pulse(1.04, 1.9)] }),
    picture('master', breathing(2.4)),
    picture('pupil', breathing(1.8)),
    image('gift', art('scarf'), { at: [392, 706], hold: [1, 0.5], width: 170, pivot: [1, 0.5], rotation: -80 }),
    picture('sword', { pivot: [0.5, 0.8] }),
    [0, 1, 2, 3].map(index =>
      spark({ center: [90 + index * 170, 470 - (index % 2) * 70], size: 18, color: '#FFE9A8' }, index * 0.35),
    ),
  ],
  overflow: [
    group('armed', {}, [scarf('streamer', [176, 716], 210), hero('idle', [190, 872], 1)]),
    image('glint', common('spark'), { center: [352, 668], size: 110 }),
  ],
  tracks: {
    pupil: untilHandover,
    sword: [
      ...untilHandover,
      ...glide({ dx: 0, dy: 0, rotation: 0 }, { dx: -164, dy: 64, rotation: 54 }, 0.9, HANDOVER - 0.9, 'sineInOut'),
    ],
    gift: [
      ...untilHandover,
      ...glide({ dx: 0, dy: 0, rotation: -80 }, { dx: -216, dy: 10, rotation: 0 }, 0.9, HANDOVER - 0.9, 'sineInOut'),
    ],
    armed: [
      [0, { visible: false }],
      [HANDOVER, { visible: true }],
    ],
    streamer: glide({ scaleX: 0.8 }, { scaleX: 1 }, 0.3, HANDOVER, 'backOut'),
    glint: [
      [HANDOVER, { scale: 0, rotation: 0 }],
      [HANDOVER + 0.15, { scale: 1 }],
      [HANDOVER + 0.8, { scale: 0, rotation: 90 }],
    ],
  },
};

/**
 * Each name is also a picture's name and the stem of two more, `-eyes` and `-figure`, which
 * `creature` and `wake` both build.
 */
type Creature = 'viper' | 'copter' | 'teapot' | 'pangolin' | 'shoot';

/**
 * Body and eyes are separate pictures so that `wake` can show the eyes first; the group carries
 * what moves them together. Its pivot near the feet makes the shoot swell upward when it leaps.
 */
const creature = (name: Creature, motion = float(4, 1.2)) =>
  group(`${name}-figure`, { pivot: [0.5, 0.9], motion }, [picture(name), picture(`${name}-eyes`)]);

/** First the eyes open in the dark, then the body steps out of it. */
const wake = (name: Creature, at: number, from: number) => ({
  [`${name}-eyes`]: glide({ scaleY: 0 }, { scaleY: 1 }, 0.2, at, 'backOut'),
  [name]: fadeIn(at + 0.5, 0.6),
  [`${name}-figure`]: glide({ dx: from }, { dx: 0 }, 0.9, at + 0.4),
});

/**
 * With `wake('teapot', 0.4, -40)` the eyes open from 0.4 to 0.6, the figure slides from 0.8 to 1.7
 * and the body fades in from 0.9 to 1.5. `shoot-figure` must stay below `...wake('shoot', 1, 0)`:
 * the later entry replaces the slide of the same name with the leap, which starts at 2.2, after
 * the body is fully visible at 2.1.
 */
const monsters: Scene = {
  lines: ['山路上，', '精怪们|已经醒了|。'],
  picture: [
    picture('grove'),
    creature('viper', drift(8, 3)),
    creature('copter', float(16, 1.4)),
    creature('teapot'),
    creature('pangolin', float(4, 1.5)),
    picture('stalks-left'),
    picture('stalks-right'),
  ],
  overflow: [creature('shoot', float(3, 0.9))],
  tracks: {
    grove: pan(8),
    'stalks-left': glide({ dx: 0 }, { dx: -24 }, SCENE_SECONDS),
    'stalks-right': glide({ dx: 0 }, { dx: 24 }, SCENE_SECONDS),
    ...wake('teapot', 0.4, -40),
    ...wake('pangolin', 0.6, 40),
    ...wake('copter', 0.8, -50),
    ...wake('viper', 1.2, 0),
    ...wake('shoot', 1, 0),
    'shoot-figure': [
      [2.2, { dy: 0, scale: 1 }],
      [2.35, { dy: -40 }],
      [2.55, { dy: 56, scale: 1.14 }, 'quadIn'],
    ],
  },
};

/**
 * The bamboo shoot starts to spring up here and is full grown at 2.15.
 */
const AMBUSH = 1.9;
/**
 * He is thrown while the shoot is still growing. His walk ends at this time, and the flight, the
 * lost things and the twinkle all count from it.
 */
const TAKE_OFF = AMBUSH + 0.1;
/**
 * Goes with the walking group, scarf and shadow included, so all of it vanishes at once.
 */
const untilAmbush: Key[] = [
  [0, { visible: true }],
  [TAKE_OFF, { visible: false }],
];
/**
 * The flier has to appear where the walk ends: the walker's feet reach x 300 + 60 = 360, and the
 * flier's stand at 250 + 120 = 370. Sword and coat share these keys and fly apart from the same
 * spot.
 */
const fromAmbush: Key[] = [
  [0, { visible: false }],
  [TAKE_OFF, { visible: true }],
];

/** He loses sword and coat here, since the first battle begins with him dropping from the sky without them. */
const dawn: Scene = {
  lines: ['少侠云起刚踏上古道，', '就被竹笋|顶上了天|。'],
  picture: [picture('dawn-sky'), picture('road')],
  overflow: [
    group('shoot-ambush', { pivot: [0.5, 1], at: [250, 640], size: [240, 260] }, [
      skeleton('', 'skeletons/monster-bamboo', 'idle', { at: [120, 254], scale: 1.3 }),
    ]),
    group('traveller', {}, [
      graph('', { shape: 'ellipse', center: [290, 880], size: [200, 48], color: '#2A1B3D3D' }),
      scarf('banner', [290, 712], 390),
      hero('move', [300, 884], 1.12),
    ]),
    image('lost-sword', art('sword'), { at: [430, 640], pivot: MIDDLE }),
    image('lost-coat', art('coat'), { at: [250, 700], pivot: MIDDLE }),
    group('flier', { size: [240, 240], at: [250, 640], pivot: MIDDLE }, [
      skeleton('', 'skeletons/hero', 'in_luo02', { at: [120, 230], scale: 1.12 }),
    ]),
    image('twinkle', common('spark'), { center: [470, 110], size: 120 }),
  ],
  tracks: {
    'dawn-sky': pan(8),
    road: pan(48),
    banner: glide({ scaleX: 0.4 }, { scaleX: 1 }, 0.3, 0.5, 'backOut'),
    traveller: [...untilAmbush, ...glide({ dx: -140 }, { dx: 60 }, TAKE_OFF, 0, 'linear')],
    'shoot-ambush': glide({ scaleY: 0 }, { scaleY: 1 }, 0.25, AMBUSH, 'backOut'),
    flier: [
      ...fromAmbush,
      ...glide({ dx: 0, dy: 0, rotation: 0 }, { dx: 110, dy: -1300, rotation: 330 }, 0.7, TAKE_OFF, 'linear'),
    ],
    'lost-sword': [
      ...fromAmbush,
      ...glide({ dx: 0, dy: 0, rotation: 0 }, { dx: 400, dy: -480, rotation: 560 }, 0.9, TAKE_OFF, 'sineOut'),
    ],
    'lost-coat': [
      ...fromAmbush,
      ...glide({ dx: 0, dy: 0, rotation: 0 }, { dx: -420, dy: -340, rotation: -220 }, 0.9, TAKE_OFF, 'sineOut'),
    ],
    twinkle: [
      [TAKE_OFF + 0.6, { scale: 0, rotation: 0 }],
      [TAKE_OFF + 0.75, { scale: 1 }],
      [TAKE_OFF + 1.2, { scale: 0, rotation: 90 }],
    ],
  },
};

/**
 * The order carries the tale: the sword and scarf given in `master` are worn in `dawn`, which
 * leads into the first battle.
 */
export const SCENES = [evening, fog, master, monsters, dawn];
