/*
 * Holds cells in nested records, first by row and then by column, so that only written cells take
 * up room and coordinates may be negative. The bounds aren't stored but worked out from the keys
 * at each call. Reading for one value goes through `cellsHolding`, and trimming, mirroring and
 * splitting build new grids from its list, leaving this one alone. The text form joins the bounds
 * with the marks of `markRows`, and `fillBySerializeText` reads it back.
 */
import { Vec2 } from '@/engine/math/Vec2';
import { forEachMap } from '@/foundation/helpers/data';
import { log } from '@/foundation/log';
import { type Cell, GridBase } from './GridBase';
import { type GridBounds, GridText } from './GridText';

/** A sparse grid, open in every direction. */
export class Grid extends GridBase {
  /** A removed row stays as null, and still counts in the bounds. */
  private rows: Record<string, Record<string, Cell> | null> = {};

  clear(): void {
    this.rows = {};
  }

  /** Tells whether the cell changed. */
  setValue(x: number, y: number, value: Cell): boolean {
    // The comparison is by text, so writing '7' over 7 changes nothing, and the cell keeps its
    // number.
    if (this.holds(x, y, value)) return false;
    const row = this.rows[y] ?? {};
    row[x] = value;
    this.rows[y] = row;
    return true;
  }

  getValue(x: number, y: number): Cell | null {
    return this.rows[y]?.[x] ?? null;
  }

  removeRos(y: number): void {
    // This makes an entry even for a row that was never written, so a row far away can stretch the
    // bounds of a grid that has cells.
    this.rows[y] = null;
  }

  calcNums(value: Cell): number {
    return this.cellsHolding(value).length;
  }

  /** Stops when the visitor answers true. */
  forEach(visitor: (x: number, y: number, value: Cell) => unknown): void {
    // The answer is kept outside both walks: the inner one ends only its own row, and the outer
    // one needs the same answer to end as well.
    let stopped: unknown;
    forEachMap(this.rows, (y, row) => {
      forEachMap(row, (x, value) => {
        stopped = visitor(Number(x), Number(y), value);
        return stopped;
      });
      return stopped;
    });
  }

  _calcBounds(): GridBounds {
    const columns = Object.values(this.rows).flatMap(row => Object.keys(row ?? {}).map(Number));
    // Without a cell, `Math.min` would give Infinity. These bounds have width 0 and height 0
    // instead, also when only removed rows are left.
    if (columns.length === 0) return [0, -1, -1, 0];
    const rows = Object.keys(this.rows).map(Number);
    return [Math.min(...columns), Math.max(...rows), Math.max(...columns), Math.min(...rows)];
  }

  mergeGrid(other: GridBase, value: Cell): void {
    // The list is complete before the first write. Cells of this grid at the same places are
    // overwritten.
    for (const [x, y] of other.cellsHolding(value)) this.setValue(x, y, value);
  }

  /** A new grid with only the cells that hold the value. */
  trim(value: Cell): Grid {
    return Grid.of(this.cellsHolding(value), value);
  }

  /** As `trim`, mirrored at the line between the columns -1 and 0. */
  flip(value: Cell): Grid {
    // Column 0 becomes -1 and column -3 becomes 2, so mirroring twice gives the columns back.
    const mirrored = this.cellsHolding(value).map(([x, y]) => [-x - 1, y]);
    return Grid.of(mirrored, value);
  }

  /** As `trim`, cut in two at the line between the columns -1 and 0. */
  hSplit(value: Cell): [left: Grid, right: Grid] {
    const cells = this.cellsHolding(value);
    const left = cells.filter(([x]) => x < 0);
    const right = cells.filter(([x]) => x >= 0);
    return [Grid.of(left, value), Grid.of(right, value)];
  }

  serializeToText(value: Cell): string {
    // The bounds cover all cells, also those with another value, which are written as 0. The cells
    // (0, 0) and (2, 1) give 0|0|3|100001.
    const [left, , right, bottom] = this._calcBounds();
    return [left, bottom, right - left + 1, this.markRows(value).join('')].join('|');
  }

  fillBySerializeText(text: string, value: Cell): void {
    // The old cells go before the text is read, so a text that is refused leaves the grid empty.
    this.clear();
    const marks = GridText.parse(text);
    if (marks?.checkSize()) marks.forEachMarked((x, y) => this.setValue(x, y, value));
  }

  debugDump(value: Cell): void {
    const bounds = this._calcBounds();
    const [left, , right, bottom] = bounds;
    if (right < left) {
      log.log('Grid.debugDump empty!');
      return;
    }
    // A removed or missing row prints as an empty line, unlike a row without the value, which
    // prints zeros. The lines are reversed to show the top row first.
    const lines = this.markRows(value).map((marks, index) => (this.rows[bottom + index] ? marks : ''));
    log.log('bounds', bounds);
    log.log(lines.reverse().join('\n'));
  }

  convertToGridSpace(px: number, py: number, cellWidth: number, cellHeight: number, out = new Vec2()): Vec2 {
    // Rounding down keeps the cells even across zero: with a width of 50, the pixel -1 is in
    // column -1, not 0.
    return out.set(Math.floor(px / cellWidth), Math.floor(py / cellHeight));
  }

  convertToPixelSpace(x: number, y: number, cellWidth: number, cellHeight: number, out = new Vec2()): Vec2 {
    return out.set(x * cellWidth, y * cellHeight);
  }

  /** A text of ones and zeros for each row, from the bottom up. */
  private markRows(value: Cell): string[] {
    const [left, top, right, bottom] = this._calcBounds();
    return Array.from({ length: top - bottom + 1 }, (_, row) => {
      const isMarked = (column: number) => this.holds(left + column, bottom + row, value);
      return Array.from({ length: right - left + 1 }, (_, column) => Number(isMarked(column))).join('');
    });
  }

  private static of(cells: readonly (readonly number[])[], value: Cell): Grid {
    const grid = new Grid();
    for (const [x, y] of cells) grid.setValue(x, y, value);
    return grid;
  }
}
