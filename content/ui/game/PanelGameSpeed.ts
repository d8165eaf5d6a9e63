/*
 * Fills the offer of a faster battle with a running hero, a floating companion and streaks that
 * rush past to the left.
 */
import { float, glide, loop } from '../kit/motion';
import { image, skeleton } from '../kit/objects';
import { offer } from './offer';

/**
 * Unequal lengths and times keep the streaks from moving in step.
 */
const STREAKS = [
  { top: 22, width: 250, seconds: 0.7 },
  { top: 60, width: 170, seconds: 0.5 },
  { top: 104, width: 200, seconds: 0.8 },
  { top: 136, width: 120, seconds: 0.45 },
  { top: 190, width: 150, seconds: 0.6 },
];

/**
 * A streak starts at 482, the picture's right edge, and travels its own width beyond the left one:
 * the first ends at -250, being 250 wide. The picture clips it at both ends, so the jump back to
 * the start goes unseen.
 */
export default offer('战斗加速', 'CC_labelSpeed', '', [
  image('', 'ui://game/offer-road'),
  STREAKS.map(({ top, width, seconds }, index) =>
    image('', 'ui://game/streak', {
      at: [482, top],
      size: [width, 10],
      motion: loop(glide({ dx: 0 }, { dx: -482 - width }, seconds, 0, 'linear'), index * 0.11),
    }),
  ),
  image('', 'ui://game/whelp', { height: 112, midX: 95, bottom: 18, motion: float(16, 0.36) }),
  skeleton('', 'skeletons/hero', 'move', { at: [280, 188], scale: 0.5, outfit: 'skeletons/hero-traveller' }),
]);
