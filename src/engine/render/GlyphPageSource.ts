import { rowsOf } from './canvases';
import { PiecemealSource, type Put } from './PiecemealSource';

/** A page of glyphs. A new character sends only its own rows. */
export class GlyphPageSource extends PiecemealSource {
  /** Every row from this one down is empty. */
  private inkedHeight = 0;
  private readonly changedRows = new Map<number, number>();

  constructor(private readonly context: CanvasRenderingContext2D) {
    super({ width: context.canvas.width, height: context.canvas.height });
  }

  markChanged(top: number, height: number): void {
    this.changedRows.set(top, height);
    this.inkedHeight = Math.max(this.inkedHeight, top + height);
  }

  /** Before the frame is drawn. */
  flush(): void {
    if (this.changedRows.size > 0) this.update();
  }

  protected send(put: Put, isEmpty: boolean): void {
    const { pixelHeight, changedRows } = this;
    if (isEmpty) changedRows.clear();
    if (isEmpty && this.inkedHeight > 0) changedRows.set(0, this.inkedHeight);
    for (const [top, height] of changedRows) {
      // One row more, since filtering reads it and it may still hold what was there before the page was cleared.
      put(rowsOf(this.context, top, Math.min(height + 1, pixelHeight - top)), 0, top);
    }
    changedRows.clear();
  }
}
