/*
 * Builds the wardrobe screen: a tailor's tent with the figure on top, and below it a sheet with
 * tabs, a grid of items, the details of one item and a single action. `CC_stateCtrl` picks that
 * action, since each of its five states shows one of five buttons in the same place. The two
 * transitions find what they move by name: `curtain` and `CC_nodeSpine` for trying on, `tailor`
 * for a gain.
 */
import { backButton, button, type Tone } from '../kit/buttons';
import { card, plaque, tabbedFrame } from '../kit/frames';
import { glide, sway, transition } from '../kit/motion';
import { type Child, graph, group, image, list, loader, panel, text } from '../kit/objects';
import { figureHolder, footing, prop, sheet, watermark } from '../kit/scenery';
import { color, common, inked, outlined, prose } from '../kit/style';
import { currency } from '../kit/widgets';

/**
 * The parts of the sheet hang from this line, so the tabs, the grid, the details and the buttons
 * move together when it changes.
 */
const SHEET_TOP = 700;
/**
 * The grid ends at 700 + 70 + 268 = 1038, which leaves 6 above the details at 1044. A taller grid
 * needs a larger offset here.
 */
const DETAIL_TOP = SHEET_TOP + 344;
const COIN = 'art/items/item-coin';

const picture = (name: string) => `ui://wardrobe/${name}`;

/** She hangs from above the highest screen. */
const tailor = group('tailor', { at: [488, 218], size: [232, 170] }, [
  graph('', { centerX: 0, top: -660, size: [3, 690], color: '#F4E9FF' }),
  image('', picture('tailor'), { pivot: [0.5, 0.14], motion: sway(3, 2.6) }),
]);

/** A row of stars that falls from the hat to the boots. */
const starCurtain = group(
  'curtain',
  { at: [260, 330], size: [200, 60], alpha: 0 },
  [44, 28, 52, 30, 40].map((size, index) =>
    image('', common('spark'), { size, center: [50 * index, 40 * (index % 2)] }),
  ),
);

/**
 * `map` passes the position as well: the three plaques get the tops 122, 180 and 238, and the
 * labels count from 1, as in `CC_labelAttri1`.
 */
const bonusSum = (mark: string, index: number) =>
  group('', { at: [14, 122 + 58 * index], size: [150, 50] }, [
    plaque({ size: [150, 50] }),
    image('', common(`mark-${mark}`), { size: 46, center: [32, 25] }),
    text(`CC_labelAttri${index + 1}`, '', { ...outlined(25), right: 14, centerY: 0 }),
  ]);

const detail = group('', { at: [44, DETAIL_TOP], size: [632, 92] }, [
  card(),
  text('CC_labelName', '', { ...outlined(31), left: 20, midY: 29 }),
  text('CC_labelAccess', '', { ...prose(20, color.soft), left: 22, midY: 66 }),
  loader('CC_loaderAttriIcon', { size: 56, center: [336, 43] }),
  text('CC_labelCurAttri', '', { ...inked(28), left: 374, midY: 43 }),
]);

/**
 * All five buttons lie on the same spot, so two that named the same state would cover each other.
 * A new state needs its name among the pages of `CC_stateCtrl` and a button here.
 */
const action = (name: string, title: string, state: string, tone: Tone, icon?: string, extras?: Child[]) =>
  button(
    name,
    title,
    { at: [170, DETAIL_TOP + 108], size: [380, 76], color: tone, fontSize: 36, icon, show: { CC_stateCtrl: state } },
    extras,
  );

/**
 * For trying on, the stars fall by 250 at full alpha in 0.25 s and are gone by 0.35 s, while the
 * figure turns from its mirror image. The curtain comes after the figure so that it falls in
 * front. For a gain, the tailor drops by 40, waits until 1 s and is up again at 1.5 s. The list of
 * parts has no scrolling: five tabs of 128 with gaps of 2 take 648 of its 650, so a sixth would
 * not fit.
 */
export default panel(
  {
    controllers: { CC_stateCtrl: ['jumpto', 'weared', 'have', 'lock', 'buy'] },
    transitions: [
      transition('CC_transitionTryOn', {
        curtain: [...glide({ dy: 0, alpha: 1 }, { dy: 250, alpha: 1 }, 0.25), [0.35, { alpha: 0 }]],
        CC_nodeSpine: glide({ scaleX: -1 }, { scaleX: 1 }, 0.25),
      }),
      transition('CC_transitionGain', {
        tailor: [...glide({ dy: 0 }, { dy: 40 }, 0.3, 0, 'backOut'), [1, { dy: 40 }], [1.5, { dy: 0 }, 'sineInOut']],
      }),
    ],
  },
  [
    graph('', { fill: [0, -200, 0, -200], color: '#4C3490' }),
    footing([
      prop(picture('tent'), [-120, -400]),
      prop(picture('rack'), [8, 394]),
      prop(picture('mirror'), [156, 82]),
      tailor,
      group('CC_nodeSpine', figureHolder([360, 618])),
      starCurtain,
    ]),
    image('', picture('awning'), { centerX: 0, top: -200, size: [960, 280] }),
    backButton('CC_buttonBack', { size: 64, at: [14, 14] }),
    currency('CC_labelCoin', COIN, { right: 14, top: 18, iconName: 'CC_loaderCoin' }),
    text('', '衣坊加成', { ...outlined(21), center: [90, 104] }),
    ['attack', 'defence', 'recovery'].map(bonusSum),
    sheet(566, 14, tabbedFrame),
    watermark(14),
    footing([
      list('CC_listPart', {
        item: picture('CustomWardrobePart'),
        horizontal: true,
        scroll: false,
        at: [36, SHEET_TOP + 16],
        size: [650, 46],
        gap: 2,
      }),
      list('CC_listItems', {
        item: 'ui://base/CustomFashionItem',
        at: [32, SHEET_TOP + 70],
        size: [656, 268],
        columns: 5,
        gap: [18, 14],
        padding: [12, 18, 12, 12],
      }),
      detail,
      action('CC_buttonTakeOff', '脱下', 'weared', 'blue'),
      action('CC_buttonWear', '穿上', 'have', 'gold'),
      action('CC_buttonUnlock', '领取', 'lock', 'gold'),
      action('CC_buttonAccess', '去关卡找找', 'jumpto', 'jade'),
      action('CC_buttonBuy', '', 'buy', 'gold', COIN, [text('', '购买', { ...outlined(32), midX: 64, centerY: -4 })]),
    ]),
  ],
);
