// The cultivation page, and the empty yard that shows while there is no pet.
import type { Pair } from '@/toolkit/packageData';
import { button, closeButton, discButton } from '../kit/buttons';
import { card, plaque } from '../kit/frames';
import { drift, entrance, float, loop, popIn, pulse, swing } from '../kit/motion';
import { type Child, graph, group, image, instance, list, loader, row, skeleton, text } from '../kit/objects';
import { figureHolder, footing, priceCard, prop, sheet, upgradeEffectHolder, watermark } from '../kit/scenery';
import { color, common, inked, outlined, prose } from '../kit/style';
import { picture, skillSlots, skillTip, stars, upTo } from './parts';

/**
 * Goes with the 462 given to `sheet` in `yardScene`, as the two add up to 1152. The attributes and
 * the growth buttons are placed from here.
 */
const SHEET_TOP = 690;
/**
 * The line of buttons at 1020. The third attribute ends at 1005, so little room is left above it.
 */
const STEP_TOP = SHEET_TOP + 330;

/**
 * All clouds drift by 40, but over 26, 34 and 30 seconds, so they do not move in step.
 */
const cloud = (at: Pair, seconds: number) => prop('ui://mainPlayer/cloud', at, { motion: drift(40, seconds) });

/** Two of the pets that stay at home, blinking in turns. */
const eyes = (center: Pair, width: number, offset: number) =>
  image('', picture('yard-eyes'), {
    center,
    width,
    motion: loop(
      [
        [0, { scaleY: 1 }],
        [2.8, { scaleY: 1 }],
        [2.9, { scaleY: 0.1 }],
        [3, { scaleY: 1 }],
      ],
      offset,
    ),
  });

/**
 * PanelPet shows this for an empty yard as well as for a pet's page, so whatever depends on having
 * a pet belongs in the layers above. The flat band on top ends at -98, 2 past the start of the sky
 * at -100, and the green rises 830 from the bottom while the sky stops at 666. These overlaps keep
 * gaps from showing between the layers.
 */
export const yardScene: Child = [
  graph('', { left: 0, right: 0, top: -200, height: 102, color: '#5CB8DC' }),
  image('', 'ui://mainPlayer/sky', { fill: [0, -100, 0, 666] }),
  graph('', { left: 0, right: 0, bottom: 0, height: 830, color: '#5DB070' }),
  footing([
    image('', 'ui://mainPlayer/sun', { size: 346, center: [360, 250] }),
    cloud([40, 148], 26),
    cloud([490, 128], 34),
    cloud([200, -170], 30),
    prop(picture('yard-meadow'), [-120, 110]),
    prop(picture('yard-kennel'), [-10, 250]),
    prop(picture('yard-poles'), [556, 380]),
    prop(picture('yard-washing'), [560, 392], {
      pivot: [0.5, 0.15],
      motion: swing({ scaleY: 1 }, { scaleY: 0.9 }, 2.4),
    }),
    prop(picture('yard-mat'), [174, 554]),
    prop(picture('yard-bowl'), [54, 566]),
    prop(picture('yard-ball'), [580, 592], { motion: drift(8, 3) }),
  ]),
  sheet(462, 128),
];

/**
 * Each shell name completes the path of a skeleton, such as skeletons/pet-egg-frost. The three
 * eggs stand at 210, 360 and 510, centred on the same 360 as the texts below.
 */
export const emptyYard: Child = [
  watermark(128),
  footing([
    prop(picture('yard-nobody'), [200, 270], { pivot: [0.5, 1], motion: pulse(1.03, 2.4) }),
    text('', '?', { ...outlined(110), stroke: 7, center: [344, 444], motion: float() }),
    ['bamboo', 'frost', 'thunder'].map((shell, index) =>
      skeleton('', `skeletons/pet-egg-${shell}`, 'idle', { at: [210 + 150 * index, 902], scale: 0.42 }),
    ),
    text('', '小院还空着', { ...inked(32), center: [360, 970] }),
    text('', '孵出第一只宠物，它就搬进来', { ...prose(21, color.soft), center: [360, 1016] }),
  ]),
];

/**
 * CC_transitionGrow in PanelPet scales the row `level`, so its name has to stay. The pivot of 0.5
 * lets number and unit grow together from their middle. The quality title and the stars hang below
 * the plate, at 80 and 124, outside its height of 62. The stars are 38 wide at steps of 34, and
 * each pops in by itself: with three of them, the controller's page 3 shows the first to third.
 */
const nameplate = group('', { size: [340, 62], centerX: 0, top: 18 }, [
  plaque({ left: 0, right: 0, height: 62 }),
  text('CC_labelName', '', { ...outlined(32), left: 22, centerY: 0 }),
  row('level', { right: 20, centerY: 0, pivot: 0.5 }, [
    text('CC_labelPetLevel', '', outlined(27, color.goldText)),
    text('', '级', outlined(27, color.goldText)),
  ]),
  loader('CC_loaderQualityTitle', { size: [136, 40], centerX: 0, midY: 80 }),
  stars(38, 34, { centerX: 0, midY: 124 }, entrance(popIn(0, 2.6, 0.35))),
]);

/**
 * Colour and caption both hang on CC_controllerFollow, so they change together.
 */
const followButton = discButton('CC_buttonFollow', '跟随', {
  size: 68,
  right: 36,
  top: 136,
  icon: picture('sign-paw'),
  colors: { CC_controllerFollow: { true: 'gold' } },
  pages: { CC_controllerFollow: { true: { text: '跟随中' } } },
});

/**
 * The sign at 60 and 6 sits on the upper right edge of the disc, which is 68 wide.
 */
const resetButton = discButton(
  'CC_buttonRestPet',
  '重置',
  { size: 68, right: 36, top: 238, color: 'grey', icon: picture('sign-reset') },
  [image('', common('sign-ad'), { width: 40, center: [60, 6] })],
);

/** The price and the button of a level or a star. */
function growthStep(page: string, name: string, title: string) {
  // `name` is built into every element name: 'UpStar' gives CC_ctrlUpStarEnough,
  // CC_loaderUpStarCost, CC_labelUpStarHave, CC_labelUpStarNeed and CC_buttonUpStar. The flag must
  // also be declared in PanelPet. Both steps take the same place, and CC_ctrlUpgradeState shows
  // one at a time. The button starts 2 higher than the price but is 4 taller, so their middles
  // agree at 1057.
  const enough = `CC_ctrl${name}Enough`;
  const names = { icon: `CC_loader${name}Cost`, have: `CC_label${name}Have`, need: `CC_label${name}Need`, enough };
  return group('', { show: { CC_ctrlUpgradeState: page } }, [
    priceCard(names, { at: [214, STEP_TOP], size: [204, 74] }),
    button(`CC_button${name}`, title, {
      at: [432, STEP_TOP - 2],
      size: [244, 78],
      color: 'gold',
      fontSize: 38,
      colors: { [enough]: { false: 'grey' } },
    }),
  ]);
}

/**
 * The two pairs of eyes are here and not in `yardScene`, so an empty yard has none; the offset of
 * 1.3 keeps them from blinking at once. On the page `max` one card from 214 to 676 covers exactly
 * the span of price and button. The slots stand 88 apart in a line and 86 between lines, the
 * second line being lower because its `bottom` is smaller. The tip comes last so that it lies over
 * everything else, with its tail 60 from the left and its own close button.
 */
export const cultivatePage: Child = [
  footing([
    eyes([98, 458], 44, 0),
    eyes([88, 482], 34, 1.3),
    graph('', { shape: 'ellipse', size: [168, 44], center: [357, 604], color: color.ink, alpha: 0.2 }),
    loader('CC_loaderPet', { ...figureHolder([352, 568]), scale: 1.25 }),
    upgradeEffectHolder([352, 606]),
    upTo(3).map(line =>
      instance(`CC_baseAttr${line}`, picture('CustomPetBaseAttributeItem'), { at: [412, SHEET_TOP + 91 + 58 * line] }),
    ),
    button('CC_buttonLearn', '学技能', { at: [44, STEP_TOP], size: [156, 74], fontSize: 28 }),
    growthStep('upgrade', 'Upgrade', '升级'),
    growthStep('upStar', 'UpStar', '升星'),
    group('', { at: [214, STEP_TOP], size: [462, 74], show: { CC_ctrlUpgradeState: 'max' } }, [
      card(),
      text('', '已满级', { ...inked(29, color.soft), centerX: 0, centerY: 0 }),
    ]),
  ]),
  list('CC_listPet', {
    item: picture('CustomPetItem'),
    horizontal: true,
    centerX: 0,
    bottom: 452,
    size: [660, 120],
    gap: 14,
    padding: [12, 16, 12, 12],
  }),
  nameplate,
  followButton,
  resetButton,
  graph('', { shape: 'ellipse', size: 100, center: [72, 254], color: color.gold, lineSize: 2, lineColor: color.ink }),
  loader('CC_loaderSkillIcon', { size: 96, center: [72, 254], anchor: true, touchable: true }),
  text('', '绝招', { ...outlined(23), center: [72, 308] }),
  skillSlots(74, (column, line) => ({ centerX: 88 * column - 276, bottom: 365 - 86 * line })),
  skillTip(372, 60, [closeButton('CC_buttonCloseTip', { right: -26, top: -26, scale: 0.8 })]),
];
