/*
 * Checks the finished tables against one another for mistakes that the row types can't express:
 * names that lead nowhere, ids used twice, fields that JSON would drop, odds that don't add up,
 * and balance that a changed number could upset. The tests work on the tables as `./database`
 * assembles them. The last one also opens the rig files under `content/`, by a path relative to
 * the working directory.
 */
import { readFileSync } from 'node:fs';
import { describe, expect, test } from 'vitest';
import { guardScore, PVP_RANK_ID } from '@/contract/rankings';
import { Condition } from '@/systems/conditions/Condition';
import { EXPRESSION } from '@/systems/conditions/EXPRESSION';
import { TABLES } from './database';
import { ITEM } from './rules/items';
import { sum } from './rules/numbers';
import { AMOUNTS, danglingNames, deep, ITEM_IDS, REFERENCES } from './rules/references';

const T = TABLES;
const rows = Object.values;
const keys = Object.keys;
const goods = rows(T.shop_db);
const stages = rows(T.stage_db);

describe('every row that is named exists', () => {
  test.each(REFERENCES)('%s', (what, existing, named) => {
    // A reference that collects no names would pass the next check without testing anything.
    expect(named.length).toBeGreaterThan(0);
    expect(danglingNames([[what, existing, named]])).toEqual([]);
  });

  test('and one that does not is told with the tables that name it', () => {
    const [line] = danglingNames([['drops', [], ['hatch_2']]]);
    expect(line).toMatch(/content\/tables\/pet_egg_db\.ts.*: hatch_2 is none of the drops/);
  });
});

test('no id stands in two of the tables that become items', () => {
  expect(new Set(ITEM_IDS).size).toBe(ITEM_IDS.length);
});

test('no two panels share an analytics id', () => {
  const ids = rows(T.panel_db).map(row => row.durationStatisticId);
  expect(new Set(ids).size).toBe(ids.length);
});

test('every amount is a whole number above 0, and no field is lost on the way to JSON', () => {
  expect(AMOUNTS.filter(([, amount]) => !Number.isInteger(amount) || Number(amount) <= 0)).toEqual([]);
  const lost: string[] = [];
  // The replacer sees a value before JSON leaves out an `undefined` or writes NaN and Infinity as
  // `null`. Strings are searched too, because a template turns a missing value into the word
  // "undefined".
  JSON.stringify(T, (field, value) => {
    const isBroken =
      typeof value === 'string'
        ? /undefined|NaN/.test(value)
        : value === undefined || (typeof value === 'number' && !Number.isFinite(value));
    if (isBroken) lost.push(field);
    return value;
  });
  expect(lost).toEqual([]);
});

test('conditions use only terms that exist, and no lone "="', () => {
  const conditions = [
    ...[...deep(T.drop_db), ...goods, ...rows(T.wing_db)].map(row => row.condition),
    ...[...rows(T.play_method_db), ...rows(T.relic_slot_db)].map(row => row.unlockCondition),
  ];
  const operands: string[] = [];
  for (const condition of conditions) Condition.tryAnalysisCondition(condition, operand => operands.push(operand));
  expect(operands.filter(operand => !EXPRESSION.isKnown(operand))).toEqual([]);
  // Finds "a=1", but passes over "a==1", "a>=1", "a<=1" and "a!=1".
  expect(conditions.filter(condition => /[^<>=!]=(?!=)/.test(condition))).toEqual([]);
});

test('the odds that the screens show for a drop table sum to 1', () => {
  // All rows of one drop table share their type, so the first row speaks for the table. NORMAL and
  // LIMITTABLE tables are left out, as their numbers need not sum to 1.
  for (const table of rows(T.drop_db).filter(([first]) => first.type === 'TABLE')) {
    // Three digits allow for rounded odds: the sum may miss 1 by less than 0.0005.
    expect(sum(table.map(row => row.dropProbability)), table[0].id).toBeCloseTo(1, 3);
  }
});

test("who wins all of a day's free duels stands among those whom the arena pays", () => {
  const { rankBaseScore, winScore } = T.pvp_base_config_db[1];
  const wins = T.item_recover_db[ITEM.PVP_CHALLENGE_ITEM].recoverAmount;
  const lastPaid = Math.max(...rows(T.rank_reward_db[PVP_RANK_ID]).map(row => row.rankRange[1]));
  expect(rankBaseScore + wins * winScore).toBeGreaterThan(guardScore(lastPaid, rankBaseScore));
});

test.each(['first', 'middle'])('whoever always taps the %s gain grows in attack and in life', card => {
  const taken = rows(T.role_level_db).map(row => row.attributeNames[card === 'first' ? 0 : 1]);
  expect(new Set(taken.slice(0, 2))).toEqual(new Set(['ATTACK', 'HP']));
  // Compares each gain with the one two levels earlier, so the two attributes must alternate. The
  // last level takes no part in this.
  expect(taken.slice(2, -1)).toEqual(taken.slice(0, -3));
});

test('each chapter ends with a boss stronger than the one before', () => {
  const life = stages
    .filter(stage => stage.mapModuleId % 100 >= 10)
    .map(stage => T.monster_db[stage.id].boss.attributes[0][1]);
  // A fixed count, so that the filter can't quietly lose stages. It has to change together with
  // the number of chapters.
  expect(life).toHaveLength(53);
  expect(life).toEqual(life.toSorted((a, b) => a - b));
});

test('a piece of clothing takes nothing off the hero that its rig does not mean to hide', () => {
  const slotsOf = (path: string) => keys(JSON.parse(readFileSync(`content/${path}.json`, 'utf8')).skins.normal);
  const ownSlots = slotsOf('skeletons/hero');
  for (const { id, partSpine, attachments } of rows(T.clothing_db)) {
    // Clothing empties the slots that its rig lacks, which matters only for slots that the hero's
    // own skin has. Those must all be in the rig of the piece.
    const changed = attachments.map(([slot]) => slot).filter(slot => ownSlots.includes(slot));
    expect(slotsOf(partSpine), id).toEqual(expect.arrayContaining(changed));
  }
});
