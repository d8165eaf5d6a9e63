/*
 * Tests condition rows and logic expressions against two small rows. The `echo` getter answers its
 * own first parameter, so the outcome of each row is fixed by the table alone: `yes` holds and
 * `no` does not.
 */
import { expect, test } from 'vitest';
import { worldWithTables } from '../testing/testTables';
import { AluManager } from './AluManager';

/** The fields of one position, which compares its parameter with a value. */
const at = (position: number, parameter: string, operator: string, value: string, logicOr = false) => ({
  [`getterId_${position}`]: 'echo',
  [`getterParam_${position}`]: [parameter],
  [`operator_${position}`]: operator,
  [`value_${position}`]: value,
  [`logicOr_${position}`]: logicOr,
});

/**
 * Row `yes` loses its first condition to the unknown operator `=`, and 10 > 9 holds as numbers,
 * though not as texts. Row `no` reads true, or true, and false, which is false from left to right.
 */
function start() {
  const world = worldWithTables({
    alu_getter_db: ['m', { echo: { paramDbNames: [''] } }],
    origin_alu_db: [
      'm',
      {
        yes: { id: 'yes', ...at(1, '1', '=', '2'), ...at(2, '10', '>', '9') },
        no: {
          id: 'no',
          desc: 'never',
          ...at(1, '1', '==', '1'),
          ...at(2, '1', '==', '1', true),
          ...at(3, '1', '!=', '1'),
        },
      },
    ],
  });
  // The getter is registered between the two calls, since `init` empties the handlers and `onLoad`
  // reports missing ones.
  AluManager.init();
  AluManager.registerGetter(
    'echo',
    ([parameter]) => parameter,
    ({ value }) => (value === 9 ? 'above nine' : ''),
  );
  AluManager.onLoad();
  return world;
}

// A repeated `not` does not cancel out, and an unknown word takes its `not` with it.
test.each([
  ['yes', true],
  ['no', false],
  ['no or not no', true],
  ['not not no', true],
  ['yes no', false],
  ['yes OR no and false', false],
  ['not unknown yes', true],
  ['', true],
])('%j is %s, read from left to right', (expression, expected) => {
  start();
  expect(AluManager.parseLogicExpressions(expression)).toBe(expected);
});

test('a wrong operator is reported and left out, and descriptions fall back on the row', () => {
  const world = start();
  expect(world.logs.map(({ text }) => text)).toEqual([expect.stringContaining('operator_1=[=]')]);
  expect(['yes', 'no', 'unknown'].map(id => AluManager.getConditionDescs(id))).toEqual([['above nine'], ['never'], []]);
});

test('while it is off everything passes, with a warning', () => {
  const world = start();
  AluManager.setEnabled(false);
  expect([AluManager.check('no'), AluManager.parseLogicExpressions('no')]).toEqual([true, true]);
  expect(world.logs.at(-1)?.text).toContain('AluManager模块被禁用');
});
