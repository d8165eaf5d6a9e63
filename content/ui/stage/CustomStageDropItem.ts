/*
 * One row of drops: a background loaded at run time, a helmet and the odds.
 */
import { image, loader, widget } from '../kit/objects';
import { odds } from './odds';

export default widget({ size: [540, 76] }, [
  loader('CC_loaderDropBg', { fill: true, outset: 4, fit: 'stretch' }),
  image('', 'ui://stage/helmet-disc', { center: [36, 36] }),
  odds,
]);
