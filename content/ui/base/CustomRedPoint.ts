import { text, widget } from '../kit/objects';
import { type } from '../kit/style';
import { badge } from '../kit/widgets';

// The screens always count 1, so the picture says "!" and the number stays unseen.
export default widget({ size: 32, pivot: 0.5, opaque: false }, [
  badge('', { fill: true }),
  text('cc_labelAmount', '', { ...type.number, centerX: 0, centerY: 0, alpha: 0 }),
]);
