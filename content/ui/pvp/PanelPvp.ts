/*
 * Lays out the arena's main screen from back to front: scenery, the drums with the three leaders,
 * the top bar, the ladder of ranks and the player's own bar. DRUMS drives both the layout and the
 * 'podium' transition, which finds the leaders by the node names that `drum` gives them. The first
 * place comes last in DRUMS, so it is drawn over its neighbours and lands last.
 */
import { backButton, button, discButton } from '../kit/buttons';
import { frame, plaque } from '../kit/frames';
import { fadeIn, glide, transition } from '../kit/motion';
import { component, customButton, graph, group, image, list, panel, text } from '../kit/objects';
import { color, common, inked, outlined } from '../kit/style';
import { figureLine, picture, tickets } from './parts';
import { scenery } from './scenery';

/** The drums from the third place up, which is the order in which their leaders land. `skin` is where they stand. */
const DRUMS = [
  { rank: 3, centerX: 238, skin: 434, width: 216, scale: [-0.6, 0.6] },
  { rank: 2, centerX: -238, skin: 434, width: 216, scale: [0.6, 0.6] },
  { rank: 1, centerX: 0, skin: 388, width: 236, scale: [0.74, 0.74] },
] as const;

/**
 * Every leader's holder has this height before scaling, and `drum` needs it to work out where the
 * feet are.
 */
const HOLDER_HEIGHT = 320;

/**
 * Subtracting half the scaled height puts the feet at 4 below the group's top, whatever the scale:
 * at 0.6 the middle is at -92 and the half height is 96, at 0.74 they are -114.4 and 118.4. The
 * third place has a negative scaleX, which mirrors the figure, so only scaleY may enter this sum.
 */
function drum({ rank, centerX, skin, width, scale: [scaleX, scaleY] }: (typeof DRUMS)[number]) {
  return group('', { size: [width, 160], centerX, top: skin }, [
    image('', picture(`drum-${rank}`), { centerX: 0, top: -38 }),
    // The hero's feet are half the holder's height below its middle.
    component(`CC_nodeSpineRank${rank}`, {
      size: [200, HOLDER_HEIGHT],
      centerX: 0,
      midY: 4 - (HOLDER_HEIGHT / 2) * scaleY,
      scale: [scaleX, scaleY],
      touchable: false,
    }),
    customButton(`CC_buttonRank${rank}Preview`, { size: [width - 16, 100], centerX: 0, top: 51 }, [
      image('', picture('name-plate'), { fill: true, outset: [4, 4, 4, 8] }),
      text(`CC_labelName${rank}`, '', { ...inked(23), centerX: 8, midY: 20, singleLine: true, maxWidth: width - 64 }),
      figureLine(`CC_labelPower${rank}`, 'power', inked(20), { left: 14, midY: 55 }),
      figureLine(`CC_labelRank${rank}Score`, 'rank', inked(20), { left: 11, midY: 81, gap: 1 }),
      image('', common('sign-look'), { width: 38, right: 6, midY: 72 }),
      image('', `art/ranks/rank-${rank}`, { width: 51, center: [6, -6] }),
    ]),
  ]);
}

/**
 * The keys must equal the holder names in `drum`. Each leader falls 60 in 0.25 and starts 0.1
 * after the one before, so they land at 0.25, 0.35 and 0.45. The fade takes only 0.1, so a leader
 * is fully visible well before it touches the drum.
 */
const leadersLand = Object.fromEntries(
  DRUMS.map(({ rank }, turn) => [
    `CC_nodeSpineRank${rank}`,
    [...glide({ dy: -60 }, { dy: 0 }, 0.25, 0.1 * turn, 'quadIn'), ...fadeIn(0.1 * turn, 0.1)],
  ]),
);

const topBar = [
  backButton('CC_buttonBack', { size: 64, at: [12, 14] }),
  plaque({ width: 248, height: 56, centerX: 0, top: 14 }),
  text('', '擂台', { ...outlined(34), centerX: 0, midY: 41 }),
  image('', picture('tag'), { size: [208, 34], centerX: 0, top: 66, outset: [4, 4, 4, 6] }),
  text('CC_labelLeftTime', '', { ...outlined(19), stroke: 2, centerX: 0, midY: 83 }),
  discButton('CC_buttonRankReward', '奖励', { icon: 'art/ranks/rank-1', size: 60, right: 92, top: 12, fontSize: 19 }),
  discButton('CC_buttonShop', '商铺', { icon: common('sign-stall'), size: 60, right: 18, top: 12, fontSize: 19 }),
];

/**
 * The lower inset of 194 is the own bar's height of 184 and a gap of 10. The upper one of 590
 * clears the outer drums' name plates, which end at 434 + 51 + 100 = 585.
 */
const ladder = group('', { fill: [10, 590, 10, 194] }, [
  frame(),
  list('CC_listRank', { item: 'ui://pvp/CustomPvpRankItem', fill: 19, gap: 6, padding: 9, stretch: true }),
]);

/**
 * The dark ground is 240 high from 86 down and so runs 142 past the bar's lower edge. The gold
 * line lies centred on the ink line and leaves 3.5 of ink above and below. In the challenge button
 * the golden part is not touchable, so that taps belong to the outer button.
 */
const ownBar = group('', { left: 0, right: 0, bottom: 0, height: 184, opaque: true }, [
  graph('', { left: 0, right: 0, top: 0, height: 86, color: color.lacquer }),
  graph('', { left: 0, right: 0, top: 86, height: 240, color: color.lacquerDark }),
  graph('', { left: 0, right: 0, top: -6, height: 12, color: color.ink }),
  graph('', { left: 0, right: 0, top: -2.5, height: 5, color: color.gold }),
  image('', 'art/portraits/portrait-hero', { width: 63, at: [18, -4] }),
  text('CC_labelMyRank', '', { ...outlined(26, color.goldText), left: 96, midY: 47 }),
  figureLine('CC_labelMyScore', 'rank', outlined(26), { centerX: 76, midY: 47 }),
  figureLine('CC_labelPower', 'power', outlined(26), { right: 36, midY: 47 }),
  tickets({ left: 22, midY: 126 }),
  group('CC_nodeCountdown', { at: [26, 154], size: [200, 26] }, [
    text('CC_labelCountRecoverTime', '', { ...outlined(19, color.quiet), centerY: 0 }),
  ]),
  // The code hangs the badge from the upper right corner, so that lies off the golden ground's own.
  customButton('CC_buttonChallenge', { size: [352, 92], right: 38, top: 78 }, [
    button('', '挑战', {
      color: 'gold',
      icon: common('sign-power'),
      fontSize: 38,
      size: [368, 76],
      at: [0, 16],
      touchable: false,
    }),
  ]),
]);

export default panel({ transitions: [transition('podium', leadersLand)] }, [
  scenery,
  DRUMS.map(drum),
  topBar,
  ladder,
  ownBar,
]);
