/*
 * Fills one cell for either a piece of equipment or a plain reward. The two public fill methods
 * share the same loaders and labels, and each hides or clears the texts that belong to the other
 * kind, so one cell can switch between them. Equipment takes its look from showInCell, while
 * relics and other items are looked up here in their own tables.
 */
import { db } from '@/config/db';
import type { EquipmentData, ItemData } from '@/config/ItemData';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrRelic } from '@/systems/mgrRelic';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { qualityFrame, showInCell } from './equipmentCell';

/** A piece of equipment with its level and a mark if it beats the worn one, or any other reward with its amount. */
export class CustomEquipmentItem extends defineView(CustomComponentBase, 'ui://base/CustomEquipmentItem', () => ({
  CC_loaderIcon: UiLoader,
  CC_loaderKuang: UiLoader,
  CC_labelLvl: UiText,
  CC_labelAmount: UiText,
  CC_loadEffLiZi: UiLoader,
})) {
  /**
   * Written only when fillData gets a piece.
   */
  equipmentData: EquipmentData | undefined;

  @requireResourceLoaded
  fillData(unit?: EquipmentData | null, bCompare = true): void {
    // Hidden before the early return, so an amount left by an ordinary item goes away even when no
    // piece is given.
    this.labelAmount.visible = false;
    if (!unit) {
      this.clearLevel();
      return;
    }
    this.equipmentData = unit;
    showInCell(this, unit);
    this.setPage('shape', 'square');
    // With bCompare false the mark is turned off and the worn piece is not consulted.
    this.setPage('bUp', bCompare ? mgrEquipment.isBetterThanWorn(unit) : 'none');
  }

  @requireResourceLoaded
  fillDataWithNormalItem(item: ItemData): void {
    if (mgrRelic.isItemRelic(item.itemId)) this.showRelic(item);
    else this.showItem(item);
    this.labelAmount.visible = true;
    this.labelAmount.text = `x${item.amount}`;
    // Level and mark belong to equipment, so those of an earlier piece are removed here.
    this.clearLevel();
  }

  private showRelic({ itemId, param }: ItemData): void {
    const row = db.get_from_relic_db(itemId);
    const trait = param?.charactId ? db.get_from_relic_charact_db(param.charactId) : undefined;
    // A trait's icon goes before the relic's own. The relic's row steps in when param names no
    // trait or the trait has no row; the frame below always follows the relic's quality.
    this.loaderIcon.url = (trait ?? row)?.icon ?? '';
    this.loaderKuang.url = (row && db.get_from_relic_quality_db(row.quality)?.bgIcon) ?? '';
    this.setPage('shape', 'round');
  }

  private showItem({ itemId }: ItemData): void {
    const row = db.get_from_item_db(itemId);
    this.loaderIcon.url = row?.icon ?? '';
    this.loaderKuang.url = qualityFrame(row?.quality);
    this.setPage('shape', 'square');
  }

  private clearLevel(): void {
    this.labelLvl.text = '';
    this.setPage('bUp', 'none');
  }
}
