/*
 * Builds one entry that has a row and one that has none, then checks their ids, their logic, what
 * was logged and the answers of the hooks.
 */
import { expect, test } from 'vitest';
import { worldWithTables } from '../testing/testTables';
import { Entry } from './Entry';

test('an entry finds its row and its logic, has an id of its own, and changes nothing by itself', () => {
  const world = worldWithTables({
    entry: ['m', { GREED: { logic: 'MORE_COINS' } }],
    entry_logic: ['m', { GREED: { id: 'GREED' }, MORE_COINS: { id: 'MORE_COINS' } }],
  });
  const [entry, unknown] = [new Entry('GREED'), new Entry('UNKNOWN')];
  entry.init();
  // The counter starts at 1 and is raised before use, so the first two entries get 2 and 3. An
  // entry created earlier in this file would shift both numbers.
  expect([entry.entryUuid, unknown.entryUuid]).toEqual(['ENTRY_2', 'ENTRY_3']);
  // `entry_logic` also holds a row named GREED, which proves that the search goes by the row's
  // `logic` and not by the entry's id.
  expect([entry.logicConfig, unknown.logicConfig]).toEqual([{ id: 'MORE_COINS' }, undefined]);
  expect(world.logs.map(({ text }) => text)).toEqual([expect.stringContaining('UNKNOWN')]);

  // Hooks are found by prefix on the prototype, so a new one joins the check by itself and the 14
  // below must grow with it.
  const hooks = Object.getOwnPropertyNames(Entry.prototype).filter(name => /^(get|try)/.test(name));
  expect(hooks.map(hook => Reflect.get(entry, hook).call(entry, 5))).toEqual(Array(14).fill(0));
});
