/*
 * Checks the condition evaluator in two settings. The grammar cases pass their own resolver, so
 * parsing and arithmetic are tested without a game; the last test starts a headless game and lets
 * the real terms answer.
 */
import { describe, expect, test } from 'vitest';
import { startGame } from '../../../tools/headless/startGame';
import { Condition } from './Condition';

describe('the grammar', () => {
  const values: Record<string, number> = { YES: 1, NO: 0, DAY: 4 };
  const resolve = (operand: string) => values[operand] ?? (Number(operand) || 0);

  // Some rows pin down odd results: "DAY-1-1==3" holds because a side drops what follows its
  // second operand, leaving 4-1, and "DAY >3" fails because "DAY " with its blank is an unlisted
  // operand and counts as 0.
  test.each([
    ['', true],
    [' ', false],
    ['YES||NO&&NO', true],
    ['NO&&NO||YES', true],
    ['[YES||NO]&&NO', false],
    ['[NO||YES]&&[DAY>3||NO]', true],
    ['[NO||YES]', true],
    ['DAY-1>=3', true],
    ['DAY-1-1==3', true],
    ['-DAY<0', true],
    ['DAY%3==1', true],
    ['DAY/0>999', true],
    ['0/0!=0', true],
    ['0/0', false],
    ['DAY=4', false],
    ['!NO', false],
    ['DAY >3', false],
    ['YES&&', false],
    ['YES;process.exit()', false],
  ])('%j is %s', (text, expected) => {
    expect(Condition.tryAnalysisCondition(text, resolve)).toBe(expected);
  });

  // The second run uses the stored formula, yet must ask for every operand again.
  test('asks every operand, left to right, each time', () => {
    const asked: string[] = [];
    const note = (operand: string) => asked.push(operand);
    Condition.tryAnalysisCondition('A||B>C+1', note);
    Condition.tryAnalysisCondition('A||B>C+1', note);
    expect(asked.join(' ')).toBe('A B C 1 A B C 1');
  });
});

test('terms read the running game', async () => {
  await startGame({ stage: 6, items: { 2: 10 }, switches: { b_close_rank: true } });
  const passing = [
    'B_MAIN_STAGE_PASS(5)',
    'ITEM_AMOUNT(2)==10',
    'B_CLOSE_RANK',
    'B_TASK_LOCK(none)',
    'B_TASK_EXECUTING(invite_1)',
    'DAY>=1',
    'REVENGE_COUNT==1',
    'RANDOM(100,50)>=50',
    'GRANDOM(1,9999)==GRANDOM(1,9999)',
    '5abc==5',
    'UNKNOWN==0',
  ];
  const failing = ['B_MAIN_STAGE_PASS(6)', 'B_TASK_FINISHED(invite_1)', 'RANDOM(5)>=0', 'ITEM_AMOUNT()', 'constructor'];
  // The filter keeps the order, so one comparison covers both lists and a mismatch names the text.
  expect([...passing, ...failing].filter(text => Condition.tryAnalysisCondition(text))).toEqual(passing);
});
