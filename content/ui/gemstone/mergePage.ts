/*
 * Builds the merge page: the list of stones inside the frame, and above it the lotus with three
 * places, a preview of the result and the controls. The panel's `outcome` controller ties them
 * together: `none` hides the preview, `rise` shows it, and `exchange` also replaces the sky stone
 * option with a note and renames the merge button. The scenery, the counter and the lotus
 * transition are exported separately because PanelGemstone puts them in other places.
 */
import { button, plusButton } from '../kit/buttons';
import { lacquerBox, plaque, spark } from '../kit/frames';
import { blink, entrance, float, glide, transition } from '../kit/motion';
import { customButton, graph, group, image, loader, text } from '../kit/objects';
import { color, common, outlined } from '../kit/style';
import { bloom, lilyPad, noStones, picture, scene, stoneList } from './pond';
import { setStone } from './stones';

const SKY_STONE = 'art/items/item-sky-stone';

/**
 * Middles of the three places on the lotus, the outer two 172 to either side of 360. Their order
 * numbers the loaders, so the first belongs to CC_loaderMergeStone1.
 */
const PETALS = [
  [188, 340],
  [360, 421],
  [532, 340],
];

/**
 * Setting and stone use the same entrance and so arrive as one. They come from 60 below, the side
 * where the list lies.
 */
const landing = () => entrance(glide({ scale: 1.5, dy: 60 }, { scale: 1, dy: 0 }, 0.2, 0, 'backOut'));

// The stone's loader takes the tap, so it is larger than its picture.
const candidates = PETALS.map(([x, y], index) => [
  loader(`CC_loaderKuangEff${index + 1}`, { size: [123, 139], center: [x, y - 3], motion: landing() }),
  loader(`CC_loaderMergeStone${index + 1}`, { size: 120, center: [x, y + 1], outset: -20, motion: landing() }),
]);

/**
 * Uses loader names of its own, since STONE_NAMES already serve the list cells. The scale of 1.3
 * makes the 96 wide stone about 125 across.
 */
const preview = group('', { show: { outcome: ['rise', 'exchange'] } }, [
  image('', picture('beam'), { at: [266, 30], motion: blink(0.7, 2) }),
  setStone('', ['CC_loaderMergeKuangEff', 'CC_loaderMergeStone'], { center: [360, 136], scale: 1.3, motion: float() }),
  spark({ center: [262, 82] }),
  spark({ center: [466, 116], size: 30 }, 0.5),
  spark({ center: [448, 204] }, 0.9),
]);

/**
 * The sky stone button and the exchange note occupy the same spot; their pages complement each
 * other, so one of them shows for each outcome. A new outcome has to be added to one of the two
 * lists, or the spot stays empty. The merge button remains in place throughout and changes only
 * its text.
 */
const controls = [
  plaque({ centerX: 0, top: 504, width: 300, height: 60 }),
  text('', '成功率', { ...outlined(27), center: [300, 534] }),
  text('CC_labelSuccessRatio', '', { ...outlined(38, '#FFE05A'), center: [424, 534] }),
  customButton('CC_buttonUseStone', { at: [24, 584], size: [316, 88], show: { outcome: ['none', 'rise'] } }, [
    lacquerBox(),
    graph('', { size: 52, center: [44, 44], radius: 12, color: color.paper, lineSize: 2, lineColor: color.ink }),
    image('CC_nodeUseStone', common('sign-tick'), { center: [47, 41] }),
    image('', SKY_STONE, { width: 68, center: [112, 42] }),
    text('', '用天工石', { ...outlined(24), center: [220, 29] }),
    text('', '成功率翻倍', { ...outlined(20, color.goldText), center: [220, 61] }),
  ]),
  group('', { at: [24, 584], size: [316, 88], show: { outcome: 'exchange' } }, [
    lacquerBox(),
    text('', '三颗换一颗，种类随缘', { ...outlined(24), centerX: 0, midY: 29 }),
    text('', '已是最高品阶', { ...outlined(20, color.goldText), centerX: 0, midY: 61 }),
  ]),
  button('CC_buttonMerge', '合成', {
    color: 'gold',
    at: [356, 584],
    size: [340, 88],
    fontSize: 40,
    pages: { outcome: { exchange: { text: '置换' } } },
  }),
];

export const mergeScenery = [
  lilyPad(40, 90, 84, 0),
  lilyPad(694, 480, 80, 160),
  lilyPad(24, 524, 64, -50),
  bloom(50, 456, 0.8),
];

/**
 * The notice and the list cover the same area, so they are meant to take turns. The lotus is in
 * this layer and not in mergeScenery, which lies beneath the frame. Its name is what lotusSnap
 * looks for.
 */
export const mergePage = [
  noStones('CC_nodeNoGemstone2', '还没有宝石，去宝箱里找找'),
  stoneList('CC_listGemstone2', 24),
  scene([image('lotus', picture('lotus'), { at: [70, 74] }), candidates, preview, controls]),
];

/** The petals snap shut over the stones and spring open again. */
export const lotusSnap = transition('merge', {
  lotus: [...glide({ scale: 1 }, { scale: 0.8 }, 0.1), [0.7, { scale: 1 }, 'elasticOut']],
});

/**
 * Stands in the panel's corner and not in the page's group, so it has to follow CC_controllerPage
 * by itself.
 */
export const skyStones = group('', { size: [204, 54], right: 16, top: 18, show: { CC_controllerPage: 'MERGE' } }, [
  plaque({ left: 0, right: 0 }),
  image('', SKY_STONE, { width: 58, midX: 32, centerY: -1 }),
  text('CC_labelSkyStoneNum', '', { ...outlined(26), right: 66, centerY: 0 }),
  plusButton('CC_buttonAddSkyStone', { right: 4, centerY: -1 }),
]);
