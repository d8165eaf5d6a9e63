// How the marks on the board belong together.

import { MAX_COMBO } from '@/config/markTypes';
import type { MarkSlot } from '../FightBattle';

type Mark = Pick<MarkSlot, 'bWaitingClick' | 'type'>;

/** The tapped slot and its waiting neighbours of the same kind, nearest first and the lower of two first. */
export function gatherCombo(marks: readonly Mark[], tapped: number): number[] {
  const combo = [tapped];
  for (let offset = 1; offset < MAX_COMBO; offset++) {
    for (const side of [-1, 1]) {
      const index = tapped + side * offset;
      const mark: Mark | undefined = marks[index];
      const bJoins = mark?.bWaitingClick && mark.type === marks[tapped].type && combo.includes(index - side);
      if (bJoins) combo.push(index);
    }
  }
  return combo.slice(0, MAX_COMBO);
}

/** Where the longest row of waiting slots starts, whatever their kinds; the first of equally long rows. */
export function startOfLongestRun(marks: readonly Mark[]): number {
  let best = { start: 0, length: 0 };
  let length = 0;
  for (const [index, mark] of marks.entries()) {
    length = mark.bWaitingClick ? length + 1 : 0;
    if (length > best.length) best = { start: index - length + 1, length };
  }
  return best.start;
}
