/*
 * Lists the equipment among the drops of a running battle and lets the player leave or go on. The
 * pieces are picked once, when the layout is ready, so later drops don't join an open bag. Both
 * buttons close the panel and report through the callbacks of the context.
 */
import type { DropItemEntry } from '@/battle/stage/loot/dropEntries';
import { isEquipmentData } from '@/config/ItemData';
import { CustomEquipmentItem } from '@/screens/growth/equipment/CustomEquipmentItem';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiGroup } from '@/toolkit/components/UiGroup';
import { UiList } from '@/toolkit/components/UiList';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';
import { LOOT_CELL_SIZE, popCellsIn } from './lootCells';

export interface PanelGameBagContext {
  accumulateDropItems: readonly DropItemEntry[];
  fOnExit(): void;
  fOnContinue(): void;
}

/** The equipment that has dropped so far, and the way out of a battle. */
export class PanelGameBag extends defineView(PanelBase<PanelGameBagContext>, 'ui://game/PanelGameBag', () => ({
  CC_listItems: UiList,
  CC_nodeNoneReward: UiGroup,
  cc_buttonBack: UiButton,
  cc_buttonContinue: UiButton,
})) {
  override readonly PANEL_NAME = '战利品';

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const drops = this.context.accumulateDropItems;
    // Filters into a new array, so the battle's own list stays untouched. The indexes of the list
    // refer to these pieces, not to all drops.
    const pieces = drops.filter(isEquipmentData).filter(({ itemId }) => mgrEquipment.isItemEquipment(itemId));
    this.nodeNoneReward.visible = pieces.length === 0;
    this.listItems.setVirtual();
    this.listItems.setRenderer(CustomEquipmentItem, (index, cell) => {
      cell.setSize(LOOT_CELL_SIZE, LOOT_CELL_SIZE);
      cell.fillData(pieces[index]);
    });
    // Set after the renderer, which fills the cells; they must exist before popCellsIn gets them.
    this.listItems.numItems = pieces.length;
    popCellsIn(this.listItems.children, 0.05);
  }

  onClickButtonBack(): void {
    // Leaving closes the bag before the callback runs, whereas going on calls back first.
    this.close();
    this.context.fOnExit();
  }

  onClickButtonContinue(): void {
    this.context.fOnContinue();
    this.close();
  }
}
