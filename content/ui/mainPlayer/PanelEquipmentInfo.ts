/*
 * Builds the dialog for strengthening a piece: the shared sheet, a strip with the present and the
 * next value, the terms of an attempt and the button that makes it. When `bMax` is true the arrow,
 * the terms and the button go, and the frame shrinks to `SHORT_HEIGHT`.
 */
import { button } from '../kit/buttons';
import { closeHint, frame, ribbon } from '../kit/frames';
import { drift } from '../kit/motion';
import { dialog, FLAG, group, image, row, text } from '../kit/objects';
import { common, outlined } from '../kit/style';
import { boostStrip, GAIN, power, sheetControllers, wideSheet } from './sheet';
import { attemptTerms, RISKS } from './strengthening';

const HEIGHT = 772;
/** At the highest level there is nothing to pay for, and the dialog ends below the strip. */
const SHORT_HEIGHT = 466;

/**
 * `attemptTerms` reads the flags for material and ad and the `risk` page, and `wideSheet` reads
 * the shared ones.
 */
const controllers = { bMax: FLAG, bMaterialEnough: FLAG, CC_bAdCding: FLAG, risk: RISKS, ...sheetControllers };

/**
 * The short frame loses 306, so everything moves down by half of that, 153, to stay centred. The
 * closing hint also moves up by the full 306 to keep its distance below the frame.
 */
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
      attemptTerms(432, 'bMaterialEnough', 'art/items/item-stone-enhance'),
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
    closeHint({ centerX: 0, bottom: -68, pages: { bMax: { true: { dy: SHORT_HEIGHT - HEIGHT } } } }),
  ]),
]);
