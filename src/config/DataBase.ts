import { log } from '@/foundation/log';

export type Key = string | number;
/** Gets the keys that lead to a row, then the row. A true answer stops the walk. */
export type Visitor = (...keysAndRow: unknown[]) => unknown;

/** A table as the database document holds it. */
export interface TableJson {
  name: string;
  rule: string;
  datas: object;
  fieldName_2_type: Record<string, string>;
}

/** One table. Lookups and walks hand out the stored rows themselves. */
export class DataBase implements TableJson {
  readonly name: string;
  readonly rule: string;
  readonly datas: object;
  readonly fieldName_2_type: Record<string, string>;

  constructor(table: TableJson) {
    this.name = table.name;
    this.rule = table.rule;
    this.datas = table.datas;
    this.fieldName_2_type = table.fieldName_2_type;
  }

  /** The row under the id; in a table of two levels, all rows under it. */
  _get1(id: Key, quiet = false): unknown {
    const found = memberOf(this.datas, id);
    if (found === undefined && !quiet) log.error(`在表[${this.name}]中找不到id[${id}]`);
    return found;
  }

  _get2(id: Key, secondKey: Key, quiet = false): unknown {
    const rows = this._get1(id, quiet);
    if (rows === undefined) return undefined;

    const row = memberOf(rows, secondKey);
    if (row === undefined && !quiet) log.error(`在表[${this.name}][${id}]中找不到id[${secondKey}]`);
    return row;
  }

  _foreachData1(visitor: Visitor): void {
    if (['m', 'a', 'mm', 'ma'].includes(this.rule)) walk(this.datas, visitor);
  }

  _foreachData2(visitor: Visitor): void {
    if (this.rule === 'mm' || this.rule === 'ma') {
      walk(this.datas, (id, rows) => walk(rows, (secondKey, row) => visitor(id, secondKey, row)));
    } else {
      this._foreachData1(visitor);
    }
  }

  _getAnyData(): unknown {
    let first: unknown;
    this._foreachData2((...keysAndRow) => {
      first = keysAndRow.at(-1);
      return true;
    });
    return first ?? undefined;
  }
}

/** Ids also come from saved records and other players, so only what was stored counts: "constructor" is no row. */
function memberOf(rows: unknown, key: Key): unknown {
  if (typeof rows !== 'object' || rows === null) return undefined;
  if (!Object.prototype.propertyIsEnumerable.call(rows, key)) return undefined;
  return Reflect.get(rows, key) ?? undefined;
}

/** Visits every position of a list, or the members of a map that are not null. Answers whether it was stopped. */
function walk(rows: unknown, visitor: (key: Key, value: unknown) => unknown): boolean {
  if (Array.isArray(rows)) return rows.some((row, position) => visitor(position, row));
  if (typeof rows !== 'object' || rows === null) return false;

  return Object.keys(rows).some(key => {
    const value: unknown = Reflect.get(rows, key);
    return value !== null && value !== undefined && visitor(key, value);
  });
}
