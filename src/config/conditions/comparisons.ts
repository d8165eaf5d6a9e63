export type Comparable = number | string | boolean;

/** A number and its text count as equal, since tables hold both. */
function same(left: Comparable, right: Comparable): boolean {
  return typeof left === typeof right ? left === right : Number(left) === Number(right);
}

/** The six operators of both condition languages. */
export const COMPARISONS = new Map<string, (left: Comparable, right: Comparable) => boolean>([
  ['==', same],
  ['!=', (left, right) => !same(left, right)],
  ['>', (left, right) => left > right],
  ['>=', (left, right) => left >= right],
  ['<', (left, right) => left < right],
  ['<=', (left, right) => left <= right],
]);
