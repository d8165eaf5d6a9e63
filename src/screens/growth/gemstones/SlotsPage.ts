/*
 * Lets the player pick a slot, see the stones that fit it and put one in. Everything shown follows
 * from the chosen slot: select() changes it and fill() redraws the page from it, so no other state
 * says whether the list is open. The panel calls build() once and then fill() on each visit or bag
 * change. Slots that are still locked are opened by watching an ad, in order.
 */
import type { GemstoneData } from '@/config/ItemData';
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { mgrSound } from '@/foundation/mgrSound';
import { attributeName } from '@/screens/names';
import { NINE } from '@/screens/numbered';
import { percentTo } from '@/screens/percent';
import { watchAd } from '@/screens/watchAd';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { bestFirst } from '@/systems/rules/quality';
import { mgrTip } from '@/ui/tips/mgrTip';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import { CustomGemstone } from './CustomGemstone';
import type { PanelGemstone } from './PanelGemstone';

/**
 * The literal members of NINE, which lets names such as `slot${slotId}` be checked against the
 * view's components. 0 is added separately where no slot is chosen.
 */
type SlotId = (typeof NINE)[number];

/** The turtle's page: nine slots, and below them the sum of their bonuses or the stones that fit the chosen one. */
export class SlotsPage {
  /** 0 while no list is open. */
  private curSelectSlotId: SlotId | 0 = 0;
  /**
   * What the list shows, by index. The renderer and the click handler both look up their stone
   * here, so it must be replaced before numItems is set.
   */
  private gemstoneDatas: GemstoneData[] = [];

  constructor(private readonly view: PanelGemstone) {}

  build(): void {
    const { view } = this;
    for (const slotId of NINE) {
      FguiTools.registerTouchHandler(view[`slot${slotId}`], event => {
        if (event.bClicked) this.onClickSlot(slotId);
      });
    }
    // The ad entry is announced only while some slot is still locked, since otherwise the page has
    // no use for it.
    if (NINE.some(slotId => !mgrGemstone.isSlotUnlock(slotId)))
      view.onAdUiShow(AD_EVENT_DB_ID.reward_unlock_gemstone_slot);
    view.listGemstone.setVirtual();
    view.listGemstone.setRenderer(CustomGemstone, (index, cell) => cell.fillData(this.gemstoneDatas[index], index));
    view.listGemstone.onClickItem(index => this.onClickGemstone(this.gemstoneDatas[index]));
  }

  fill(): void {
    const { view, curSelectSlotId } = this;
    view.controllerMainState.selectedPage = curSelectSlotId ? 'gemstone' : 'info';
    view.buttonCloseList.visible = curSelectSlotId !== 0;
    if (curSelectSlotId) this.fillList(curSelectSlotId);
    else this.fillBonuses();
    for (const slotId of NINE) view[`slot${slotId}`].fillData(slotId, curSelectSlotId);
  }

  closeList(): void {
    // With no list open this does nothing, which spares a refill and a scroll.
    if (this.curSelectSlotId) this.select(0);
  }

  private select(slotId: SlotId | 0): void {
    this.curSelectSlotId = slotId;
    this.fill();
    this.view.listGemstone.scrollPane?.scrollTop();
  }

  private fillList(slotId: SlotId): void {
    const worn = mgrGemstone.wearedGemstones[slotId];
    const inBag = bestFirst(mgrGemstone.getGemstones(mgrGemstone.getGemstoneTypeBySlotId(slotId)));
    // The worn stone leads whatever its quality: with W worn and A, B in the bag the list is W, A,
    // B. The rest is sorted best first.
    this.gemstoneDatas = worn ? [worn, ...inBag] : inBag;
    this.view.listGemstone.numItems = this.gemstoneDatas.length;
    this.view.nodeNoGemstone.visible = this.gemstoneDatas.length === 0;
  }

  private fillBonuses(): void {
    const bonuses = Object.entries(mgrGemstone.getGemstoneAttributes(mgrGemstone.wearedGemstones));
    this.view.nodeNoAddAttr.visible = bonuses.length === 0;
    for (const [index, box] of NINE.entries()) {
      const nameLabel = this.view[`attributeName${box}`];
      const valueLabel = this.view[`attributeValue${box}`];
      // `index` counts from 0 while `box` names the component. With two bonuses, indexes 0 and 1
      // are shown and the other seven pairs of labels are hidden.
      nameLabel.visible = index < bonuses.length;
      valueLabel.visible = nameLabel.visible;
      if (!nameLabel.visible) continue;

      const [key, value] = bonuses[index];
      nameLabel.text = attributeName(key);
      valueLabel.text = `+${percentTo(2, Math.round, value)}%`;
    }
  }

  private onClickSlot(slotId: SlotId): void {
    // Sent before any check, so a guide that waits for it also hears a click on a locked or
    // already chosen slot.
    ViewManager.triggerViewEvent(this.view, null, 'onClickSlot');
    if (slotId === this.curSelectSlotId) return;
    if (mgrGemstone.isSlotUnlock(slotId)) this.select(slotId);
    else if (mgrGemstone.isSlotCanUnlock(slotId)) this.unlockByAd(slotId);
    else mgrTip.showMsgTip('需要先解锁前面的宝石槽！');
  }

  private unlockByAd(slotId: SlotId): void {
    watchAd(AD_EVENT_DB_ID.reward_unlock_gemstone_slot, () => {
      // The ad may end after the panel has closed. The slot is unlocked either way, and only the
      // drawing needs a living view.
      mgrGemstone.unlockSlot(slotId);
      if (!this.view.isDisposed) this.select(slotId);
    });
  }

  private onClickGemstone({ itemId, param }: GemstoneData): void {
    ViewManager.triggerViewEvent(this.view, null, 'onClickGemstone');
    // Kept in a local because select(0) clears the field before the inlay effect needs the slot.
    const slotId = this.curSelectSlotId;
    // Stones are told apart by uuid, as two of them may share an itemId. A click on the stone
    // already worn changes nothing.
    if (!slotId || mgrGemstone.wearedGemstones[slotId]?.param.uuid === param.uuid) return;

    const isWorn = mgrGemstone.wearGemstone(itemId, slotId, param.uuid);
    // The list closes whether or not the stone was put in; the effect and the sound follow only on
    // success.
    this.select(0);
    if (!isWorn) return;
    this.view[`slot${slotId}`].playInlay();
    mgrSound.playSound('equip');
  }
}
