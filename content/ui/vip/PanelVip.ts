/*
 * Stacks the VIP dialog from top to bottom: a decorated hall with the level, the progress to the
 * next one, the daily diamonds, and two columns of privileges. Two flags drive it. `vLevelMax`
 * widens the progress bar and puts `summit` in the place of the second column, and `bDiamondGeted`
 * swaps the two faces of the daily reward.
 */
import { card, dialogFrame, pill, spark, strip } from '../kit/frames';
import { loop, spin } from '../kit/motion';
import { component, dialog, FLAG, graph, group, image, instance, richText, text } from '../kit/objects';
import { color, common, inked, outlined, prose, qualityInk } from '../kit/style';
import { bar } from '../kit/widgets';

const SPARKS = [
  [232, 44, 28],
  [268, 116, 18],
  [478, 40, 26],
  [520, 112, 18],
  [216, 176, 16],
];

/**
 * The crown rests at 8 degrees for 3.8 s, slips to 20 degrees and 12 lower by 4.6 s, and springs
 * back by 5 s. The last key equals the first, so the loop closes without a jump.
 */
const slipping = loop([
  [0, { dy: 0, rotation: 8 }],
  [3.8, { dy: 0, rotation: 8 }],
  [4.6, { dy: 12, rotation: 20 }, 'quadIn'],
  [5, { dy: 0, rotation: 8 }, 'backOut'],
]);

/**
 * The turning rays are 900 wide, far more than the hall's 560 by 226, so they sit in a component
 * of their own that clips them. The pictures after it stay outside the clip and may overhang, as
 * the hall's own does by 4.
 */
const hall = group('', { at: [40, 54], size: [560, 226] }, [
  component('', { fill: true, clip: true }, [
    graph('', { fill: true, color: '#4A3D96' }),
    image('', common('rays-even'), { size: 900, center: [372, 120], color: '#7A68D4', motion: spin() }),
  ]),
  image('', 'ui://vip/hall', { at: [-4, -4] }),
  image('', 'ui://vip/whelp', { at: [238, 24] }),
  image('', 'ui://vip/crown', { at: [327, 6], width: 93, pivot: [0.5, 0.86], motion: slipping }),
  SPARKS.map(([x, y, size], index) => spark({ center: [x, y], size }, index * 0.3)),
  image('', 'ui://vip/medal', { center: [112, 113] }),
  text('CC_labelVipLvl1', '', { ...outlined(56), center: [112, 128] }),
]);

/**
 * The bar normally spans 96 to 540. At the highest level it moves left by 76 and grows to 520, so
 * it spans 20 to 540 with equal margins.
 */
const progress = group('', { at: [40, 294], size: [560, 96] }, [
  strip({ fill: true }),
  richText('CC_labelVipLvlUpProgress', '', { ...outlined(22), centerX: 0, midY: 28 }),
  text('CC_labelVipLvl2', '', { ...outlined(25, color.goldText), left: 20, midY: 68 }),
  bar('CC_progressLvlUp', { at: [96, 56], width: 444, pages: { vLevelMax: { true: { dx: -76, width: 520 } } } }),
]);

/**
 * Both faces of the daily reward use this place, so the line stays put when they swap.
 */
const note = { ...prose(19, color.soft), left: 146, midY: 67 };

const dailyReward = group('', { at: [40, 406], size: [560, 96] }, [
  card(),
  text('', '每日钻石', { ...inked(26), left: 146, midY: 33 }),
  group('', { show: { bDiamondGeted: false } }, [
    image('', 'ui://vip/chest-open', { at: [18, -4] }),
    text('', '宝箱开着，来拿今天的', note),
    text('', '可领取', { ...outlined(25), ...qualityInk.green, center: [418, 47] }),
    image('', 'art/items/item-gem', { width: 72, center: [506, 46] }),
  ]),
  group('', { show: { bDiamondGeted: true } }, [
    image('', 'ui://vip/chest-closed', { at: [32, 19], width: 84 }),
    text('', '今天的已经装进背包', note),
    pill({ at: [384, 24], size: [160, 44] }),
    image('', common('sign-clock'), { size: 36, center: [408, 46] }),
    text('CC_labelTime', '', { ...outlined(24), center: [482, 46] }),
  ]),
]);

/**
 * Its place and size equal those of `CC_nodePrivilegeNext`, and the two have opposite conditions
 * on `vLevelMax`, so one of them always fills the right column.
 */
const summit = group('', { at: [328, 518], size: [272, 262], show: { vLevelMax: true } }, [
  image('', 'ui://vip/summit', { at: [-4, -4] }),
  image('', 'ui://vip/crown', { width: 174, centerX: 0, top: 49 }),
  spark({ center: [44, 60] }),
  spark({ center: [228, 96], size: 28 }, 0.7),
  text('', '已登顶', { ...outlined(34, color.goldText), centerX: 0, midY: 184 }),
  text('', '谢谢你一路相伴', { ...prose(20), bold: true, centerX: 0, midY: 223 }),
]);

export default dialog({ size: [640, 826], controllers: { vLevelMax: FLAG, bDiamondGeted: FLAG } }, [
  dialogFrame('VIP特权', { close: 'CC_buttonBack', titleWidth: 240 }),
  hall,
  progress,
  dailyReward,
  instance('CC_nodePrivilegeCur', 'ui://vip/CustomVIPPrivilege', { at: [40, 518] }),
  instance('CC_nodePrivilegeNext', 'ui://vip/CustomVIPPrivilege', {
    at: [328, 518],
    start: { state: 'next' },
    show: { vLevelMax: false },
  }),
  summit,
]);
