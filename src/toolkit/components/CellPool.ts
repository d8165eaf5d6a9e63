import { ObjectFactory } from '../ObjectFactory';
import type { UiObject } from '../objects/UiObject';

/** The cells that a list doesn't need just now. */
export class CellPool {
  private readonly cells: UiObject[] = [];

  /** The cell that was put last is taken first: it is most likely still attached. */
  take(url: string): UiObject {
    const index = this.cells.findLastIndex(cell => cell.packageItem?.url === url && !cell.isDisposed);
    if (index >= 0) return this.cells.splice(index, 1)[0];

    const cell = ObjectFactory.createObject(url);
    if (!cell) throw new Error(`The list item ${url} is not in a loaded package.`);
    return cell;
  }

  put(cell: UiObject): void {
    this.cells.push(cell);
  }

  /** Takes those cells off their list that nobody has taken again. */
  detach(): void {
    for (const cell of this.cells) cell.removeFromParent();
  }

  dispose(): void {
    for (const cell of this.cells.splice(0)) cell.dispose();
  }
}
