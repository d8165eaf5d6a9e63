/*
 * Keeps the cells of a rectangle in one flat array, where a cell's place follows from its distance
 * to the left and bottom edges. The edges and the array belong together: `initSize` sets both, and
 * growing, clearing and filling from a text go through it. A write outside the rectangle grows it
 * first, while `getValue` answers null there. Bounds are listed as left, top, right, bottom, but
 * the sizing methods take left, bottom, right, top.
 */
import { type Cell, GridBase } from './GridBase';
import { type GridBounds, GridText } from './GridText';

/** A dense grid over a rectangle, edges included, that grows on demand. */
export class ArrayGrid extends GridBase {
  left = 0;
  bottom = 0;
  /**
   * Right and top lie one below left and bottom, so an empty grid has width 0 and height 0, and no
   * point is inside it.
   */
  right = -1;
  top = -1;
  /** Row by row from the bottom up. */
  private arr: (Cell | undefined)[] = [];

  get width(): number {
    return this.right - this.left + 1;
  }

  get height(): number {
    return this.top - this.bottom + 1;
  }

  /** Begins anew, with empty cells. */
  initSize(left: number, bottom: number, right: number, top: number): void {
    Object.assign(this, { left, bottom, right, top });
    this.arr = Array.from({ length: this.width * this.height });
  }

  initSizeToGrid(grid: GridBase): void {
    const [left, top, right, bottom] = grid._calcBounds();
    this.initSize(left, bottom, right, top);
  }

  clear(): void {
    this.initSize(0, 0, -1, -1);
  }

  /** Grows to cover the rectangle too. Every cell keeps its value. */
  resizeTo(left: number, bottom: number, right: number, top: number): void {
    if (left >= this.left && bottom >= this.bottom && right <= this.right && top <= this.top) return;

    // The filled cells are taken out with their coordinates before the edges move, because an
    // index means another cell once the width or an edge has changed.
    const cells: [x: number, y: number, value: Cell][] = [];
    this.forEach((...cell) => {
      cells.push(cell);
    });
    // The old edges count even when the grid is empty: a first write at (5, 5) gives columns 0 to
    // 5 and rows 0 to 5.
    this.initSize(
      Math.min(left, this.left),
      Math.min(bottom, this.bottom),
      Math.max(right, this.right),
      Math.max(top, this.top),
    );
    for (const [x, y, value] of cells) this.arr[this.indexOf(x, y)] = value;
  }

  resizeToGrid(grid: GridBase): void {
    const [left, top, right, bottom] = grid._calcBounds();
    this.resizeTo(left, bottom, right, top);
  }

  setValue(x: number, y: number, value: Cell): void {
    this.resizeTo(x, y, x, y);
    this.arr[this.indexOf(x, y)] = value;
  }

  getValue(x: number, y: number): Cell | null {
    const inside = x >= this.left && x <= this.right && y >= this.bottom && y <= this.top;
    return inside ? this.getValueWithoutBoundCheck(x, y) : null;
  }

  /** A column past the right edge reads the next row. */
  getValueWithoutBoundCheck(x: number, y: number): Cell | null {
    return this.arr[this.indexOf(x, y)] ?? null;
  }

  forEach(visitor: (x: number, y: number, value: Cell) => unknown): void {
    for (const [index, value] of this.arr.entries()) {
      if (value !== undefined)
        visitor(this.left + (index % this.width), this.bottom + Math.floor(index / this.width), value);
    }
  }

  getRawArray(): (Cell | undefined)[] {
    // This is the live array, not a copy. The next `initSize` puts another in its place, so a
    // reference kept from before no longer follows the grid.
    return this.arr;
  }

  removeRos(y: number): void {
    if (y < this.bottom || y > this.top) return;
    // The end of the fill is exclusive, so it stops before the first cell of the row above. The
    // emptied row still belongs to the rectangle.
    this.arr.fill(undefined, this.indexOf(this.left, y), this.indexOf(this.left, y + 1));
  }

  /** A text that doesn't fit leaves the grid as it is. */
  fillBySerializeText(text: string, value: Cell): void {
    const marks = GridText.parse(text);
    // All checks come before `initSize`, which would drop the present cells. A width of 0 or less
    // is refused without a warning.
    if (!marks || marks.width <= 0 || !marks.checkSize(text)) return;
    this.initSize(marks.left, marks.bottom, marks.left + marks.width - 1, marks.bottom + marks.rows - 1);
    marks.forEachMarked((x, y) => this.setValue(x, y, value));
  }

  _calcBounds(): GridBounds {
    return [this.left, this.top, this.right, this.bottom];
  }

  private indexOf(x: number, y: number): number {
    // With left -2, bottom 0 and width 8, the cell (5, 5) is at 5 * 8 + 7 = 47.
    return (y - this.bottom) * this.width + (x - this.left);
  }
}
