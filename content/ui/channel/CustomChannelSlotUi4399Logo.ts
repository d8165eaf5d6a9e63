/*
 * A rounded plate with a sign left of centre and a fixed caption right of it. No part has a name
 * for code to use.
 */
import { graph, image, text } from '../kit/objects';
import { SLOT_SIZES } from '../kit/slots';
import { color, common, inked } from '../kit/style';
import { slotView } from './looks';

export default slotView(SLOT_SIZES['4399_logo'], [
  graph('', { fill: true, radius: 27, color: '#FFF8E4D9', lineSize: 2, lineColor: color.lacquer }),
  image('', common('sign-circle'), { width: 40, centerX: -54, centerY: 0 }),
  text('', '合作平台', { ...inked(24, color.lacquer), centerX: 20, centerY: 0 }),
]);
