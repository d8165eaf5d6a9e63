/*
 * Draws a slider as a strip that fills from the side, with a round handle and a label.
 */
import { pill } from '../kit/frames';
import { image, text, widget } from '../kit/objects';
import { common, outlined } from '../kit/style';

/**
 * About 3.38.
 */
const outset = (4 * 22) / 26;

/**
 * The handle starts at the left end. The label ends 104 beyond the right edge, so the owner must
 * leave room there.
 */
export default widget({ size: [300, 22], opaque: false }, [
  pill({ left: 0, right: 0, height: 22 }, 'CC_nodeBg'),
  image('CC_spriteProgress', common('bar-strip-exp'), { fill: 2.5, fillMethod: 'horizontal' }),
  image('', common('bar-ring'), { fill: true, outset }),
  image('CC_nodeHandle', 'ui://setting/handle', { center: [0, 11], size: 60, anchor: true }),
  text('CC_labelProgress', '', { ...outlined(22), right: -104, centerY: 0 }),
]);
