/*
 * Lays out the common item cell: quality frame, icon, a selection mark behind a flag, and the
 * amount.
 */
import { FLAG, widget } from '../kit/objects';
import { cellSelection } from '../kit/widgets';
import { CELL, cornerText, itemIcon, qualityFrame } from './cells';

export default widget({ size: CELL, pivot: 0.5, controllers: { CC_bSelectCtrl: FLAG } }, [
  qualityFrame(),
  itemIcon(),
  cellSelection({ show: { CC_bSelectCtrl: true } }),
  cornerText('CC_labelAmount'),
]);
