import { log } from '@/foundation/log';

export type GridBounds = [left: number, top: number, right: number, bottom: number];

/** A grid's text form, `left|bottom|width|run`: the run has a 1 for each marked cell, from the bottom row up. */
export class GridText {
  readonly rows: number;

  private constructor(
    readonly left: number,
    readonly bottom: number,
    readonly width: number,
    private readonly run: string,
  ) {
    this.rows = Math.floor(run.length / width);
  }

  static parse(text: string): GridText | undefined {
    const fields = text.split('|');
    if (fields.length < 4) {
      log.warn('警告] Grid.fillBySerializeText text format error!', text);
      return undefined;
    }
    const [left, bottom, width] = fields.map(field => Number.parseInt(field, 10) || 0);
    return new GridText(left, bottom, width, fields[3]);
  }

  /** Whether the run fills whole rows. If not, it warns with the size and the details. */
  checkSize(...details: unknown[]): boolean {
    const fits = this.width * this.rows === this.run.length;
    if (!fits) log.warn('警告] fillBySerializeText format error! size = ', this.width, this.rows, ...details);
    return fits;
  }

  forEachMarked(visitor: (x: number, y: number) => void): void {
    for (let index = 0; index < this.run.length; index++) {
      if (this.run[index] === '1')
        visitor(this.left + (index % this.width), this.bottom + Math.floor(index / this.width));
    }
  }
}
