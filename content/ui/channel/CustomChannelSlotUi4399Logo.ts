import { graph, image, text } from '../kit/objects';
import { color, common, inked } from '../kit/style';
import { slotView } from './looks';

export default slotView(
  [168, 54],
  [
    graph('', { fill: true, radius: 27, color: '#FFF8E4D9', lineSize: 2, lineColor: color.lacquer }),
    image('', common('sign-circle'), { width: 40, centerX: -54, centerY: 0 }),
    text('', '合作平台', { ...inked(24, color.lacquer), centerX: 20, centerY: 0 }),
  ],
);
