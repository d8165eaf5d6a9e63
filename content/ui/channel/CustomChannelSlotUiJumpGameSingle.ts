/*
 * One game icon stretched over its whole slot, under the name CC_jumpGameIcon.
 */
import { instance } from '../kit/objects';
import { SLOT_SIZES } from '../kit/slots';
import { slotView } from './looks';

export default slotView(SLOT_SIZES.jump_game_single, [
  instance('CC_jumpGameIcon', 'ui://channel/CustomJumpGameIcon', { fill: true }),
]);
