import { COMPARISONS } from '@/config/conditions/comparisons';

/** Gives the value of one operand. */
export type Resolver = (operand: string) => number | boolean;
/** A parsed condition or a part of one. False and true are 0 and 1. */
export type Formula = (resolve: Resolver) => number;

const GROUP = /\[(.+?)\]/gs;
const COMPARISON = /[><=!]=?/;

/** In the order in which a side is searched for them. */
const ARITHMETIC: [sign: string, combine: (left: number, right: number) => number][] = [
  ['-', (left, right) => left - right],
  ['+', (left, right) => left + right],
  ['/', (left, right) => left / right],
  ['*', (left, right) => left * right],
  ['%', (left, right) => left % right],
];

/** The loosest first. */
const JUNCTIONS: typeof ARITHMETIC = [
  ['||', (left, right) => left || right],
  ['&&', (left, right) => left && right],
];

/** Square brackets group, and can't be nested. Blanks belong to the term in which they stand. */
export function parseCondition(text: string): Formula {
  const outsideGroups = text.replace(GROUP, group => '_'.repeat(group.length));
  for (const [sign, combine] of JUNCTIONS) {
    const at = outsideGroups.indexOf(sign);
    if (at >= 0) return both(parseCondition(text.slice(0, at)), parseCondition(text.slice(at + sign.length)), combine);
  }
  return outsideGroups === text ? parseLeaf(text) : parseCondition(text.replace(GROUP, '$1'));
}

/** A lone "=" or "!" compares nothing and fails. */
function parseLeaf(text: string): Formula {
  const match = COMPARISON.exec(text);
  if (!match) return parseSide(text);

  const [sign] = match;
  const compare = COMPARISONS.get(sign);
  const left = parseSide(text.slice(0, match.index));
  const right = parseSide(text.slice(match.index + sign.length));
  return both(left, right, (first, second) => (compare?.(first, second) ? 1 : 0));
}

/** A side has one operator and two operands at most; what follows them is ignored. */
function parseSide(text: string): Formula {
  const operator = ARITHMETIC.find(([sign]) => text.includes(sign));
  if (!operator) return parseOperand(text);

  const [sign, combine] = operator;
  const [left, right] = text.split(sign);
  return both(parseOperand(left), parseOperand(right), combine);
}

function parseOperand(text: string): Formula {
  return text === '' ? () => 0 : resolve => Number(resolve(text));
}

/** Both sides are always evaluated, the left one first, so a random term draws whatever the other side says. */
function both(left: Formula, right: Formula, combine: (left: number, right: number) => number): Formula {
  return resolve => combine(left(resolve), right(resolve));
}
