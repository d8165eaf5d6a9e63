import type { AttributeLists, AttributePair } from '@/config/tables/hero';

/** A table of the given rows, each under its key. */
export function keyed<Row>(rows: readonly Row[], keyOf: (row: Row) => string | number): Record<string, Row> {
  return Object.fromEntries(rows.map(row => [keyOf(row), row]));
}

export function byId<const Row extends { id: string | number }>(rows: readonly Row[]): Record<string, Row> {
  return keyed(rows, row => row.id);
}

/** A table with one row for each key. */
export function tabulate<Key extends string | number, Row>(
  keys: readonly Key[],
  rowOf: (key: Key, index: number) => Row,
): Record<string, Row> {
  return Object.fromEntries(keys.map((key, index) => [key, rowOf(key, index)]));
}

/** A table with one row for each of the things, under the thing's id. */
export function forEachId<Thing extends { id: string | number }, Row>(
  things: readonly Thing[],
  rowOf: (thing: Thing, index: number) => Row,
): Record<string, Row> {
  return Object.fromEntries(things.map((thing, index) => [thing.id, rowOf(thing, index)]));
}

/** Rows list attribute keys and their values side by side. */
export function attributeLists(pairs: readonly AttributePair[]): AttributeLists {
  return { attributeNames: pairs.map(([key]) => key), attributeValues: pairs.map(([, value]) => value) };
}

/** "link_share" and "LINK_SHARE" are both "LinkShare". */
export function pascalCase(id: string): string {
  return id.toLowerCase().replace(/(?:^|_)(.)/g, (_, first: string) => first.toUpperCase());
}

export const stagePassed = (stage: number): string => `B_MAIN_STAGE_PASS(${stage})`;
export const unlockText = (stage: number): string => `通关第${stage}关解锁`;
