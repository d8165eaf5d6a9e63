/*
 * Turns the flat rows of `origin_alu_db` into lists of typed conditions, and looks for mistakes in
 * them. Each row passes through `conditionAt` once per numbered position, which yields a condition
 * or nothing. `findAluFaults` takes the built rows and compares them with the getter table and
 * with the tables that their parameters point into.
 */
import * as v from 'valibot';
import { log } from '@/foundation/log';
import { DbManager } from '../DbManager';
import { readOptionalTable, text, texts } from '../optionalTable';
import { COMPARISONS, type Comparable } from './comparisons';

export interface AluCondition {
  /**
   * True joins this condition to the result so far with "or", false with "and".
   */
  bLogicOr: boolean;
  getterId: string;
  getterParams: (string | number)[];
  operator: string;
  value: Comparable;
}

export interface AluRow {
  id: string;
  desc: string;
  conditions: AluCondition[];
}

/** A source row spreads up to five conditions over numbered fields. */
export const ALU_POSITIONS = [1, 2, 3, 4, 5];

/**
 * The object is loose so that the numbered fields survive parsing and reach `conditionAt`.
 */
const SourceRow = v.looseObject({ id: v.string(), desc: text });
const GetterRow = v.object({ paramDbNames: texts });

/** Builds `alu_db`. A row without conditions never holds, and a missing value is the empty text. */
export function buildAluTable(): Map<string, AluRow> {
  const rows = new Map<string, AluRow>();
  for (const [key, source] of readOptionalTable('origin_alu_db', SourceRow)) {
    // Positions that yield nothing close up, so the condition that comes first may stem from a
    // later position.
    const conditions = ALU_POSITIONS.flatMap(position => conditionAt(source, position) ?? []);
    // A row is read from false onwards, so its first condition has to be joined with "or".
    if (conditions.length > 0) conditions[0].bLogicOr = true;
    rows.set(key, { id: source.id, desc: source.desc || source.id, conditions });
  }
  return rows;
}

function conditionAt(source: Record<string, unknown>, position: number): AluCondition | undefined {
  const getterId = v.parse(text, source[`getterId_${position}`]);
  // An empty getter id marks an unused position and is passed over without a warning.
  if (!getterId) return undefined;

  const operator = v.parse(text, source[`operator_${position}`]);
  if (!COMPARISONS.has(operator)) {
    log.warn('逻辑运算符配置【alu_db】中 运算符operator未找到：%s=[%s]', `operator_${position}`, operator);
    return undefined;
  }
  const value = v.parse(text, source[`value_${position}`]);
  return {
    bLogicOr: source[`logicOr_${position}`] === true,
    getterId,
    getterParams: v.parse(texts, source[`getterParam_${position}`]).map(numberIfAny),
    operator,
    value: /^(true|false)$/i.test(value) ? value.toLowerCase() === 'true' : numberIfAny(value),
  };
}

function numberIfAny(source: string): string | number {
  // `parseFloat` takes a leading number and ignores what follows: "10" gives 10, "3x" gives 3, and
  // "x3" stays a text. As numbers 10 > 9 holds; as texts it would not.
  const value = Number.parseFloat(source);
  return Number.isNaN(value) ? source : value;
}

/** What is wrong in the tables: getters that nobody registered, and parameters that name no row. */
export function findAluFaults(rows: Iterable<AluRow>, isRegistered: (getterId: string) => boolean): string[] {
  const getters = readOptionalTable('alu_getter_db', GetterRow);
  const faults = [...getters.keys()]
    .filter(getterId => !isRegistered(getterId))
    .map(getterId => `[警告] alu_getter_db中，id=[${getterId}] 的getter未注册！请使用AluManager.registerGetter注册。`);

  for (const { id, conditions } of rows) {
    for (const [index, condition] of conditions.entries()) {
      const getter = getters.get(condition.getterId);
      if (getter) faults.push(...parameterFaults(id, index + 1, condition, getter.paramDbNames));
      else faults.push(`[警告] alu_db中，id=[${id}] getterId_${index + 1}=[${condition.getterId}] getter数据未找到！`);
    }
  }
  return faults;
}

function parameterFaults(id: string, position: number, condition: AluCondition, tableNames: string[]): string[] {
  return tableNames.flatMap((name, index) => {
    // An empty name means that this parameter is not checked as a key of a table.
    if (!name) return [];
    const table = DbManager.getDataBase(name);
    const key = condition.getterParams[index];
    if (!table) {
      return `[警告] alu_getter_db中，id=[${condition.getterId}] paramDbNames[${index}]=[${name}] 对应的配置表未找到！`;
    }
    // The lookup is quiet because the fault is reported through the returned line.
    if (table._get1(key, true) !== undefined) return [];
    return `[警告] alu_db中，id=[${id}] getterParam_${position}[${index}]=[${key}] 对应的key在db[${name}]中未找到！`;
  });
}
