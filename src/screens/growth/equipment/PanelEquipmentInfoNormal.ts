/*
 * Shows a piece together with the strengthening of its part, with nothing to upgrade. All that
 * depends on strengthening is worked out from the slot levels in the context, and fillSheet writes
 * the part of the sheet that is shared with the player's own dialog.
 */
import type { EQUIPMENT_PART } from '@/config/Const';
import { db } from '@/config/db';
import type { EquipmentData } from '@/config/ItemData';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { fillSheet, formatBoost, sheetMembers } from './equipmentSheet';

export interface PanelEquipmentInfoNormalContext {
  part: EQUIPMENT_PART;
  equipmentData: EquipmentData;
  /** Those of the player who wears the piece. */
  equipmentSlotLevels: Readonly<Partial<Record<string, number>>>;
}

/** A piece that another player wears. */
export class PanelEquipmentInfoNormal extends defineView(
  PopupBase<PanelEquipmentInfoNormalContext>,
  'ui://mainPlayer/PanelEquipmentInfoNormal',
  () => ({
    ...sheetMembers(),
    CC_labelUpgrade: UiText,
  }),
) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { part, equipmentData, equipmentSlotLevels } = this.context;
    const level = equipmentSlotLevels[part] ?? 0;
    // The wearer's slot levels go in as the second argument, which PanelEquipmentInfo leaves out
    // for the player's own piece.
    fillSheet(this, equipmentData, mgrEquipment.getEquipmentAttr(equipmentData, equipmentSlotLevels), level);
    // The part is at its maximum when the table has no row for the next level: at level 5, row 6
    // is looked for.
    this.setPage('bMax', !db.get_from_equipment_slot_level_db(part, level + 1, true));
    this.labelUpgrade.text = `属性增幅${formatBoost(part, level)}`;
  }
}
