import { image, loader, text, widget } from '../kit/objects';
import { color, common, outlined } from '../kit/style';

export default widget({ size: [540, 76] }, [
  loader('CC_loaderDropBg', { fill: true, outset: 4, fit: 'stretch' }),
  image('', 'ui://stage/helmet-disc', { center: [36, 36] }),
  loader('CC_loaderName', { size: [136, 40], center: [134, 37] }),
  text('CC_labelCurRatio', '', { ...outlined(29), center: [282, 37] }),
  image('', common('arrow-gold'), { width: 34, center: [371, 37] }),
  text('CC_labelNextRatio', '', { ...outlined(29, color.goldText), center: [458, 37] }),
]);
