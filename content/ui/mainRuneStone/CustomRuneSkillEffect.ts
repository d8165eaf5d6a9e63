/*
 * Draws rays in a square with three sparks around its middle, their timing shifted by 0.45 each.
 */
import { rays, spark } from '../kit/frames';
import { widget } from '../kit/objects';

const SIZE = 220;
const SPARKS = [
  [-72, -58],
  [80, -30],
  [-48, 78],
];

export default widget({ size: SIZE, opaque: false }, [
  rays({ size: SIZE, centerX: 0, centerY: 0 }),
  SPARKS.map(([centerX, centerY], index) => spark({ centerX, centerY }, index * 0.45)),
]);
