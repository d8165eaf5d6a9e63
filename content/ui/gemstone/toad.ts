// The gemstone chest is a golden toad, and his upper jaw is the lid. He is placed by the ground below his middle.
import { FOREVER, glide, loop, transition } from '../kit/motion';
import { type ComponentOptions, group, image } from '../kit/objects';
import type { Options } from '../kit/options';
import { picture } from './pond';

/**
 * The pivot near the lower left corner is the hinge about which the jaw turns when toadOpening
 * lifts it by 15 degrees.
 */
const LID: Options = { at: [-178, -348], pivot: [0.08, 0.86] };
/**
 * Seconds into toadOpening at which the coin is gone and the swelling starts.
 */
const SWALLOWED = 0.2;
/**
 * When the lid begins to lift and the opening effect appears. It must lie after SWALLOWED, because
 * the swelling lasts the difference, 0.38.
 */
const BURST = 0.58;
/**
 * When lid and maw are fully open, 0.1 after BURST. The toad then has until 1 to settle back to
 * his normal scale.
 */
const OPEN = 0.68;

/**
 * Body and rim have no names, as no transition moves them singly, and serve both the whole toad
 * and the peeking one.
 */
const body = image('', picture('toad-body'), { at: [-204, -178] });
/**
 * Kept apart from the body so that the maw can be drawn between the two, rising from behind the
 * rim.
 */
const rim = image('', picture('toad-rim'), { at: [-174, -178] });

/**
 * The transitions find the parts by these names. Breathing and swelling scale the inner group, so
 * the caller's scale on the outer one is left alone; without a size, both work from the ground
 * point. The coin lies outside the inner group and isn't squashed along with the toad.
 */
export const toad = (options: ComponentOptions) =>
  group('', { size: 0, ...options }, [
    group('toad', { size: 0 }, [
      body,
      image('maw', picture('toad-maw'), { at: [-172, -322], pivot: [0.5, 0.92], visible: false }),
      rim,
      image('tongue', picture('toad-tongue'), { at: [2, -168], pivot: [0.5, 0.1] }),
      image('lid', picture('toad-lid'), LID),
    ]),
    image('coin', 'art/items/item-coin', { width: 90, center: [44, -170], alpha: 0 }),
  ]);

/**
 * A round lasts 3 seconds, and the other lid shows for the last 0.2 of it.
 */
const blinking = loop([
  [0, { icon: picture('toad-lid') }],
  [2.8, { icon: picture('toad-lid-happy') }],
  [3, { icon: picture('toad-lid') }],
]);

/**
 * Has no maw, tongue or coin and no named parts, so it needs neither transition: the lid blinks by
 * a motion of its own.
 */
export const peekingToad = (options: ComponentOptions) =>
  group('', { size: 0, ...options }, [body, rim, image('', picture('toad-lid'), { ...LID, motion: blinking })]);

/** Four breaths, and the tongue comes out once. */
export const toadAtRest = transition(
  'CC_effBoxIdle',
  {
    toad: Array.from({ length: 9 }, (_, half) => [
      half * 0.6,
      half % 2 ? { scaleX: 1.02, scaleY: 0.98 } : { scale: 1 },
      'sineInOut',
    ]),
    tongue: [
      ...glide({ scaleY: 0.4 }, { scaleY: 1.1 }, 0.2, 3, 'backOut'),
      ...glide({ scaleY: 1.1 }, { scaleY: 0.4 }, 0.15, 4.2),
    ],
  },
  { repeat: FOREVER },
);

/** He swallows a coin, swells, and bursts open. The first frame is the toad at rest. */
export const toadOpening = transition('CC_effBoxOpen', {
  coin: [
    [0, { alpha: 0, dy: 240, scale: 1 }],
    [0.04, { alpha: 1 }],
    [SWALLOWED, { alpha: 1, dy: 0, scale: 0.6 }],
    [SWALLOWED + 0.02, { alpha: 0 }],
  ],
  tongue: [
    [0, { visible: true, scaleY: 0.4 }],
    [0.1, { scaleY: 1.6 }],
    [SWALLOWED, { visible: false, scaleY: 0.4 }],
  ],
  toad: [
    ...glide({ scale: 1 }, { scaleX: 1.14, scaleY: 0.88 }, BURST - SWALLOWED, SWALLOWED),
    [OPEN, { scaleX: 0.95, scaleY: 1.08 }],
    [1, { scale: 1 }, 'backOut'],
  ],
  lid: [
    [0, { icon: picture('toad-lid') }],
    [SWALLOWED, { icon: picture('toad-lid-happy') }],
    ...glide({ rotation: 0, dx: 0, dy: 0 }, { rotation: -15, dx: -14, dy: -64 }, OPEN - BURST, BURST),
  ],
  maw: [[0, { visible: false }], ...glide({ visible: true, scaleY: 0.1 }, { scaleY: 1 }, OPEN - BURST, BURST)],
  CC_loaderBoxEffIdle: glide({ visible: true }, { visible: false }, 0.01),
  CC_loaderBoxEffOpen: glide({ visible: false }, { visible: true }, BURST),
});
