/*
 * Draws a lone power bar centred on its origin, with the ring laid over the fill.
 */
import { widget } from '../kit/objects';
import type { Options } from '../kit/options';
import { common } from '../kit/style';
import { barGround, barRing, strip } from './strips';

/**
 * The fill leaves 2 units free on each side: 72 - 4 = 68 and 12 - 4 = 8.
 */
const box = { at: [-36, -6], size: [72, 12] } satisfies Options;

export default widget({ size: 0, opaque: false }, [
  barGround(box),
  strip('cc_progressBarPower', common('bar-strip-power'), { at: [-34, -4], size: [68, 8] }),
  barRing(box),
]);
