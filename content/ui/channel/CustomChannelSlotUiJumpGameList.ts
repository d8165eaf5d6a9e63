import { graph, list } from '../kit/objects';
import { color } from '../kit/style';
import { slotView } from './looks';

const icons = { item: 'ui://channel/CustomJumpGameIcon', fill: 10, gap: 14 };

export default slotView(
  [700, 116],
  [
    graph('', { fill: true, radius: 20, color: color.lacquerDark, alpha: 0.5 }),
    list('CC_listHorizontal', { ...icons, horizontal: true }),
    list('CC_listVertical', icons),
  ],
);
