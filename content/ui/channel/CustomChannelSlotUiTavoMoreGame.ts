/*
 * A long jade button captioned "more fun", with its own slot size.
 */
import { SLOT_SIZES } from '../kit/slots';
import { longEntry } from './looks';

export default longEntry('更多好玩', 'art/common/sign-more', 'jade', SLOT_SIZES.tavo_more_game);
