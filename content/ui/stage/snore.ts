import type { Pair } from '@/toolkit/packageData';
import { loop } from '../kit/motion';
import { text } from '../kit/objects';
import { color, outlined } from '../kit/style';

/** Three letters that rise from a sleeper and fade, one after another: to the right, or to the left for -1. */
export const snore = (from: Pair, side = 1) =>
  [0, 1, 2].map(index =>
    text('', 'Z', {
      ...outlined(34, color.quiet),
      center: from,
      motion: loop(
        [
          [0, { dx: 0, dy: 0, scale: 0.5, alpha: 0 }],
          [0.3, { alpha: 1 }],
          [1.5, { alpha: 1 }],
          [2, { dx: 70 * side, dy: -64, scale: 1.1, alpha: 0 }, 'linear'],
        ],
        (index * 2) / 3,
      ),
    }),
  );
