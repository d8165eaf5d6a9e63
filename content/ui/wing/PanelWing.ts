/*
 * Builds the wing screen: a sky scene with the hero and a goose above, and a sheet with the wing's
 * name, two factor cards and the next step below. `CC_controllerState` decides what the sheet
 * shows in its four states, and `during` ties a part to some of them. `CC_controllerEnough` greys
 * the upgrade buttons when it is false. The transitions made by `flight` move the hero, the goose
 * and the level label by their names.
 */
import type { Pair } from '@/toolkit/packageData';
import { type ButtonOptions, backButton, button, discButton } from '../kit/buttons';
import { card, plaque, spark } from '../kit/frames';
import { drift, float, glide, swing, type Tracks, transition } from '../kit/motion';
import { FLAG, graph, group, image, loader, panel, text } from '../kit/objects';
import { figureHolder, footing, priceCard, prop, sheet, upgradeEffectHolder, watermark } from '../kit/scenery';
import { color, inked, outlined, prose } from '../kit/style';
import { currency } from '../kit/widgets';

/**
 * Nameplate, factor cards and, through `STEP_TOP`, the next step are all measured from here. The
 * sheet itself is placed by its own numbers, so it doesn't follow.
 */
const SHEET_TOP = 712;
const STEP_TOP = SHEET_TOP + 290;

const picture = (name: string) => `ui://wing/${name}`;
/**
 * The result is spread into a part's options. Spreading is shallow, so a second `show` in the same
 * options would replace this one instead of adding to it.
 */
const during = (...pages: string[]) => ({ show: { CC_controllerState: pages } });

/**
 * One scale sets both size and pace: at 0.5 a lamp is 48 wide and floats with 4.5, at 1 it is 96
 * wide and floats with 5. The offset keeps the lamps out of step.
 */
const lamp = (center: Pair, scale: number, offset: number) =>
  image('', picture('lamp'), { center, width: 96 * scale, motion: float(14, 4 + scale, offset) });

/**
 * The order is the depth, from the peaks to the hero. The nearer a layer of clouds, the farther
 * and faster it drifts: 24 in 14, 32 in 11, 38 in 8. The goose is nested because the group takes
 * the nod of `flight` while the image inside keeps breathing; both turn about the same pivot, at a
 * height of 398 + 0.98 * 200 = 594, level with the hero. The upgrade effect shares the hero's
 * point, so both move together.
 */
const scene = footing([
  prop(picture('peaks'), [-120, 110]),
  prop(picture('birds'), [490, 138], { motion: drift(-50, 18) }),
  lamp([112, 196], 1, 0),
  lamp([190, 130], 0.62, 1),
  lamp([628, 268], 0.8, 2),
  lamp([558, 330], 0.5, 3),
  lamp([470, -140], 0.7, 1.5),
  prop(picture('clouds-far'), [-160, 416], { motion: drift(24, 14) }),
  prop(picture('clouds-middle'), [-160, 456], { motion: drift(-32, 11) }),
  prop(picture('clouds-near'), [-160, 530], { motion: drift(38, 8) }),
  prop(picture('plank'), [-120, 580]),
  group('goose', { at: [16, 398], size: [206, 200], pivot: [0.42, 0.98] }, [
    image('', picture('goose'), { pivot: [0.42, 0.98], motion: swing({ scaleY: 1 }, { scaleY: 0.975 }, 1.8) }),
  ]),
  loader('CC_loaderRole', figureHolder([372, 594])),
  upgradeEffectHolder([372, 594]),
]);

/** One beat of the wings lifts the hero, and the goose nods. */
const flight = (height: number, seconds: number): Tracks => ({
  CC_loaderRole: [...glide({ dy: 0 }, { dy: -height }, seconds * 0.4, 0, 'sineOut'), [seconds, { dy: 0 }, 'sineIn']],
  goose: [...glide({ rotation: 0 }, { rotation: 9 }, 0.15), [0.4, { rotation: 0 }]],
  CC_labelLevel: glide({ scale: 1.3 }, { scale: 1 }, 0.3, 0, 'backOut'),
});

/**
 * The level stands outside the two plaques since every state shows it. On `lock` it moves from 486
 * to 360, the middle of the smaller plaque, where no name is shown.
 */
const nameplate = [
  group('', { at: [240, SHEET_TOP - 32], size: [240, 66], ...during('lock') }, [plaque({ size: [240, 66] })]),
  group('', { at: [150, SHEET_TOP - 32], size: [420, 66], ...during('levelUp', 'upgrade', 'maxLevel') }, [
    plaque({ size: [420, 66] }),
    text('CC_labelName', '', { ...outlined(32), left: 24, centerY: 0 }),
  ]),
  text('CC_labelLevel', '', {
    ...outlined(29, color.goldText),
    center: [486, SHEET_TOP + 1],
    pages: { CC_controllerState: { lock: { dx: -126, color: color.quiet } } },
  }),
];

/**
 * `kind` is part of the names of the picture and the labels, as in `CC_labelIncreaseNextValue`, so
 * searching for a full name doesn't lead here. At the highest level the arrow and the next value
 * vanish, and the factor moves by 85 to 155, the middle of the card.
 */
const factorCard = (kind: 'Increase' | 'Reduce', title: string, left: number) =>
  group('', { at: [left, SHEET_TOP + 60], size: [310, 208] }, [
    prop(picture(`card-${kind.toLowerCase()}`), [-4, -4]),
    text('', title, { ...outlined(31), left: 92, midY: 38 }),
    text(`CC_label${kind}Value`, '', { ...outlined(34), right: 16, midY: 38, singleLine: true, maxWidth: 130 }),
    text(`CC_label${kind}Factor`, '', {
      ...outlined(42, color.quiet),
      center: [70, 139],
      pages: { CC_controllerState: { maxLevel: { dx: 85 } } },
    }),
    group('', during('lock', 'levelUp', 'upgrade'), [
      image('', picture('arrow'), { center: [153, 140] }),
      text(`CC_label${kind}NextValue`, '', { ...outlined(46, color.greenText, '#1E4F3C'), center: [240, 139] }),
    ]),
  ]);

/**
 * The options come last, so a caller can override any default, as the larger font of
 * `CC_buttonUpgradeBig` does.
 */
const bigButton = (name: string, title: string, options: ButtonOptions) =>
  button(name, title, { at: [144, STEP_TOP + 100], size: [432, 104], color: 'gold', fontSize: 46, ...options });

/**
 * It sets only `colors`, so it can be spread beside `during`, which sets only `show`, without
 * either losing anything.
 */
const greyWhenShort: ButtonOptions = { colors: { CC_controllerEnough: { false: 'grey' } } };

/**
 * The same area holds a different set in each state: a sentence and the unlock button, the price
 * with one of two upgrade buttons, or the card for the highest level. The two upgrade states share
 * one price card.
 */
const nextStep = [
  text('', '背上还空着，风已经等急了', { ...prose(24), center: [360, STEP_TOP + 36], ...during('lock') }),
  bigButton('CC_buttonUnlock', '解锁', during('lock')),
  priceCard(
    {
      icon: 'CC_loaderCostIcon',
      have: 'CC_labelHaveAmount',
      need: 'CC_labelNeedAmount',
      enough: 'CC_controllerEnough',
    },
    { at: [230, STEP_TOP], size: [260, 76], ...during('levelUp', 'upgrade') },
  ),
  bigButton('CC_buttonUpgrade', '升级', { ...greyWhenShort, ...during('levelUp') }),
  group('', during('upgrade'), [
    bigButton('CC_buttonUpgradeBig', '进阶', { ...greyWhenShort, fontSize: 52 }),
    spark({ size: 40, center: [166, STEP_TOP + 100] }),
    spark({ size: 32, center: [556, STEP_TOP + 200] }, 0.5),
    spark({ size: 48, center: [574, STEP_TOP + 104] }, 0.9),
  ]),
  group('CC_nodeMaxLevel', { at: [140, STEP_TOP + 60], size: [440, 112], ...during('maxLevel') }, [
    card(),
    text('', '已满级', { ...inked(40, color.soft), centerX: 0, centerY: 0 }),
  ]),
];

/**
 * Both transitions are the same flight at different strength: the beat lifts the hero by 24 and
 * ends at 0.5 s, with its peak at 0.2 s, and the soaring by 60 with its peak at 0.36 s and its end
 * at 0.9 s. The goose and the level keep the same pace in both.
 */
export default panel(
  {
    controllers: { CC_controllerState: ['lock', 'levelUp', 'upgrade', 'maxLevel'], CC_controllerEnough: FLAG },
    transitions: [transition('CC_transitionBeat', flight(24, 0.5)), transition('CC_transitionSoar', flight(60, 0.9))],
  },
  [
    graph('', { fill: [0, 0, 0, -200], color: '#DDF0F0' }),
    graph('', { left: 0, right: 0, top: -200, height: 202, color: '#4FB0DC' }),
    image('', picture('sky'), { fill: [0, 0, 0, 520] }),
    scene,
    backButton('CC_buttonBack', { size: 64, at: [14, 14] }),
    currency('CC_labelFeatherAmount1', 'art/items/item-feather', {
      buttonName: 'CC_buttonAdd1',
      width: 196,
      top: 18,
      right: 218,
    }),
    currency('CC_labelFeatherAmount2', 'art/items/item-feather-seraph', {
      buttonName: 'CC_buttonAdd2',
      width: 196,
      top: 18,
      right: 12,
    }),
    discButton('CC_buttonAppearance', '外观', {
      size: 76,
      right: 30,
      bottom: 760,
      icon: 'art/items/item-wings-butterfly',
    }),
    sheet(552, 16),
    watermark(16),
    footing([nameplate, factorCard('Increase', '增伤', 44), factorCard('Reduce', '减伤', 366), nextStep]),
  ],
);
