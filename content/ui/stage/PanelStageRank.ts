/*
 * Shows a ranking in three zones: the first three on a mountain, a list below them, and the
 * player's own line at the foot. `LEDGES` feeds both the groups and their entrance, so the names
 * `ledge1` to `ledge3` agree on both sides.
 */
import { closeHint, frame, ribbon } from '../kit/frames';
import { drift, fadeIn, glide, transition } from '../kit/motion';
import { dialog, graph, group, image, instance, list, text } from '../kit/objects';
import { color, inked } from '../kit/style';
import { powerLine, stagePlate } from './ranking';

/** The ledges of the mountain, in the order in which their cards rise. */
const LEDGES = [
  { rank: 3, midX: 548, top: 118, facing: 'left' },
  { rank: 2, midX: 124, top: 118, facing: 'right' },
  { rank: 1, midX: 336, top: 72, facing: 'right' },
];

/**
 * Ranks 3, 2 and 1 get the offsets 0, 0.1 and 0.2 s. Rise and fade take the same offset, or a card
 * would move before it can be seen.
 */
const cardsRise = Object.fromEntries(
  LEDGES.map(({ rank }, turn) => [
    `ledge${rank}`,
    [...glide({ dy: 20 }, { dy: 0 }, 0.2, 0.1 * turn), ...fadeIn(0.1 * turn)],
  ]),
);

/**
 * It ends 19 + 82 = 101 above the bottom and its ink line sticks out by 2, which makes the 103
 * that the list leaves free.
 */
const ownLine = group('', { left: 19, right: 19, bottom: 19, height: 82 }, [
  image('', 'art/common/foot', { fill: true, color: '#F0D49C' }),
  graph('', { left: -2, right: -2, top: -2, height: 4, color: color.ink }),
  image('', 'art/portraits/portrait-hero', { width: 63, at: [12, -5] }),
  text('CC_labelMyRank', '', { ...inked(26), left: 84, centerY: 0, singleLine: true, maxWidth: 190 }),
  stagePlate('CC_labelMyStageName', { left: 282, centerY: 0 }),
  powerLine('CC_labelFightPower', 26, { left: 482, centerY: 0 }),
]);

/**
 * The list is 672 - 2 * 19 = 634 wide, and its padding of 15 on either side leaves 604, the width
 * of `CustomStageRankItem`.
 */
export default dialog({ size: [672, 1084], transitions: [transition('in', cardsRise)] }, [
  frame(),
  image('', 'ui://stage/summit', { at: [19, 18] }),
  image('', 'ui://stage/cloud', { at: [470, 50], width: 130, motion: drift(8, 5) }),
  LEDGES.map(({ rank, midX, top, facing }) =>
    group(`ledge${rank}`, { size: [204, 310], midX, top }, [
      instance(`CC_nodeRank${rank}`, 'ui://stage/CustomRankTop3Item', { start: { facing } }),
      image('', `art/ranks/rank-${rank}`, { width: 53, center: [24, 198] }),
    ]),
  ),
  ribbon('关卡排行', { centerX: 0, top: -34 }),
  list('CC_listRank', { item: 'ui://stage/CustomStageRankItem', fill: [19, 448, 19, 103], gap: 6, padding: 15 }),
  graph('', { left: 17, right: 17, top: 444, height: 4, color: color.ink }),
  ownLine,
  closeHint(),
]);
