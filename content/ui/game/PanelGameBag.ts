/*
 * Shows the loot gathered so far and asks whether to leave the battle and lose it, or to fight on.
 */
import { button } from '../kit/buttons';
import { dialogFrame } from '../kit/frames';
import { dialog, text } from '../kit/objects';
import { channelSlot } from '../kit/slots';
import { color, prose } from '../kit/style';
import { emptyChest, lootList } from './loot';

/**
 * The list and the empty chest overlap, and no controller here chooses between them, so whoever
 * opens the dialog must show the right one. The list ends at 102 + 348 = 450, above the buttons at
 * 482.
 */
export default dialog({ size: [640, 590] }, [
  dialogFrame('战利品', { close: false }),
  text('', '离开战斗将失去本次收获', { ...prose(20, color.soft), centerX: 0, midY: 78 }),
  lootList({ top: 102 }),
  emptyChest('还没有装备掉落', { top: 160 }),
  button('cc_buttonBack', '离开', { at: [42, 482], size: [216, 68], color: 'red' }),
  button('cc_buttonContinue', '继续战斗', { at: [278, 482], size: [320, 68], color: 'gold' }),
  // Above, since the marks lie below.
  channelSlot('style_ad', { centerX: 0, top: -270 }),
]);
