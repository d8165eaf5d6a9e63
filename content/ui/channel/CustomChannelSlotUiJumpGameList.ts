/*
 * Offers the same game icons in two lists over one area, one of them horizontal. Code picks which
 * to fill, and the backing strip starts hidden.
 */
import { graph, list } from '../kit/objects';
import { SLOT_SIZES } from '../kit/slots';
import { color } from '../kit/style';
import { slotView } from './looks';

const icons = { item: 'ui://channel/CustomJumpGameIcon', fill: 10, gap: 14 };

export default slotView(SLOT_SIZES.jump_game_list, [
  graph('CC_strip', { visible: false, fill: true, radius: 20, color: color.lacquerDark, alpha: 0.5 }),
  list('CC_listHorizontal', { ...icons, horizontal: true }),
  list('CC_listVertical', icons),
]);
