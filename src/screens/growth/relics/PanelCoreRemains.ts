/*
 * Lists the bag's core relics so that one can be worn or the weak ones broken down in one go. A
 * tap stores the chosen relic and redraws the cells; the change button wears that choice, tells
 * the opener and closes. Breaking down keeps the panel open, so it rereads the bag through fill
 * and closes only when no core relic is left.
 */
import type { RelicData } from '@/config/ItemData';
import { CustomItem } from '@/screens/growth/items/CustomItem';
import { mgrRelic, RELIC_SLOT_ID } from '@/systems/mgrRelic';
import { bestFirst } from '@/systems/rules/quality';
import { SCROLL_DISTANCE } from '@/toolkit/components/ScrollPane';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiList } from '@/toolkit/components/UiList';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { isStrongerCore } from './relicPower';

export interface PanelCoreRemainsContext {
  /** Runs when a core relic has been put on. */
  fOnRefresh?: () => void;
}

/** The core relics in the bag: one to put on, or all the weak ones to break down. */
export class PanelCoreRemains extends defineView(
  PopupBase<PanelCoreRemainsContext>,
  'ui://remains/PanelCoreRemains',
  () => ({
    CC_listRemains: UiList,
    CC_buttonBreakDown: UiButton,
    CC_buttonChange: UiButton,
    CC_buttonClose: UiButton,
  }),
) {
  private relicDatas: RelicData[] = [];
  /**
   * Kept as the object and not as an index, because the highlight compares it by identity with the
   * list's entries.
   */
  private curRemainData: RelicData | undefined;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Whoever begins to scroll there means the list above.
    this.buttonBreakDown.tapDistance = SCROLL_DISTANCE;
    this.listRemains.setVirtual();
    this.listRemains.setRenderer(CustomItem, (idx, cell) => {
      const relic = this.relicDatas[idx];
      cell.fillData({ itemId: relic.itemId, type: 'item', amount: 0, bSelected: relic === this.curRemainData, idx });
    });
    this.listRemains.onClickItem(index => {
      ViewManager.triggerViewEvent(this, null, 'clickItem');
      this.curRemainData = this.relicDatas[index];
      this.listRemains.refreshVirtualList();
    });
    this.fill();
  }

  onClickButtonChange(): void {
    const relic = this.curRemainData;
    if (!relic) {
      mgrTip.showMsgTip('请先选中一个遗物');
      return;
    }
    // Wear first, then call back: the opener redraws inside the callback and must already find the
    // new core in the slot.
    mgrRelic.wearRelic(RELIC_SLOT_ID.CORE_SLOT_1, relic.itemId, relic.param.uuid);
    this.context.fOnRefresh?.();
    this.close();
  }

  onClickButtonBreakDown(): void {
    // Weakness is judged against the worn core, so there has to be one to compare with.
    if (!mgrRelic.getRelicDataBySlot(RELIC_SLOT_ID.CORE_SLOT_1)) {
      mgrTip.showMsgTip('尚未穿戴核心遗物，请先穿戴');
      return;
    }
    // Equal counts as weak: if none outranks the worn core and the power changes are 12, 0 and -5,
    // the last two are broken down.
    const weak = this.relicDatas.filter(relic => !isStrongerCore(relic));
    // A choice about to be destroyed is dropped, or the change button would go on to wear a relic
    // that has left the bag.
    if (this.curRemainData && weak.includes(this.curRemainData)) this.curRemainData = undefined;
    mgrRelic.breadDownRelic(weak);
    this.fill();
    if (this.relicDatas.length === 0) this.close();
  }

  onClickButtonClose(): void {
    this.close();
  }

  private fill(): void {
    this.relicDatas = bestFirst(mgrRelic.getAllCoreRelics());
    this.listRemains.numItems = this.relicDatas.length;
    this.setPage('bEmpty', this.relicDatas.length === 0);
  }
}
