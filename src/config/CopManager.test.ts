/*
 * Checks how CopManager combines a local table with remote overrides: conversion by row type,
 * replacement of earlier overrides, fallback when the text is unusable, names that clash with
 * inherited members, and the warnings of the getters. The manager is static and keeps its state,
 * so each test calls start first, which builds a new world from ROWS and initialises the manager
 * again.
 */
import { expect, test } from 'vitest';
import { CopManager } from './CopManager';
import { worldWithTables } from './testing/testTables';

/**
 * The texts exercise the conversion: '12abc' reads as 12, and the gap in '1;;3' as 0. LOCAL holds
 * the result for the whole table.
 */
const ROWS = [
  ['flag', 'B', 'TRUE'],
  ['count', 'I', '12abc'],
  ['name', 'S', 'local'],
  ['words', 'SA', 'a;b;c'],
  ['ratios', 'IA', '1;;3'],
];
const LOCAL = { flag: true, count: 12, name: 'local', words: ['a', 'b', 'c'], ratios: [1, 0, 3] };

function start({ load = true } = {}) {
  const rows = Object.fromEntries(ROWS.map(([id, type, value]) => [id, { id, type, value }]));
  const world = worldWithTables({ cop_db: ['m', rows] });
  CopManager.init();
  if (load) CopManager.onLoad();
  return world;
}

// Each pair gives the overrides and how the outcome differs from LOCAL. Lists merge by position:
// '7' for ratios replaces only the first number and gives [7, 0, 3].
test.each([
  [{}, {}],
  [
    { flag: '', count: '', name: '', words: '' },
    { flag: false, count: 0 },
  ],
  [
    { words: 'x;;z;w', ratios: '7' },
    { words: ['x', '', 'z', 'w'], ratios: [7, 0, 3] },
  ],
  [
    { flag: 2, count: true, name: 5, ratios: null },
    { flag: false, count: 0, name: 5 },
  ],
  [{ extra: '2', empty: '' }, { extra: '2' }],
])('the override %j replaces the one before it', (overrides, changes) => {
  start();
  // If overrides piled up, 'earlier' and the five words would show through in the cases that leave
  // those values alone.
  CopManager.setRemoteCops({ name: 'earlier', words: 'p;q;r;s;t' });
  CopManager.setRemoteCopStr(JSON.stringify(overrides));
  expect({ ...CopManager.getActiveCops() }).toEqual({ ...LOCAL, ...changes });
});

test.each([undefined, '', '{"count":', '{"count":1,"ratios":[5]}'])('the text %j leaves the local values', text => {
  const world = start();
  // The 99 has to vanish too. The last text is valid JSON, but its list value makes the whole of
  // it fail, so its count of 1 is not applied either.
  CopManager.setRemoteCops({ count: 99 });
  CopManager.setRemoteCopStr(text);
  expect({ ...CopManager.getActiveCops() }).toEqual(LOCAL);
  expect(world.logs.at(-1)?.text).toContain('cop字符串解析失败');
});

test('overrides that come before the load are applied by it, and a restart forgets them', () => {
  start({ load: false });
  CopManager.setRemoteCopStr('{"count":"7"}');
  expect(CopManager.getNumberValue('count')).toBe(0);
  CopManager.onLoad();
  expect(CopManager.getValue('count')).toBe(7);
  start();
  expect(CopManager.getValue('count')).toBe(12);
});

test('names from outside reach no inherited member', () => {
  start();
  // JSON.parse makes __proto__ an ordinary own key, so the manager does meet it as a name.
  CopManager.setRemoteCopStr('{"__proto__":{"cheat":true},"constructor":"1"}');
  expect(CopManager.getValue('cheat')).toBeUndefined();
  expect(CopManager.getValue('toString')).toBeUndefined();
  expect(CopManager.getBooleanValue('constructor')).toBe(true);
});

test('getters convert, and warn when a list and a single value are mixed up', () => {
  const world = start();
  expect([
    CopManager.getStringValue('flag'),
    CopManager.getStringValue('none'),
    CopManager.getNumberValue('ratios', 2),
    CopManager.getNumberValue('ratios', 5),
  ]).toEqual(['true', '', 3, 0]);
  expect(world.logs).toEqual([]);
  // Each of these calls warns once: a list read without an index, a single value read with one,
  // and a single value read as a list, which comes back as 12.
  expect([
    CopManager.getNumberValue('ratios'),
    CopManager.getNumberValue('count', 0),
    CopManager.getArrayValue('count'),
  ]).toEqual([0, 0, 12]);
  expect(world.logs).toHaveLength(3);
});
