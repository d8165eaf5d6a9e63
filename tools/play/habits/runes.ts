/*
 * Spends on the rune stones as long as one of them can be raised, always on the lowest, and looks
 * at all three again after each raise.
 */
import { THREE } from '@/screens/numbered';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { type Habit, leave } from '../moves';
import { hasBadge, looks } from '../sight';

const levelOf = (slotId: number) => mgrTreasure.getTreasureDataBySlotId(slotId)?.param.level ?? 0;

/** Raises the three stones in turn. */
export function* tendRunes(): Habit {
  if (!hasBadge('PanelMain/CC_imageRune')) return;
  yield 'PanelMain/CC_imageRune';
  for (;;) {
    const ready = THREE.filter(slotId => looks(`CC_nodeRuneStoneSlot${slotId}`, 'CC_bCanLevelUp'));
    // With levels 3, 1, 2 the second goes first; on a tie the earlier slot wins.
    const [lowest] = ready.sort((a, b) => levelOf(a) - levelOf(b));
    if (!lowest) return;
    yield `CC_nodeRuneStoneSlot${lowest}/CC_loaderRuneStone`;
    yield 'PanelRuneStoneInfoDialog/CC_buttonLevelUp';
    yield leave();
  }
}
