import { Node } from '@/engine/Node';
import { log } from '@/foundation/log';
import { type DataMap, isArray, isMap, isPresent } from './data';

/** Deep equality. Maps must also agree in the order of their keys. A scene node equals only itself. */
export function equal(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (isData(a) && isData(b)) return equal(Object.entries(a), Object.entries(b));
  return listsMatch(a, b, equal);
}

/** Whether `a` holds all that `b` holds. Lists must be of one length. */
export function contain(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (!isData(a) || !isData(b)) return listsMatch(a, b, contain);
  const keys = Object.keys(b);
  return Object.keys(a).length >= keys.length && keys.every(key => contain(memberOf(a, key), b[key]));
}

/** Logs a line for each difference between two maps or lists. */
export function compareObj(a: object, b: object, path = ''): void {
  for (const [key, right] of Object.entries(b)) {
    const left = memberOf(a, key);
    if (isPresent(right) && !isPresent(left)) log.log('diff:', `${path}/${key}`, left, right);
  }
  for (const [key, left] of Object.entries(a)) {
    const right = memberOf(b, key);
    if (isCollection(left) && isCollection(right)) compareObj(left, right, `${path}/${key}`);
    else if (isPresent(left) && left !== right) log.log('diff:', `${path}/${key}`, left, right);
  }
}

export function isZero(value: unknown): boolean {
  return value === 0;
}

/** Element k sets bit k of a signed 32-bit number. */
export function booleanArrayToFlagsNumber(flags: readonly boolean[]): number {
  return flags.slice(0, 32).reduce((bits, flag, bit) => (flag ? bits | (1 << bit) : bits), 0);
}

/** Folds booleans, nested lists and the words `not`, `and` and `or` from left to right, beginning with true. */
export function parseLogicExpressionArray(expression: readonly unknown[]): boolean {
  const warn = (problem: string, ...values: unknown[]) =>
    log.warn(`Tools.parseLogicExpressionArray exp='%s' ${problem}`, JSON.stringify(expression), ...values);
  let result = true;
  let negate = false;
  let operator: string | undefined;

  for (const [index, element] of expression.entries()) {
    const term = isArray(element) ? parseLogicExpressionArray(element) : element;
    if (typeof term === 'boolean') {
      const value: boolean = term !== negate;
      result = operator === 'or' ? result || value : result && value;
      negate = false;
    } else if (term === 'not') {
      negate = !negate;
    } else if (term === 'and' || term === 'or') {
      if (operator) warn('symbol overload index=[%d], origin_symbol=[%s], new_symbol=[%s]', index, operator, term);
      operator = term;
    } else if (typeof term === 'string') {
      warn('unknown symbol index=[%d], symbol=[%s]', index, term);
    }
  }
  return result;
}

function listsMatch(a: unknown, b: unknown, matches: (a: unknown, b: unknown) => boolean): boolean {
  return isArray(a) && isArray(b) && a.length === b.length && a.every((value, index) => matches(value, b[index]));
}

function memberOf(collection: object, key: string): unknown {
  return Object.hasOwn(collection, key) ? Reflect.get(collection, key) : undefined;
}

function isData(value: unknown): value is DataMap {
  return isMap(value) && !(value instanceof Node);
}

function isCollection(value: unknown): value is object {
  return isMap(value) || isArray(value);
}
