/*
 * Lays out one attribute of a pet as a card with an icon and a value.
 */
import { card } from '../kit/frames';
import { loader, text, widget } from '../kit/objects';
import { inked } from '../kit/style';

export default widget({ size: [264, 50] }, [
  card(),
  loader('CC_loaderAttr', { size: 42, midX: 36, centerY: -2 }),
  text('CC_labelValue', '', { ...inked(30), centerX: 20, centerY: -2 }),
]);
