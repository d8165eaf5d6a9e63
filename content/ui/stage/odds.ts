import { image, loader, text } from '../kit/objects';
import { color, common, outlined } from '../kit/style';

/** What a row of drop rates says: a quality, its chance now, and its chance at the next level. */
export const odds = [
  loader('CC_loaderName', { size: [136, 40], center: [134, 37] }),
  text('CC_labelCurRatio', '', { ...outlined(29), center: [282, 37] }),
  image('', common('arrow-gold'), { width: 34, center: [371, 37] }),
  text('CC_labelNextRatio', '', { ...outlined(29, color.goldText), center: [458, 37] }),
];
