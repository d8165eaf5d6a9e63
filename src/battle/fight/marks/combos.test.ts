import { expect, test } from 'vitest';
import type { MARK_TYPE } from '@/config/kinds';
import { gatherCombo, startOfLongestRun } from './combos';

const KINDS: Record<string, MARK_TYPE> = { A: 'ATTACK', D: 'DEFENCE', H: 'HP' };

/** A capital is a waiting mark; a small letter is a slot that still charges after a mark of that kind. */
const board = (letters: string) =>
  [...letters].map(letter => ({ bWaitingClick: letter in KINDS, type: KINDS[letter.toUpperCase()] }));

test.each([
  ['AAAAA', 2, [2, 1, 3]],
  ['AAADD', 2, [2, 1, 0]],
  ['AAAAA', 0, [0, 1, 2]],
  ['HHDDD', 4, [4, 3, 2]],
  ['ADAAH', 2, [2, 3]],
  ['AaAaA', 2, [2]],
])('on %s a tap on slot %i takes %j', (marks, tapped, combo) => {
  expect(gatherCombo(board(marks), tapped)).toEqual(combo);
});

test.each([
  ['AaDHA', 2],
  ['ADaAA', 0],
  ['aaaaH', 4],
  ['aaaaa', 0],
])('on %s the automatic tap goes to slot %i', (marks, slot) => {
  expect(startOfLongestRun(board(marks))).toBe(slot);
});
