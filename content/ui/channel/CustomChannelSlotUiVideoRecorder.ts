/*
 * Stacks three round buttons in one place: start, stop and share. Start alone is visible at first,
 * and code swaps them.
 */
import { pulse } from '../kit/motion';
import { ENTRY_SIZE } from '../kit/slots';
import { entryDisc, slotView } from './looks';

export default slotView(ENTRY_SIZE, [
  entryDisc('CC_buttonStart', '录屏', 'record', 'blue'),
  entryDisc('CC_buttonStop', '停止', 'stop', 'red', { visible: false, motion: pulse() }),
  entryDisc('CC_buttonShare', '发录像', 'share', 'gold', { visible: false }),
]);
