/*
 * Builds the cell for one worn piece. The outline of the body part lies under the quality frame
 * and the item's icon, and the `part` controller picks which outline it is.
 */
import { EQUIPMENT_PART } from '@/config/Const';
import { CELL, cornerText, itemIcon, qualityFrame } from '../base/cells';
import { image, loader, text, widget } from '../kit/objects';
import { color, outlined } from '../kit/style';
import { cellFrame } from '../kit/widgets';

const parts = Object.values(EQUIPMENT_PART);
/**
 * Turns a constant into a picture's name: "AB_CD" would give "ab-cd". Every value of
 * `EQUIPMENT_PART` needs such a picture.
 */
const outline = (part: string) => `ui://equipmentIcon/${part.toLowerCase().replace('_', '-')}`;

export default widget({ size: CELL, pivot: 0.5, controllers: { part: parts } }, [
  cellFrame('', { size: CELL }),
  image('', outline(parts[0]), {
    fill: 10,
    pages: { part: Object.fromEntries(parts.map(part => [part, { icon: outline(part) }])) },
  }),
  qualityFrame(),
  loader('CC_loadEffKuang', { fill: true }),
  itemIcon(),
  loader('CC_loadEffLiZi', { fill: true }),
  text('CC_labelStrengthLvl', '', { ...outlined(20, color.goldText), left: 7, top: 4 }),
  cornerText('CC_labelLvl'),
]);
