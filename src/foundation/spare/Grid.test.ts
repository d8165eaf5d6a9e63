/*
 * Checks the sparse and the dense grid against the same text form, and that the dense one loses no
 * cell when it grows or refuses a text.
 */
import { expect, test } from 'vitest';
import { launchFoundation } from '@/foundation/testing/launchFoundation';
import { ArrayGrid } from './ArrayGrid';
import { Grid } from './Grid';

test('both grids read the text that the sparse one writes', () => {
  const grid = new Grid();
  expect([grid.setValue(0, 0, 7), grid.setValue(2, 1, 7), grid.setValue(2, 1, '7')]).toEqual([true, true, false]);
  expect(grid.serializeToText(7)).toBe('0|0|3|100001');
  // The cells (0, 0) and (2, 1) move to (-1, 0) and (-3, 1), so the left edge is -3 and the bottom
  // row reads 001.
  expect(grid.flip(7).serializeToText(7)).toBe('-3|0|3|001100');

  for (const copy of [new Grid(), new ArrayGrid()]) {
    copy.fillBySerializeText('0|0|3|100001', 7);
    expect([copy.cellsHolding(7).length, copy.calcIntersectionNums(grid, 7)]).toEqual([2, 2]);
  }
});

test('a dense grid keeps its cells as it grows, and when a text does not fit', () => {
  const { logged } = launchFoundation();
  const grid = new ArrayGrid();
  grid.setValue(5, 5, 1);
  grid.setValue(-2, 1, 2);
  grid.fillBySerializeText('0|0|3|1000', 7);

  expect(grid._calcBounds()).toEqual([-2, 5, 5, 0]);
  expect([grid.getValue(5, 5), grid.getValue(-2, 1), grid.getValue(6, 4)]).toEqual([1, 2, null]);
  // Four marks can't fill rows of three: one whole row takes 3 of them.
  expect(logged('format error! size')).toHaveLength(1);
});
