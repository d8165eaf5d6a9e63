import { GEvent } from '../input/GEvent';
import type { UiObject } from '../objects/UiObject';
import type { ComponentData, ListData } from '../packageData';
import { CellPool } from './CellPool';
import { ListLines } from './ListLines';
import { UiComponent } from './UiComponent';

/** How far beyond its view a virtual list keeps cells, for what reaches out of them. */
const VIRTUAL_MARGIN = 24;
const SHARES = { left: 0, top: 0, center: 0.5, middle: 0.5, right: 1, bottom: 1 };
const PLAIN_COLUMN: ListData = {
  item: '',
  direction: 'column',
  columns: 1,
  gap: [0, 0],
  padding: [0, 0, 0, 0],
  align: 'left',
  verticalAlign: 'top',
};

/** Cells in rows and columns. A virtual list has cells only for the items in view and uses them again. */
export class UiList extends UiComponent {
  defaultItem = '';
  itemRenderer: ((index: number, cell: UiObject) => void) | undefined;
  /** Chooses the address of each item's cell. */
  itemProvider: ((index: number) => string | undefined) | undefined;

  #layout = PLAIN_COLUMN;
  #lines = new ListLines(1, 0);
  readonly #pool = new CellPool();
  /** By item: its cell. */
  readonly #cells = new Map<number, UiObject>();
  #virtual = false;
  /** The item of the first child. */
  #first = 0;
  #busy = false;

  constructor() {
    super();
    this.on(GEvent.CLICK, event => this.#reportClick(event));
    this.on(GEvent.SCROLL, () => {
      if (this.#virtual) this.#refresh(false);
    });
  }

  override get isTapTarget(): boolean {
    return false;
  }

  get numItems(): number {
    return this.#virtual ? this.#lines.count : this.numChildren;
  }

  /** Makes and fills the cells at once, also when the number stays the same. */
  set numItems(count: number) {
    if (!this.#virtual) this.#adoptChildren();
    this.#lines.count = count;
    this.#refresh(true);
  }

  setVirtual(): void {
    this.#virtual = true;
  }

  /** Sets the renderer for cells of one class. */
  setRenderer<Cell extends UiObject>(
    kind: abstract new (...args: never[]) => Cell,
    render: (index: number, cell: Cell) => void,
  ): void {
    this.itemRenderer = (index, cell) => {
      if (!(cell instanceof kind)) throw new Error(`The cells of the list ${this.name} are not of class ${kind.name}.`);
      render(index, cell);
    };
  }

  onClickItem(listener: (index: number, cell: UiObject) => void): void {
    this.on(GEvent.CLICK_ITEM, cell => listener(this.indexOfCell(cell), cell));
  }

  /** Fills the cells anew. */
  refreshVirtualList(): void {
    this.#refresh(true);
  }

  /** The item that a cell shows, or -1. */
  indexOfCell(cell: UiObject): number {
    const index = this.getChildIndex(cell);
    return index < 0 ? -1 : this.#first + index;
  }

  /** Scrolls as little as it takes to show an item whole, or, with `toStart`, until it comes first. */
  scrollToView(index: number, animate = false, toStart = false): void {
    const pane = this.scrollPane;
    if (!pane || index < 0 || index >= this.numItems) return;
    const lines = this.#lines;
    const start = lines.startOf(index);
    const end = start + lines.lengthOf(index - (index % lines.itemsPerLine)) + this.#lengthPadding;
    const position = toStart ? start : Math.min(start, Math.max(this.#scrolled, end - this.#lengthOf(this)));
    if (this.#isRow) pane.scrollTo(position, 0, animate);
    else pane.scrollTo(0, position, animate);
  }

  /** Makes the list as long as its items. */
  resizeToFit(): void {
    const length = this.#lines.total + this.#lengthPadding;
    if (this.#isRow) this.width = length;
    else this.height = length;
  }

  override constructExtension(data: ComponentData): void {
    this.#layout = data.list ?? PLAIN_COLUMN;
    this.defaultItem = this.#layout.item;
    this.#lines = new ListLines(this.#layout.columns, this.#layout.gap[this.#isRow ? 0 : 1]);
  }

  override handleChildChanged(): void {
    this.#relayout();
  }

  override dispose(): void {
    this.#busy = true;
    this.#pool.dispose();
    super.dispose();
  }

  protected override handleSizeChanged(): void {
    super.handleSizeChanged();
    this.#relayout();
  }

  get #isRow(): boolean {
    return this.#layout.direction === 'row';
  }

  get #scrolled(): number {
    return (this.#isRow ? this.scrollPane?.posX : this.scrollPane?.posY) ?? 0;
  }

  get #lengthPadding(): number {
    const [left, top, right, bottom] = this.#layout.padding;
    return this.#isRow ? left + right : top + bottom;
  }

  #lengthOf(object: UiObject): number {
    return this.#isRow ? object.width : object.height;
  }

  #relayout(): void {
    if (this.#busy) return;
    if (!this.#virtual) this.#adoptChildren();
    this.#refresh(false);
  }

  /** Code may add and remove the cells of a plain list by itself. */
  #adoptChildren(): void {
    this.#cells.clear();
    for (const [index, child] of this.children.entries()) this.#cells.set(index, child);
    this.#lines.count = this.numChildren;
  }

  #refresh(redraw: boolean): void {
    if (this.#busy || this.isDisposed) return;
    this.#busy = true;
    try {
      this.#fitColumns();
      this.#fill(redraw);
      // Fewer or shorter items can pull the view back, which brings other items into it.
      const scrolled = this.#scrolled;
      this.#sizeContent();
      if (this.#virtual && scrolled !== this.#scrolled) this.#fill(false);
      this.#placeCells();
    } finally {
      this.#busy = false;
    }
  }

  #fitColumns(): void {
    const { cellWidth, gap, padding } = this.#layout;
    if (!cellWidth) return;
    const room = this.width - padding[0] - padding[2] + gap[0];
    this.#lines.itemsPerLine = Math.max(1, Math.floor(room / (cellWidth + gap[0])));
  }

  /** Gives a cell to every item that needs one, and keeps the children in the order of the items. */
  #fill(redraw: boolean): void {
    const lines = this.#lines;
    const viewStart = this.#scrolled - this.#lengthPadding - VIRTUAL_MARGIN;
    const viewEnd = this.#virtual ? this.#scrolled + this.#lengthOf(this) + VIRTUAL_MARGIN : Number.POSITIVE_INFINITY;
    this.#first = this.#virtual && lines.usualLength > 0 ? lines.firstAt(viewStart) : 0;
    this.#releaseOutside(this.#first, this.#virtual ? lines.firstAt(viewEnd) + lines.itemsPerLine : lines.count);

    let next = this.#first;
    let start = lines.startOf(next);
    while (next < lines.count && start < viewEnd) {
      const lineFirst = next;
      while (next < Math.min(lineFirst + lines.itemsPerLine, lines.count)) this.#showItem(next++, redraw);
      start += lines.lengthOf(lineFirst) + lines.gap;
    }
    this.#releaseOutside(this.#first, next);
    this.#pool.detach();
  }

  #releaseOutside(from: number, end: number): void {
    for (const [index, cell] of this.#cells) {
      if (index >= from && index < end) continue;
      this.#cells.delete(index);
      this.#pool.put(cell);
    }
  }

  #showItem(index: number, redraw: boolean): void {
    const known = this.#cells.get(index);
    const cell = known && !redraw ? known : this.#cellFor(index, known);
    this.addChildAt(cell, index - this.#first);
    if (redraw || cell !== known) this.itemRenderer?.(index, cell);
    this.#lines.setLength(index, this.#lengthOf(cell));
  }

  #cellFor(index: number, known: UiObject | undefined): UiObject {
    const url = this.itemProvider?.(index) || this.defaultItem;
    if (known && (!this.itemProvider || known.packageItem?.url === url)) return known;
    if (known) this.#pool.put(known);
    const cell = this.#pool.take(url);
    this.#cells.set(index, cell);
    return cell;
  }

  #sizeContent(): void {
    const length = this.#lines.total + this.#lengthPadding;
    this.scrollPane?.setContentSize(this.#isRow ? length : this.width, this.#isRow ? this.height : length);
  }

  #placeCells(): void {
    const { padding, gap, align, verticalAlign } = this.#layout;
    const lines = this.#lines;
    const isRow = this.#isRow;
    const room = Math.max(0, this.#lengthOf(this) - this.#lengthPadding - lines.total);
    const crossGap = gap[isRow ? 1 : 0];
    const crossRoom = isRow ? this.height - padding[1] - padding[3] : this.width - padding[0] - padding[2];
    // Where the width decides on the columns, a few cells stand in the first of them.
    const perLine = this.#layout.cellWidth ? lines.itemsPerLine : Math.min(lines.itemsPerLine, lines.count);

    let start = lines.startOf(this.#first) + room * SHARES[isRow ? align : verticalAlign];
    for (let index = 0; index < this.numChildren; index += 1) {
      const cell = this.children[index];
      if (this.#layout.stretch) cell.width = crossRoom;
      const place = index % lines.itemsPerLine;
      if (index > 0 && place === 0) start += lines.lengthOf(this.#first + index - lines.itemsPerLine) + lines.gap;
      const step = (isRow ? cell.height : cell.width) + crossGap;
      const cross = place * step + (crossRoom - step * perLine + crossGap) * SHARES[isRow ? verticalAlign : align];
      cell.setCorner(padding[0] + (isRow ? start : cross), padding[1] + (isRow ? cross : start));
    }
  }

  #reportClick(event: GEvent): void {
    let cell = event.initiator;
    while (cell && cell.parent !== this) cell = cell.parent;
    if (cell) this.node.emit(GEvent.CLICK_ITEM, cell, event);
  }
}
