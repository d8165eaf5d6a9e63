/*
 * Lays out one line of the wheel's prize table, name on the left and ratio on the right.
 */
import { graph, text, widget } from '../kit/objects';
import { inked, type } from '../kit/style';

export default widget({ size: [310, 44] }, [
  graph('', { fill: true, radius: 10, color: '#F9ECD0' }),
  text('CC_labelName', '', { ...type.name, left: 14, centerY: 0 }),
  text('CC_labelRatio', '', { ...inked(24), right: 16, centerY: 0 }),
]);
