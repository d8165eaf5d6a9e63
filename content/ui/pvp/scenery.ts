/*
 * Paints the arena's backdrop from back to front. The guests come before the stands, so the stands
 * hide their lower parts. The strip above the sky overlaps it by 2, which leaves no seam.
 */
import { loop, sway } from '../kit/motion';
import { graph, group, image } from '../kit/objects';
import { picture } from './parts';

/** Who sits in the stands: where from the screen's middle, and how low. */
const GUESTS = [
  ['ember', -444, 278],
  ['toad', -316, 284],
  ['corpse', -236, 276],
  ['bamboo', -156, 280],
  ['yak', 160, 282],
  ['ember', 236, 278],
  ['bamboo', 316, 280],
  ['toad', 430, 284],
] as const;

/**
 * A hop takes 0.3 of a cycle of 2.4, and each guest's offset differs by 0.3 from the last. Eight
 * guests therefore fill the cycle, from 2.4 down to 0.3, and hop one after another. Another number
 * of guests needs another step or cycle.
 */
const hop = (turn: number) =>
  loop(
    [
      [0, { dy: 0 }],
      [0.15, { dy: -6 }, 'quadOut'],
      [0.3, { dy: 0 }, 'quadIn'],
      [2.4, { dy: 0 }],
    ],
    2.4 - 0.3 * turn,
  );

/** The arena at dusk, with the forest's monsters for an audience. */
export const scenery = group('', {}, [
  graph('', { left: 0, right: 0, top: -200, height: 202, color: '#6C74C8' }),
  image('', picture('sky'), { centerX: 0, top: 0 }),
  GUESTS.map(([kind, centerX, seat], turn) =>
    image('', picture(`guest-${kind}`), {
      centerX,
      top: seat - 170,
      flip: centerX > 0 ? 'x' : undefined,
      motion: hop(turn),
    }),
  ),
  image('', picture('cheer'), { centerX: 320, top: 112, pivot: [0.5, 1], motion: sway(5, 1.6) }),
  graph('', { left: 0, right: 0, top: 460, bottom: 0, color: '#C99A7A' }),
  image('', picture('stands'), { centerX: 0, top: 234 }),
  [-330, -430].map(centerX => image('', picture('lantern'), { centerX, top: 88, pivot: [0.5, 0], motion: sway() })),
]);
