/*
 * Lets the player choose how often to apply a merge recipe, then trades the material for the
 * product. Each button, and each change in the bag, goes through choose(), which works out the
 * limit anew, clamps the amount and redraws both sides. The stock is checked again at the merge
 * itself, because the amount never falls below 1 even when the material doesn't suffice for one.
 */
import { db } from '@/config/db';
import type { ItemMergeRow } from '@/config/tables/items';
import { mgrSound } from '@/foundation/mgrSound';
import { Tools } from '@/foundation/Tools';
import { followBag } from '@/screens/followBag';
import { showItemName } from '@/screens/names';
import { mgrItems } from '@/systems/mgrItems';
import { canPay, grantWithTip, type Price, pay } from '@/systems/rules/costs';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { CustomItem } from './CustomItem';
import type { PanelItemDetailContext } from './PanelItemDetail';

/** Turns a material into a better one at a fixed rate, as many times as the player chooses. */
export class PanelItemMerge extends defineView(PopupBase<PanelItemDetailContext>, 'ui://base/PanelItemMerge', () => ({
  CC_labelNameOrg: UiText,
  CC_labelNameDst: UiText,
  CC_labelHaveAmountOrg: UiText,
  CC_labelHaveAmountDst: UiText,
  CC_nodeMaterialOrg: CustomItem,
  CC_nodeMaterialDst: CustomItem,
  CC_labelMergeAmount: UiText,
  CC_buttonAdd: UiButton,
  CC_buttonMinus: UiButton,
  CC_buttonMax: UiButton,
  CC_buttonMerge: UiButton,
})) {
  override readonly PANEL_NAME = '物品合成';
  /**
   * After choose() has run, 1 <= mergeAmount <= maxAmount holds.
   */
  private mergeAmount = 1;
  private maxAmount = 1;

  private get recipe(): ItemMergeRow | undefined {
    return db.get_from_item_merge_db(this.context.itemId);
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Asking for the same amount again lowers it if the stock has shrunk, and redraws the owned
    // counts.
    followBag(this, () => this.choose(this.mergeAmount));
    this.choose(1);
  }

  onClickButtonAdd(): void {
    // May ask for one too many; choose() clamps it.
    this.choose(this.mergeAmount + 1);
  }

  onClickButtonMinus(): void {
    this.choose(this.mergeAmount - 1);
  }

  onClickButtonMax(): void {
    this.choose(this.maxAmount);
  }

  onClickButtonMerge(): void {
    // Local copies keep the price and the grant on one amount, even if a change in the bag makes
    // choose() alter the field meanwhile.
    const { recipe, mergeAmount } = this;
    if (!recipe) return;
    const price: Price = [recipe.itemId, mergeAmount * recipe.needAmount];
    if (!canPay([price])) {
      mgrTip.showMsgTip('材料不足');
      return;
    }
    grantWithTip(recipe.mergedItemId, mergeAmount);
    pay([price]);
    mgrSound.playSound('merge');
    this.playTransition('merged');
    // With 10 owned at 3 each, merging 2 leaves 4. The limit is then 1, so the wish for 2 becomes
    // 1.
    this.choose(mergeAmount);
  }

  private choose(wanted: number): void {
    if (!this.recipe) return;
    const { itemId, mergedItemId, needAmount } = this.recipe;
    // 10 owned at 3 each allow 3 merges. With 2 owned the division gives 0, which is raised to 1
    // so that the dialog still shows the cost of one.
    this.maxAmount = Math.max(Math.floor(mgrItems.getItemAmount(itemId) / needAmount), 1);
    this.mergeAmount = Tools.clamp(wanted, 1, this.maxAmount);
    this.labelMergeAmount.text = String(this.mergeAmount);
    this.fillSide('Org', itemId, this.mergeAmount * needAmount);
    this.fillSide('Dst', mergedItemId, this.mergeAmount);
  }

  /**
   * `side` completes the component names. The label tells what is owned, the cell what this merge
   * takes or yields.
   */
  private fillSide(side: 'Org' | 'Dst', itemId: string, amount: number): void {
    showItemName(this[`labelName${side}`], itemId);
    this[`labelHaveAmount${side}`].text = `持有：${mgrItems.getItemAmount(itemId)}`;
    this[`nodeMaterial${side}`].fillData({ itemId, amount, type: 'item' });
  }
}
