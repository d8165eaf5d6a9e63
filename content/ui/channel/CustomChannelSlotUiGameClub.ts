/*
 * An empty view that just takes up the game_club slot size.
 */
import { SLOT_SIZES } from '../kit/slots';
import { slotView } from './looks';

export default slotView(SLOT_SIZES.game_club, []);
