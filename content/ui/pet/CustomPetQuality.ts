/*
 * Lays out a quality picture beside its ratio, whose text stays on one line within 80.
 */
import { card } from '../kit/frames';
import { loader, text, widget } from '../kit/objects';
import { inked } from '../kit/style';

export default widget({ size: [204, 58] }, [
  card(),
  loader('CC_loaderQuality', { size: [108, 34], center: [60, 27] }),
  text('CC_labelRatio', '', { ...inked(25), right: 10, midY: 27, singleLine: true, maxWidth: 80 }),
]);
