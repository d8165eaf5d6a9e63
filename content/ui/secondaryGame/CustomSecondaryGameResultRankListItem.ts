/*
 * Lays out one row of the ranking, with place, name and score. CC_ctrlRank decides how the place
 * is drawn, and CC_ctrlSelf picks the card and the name's colour.
 */
import { card } from '../kit/frames';
import { group, image, text, widget } from '../kit/objects';
import { inked, outlined } from '../kit/style';
import { picture } from './pictures';

/**
 * Pages 1 to 3 show the picture of that rank, and page 0 shows CC_labelRank in its stead.
 */
export default widget({ size: [552, 64], controllers: { CC_ctrlRank: [0, 1, 2, 3], CC_ctrlSelf: [0, 1] } }, [
  group('body', {}, [
    card({ fill: true, show: { CC_ctrlSelf: 0 } }),
    card({ fill: true, chosen: true, show: { CC_ctrlSelf: 1 } }),
    [1, 2, 3].map(rank =>
      image('', `art/ranks/rank-${rank}`, { width: 54, center: [44, 29], show: { CC_ctrlRank: rank } }),
    ),
    text('CC_labelRank', '', { ...outlined(28), center: [44, 30], show: { CC_ctrlRank: 0 } }),
    text('CC_labelName', '', { ...inked(26), left: 94, midY: 31, pages: { CC_ctrlSelf: { 1: { color: '#A8283C' } } } }),
    image('', picture('sword'), { height: 40, center: [418, 30] }),
    text('CC_labelScore', '', { ...inked(28), right: 24, midY: 31 }),
  ]),
]);
