import { Node } from '@/engine/Node';

/** A map of plain data whose values are not known yet. */
export type DataMap = Record<string, unknown>;

export type Kind =
  'boolean' | 'number' | 'string' | 'function' | 'array' | 'date' | 'regExp' | 'undefined' | 'null' | 'object';

type Maybe<Value> = Value | null | undefined;
type Collection<Value> = Readonly<Record<string, Maybe<Value>>> | { readonly [index: number]: Maybe<Value> };

/** A map without inherited members, so that any outside text is safe as a key. */
export function createMap<Value = unknown>(): Record<string, Value> {
  return Object.create(null);
}

/**
 * All that a parsed map inherits. Without it, a map that comes where a text or a number belongs would throw in
 * `${value}` and `Number(value)`. No JSON key can hide it, as one named `toString` would hide that.
 */
const PARSED_MAP: object = Object.create(null, { [Symbol.toPrimitive]: { value: () => '[object Object]' } });

/** Nothing of ours lies half as deep, and thousands of levels would overflow the stack of whatever walks them. */
const DEEPEST_JSON = 64;

/**
 * Reads JSON from outside: undefined when it is unreadable. Its maps inherit no name and hold no `__proto__`. What is
 * nested absurdly deep becomes null, and costs the rest nothing.
 */
export function parseJson(text: string): unknown {
  try {
    return disarm(JSON.parse(text), 0);
  } catch {
    return undefined;
  }
}

function disarm(value: unknown, depth: number): unknown {
  if (depth > DEEPEST_JSON) return null;
  if (isArray(value)) return value.map(member => disarm(member, depth + 1));
  if (!isMap(value)) return value;
  const map: DataMap = Object.create(PARSED_MAP);
  for (const [key, member] of Object.entries(value)) if (key !== '__proto__') map[key] = disarm(member, depth + 1);
  return map;
}

/** An outside value as a text to show or keep. A map has none, and a list is its elements joined by ",". */
export function plainText(value: unknown): string {
  if (isArray(value)) return value.map(plainText).join(',');
  return isPresent(value) && !isMap(value) ? `${value}` : '';
}

/** The kind of a value. Objects of classes count as maps, which are named `object`. */
export function getType(value: unknown): Kind {
  if (value === null) return 'null';
  if (Array.isArray(value)) return 'array';
  if (value instanceof Date) return 'date';
  if (value instanceof RegExp) return 'regExp';
  const type = typeof value;
  if (type === 'bigint') return 'number';
  return type === 'symbol' ? 'string' : type;
}

export function isMap(value: unknown): value is DataMap {
  return getType(value) === 'object';
}

export function isArray(value: unknown): value is unknown[] {
  return Array.isArray(value);
}

export function isPresent<Value>(value: Maybe<Value>): value is Value {
  return value !== null && value !== undefined;
}

/**
 * Lays a stored map over its defaults. A field that is missing or of another kind than its default keeps that.
 * So does a number below 0 or beyond counting: stored numbers are counts, spans and moments.
 */
export function withDefaults<Fields extends object>(stored: unknown, defaults: Fields): Fields {
  if (!isMap(stored)) return defaults;
  const usable = Object.entries(stored).filter(([field, value]) => {
    const fallback: unknown = Reflect.get(defaults, field);
    if (typeof value === 'number' && !(value >= 0 && value <= Number.MAX_SAFE_INTEGER)) return false;
    return isPresent(value) && (!isPresent(fallback) || getType(value) === getType(fallback));
  });
  return { ...defaults, ...Object.fromEntries(usable) };
}

/** Walks in key order (whole numbers first), passes over empty values, and stops when the visitor answers true. */
export function forEachMap<Value>(
  map: Maybe<Collection<Value>>,
  visitor: (key: string, value: Value) => unknown,
  sortKeys = false,
): void {
  if (!map) return;
  const keys = Object.keys(map);
  if (sortKeys) keys.sort();
  for (const key of keys) {
    const value: Maybe<Value> = Reflect.get(map, key);
    if (isPresent(value) && visitor(key, value)) return;
  }
}

/** Like `forEachMap`, but a list gives its indexes as numbers and its empty elements too. */
export function forEachAny<Value>(
  collection: Maybe<Collection<Value>>,
  visitor: (key: string | number, value: Value) => unknown,
): void {
  if (Array.isArray(collection)) collection.some((value, index) => visitor(index, value));
  else forEachMap(collection, visitor);
}

/** The length of a list, or how many values of a map are not empty. */
export function getObjSize(collection: Maybe<object>): number {
  return isArray(collection) ? collection.length : Object.values(collection ?? {}).filter(isPresent).length;
}

/** The length of a list, or how many keys a map has. */
export function getTableCount(collection: Maybe<object>): number {
  return isArray(collection) ? collection.length : Object.keys(collection ?? {}).length;
}

/** Copies maps and lists at every depth. Scene nodes are shared; an object of a class loses its methods. */
export function deepClone<Value>(value: Value): Value;
export function deepClone(value: unknown): unknown {
  if (isArray(value)) return value.map(deepClone);
  if (!isMap(value) || value instanceof Node) return value;
  const copy = Object.fromEntries(Object.entries(value).map(([key, member]) => [key, deepClone(member)]));
  return value instanceof Object ? copy : Object.setPrototypeOf(copy, Object.getPrototypeOf(value));
}
