/** Where the lines of a list lie along its length. A line is as long as its longest item. */
export class ListLines {
  count = 0;
  /** The length of items that have not been seen yet. */
  usualLength = 0;
  private readonly lengths: number[] = [];

  constructor(
    public itemsPerLine: number,
    readonly gap: number,
  ) {}

  setLength(index: number, length: number): void {
    this.lengths[index] = length;
    this.usualLength ||= length;
  }

  /** The length of the line that begins with the item `first`. */
  lengthOf(first: number): number {
    let length = 0;
    for (let index = first; index < Math.min(first + this.itemsPerLine, this.count); index += 1) {
      length = Math.max(length, this.lengths[index] ?? this.usualLength);
    }
    return length;
  }

  /** Where the line of an item begins. */
  startOf(index: number): number {
    let start = 0;
    for (let first = 0; first + this.itemsPerLine <= index; first += this.itemsPerLine) {
      start += this.lengthOf(first) + this.gap;
    }
    return start;
  }

  /** The first item of the line at a position; beyond the end, of the last line. */
  firstAt(position: number): number {
    let first = 0;
    let end = this.lengthOf(0) + this.gap;
    while (end <= position && first + this.itemsPerLine < this.count) {
      first += this.itemsPerLine;
      end += this.lengthOf(first) + this.gap;
    }
    return first;
  }

  get total(): number {
    if (this.count === 0) return 0;
    const last = this.count - 1;
    return this.startOf(last) + this.lengthOf(last - (last % this.itemsPerLine));
  }
}
