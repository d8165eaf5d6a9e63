/*
 * Fills sample descriptions and compares the texts, among them an unclosed bracket and a
 * placeholder without a value.
 */
import { expect, test } from 'vitest';
import { convertDesc } from './convertDesc';

test.each([
  ['[1_p]', [0.25], '25%'],
  ['[1_p[1]]和[1]', [0.25], '25.0%和0.25'],
  ['[2_f[2]]', [1, 1.23456], '1.23'],
  ['[1秒 [a]', [3], '3秒 [a]'],
  ['[[1]] [9]', [1], '[1] [9]'],
])('%s filled with %j reads %s', (text, values, expected) => {
  expect(convertDesc(text, values)).toBe(expected);
});
