// The hatching page: a hen with the egg between her wings.
import { button } from '../kit/buttons';
import { card, plaque } from '../kit/frames';
import { entrance, glide, sway, swing } from '../kit/motion';
import { type Child, customButton, graph, group, image, instance, loader, row, text } from '../kit/objects';
import { footing, prop, sheet } from '../kit/scenery';
import { inked, outlined } from '../kit/style';
import { checkBox } from '../kit/widgets';
import { picture, upTo } from './parts';

/**
 * Keep this in step with the call of `sheet` below: 728 + 424 is 1152, the same sum as on the
 * wheel page (716 + 436) and in the yard (690 + 462). The texts and buttons are placed from this
 * constant, the sheet itself from its own number.
 */
const SHEET_TOP = 728;
const STARTLED = { CC_ctrlHen: 'startled' };

/** An eye is open on the given pages. */
const eye = (midX: number, pages: string[]) =>
  image('', picture('hen-eye-shut'), {
    center: [midX, 218],
    pages: { CC_ctrlHen: Object.fromEntries(pages.map(page => [page, { icon: picture('hen-eye-open') }])) },
  });

/**
 * The chick comes first and so peeps out from behind the hen. Both eyes are shut while she is
 * calm, one opens for `peeking` and both for `startled`, when the cry appears as well.
 */
const hen = group('', { pivot: [0.5, 0.6], motion: swing({ scaleY: 1 }, { scaleY: 1.012 }, 2) }, [
  prop(picture('hen-chick'), [410, 10], { pivot: [0.5, 0.9], motion: sway(7, 1.4) }),
  prop(picture('hen'), [40, 20]),
  eye(272, ['peeking', 'startled']),
  eye(434, ['startled']),
  prop(picture('hen-cry'), [318, 242], { show: STARTLED }),
]);

/** Both wings turn about their shoulders; the right one is the left one mirrored. */
const wings = (options: Parameters<typeof prop>[2]) =>
  [1, -1].map(side =>
    group('', { pivot: 0.5, scale: [side, 1] }, [
      prop(picture('hen-wing'), [46, 290], { pivot: [0.44, 0.166], ...options }),
    ]),
  );

/**
 * The lanterns hang outside `footing`, so their place is counted from the centre: 52 and 668
 * become -308 and 308.
 */
const lantern = (midX: number, offset: number) =>
  image('', picture('coop-lantern'), { centerX: midX - 360, top: -18, pivot: [0.5, 0], motion: sway(3, 3, offset) });

/**
 * The look follows the controller alone: the golden card covers the plain one and the box is
 * ticked while it is true. The controller must be declared in PanelPet.
 */
const toggle = (name: string, title: string, controller: string, top: number) =>
  customButton(name, { at: [44, top], size: [190, 60] }, [
    card(),
    card({ fill: true, chosen: true, show: { [controller]: true } }),
    checkBox('', { [controller]: true }, { left: 12, centerY: -2 }),
    text('', title, { ...inked(24), centerX: 24, centerY: -2 }),
  ]);

/**
 * The order makes the depth. The egg lies between the back and the front of the nest. The wings
 * are there twice, and CC_ctrlHen shows one pair at a time: the startled pair swings up to 62
 * degrees behind the nest, while the resting pair comes last and folds over nest and egg. On the
 * sheet, the eggs end at 882, the qualities run from 898 to 956 and the toggles start at 972, so
 * 16 stay free between the rows.
 */
export const hatchPage: Child = [
  graph('', { fill: true, color: '#C58B3E' }),
  footing([prop(picture('coop'), [-120, -400])]),
  lantern(52, 0),
  lantern(668, 1),
  footing([
    hen,
    wings({ show: STARTLED, motion: entrance(glide({ rotation: 0 }, { rotation: 62 }, 0.15, 0, 'backOut')) }),
    prop(picture('nest-back'), [160, 570]),
    loader('CC_loaderEgg', { size: 0, at: [360, 684] }),
    prop(picture('nest-front'), [124, 596]),
    wings({ show: { CC_ctrlHen: ['calm', 'peeking'] }, motion: sway(1, 2) }),
  ]),
  sheet(424, 128),
  footing([
    plaque({ at: [220, SHEET_TOP - 28], size: [280, 60] }),
    text('CC_labelEggName', '', { ...outlined(31), center: [360, SHEET_TOP + 2] }),
    row(
      '',
      { centerX: 0, top: SHEET_TOP + 50, gap: 20 },
      upTo(3).map(egg => instance(`CC_buttonEgg${egg}`, picture('CustomPetEgg'))),
    ),
    row(
      '',
      { centerX: 0, top: SHEET_TOP + 170, gap: 10 },
      upTo(3).map(rank => instance(`CC_quality${rank}`, picture('CustomPetQuality'))),
    ),
    toggle('CC_buttonTenHatch', '十连', 'CC_ctrlTenHatch', SHEET_TOP + 244),
    toggle('CC_buttonSkipHatch', '跳过动画', 'CC_ctrlSkipHatch', SHEET_TOP + 312),
    button('CC_buttonHatch', '孵化', { at: [254, SHEET_TOP + 248], size: [418, 118], color: 'gold', fontSize: 46 }),
  ]),
];
