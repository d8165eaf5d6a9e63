/*
 * Builds one row of the season rewards, with a place at the left and its items at the right.
 * bFirst swaps the plain card for the chosen one. The three rank pictures share one spot, and
 * CC_imageRank4 beside them is a text.
 */
import { card } from '../kit/frames';
import { FLAG, image, list, text, widget } from '../kit/objects';
import { inked } from '../kit/style';

export default widget({ size: [576, 110], controllers: { bFirst: FLAG } }, [
  card({ fill: true, show: { bFirst: false } }),
  card({ fill: true, chosen: true, show: { bFirst: true } }),
  [1, 2, 3].map(rank => image(`CC_imageRank${rank}`, `art/ranks/rank-${rank}`, { width: 80, center: [70, 52] })),
  text('CC_imageRank4', '', { ...inked(26), center: [74, 54], singleLine: true, maxWidth: 130 }),
  list('CC_listRewards', {
    item: 'ui://base/CustomItem',
    horizontal: true,
    fill: [146, -4, 6, 0],
    align: 'right',
    gap: 13,
    padding: [8, 12, 8, 0],
  }),
]);
