/*
 * Builds the chest page in two parts that PanelGemstone places separately. chestScenery is the
 * pond with the toad and the two effect loaders, and stands above the panel; chestPage holds the
 * level row and the four opening buttons inside the frame. The toad's opening transition hides
 * CC_loaderBoxEffIdle and shows CC_loaderBoxEffOpen, so those names must match the ones in
 * toad.ts.
 */
import { button } from '../kit/buttons';
import { spark } from '../kit/frames';
import { type Child, customButton, graph, group, image, loader, row, text } from '../kit/objects';
import { color, common, inked, outlined } from '../kit/style';
import { bar } from '../kit/widgets';
import { bloom, lilyPad, picture } from './pond';
import { toad } from './toad';

export const COIN = 'art/items/item-coin';

/**
 * Centres within the 720 by 700 scene.
 */
const SPARKS = [
  [120, 260],
  [596, 200],
  [640, 420],
  [84, 420],
  [520, 120],
];

/** The four openings stand in two rows of two, counted from 0. */
const opening = (name: string, place: number, tone: 'jade' | 'gold', face: Child[]) =>
  customButton(
    `CC_buttonOpenBox${name}`,
    { at: [(place % 2) * 324, 76 + Math.floor(place / 2) * 150], size: [304, 132] },
    [image('', picture(`key-${tone}`), { fill: true, outset: [4, 4, 4, 10] }), face],
  );

/**
 * The count goes into both the caption and the label's name: priced(10) reads 开10次 and holds
 * CC_labelOpenBoxCount10. Coin and price are centred together as one row, not each by itself.
 */
const priced = (times: number) => [
  text('', `开${times}次`, { ...outlined(38), centerX: 0, midY: 42 }),
  row('', { centerX: 0, midY: 91, gap: 8 }, [
    image('', COIN, { width: 46 }),
    text(`CC_labelOpenBoxCount${times}`, '', outlined(28)),
  ]),
];

/**
 * The bar counts to 100. Its text is a separate object laid over its middle, at 166 + 330 / 2 =
 * 331, so the two must be moved together.
 */
const level = [
  text('', '宝箱等级', { ...inked(25), left: -2, midY: 29 }),
  graph('', { shape: 'ellipse', size: 50, center: [130, 29], color: color.red, lineSize: 2, lineColor: color.ink }),
  text('CC_labelBoxLevel', '', { ...outlined(26), center: [130, 29] }),
  bar('CC_progressBarBoxExp', { at: [166, 14], size: [330, 30], max: 100 }),
  text('CC_labelBoxExp', '', { ...outlined(19), center: [331, 29] }),
  button('CC_buttonBoxDetail', '概率', { color: 'blue', at: [514, 6], size: [114, 46] }),
];

/**
 * The effect loaders come before the toad and are therefore drawn behind him.
 */
export const chestScenery = [
  lilyPad(20, 110, 80, 0),
  lilyPad(706, 250, 70, 170),
  bloom(694, 198, 0.72),
  image('', picture('pad-large'), { at: [28, 364] }),
  SPARKS.map(([x, y], index) => spark({ center: [x, y], size: 28 }, index * 0.3)),
  loader('CC_loaderBoxEffOpen', { size: 0, at: [356, 320], scale: 1.7 }),
  loader('CC_loaderBoxEffIdle', { size: 0, at: [356, 330], scale: 1.9 }),
  toad({ at: [350, 604], scale: 1.18 }),
];

/**
 * The size is exactly what the openings need: place 3 stands at 324, 226 and with its 304 by 132
 * ends at 628, 358. The level row takes the 76 above them.
 */
export const chestPage = group('', { size: [628, 358], centerX: 0, centerY: -14 }, [
  level,
  opening('Free', 0, 'jade', [
    image('', common('sign-gift'), { width: 84, center: [58, 58] }),
    text('CC_labelRestFreeBoxTime', '', { ...outlined(34), center: [192, 62] }),
  ]),
  opening('Ad', 1, 'jade', [
    image('', common('sign-ad'), { width: 62, center: [56, 44] }),
    text('', '至少', { ...outlined(25), center: [128, 44] }),
    loader('CC_loaderQuality', { size: [125, 37], center: [224, 44] }),
    text('', '今日剩余', { ...outlined(22, '#E9FFF4'), center: [136, 92] }),
    text('CC_labelRestBoxAdCount', '', { ...outlined(28, color.goldText), center: [206, 92] }),
  ]),
  opening('One', 2, 'jade', priced(1)),
  opening('Ten', 3, 'gold', priced(10)),
]);
