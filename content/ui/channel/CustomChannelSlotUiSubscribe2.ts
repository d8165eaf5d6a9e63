/*
 * A long blue button for subscribing to messages, with a plane sign.
 */
import { SLOT_SIZES } from '../kit/slots';
import { longEntry } from './looks';

export default longEntry('订阅消息', 'ui://channel/sign-plane', 'blue', SLOT_SIZES.subscribe2);
