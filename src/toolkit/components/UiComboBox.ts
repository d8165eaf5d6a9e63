import { GEvent } from '../input/GEvent';
import type { ComponentData, InstanceData } from '../packageData';
import { UiButton } from './UiButton';
import { UiList } from './UiList';

/** A button that shows one of several texts and folds out its part "list" for choosing another. */
export class UiComboBox extends UiButton {
  #items: readonly string[] = [];
  #index = -1;
  #list: UiList | undefined;

  get items(): readonly string[] {
    return this.#items;
  }

  set items(items: readonly string[]) {
    this.#items = items;
    if (this.#list) this.#list.numItems = items.length;
    this.selectedIndex = items.length > 0 ? 0 : -1;
  }

  get selectedIndex(): number {
    return this.#index;
  }

  set selectedIndex(index: number) {
    this.#index = index;
    this.title = this.#items[index] ?? '';
  }

  override constructExtension(data: ComponentData): void {
    super.constructExtension(data);
    const list = this.findChild('list');
    if (!(list instanceof UiList)) return;

    this.#list = list;
    list.visible = false;
    list.itemRenderer = (index, cell) => {
      cell.text = this.#items[index];
    };
    list.onClickItem(index => {
      this.selectedIndex = index;
      this.node.emit(GEvent.STATUS_CHANGED, this);
    });
    // A click on an item bubbles up to here, which folds the list in again.
    this.onClick(() => {
      list.visible = !list.visible;
    });
  }

  override setup_afterAdd(data: InstanceData): void {
    super.setup_afterAdd(data);
    if (data.items) this.items = data.items;
  }
}
