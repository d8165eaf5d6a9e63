import { button } from '../kit/buttons';
import { card } from '../kit/frames';
import { group, image, loader, row, text } from '../kit/objects';
import { color, common, inked, outlined, qualityInk } from '../kit/style';
import { GAIN, words } from './sheet';

/** What a failure would cost. */
export const RISKS = ['none', 'coupon', 'level'];

/** What an attempt to strengthen costs, its chance, and the coupons that guard it. `isEnough` names a flag,
 * and the dialog has a controller "risk". */
export const attemptTerms = (top: number, isEnough: string, material?: string) =>
  group('', { centerX: 0, top, size: [560, 164] }, [
    card({ size: [272, 80] }),
    loader('CC_loaderItem', { url: material, size: 64, center: [48, 38] }),
    row('', { midX: 168, midY: 38 }, [
      text('CC_labelHave', '', { ...outlined(30), ...GAIN, pages: { [isEnough]: { false: qualityInk.red } } }),
      text('CC_labelNeed', '', outlined(26)),
    ]),
    card({ left: 288, size: [272, 80] }),
    text('CC_labelSuccessRate', '', { ...inked(28), midX: 424, midY: 38 }),

    image('', 'art/items/item-coupon-protect', { size: 59, center: [28, 134] }),
    text('', '失败时用一张保护券，等级不降', {
      ...words(),
      left: 64,
      midY: 120,
      pages: {
        risk: {
          none: { text: '这次不会掉级' },
          level: { text: '没有保护券，失败会掉一级', color: color.accent },
        },
      },
    }),
    text('CC_labelHaveQuan', '', { ...words(20, color.soft), left: 54, midY: 149 }),
    button('CC_buttonFreeAd', '', { at: [424, 104], size: [136, 60], colors: { CC_bAdCding: { true: 'grey' } } }, [
      image('', common('sign-ad'), { width: 38, center: [32, 27] }),
      text('', '领2张', { ...outlined(23), center: [88, 27], show: { CC_bAdCding: false } }),
      text('CC_labelAdTime', '', { ...outlined(22), center: [88, 27], show: { CC_bAdCding: true } }),
    ]),
  ]);
