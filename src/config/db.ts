/*
 * Gathers the ways to read the database's tables on one object, `db`. The id enums are on it from
 * the moment the module loads, while `_AutoExportDb_init` walks `TABLE_RULES` and adds a set of
 * functions for each table, named by a prefix and the table's name. The mapped types build the
 * same names from the same rules, so calls are checked although the functions are made at run
 * time. Each function fetches its table from `DbManager` when called and leaves the work to it.
 * Calling an accessor before `_AutoExportDb_init` has run throws a TypeError.
 */
import type { DataBase, Key, Visitor } from './DataBase';
import { DbManager } from './DbManager';
import { AD_EVENT_DB_ID } from './ids/adEvents';
import { ITEM_CHANGE_REASON, STATISTICAL_SID } from './ids/analytics';
import { CHANNEL_MODULE_DB_ID, COP_DB_ID, ENTRY_ID, ENTRY_LOGIC_ID, SHOP_DB_ID } from './ids/rows';
import { SPINE_DB_ID } from './ids/skeletons';
import { type Row, type Rows, TABLE_RULES, type TableName, type TablesOfRule } from './tables/list';

const ID_ENUMS = {
  AD_EVENT_DB_ID,
  CHANNEL_MODULE_DB_ID,
  COP_DB_ID,
  ENTRY_ID,
  ENTRY_LOGIC_ID,
  SHOP_DB_ID,
  SPINE_DB_ID,
  ITEM_CHANGE_REASON,
  STATISTICAL_SID,
};

/** A missing row is logged unless the lookup is quiet. */
type Lookup<Found> = (id: Key, quiet?: boolean) => Found | undefined;
type Lookup2<Found> = (id: Key, secondKey: Key, quiet?: boolean) => Found | undefined;
/** A visitor stops the walk by answering true. */
type Walk<Visited extends unknown[]> = (visitor: (id: string, ...visited: Visited) => unknown) => void;

type Accessors = { [T in TableName as `get_${T}`]: () => Rows<T> } & {
  [T in TablesOfRule<'m'> as `get_from_${T}`]: Lookup<Row<T>>;
} & { [T in TablesOfRule<'m'> as `foreach_from_${T}`]: Walk<[row: Row<T>]> } & {
  [T in TablesOfRule<'mm' | 'ma'> as `get_from_${T}`]: Lookup2<Row<T>>;
} & { [T in TablesOfRule<'mm'> as `foreach_from_${T}`]: Walk<[secondKey: string, row: Row<T>]> } & {
  [T in TablesOfRule<'mm'> as `getMap_from_${T}`]: Lookup<Record<string, Row<T>>>;
} & { [T in TablesOfRule<'mm'> as `foreachMap_from_${T}`]: Walk<[rows: Record<string, Row<T>>]> } & {
  [T in TablesOfRule<'ma'> as `foreach_from_${T}`]: Walk<[position: number, row: Row<T>]>;
} & { [T in TablesOfRule<'ma'> as `getArr_from_${T}`]: Lookup<Row<T>[]> } & {
  [T in TablesOfRule<'ma'> as `foreachArr_from_${T}`]: Walk<[rows: Row<T>[]]>;
} & { getDataBase(key: string): DataBase | undefined };

/** The way to every table. The id enums are always there; the accessors come once the database has loaded. */
export const db: typeof ID_ENUMS & Accessors = Object.assign(Object.create(null), ID_ENUMS);

/** Puts the accessors on `db`. They find their table at each call, so they outlive a reload. */
export function _AutoExportDb_init(): void {
  for (const [name, rule] of Object.entries(TABLE_RULES)) Object.assign(db, accessorsOf(name, rule));
  db.getDataBase = key => DbManager.getDataBase(key);
}

/**
 * The names built here have to match the keys of `Accessors` by hand: the result is a plain
 * `object`, so the compiler notices no difference. For `drop_db` with rule `ma` they are
 * `get_drop_db`, `foreach_from_drop_db`, `get_from_drop_db`, `getArr_from_drop_db` and
 * `foreachArr_from_drop_db`.
 */
function accessorsOf(name: string, rule: string): object {
  const table = (): DataBase => {
    const found = DbManager.getDataBase(name);
    // A missing table throws even for a quiet lookup, since `quiet` only reaches the search for a
    // row. Code that can do without a table asks `db.getDataBase`, which may answer undefined.
    if (!found) throw new Error(`The database has no table ${name}.`);
    return found;
  };
  const lookup = (id: Key, quiet?: boolean) => table()._get1(id, quiet);
  const common = {
    [`get_${name}`]: () => table().datas,
    [`foreach_from_${name}`]: (visitor: Visitor) => table()._foreachData2(visitor),
  };
  // With a single key, `_get1` already yields the row. In the two-level layouts the same lookup
  // yields everything under the first key, so there it serves as `getMap_from_` or `getArr_from_`
  // instead.
  if (rule === 'm') return { ...common, [`get_from_${name}`]: lookup };

  const group = rule === 'mm' ? 'Map' : 'Arr';
  return {
    ...common,
    [`get_from_${name}`]: (id: Key, secondKey: Key, quiet?: boolean) => table()._get2(id, secondKey, quiet),
    [`get${group}_from_${name}`]: lookup,
    [`foreach${group}_from_${name}`]: (visitor: Visitor) => table()._foreachData1(visitor),
  };
}
