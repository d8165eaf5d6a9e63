/*
 * Places the shown children one after another along the flow's direction, centred across it, and
 * does so again at each reported child change. Without flow data it leaves them where they are.
 */
import type { UiObject } from '../objects/UiObject';
import type { ComponentData, FlowData } from '../packageData';
import { UiComponent } from './UiComponent';

/** Objects that show, move and fade together. A row or column lines up the visible ones and takes their size. */
export class UiGroup extends UiComponent {
  #flow: FlowData | undefined;
  #arranging = false;

  override constructExtension(data: ComponentData): void {
    this.#flow = data.flow;
    this.ensureLayout();
  }

  ensureLayout(): void {
    if (!this.#flow || this.#arranging) return;
    // Moving a member can lead back here through handleChildChanged; the flag ends such nested
    // calls.
    this.#arranging = true;
    const { direction, gap } = this.#flow;
    const isRow = direction === 'row';
    const members = this.children.filter(child => child.isShown);
    const breadth = Math.max(0, ...members.map(member => (isRow ? member.height : member.width)));

    let length = 0;
    for (const member of members) {
      if (isRow) member.setCorner(length, (breadth - member.height) / 2);
      else member.setCorner((breadth - member.width) / 2, length);
      length += (isRow ? member.width : member.height) + gap;
    }
    // Takes off the gap after the last member: widths 50 and 30 with gap 10 add up to 100, so the
    // row becomes 90 wide.
    length = Math.max(0, length - gap);
    this.setSize(isRow ? length : breadth, isRow ? breadth : length);
    this.#arranging = false;
  }

  override handleChildChanged(child: UiObject): void {
    super.handleChildChanged(child);
    this.ensureLayout();
  }
}
