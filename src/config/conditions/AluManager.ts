/*
 * Decides whether configured conditions hold, singly by row id or combined in a text expression.
 * Other code registers getters that supply the current values; loading builds the rows and then
 * checks them against those getters. `check` compares a getter's value with the configured one,
 * and `parseLogicExpressions` calls it for the rows named in the text. Getters must therefore be
 * registered after `init`, which empties the handlers, and before `onLoad`.
 */
import { log } from '@/foundation/log';
import { Manager } from '@/foundation/managers/Manager';
import { ALU_POSITIONS, type AluCondition, type AluRow, buildAluTable, findAluFaults } from './aluTables';
import { COMPARISONS, type Comparable } from './comparisons';

type Getter = (parameters: AluCondition['getterParams']) => Comparable;
/**
 * An empty text means that the condition has nothing to show.
 */
type Descriptor = (condition: AluCondition, currentValue: Comparable) => string;

/** One operand of a logic expression: a condition row, or else a constant. */
interface LogicItem {
  aluId?: string;
  constValue: boolean;
  bNot: boolean;
  bAnd: boolean;
}

/** The framework's conditions, for ads, channel triggers and guides. While it is switched off, all of them pass. */
export class AluManager extends Manager {
  private static alu_db = new Map<string, AluRow>();
  private static readonly getterHandlers = new Map<string, Getter>();
  private static readonly descriptorHandlers = new Map<string, Descriptor | undefined>();
  /**
   * Keeps the parsed operands, not the outcome, so rows are checked anew at each call, while an
   * unknown word is warned of only when the text is first parsed.
   */
  private static readonly exp_2_logic_array = new Map<string, LogicItem[]>();

  static override init(): void {
    super.init();
    for (const map of [this.alu_db, this.getterHandlers, this.descriptorHandlers, this.exp_2_logic_array]) map.clear();
  }

  static override onLoad(): void {
    super.onLoad();
    this.alu_db = buildAluTable();
    this._checkDb();
  }

  static override _runInspection(): boolean {
    const fields: Record<string, string> = { id: 'S', conditions: 'A' };
    for (const position of ALU_POSITIONS) {
      for (const field of ['getterId', 'operator', 'value']) fields[`${field}_${position}`] = 'S';
      fields[`getterParam_${position}`] = 'SA';
      if (position > 1) fields[`logicOr_${position}`] = 'B';
    }
    // Both inspections run even if the first fails, because the array is filled before `every`
    // looks at it.
    return [
      this._inspectionDb('origin_alu_db', 'm', fields),
      this._inspectionDb('alu_getter_db', 'm', { id: 'S', paramDbNames: 'SA' }),
    ].every(Boolean);
  }

  static registerGetter(getterId: string, getter: Getter, descriptor?: Descriptor): void {
    this.getterHandlers.set(getterId, getter);
    // Without a descriptor this stores undefined, which also removes one from an earlier
    // registration.
    this.descriptorHandlers.set(getterId, descriptor);
  }

  /** Whether a condition row holds. It is read strictly from left to right. */
  static check(aluId: string): boolean {
    if (this.warnIfDisabled() || !aluId) return true;

    let result = false;
    for (const condition of this.alu_db.get(aluId)?.conditions ?? []) {
      const getter = this.getterHandlers.get(condition.getterId);
      const compare = COMPARISONS.get(condition.operator);
      // A condition without a registered getter leaves the result as it was.
      if (!getter || !compare) continue;
      // The getter is called even when the result is already settled.
      const holds = compare(getter(condition.getterParams), condition.value);
      result = condition.bLogicOr ? result || holds : result && holds;
    }
    return result;
  }

  /** Whether an expression such as `A or not B` holds. It too is read from left to right. */
  static parseLogicExpressions(expression: string): boolean {
    if (this.warnIfDisabled() || !expression) return true;

    const items = this.exp_2_logic_array.get(expression) ?? this.parseItems(expression);
    this.exp_2_logic_array.set(expression, items);
    // True is the neutral start, as the first operand is joined with "and" unless the text opens
    // with "or".
    let result = true;
    for (const { aluId, constValue, bNot, bAnd } of items) {
      // The comparison applies the negation: for `not A` with A false, false !== true gives true.
      const holds = (aluId === undefined ? constValue : this.check(aluId)) !== bNot;
      result = bAnd ? result && holds : result || holds;
    }
    return result;
  }

  static getConditionDescs(aluId: string): string[] {
    if (this.warnIfDisabled()) return [];
    const row = this.alu_db.get(aluId);
    if (!row) return [];

    // Covers conditions whether they hold or not. Empty texts drop out, and the row's own text
    // serves if none is left.
    const descs = row.conditions.flatMap(condition => {
      const getter = this.getterHandlers.get(condition.getterId);
      const descriptor = this.descriptorHandlers.get(condition.getterId);
      return (getter && descriptor?.(condition, getter(condition.getterParams))) || [];
    });
    return descs.length > 0 ? descs : [row.desc];
  }

  private static parseItems(expression: string): LogicItem[] {
    const items: LogicItem[] = [];
    let flags = { bNot: false, bAnd: true };
    for (const token of expression.split(' ')) {
      // Only operators and constants ignore case; row ids are looked up as written.
      const word = token.toLowerCase();
      if (word === 'and' || word === 'or') {
        flags.bAnd = word === 'and';
        continue;
      }
      if (word === 'not') {
        flags.bNot = true;
        continue;
      }
      if (word === 'true' || word === 'false') items.push({ constValue: word === 'true', ...flags });
      else if (this.alu_db.has(token)) items.push({ aluId: token, constValue: false, ...flags });
      else log.warn('AluManager.parseLogicExpressions unknown field! exp=[%s] field=[%s]', expression, token);
      // Also reached after an unknown word, so a `not` or `or` before it does not carry over to
      // the next operand.
      flags = { bNot: false, bAnd: true };
    }
    return items;
  }

  private static _checkDb(): void {
    const faults = findAluFaults(this.alu_db.values(), getterId => this.getterHandlers.has(getterId));
    if (faults.length === 0) return;

    const gap = ['', '', ''];
    const summary = `AluManager._checkDb 自检完毕，发现[${faults.length}]处异常。`;
    for (const line of [...gap, 'AluManager._checkDb 开始自检', ...faults, summary, ...gap]) log.warn(line);
  }
}
