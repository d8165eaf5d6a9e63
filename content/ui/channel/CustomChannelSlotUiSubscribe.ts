/*
 * A long gold button captioned "subscribe", filling the subscribe slot.
 */
import { SLOT_SIZES } from '../kit/slots';
import { longEntry } from './looks';

export default longEntry('订阅', 'art/common/sign-subscribe', 'gold', SLOT_SIZES.subscribe);
