/*
 * Lays out the cell that stands for one stone in the gemstone lists: the set stone at the left,
 * name and description beside it, a value at the lower right and a worn flag in the corner.
 */
import { card } from '../kit/frames';
import { group, image, richText, text, widget } from '../kit/objects';
import { color, inked, outlined } from '../kit/style';
import { words } from '../mainPlayer/sheet';
import { STONE_NAMES, setStone } from './stones';

/**
 * Two cells of 318 with the list's gap of 8 make 644, which with a padding of 8 on both sides
 * fills the 660 that stoneList leaves of a 720 wide parent.
 */
export default widget({ size: [318, 98] }, [
  card(),
  setStone('', STONE_NAMES, { center: [52, 47], scale: 0.84 }),
  richText('CC_labelName', '', { ...outlined(25), left: 104, midY: 30 }),
  text('CC_labelDesc', '', { ...words(19, color.soft), left: 106, midY: 66 }),
  text('CC_labelValue', '', { ...inked(22), right: 14, midY: 66 }),
  group('CC_nodeWeared', { size: [84, 28], right: 2, top: 2 }, [
    image('', 'ui://gemstone/worn-flag'),
    text('', '已镶嵌', { ...outlined(18), centerX: 4, centerY: 0 }),
  ]),
]);
