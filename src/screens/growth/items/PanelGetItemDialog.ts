/*
 * Shows the items from its context in a list, with a sound and a staggered entrance. The cells are
 * drawn by CustomItem, and a click on one opens the item's details above. The list must have its
 * renderer and its count before the entrance is played, since that works on the cells then
 * present.
 */
import type { ItemData } from '@/config/ItemData';
import { Panels } from '@/config/Panels';
import { tween } from '@/engine/tween/Tween';
import { mgrSound } from '@/foundation/mgrSound';
import { UiList } from '@/toolkit/components/UiList';
import { FguiViewLayer } from '@/ui/FguiViewLayer';
import { ViewManager } from '@/ui/ViewManager';
import { CustomPanelBase } from '@/ui/view/CustomPanelBase';
import { defineView } from '@/ui/view/defineView';
import { CustomItem } from './CustomItem';

export interface PanelGetItemDialogContext {
  items: readonly ItemData[];
}

/** One group of items that the player has just received. */
export class PanelGetItemDialog extends defineView(
  CustomPanelBase<PanelGetItemDialogContext>,
  'ui://gotItem/PanelGetItemDialog',
  () => ({ CC_listItems: UiList }),
) {
  override readonly PANEL_NAME = '恭喜获得';

  override getFguiViewLayer(): FguiViewLayer {
    return FguiViewLayer.tip;
  }

  override getShadowAlpha(): number {
    return 0.8;
  }

  override isClickShadowClose(): boolean {
    return true;
  }

  override isTimeStop(): boolean {
    return false;
  }

  override isContentFullScreen(): boolean {
    return true;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { items } = this.context;
    this.listItems.setVirtual();
    this.listItems.setRenderer(CustomItem, (index, cell) => {
      // Each cell gets a record of its own, because CustomItem writes a missing amount into the
      // record it receives. The amount passed is the one received, not the one owned.
      cell.fillData({ itemId: items[index].itemId, amount: items[index].amount, type: 'item' });
    });
    this.listItems.onClickItem(index => ViewManager.openPanel(Panels.PanelItemDetail, { itemId: items[index].itemId }));
    this.listItems.numItems = items.length;
    this.dealCells();
    mgrSound.playSound('reward');
  }

  /** The cells spring up one after another. */
  private dealCells(): void {
    // The first cell starts after 0.1 s and the third after 0.1 + 2 × 0.05 = 0.2 s. Each takes 0.2
    // s, so the third is full size at 0.4 s.
    for (const [index, cell] of this.listItems.children.entries()) {
      cell.setScale(0, 0);
      tween(cell)
        .delay(0.1 + index * 0.05)
        .to(0.2, { scaleX: 1, scaleY: 1 }, { easing: 'backOut' })
        .start();
    }
  }
}
