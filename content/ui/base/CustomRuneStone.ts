/*
 * Lays out a rune stone cell, giving the shared quality frame a name of its own.
 */
import { loader, widget } from '../kit/objects';
import { CELL, cornerText, qualityFrame } from './cells';

export default widget({ size: CELL }, [
  { ...qualityFrame(), name: 'CC_loaderRuneQuality' },
  loader('CC_loaderRuneStone', { fill: 2 }),
  loader('CC_loadEffLiZi', { fill: true }),
  cornerText('CC_labelLevel'),
]);
