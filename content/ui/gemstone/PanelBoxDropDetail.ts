/*
 * Lists six rows of odds in a titled dialog, under two level headings, with the toad drawn behind
 * the frame.
 */
import { dialogFrame } from '../kit/frames';
import { dialog, instance, text } from '../kit/objects';
import { words } from '../mainPlayer/sheet';
import { peekingToad } from './toad';

/**
 * Rows 76 high at steps of 86 leave gaps of 10; the sixth starts at 538 and ends at 614, inside
 * the 660.
 */
export default dialog({ size: [620, 660] }, [
  peekingToad({ at: [300, 118] }),
  dialogFrame('宝石概率', { titleWidth: 250 }),
  text('CC_labelCurLvl', '', { ...words(22), center: [322, 78] }),
  text('CC_labelNextLvl', '', { ...words(22), center: [498, 78] }),
  [0, 1, 2, 3, 4, 5].map(line =>
    instance(`CC_nodeQ${line + 1}`, 'ui://gemstone/CustomBoxDropItem', { at: [40, 108 + line * 86] }),
  ),
]);
