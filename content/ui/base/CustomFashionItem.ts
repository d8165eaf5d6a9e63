/*
 * Lays out a fashion cell with its quality frame and icon. The lock, the worn mark and the
 * selection each have their own flag, so any of them can show together.
 */
import { FLAG, group, image, text, widget } from '../kit/objects';
import { outlined } from '../kit/style';
import { cellSelection } from '../kit/widgets';
import { itemIcon, qualityFrame } from './cells';

export default widget(
  { size: 112, controllers: { CC_bSelectedCtrl: FLAG, CC_bWearedCtrl: FLAG, CC_bLockCtrl: FLAG } },
  [
    qualityFrame({ outset: [4.5, 18, 4.5, 9] }),
    itemIcon(),
    image('', 'ui://base/fashion-locked', { fill: -4, show: { CC_bLockCtrl: true } }),
    group('', { show: { CC_bWearedCtrl: true } }, [
      image('', 'ui://base/fashion-worn', { fill: -4 }),
      text('', '已穿', { ...outlined(19), centerX: 0, midY: 97 }),
    ]),
    cellSelection({ show: { CC_bSelectedCtrl: true } }),
  ],
);
