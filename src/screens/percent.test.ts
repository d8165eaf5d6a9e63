/*
 * Pins that whole per cents are floored and smaller ones keep two digits.
 */
import { expect, test } from 'vitest';
import { formatPercent } from './percent';

test.each([
  [0, '0%'],
  [0.0004, '0.04%'],
  [0.0015, '0.15%'],
  [0.006, '0.6%'],
  [0.0178, '1%'],
  [0.29, '29%'],
])('a ratio of %d reads %s', (ratio, text) => {
  expect(formatPercent(ratio)).toBe(text);
});
