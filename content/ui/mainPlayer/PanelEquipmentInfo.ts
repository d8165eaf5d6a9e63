import { button } from '../kit/buttons';
import { card, closeHint, frame, ribbon } from '../kit/frames';
import { drift } from '../kit/motion';
import { dialog, FLAG, group, image, row, text } from '../kit/objects';
import { color, common, inked, outlined, qualityInk } from '../kit/style';
import { boostStrip, GAIN, power, sheetControllers, wideSheet, words } from './sheet';

const HEIGHT = 772;
/** At the highest level there is nothing to pay for, and the dialog ends below the strip. */
const SHORT_HEIGHT = 466;

const price = [
  group('', { at: [40, 432], size: [272, 80] }, [
    card(),
    image('', 'art/items/item-stone-enhance', { size: 64, center: [48, 38] }),
    row('', { centerX: 32, midY: 38 }, [
      text('CC_labelHave', '', { ...outlined(30), ...GAIN, pages: { bMaterialEnough: { false: qualityInk.red } } }),
      text('CC_labelNeed', '', outlined(26)),
    ]),
  ]),
  group('', { at: [328, 432], size: [272, 80] }, [
    card(),
    text('CC_labelSuccessRate', '', { ...inked(28), centerX: 0, midY: 38 }),
  ]),
];

const protection = [
  image('', 'art/items/item-coupon-protect', { size: 59, center: [68, 566] }),
  text('', '失败时用一张保护券，等级不降', { ...words(), left: 104, midY: 552 }),
  text('CC_labelHaveQuan', '', { ...words(20, color.soft), left: 94, midY: 581 }),
  button('CC_buttonFreeAd', '', { at: [464, 536], size: [136, 60], colors: { CC_bAdCding: { true: 'grey' } } }, [
    image('', common('sign-ad'), { width: 38, center: [32, 27] }),
    text('', '领2张', { ...outlined(23), center: [88, 27], show: { CC_bAdCding: false } }),
    text('CC_labelAdTime', '', { ...outlined(22), center: [88, 27], show: { CC_bAdCding: true } }),
  ]),
];

const controllers = { bMax: FLAG, bMaterialEnough: FLAG, CC_bAdCding: FLAG, ...sheetControllers };

export default dialog({ size: [640, HEIGHT], opaque: false, controllers }, [
  group('', { pages: { bMax: { true: { dy: (HEIGHT - SHORT_HEIGHT) / 2 } } } }, [
    frame({ size: [640, HEIGHT], pages: { bMax: { true: { height: SHORT_HEIGHT } } } }),
    ribbon('装备强化', { centerX: 0, top: -32, width: 250 }),
    wideSheet(93),
    power(30, { left: 198, midY: 178 }),
    boostStrip(96, [
      row('', { centerX: 0, centerY: 0, gap: 30 }, [
        text('CC_labelUpgrade', '', outlined(29)),
        image('', common('arrow-gold'), { width: 58, show: { bMax: false }, motion: drift(5, 1) }),
        text('CC_labelUpgradeNext', '', { ...outlined(42), ...GAIN }),
      ]),
    ]),
    group('', { show: { bMax: false } }, [
      price,
      protection,
      button('CC_buttonUpgrade', '强化', {
        color: 'gold',
        centerX: 0,
        top: 640,
        size: [320, 76],
        fontSize: 36,
        controllers: { bMaterialEnough: FLAG },
        colors: { bMaterialEnough: { false: 'grey' } },
      }),
    ]),
    closeHint({ centerX: 0, bottom: -64, pages: { bMax: { true: { dy: SHORT_HEIGHT - HEIGHT } } } }),
  ]),
]);
