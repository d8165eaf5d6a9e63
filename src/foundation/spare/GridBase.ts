import type { GridBounds } from './GridText';

export type Cell = number | string | boolean;

/** What the sparse and the dense grid share. Cells compare loosely: a number equals its own text. */
export abstract class GridBase {
  abstract getValue(x: number, y: number): Cell | null | undefined;
  abstract forEach(visitor: (x: number, y: number, value: Cell) => unknown): void;
  abstract _calcBounds(): GridBounds;

  calcCenterPoint(): [x: number, y: number] {
    const [left, top, right, bottom] = this._calcBounds();
    return [(left + right) / 2, (top + bottom) / 2];
  }

  /** How many cells hold the value both here and in the other grid. */
  calcIntersectionNums(other: GridBase, value: Cell): number {
    return this.cellsHolding(value).filter(([x, y]) => other.holds(x, y, value)).length;
  }

  holds(x: number, y: number, value: Cell): boolean {
    const cell = this.getValue(x, y);
    return cell !== null && cell !== undefined && String(cell) === String(value);
  }

  cellsHolding(value: Cell): [x: number, y: number][] {
    const cells: [number, number][] = [];
    this.forEach((x, y) => {
      if (this.holds(x, y, value)) cells.push([x, y]);
    });
    return cells;
  }
}
