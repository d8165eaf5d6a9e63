/*
 * Builds the role page out of parts that are defined one by one and stacked from back to front by
 * the panel at the end. State reaches the parts through controllers: a part names a controller and
 * a page in `show`, `pages`, `colors` or `chosen`, and both must match the `controllers` object.
 * `CC_pageCtrl` ties the two tabs to the two halves of the bag, and `CC_videoLevelUp` drives the
 * three looks of the coupon button.
 */
import { button, discButton, tab } from '../kit/buttons';
import { plaque } from '../kit/frames';
import { drift, loop } from '../kit/motion';
import { component, customButton, FLAG, graph, group, image, instance, loader, panel, row, text } from '../kit/objects';
import type { Placing } from '../kit/placing';
import { color, common, outlined, prose } from '../kit/style';
import { badge, bar } from '../kit/widgets';
import { bagList, bagPanel } from './bag';
import { ENTRY_PLACES } from './places';

const MEADOW = '#5DB070';
/**
 * `entry` compares with these two words, so a page under another name would show neither of its
 * buttons.
 */
const LOCK = ['lock', 'unlock'];

const picture = (name: string) => `ui://mainPlayer/${name}`;

/**
 * The plain strip on top ends at 2 and so overlaps the sky by 2, which leaves no seam. The green
 * ground starts at 660, above the sky's end at 720, and runs to the bottom of any screen. The
 * clouds drift in opposite directions at different paces.
 */
const landscape = [
  graph('', { left: 0, right: 0, top: -200, height: 202, color: '#5CB8DC' }),
  image('CC_partBg', picture('sky'), { left: 0, right: 0, top: 0, height: 720, fit: 'stretch' }),
  image('', picture('sun'), { centerX: 0, midY: 300 }),
  image('', picture('cloud'), { centerX: -184, top: 226, motion: drift(40, 16) }),
  image('', picture('cloud'), { centerX: 206, top: 208, motion: drift(-44, 19) }),
  graph('', { left: 0, right: 0, top: 660, bottom: 0, color: MEADOW }),
  image('', picture('meadow'), { centerX: 0, top: 210 }),
];

/**
 * The figure doesn't take touches. The loader of 120 is shown at 144 because of its scale.
 */
const figures = [
  component('CC_nodeSpine', { size: [240, 300], centerX: 0, top: 262, pivot: 0.5, touchable: false }),
  loader('CC_loderPet', { size: 120, centerX: 170, top: 474, pivot: 0.5, scale: 1.2 }),
];

/**
 * The items on the right are measured from the right edge and follow closely: the disc takes 14 to
 * 70, the button 84 to 164, the power plaque 176 to 396. Widening one means moving those to its
 * left.
 */
const topRow = [
  bar('CC_progressBarExp', { at: [92, 58], width: 206 }),
  text('CC_labelExp', '', { ...outlined(18), center: [202, 71] }),
  image('', picture('head'), { at: [10, 12] }),
  text('CC_labelLevel', '', { ...outlined(20), center: [86, 93], singleLine: true, maxWidth: 36 }),
  text('', '少侠·云起', { ...outlined(24), left: 106, midY: 39 }),
  group('', { right: 176, top: 18, size: [220, 54] }, [
    plaque({ left: 0, right: 0 }),
    text('', '战力', { ...outlined(24, color.goldText), left: 15, centerY: 0 }),
    text('CC_labelFightPower', '', { ...outlined(28), right: 15, centerY: 0, singleLine: true, maxWidth: 136 }),
  ]),
  button('CC_buttonDetail', '属性', { color: 'blue', right: 84, top: 22, size: [80, 46] }),
  discButton('CC_buttonSetting', '', { icon: common('sign-cog'), size: 56, right: 14, top: 18 }),
];

// It is larger than its disc, so that a finger finds it.
const channelEntry = (name: string, title: string, sign: string, place: Placing = {}) =>
  customButton(`CC_button${name}`, { size: [80, 84], ...place }, [
    discButton('', title, {
      icon: common(`sign-${sign}`),
      size: 56,
      centerX: 0,
      top: 8,
      fontSize: 19,
      touchable: false,
    }),
  ]);

// Six fit between the columns of gear. The other two hang below the ends of the row.
const channelEntries = [
  row('', { centerX: 0, top: 112 }, [
    channelEntry('WeixinStartReward', '礼包', 'gift'),
    channelEntry('Invite', '邀请', 'invite'),
    channelEntry('Game01', '乱斗', 'melee'),
    channelEntry('ManualUpload', '存档', 'upload'),
    channelEntry('WeixinGameCircle', '游戏圈', 'circle'),
    channelEntry('WeixinShortcut', '桌面', 'shortcut'),
  ]),
  channelEntry('Subscribe', '订阅', 'subscribe', { centerX: -200, top: 200 }),
  channelEntry('DouYinMoreGame', '更多', 'more', { centerX: 200, top: 200 }),
];

/**
 * Each step makes one row with a slot on either side: parts 1 to 4 run down the left and 5 to 8
 * down the right. For `line` 2 these are CC_nodePart3 and CC_nodePart7, both at 128 + 2 * 104 =
 * 336.
 */
const slots = [0, 1, 2, 3].flatMap(line => [
  instance(`CC_nodePart${line + 1}`, 'ui://mainPlayer/CustomWearEquipment', { left: 20, top: 128 + line * 104 }),
  instance(`CC_nodePart${line + 5}`, 'ui://mainPlayer/CustomWearEquipment', { right: 20, top: 128 + line * 104 }),
]);

/**
 * Returns two buttons on the same spot, of which the state controller shows one. They have
 * separate names, so a tap on the locked one can be told from a tap on the open one.
 */
function entry(name: string, title: string, item: string, place: Placing) {
  // For "Pet" this is CC_ctrlPetState. It has to be a key of `controllers`, so a new entry needs a
  // new key there too.
  const state = `CC_ctrl${name}State`;
  // The disc sits at the bottom of the place it is given and leaves the touch to the button around
  // it.
  const disc = { size: 68, bottom: 0, touchable: false };
  return [
    customButton(`CC_button${name}`, { ...place, show: { [state]: 'unlock' } }, [
      discButton('', title, { ...disc, color: 'jade', icon: `art/items/item-${item}` }),
    ]),
    customButton(`CC_buttonLock${name}`, { ...place, show: { [state]: 'lock' } }, [
      discButton('', title, { ...disc, color: 'grey', icon: picture(`locked-${item}`) }, [
        image('', common('padlock'), { width: 38, centerX: 4, centerY: -2 }),
      ]),
    ]),
  ];
}

/**
 * The second key repeats the scale of 1 to hold the badge still until 2.6. Without it the growth
 * to 1.2 would spread over the whole time up to 2.75 instead of being a quick hop.
 */
const hop = loop([
  [0, { scale: 1 }],
  [2.6, { scale: 1 }],
  [2.75, { scale: 1.2 }, 'quadOut'],
  [3, { scale: 1 }, 'backOut'],
]);

/**
 * The coupon button has three looks. On "canUse" it shows one large label. On "cding-video" it
 * shows the ad sign and, beside it, a small label over the time. On "cding-novideo" it turns grey
 * and loses the sign, and the label and time move left by 17: their middle goes from 36 + 48 = 84
 * to 67, half of the button's 134.
 */
const levelUp = [
  button(
    'CC_buttonLevelUp',
    '升级',
    { color: 'grey', colors: { bCanLevelUp: { true: 'gold' } }, centerX: 0, top: 584, size: [184, 60], fontSize: 30 },
    [badge('', { right: -10, top: -10, show: { bCanLevelUp: true }, motion: hop })],
  ),
  // Above the cards of the level-up dialog, or a tap meant for one would spend a coupon when the dialog stays away.
  // Its title is the time until the next coupon.
  customButton('CC_buttonFreeLevelUp', { left: 120, top: 444, size: [134, 60] }, [
    image('', common('button-jade'), {
      fill: true,
      outset: [3.5, 3.5, 3.5, 9],
      pages: { CC_videoLevelUp: { 'cding-novideo': { icon: common('button-grey') } } },
    }),
    text('', '免费升级', {
      ...outlined(25, color.goldText),
      centerX: 0,
      midY: 27,
      show: { CC_videoLevelUp: 'canUse' },
    }),
    image('', common('sign-ad'), { width: 36, center: [26, 27], show: { CC_videoLevelUp: 'cding-video' } }),
    group(
      '',
      {
        size: [96, 60],
        left: 36,
        pages: { CC_videoLevelUp: { canUse: { visible: false }, 'cding-novideo': { dx: -17 } } },
      },
      [
        text('', '免费升级', { ...outlined(20), centerX: 0, midY: 18 }),
        text('title', '', { ...outlined(19, '#E9FFF4'), centerX: 0, midY: 40 }),
      ],
    ),
  ]),
];

/**
 * The tabs stand outside both pages and so stay in view on either. The equipment list ends 94
 * above the bottom, not at the usual 20, to clear the 分解 button, whose upper edge is at 26 + 46 =
 * 72. The hint for an empty bag depends on `bHaveEquipment`, not on the list itself.
 */
const bag = bagPanel([
  tab('CC_buttonEquipment', '装备', { at: [28, 16], chosen: ['CC_pageCtrl', 'equipment'] }),
  tab('CC_buttonMaterial', '材料', { at: [160, 16], chosen: ['CC_pageCtrl', 'material'] }),
  bagList('CC_listItems', 'ui://base/CustomItem', { show: { CC_pageCtrl: 'material' } }),
  group('', { show: { CC_pageCtrl: 'equipment' } }, [
    text('CC_labelLimit', '', { ...outlined(22), left: 312, midY: 40 }),
    bagList('CC_listEquips', 'ui://base/CustomEquipmentItem', { fill: [20, 64, 20, 94] }),
    button('CC_buttonBreakDown', '一键分解', { color: 'red', left: 38, bottom: 26, size: [160, 46] }),
    text('', '背包是空的，去关卡里找找', {
      ...prose(22, color.soft),
      centerX: 0,
      centerY: 10,
      show: { bHaveEquipment: false },
    }),
  ]),
]);

const controllers = {
  CC_pageCtrl: ['equipment', 'material'],
  CC_ctrlGemstoneState: LOCK,
  CC_ctrlPetState: LOCK,
  CC_videoLevelUp: ['canUse', 'cding-video', 'cding-novideo'],
  bHaveEquipment: FLAG,
  bCanLevelUp: FLAG,
};

/**
 * Later parts lie over earlier ones. The landscape has to stay first, or its full-width shapes
 * would cover the rest.
 */
export default panel({ controllers }, [
  landscape,
  figures,
  topRow,
  channelEntries,
  slots,
  entry('Gemstone', '宝石', 'gem', ENTRY_PLACES.gemstone),
  entry('Pet', '宠物', 'egg', ENTRY_PLACES.pet),
  levelUp,
  bag,
]);
