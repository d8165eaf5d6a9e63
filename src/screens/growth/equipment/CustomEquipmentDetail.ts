/*
 * Draws the card of one piece of equipment and, unless it is the worn one, its difference from
 * what is worn on the same part. `fillData` has to run first, because it stores the piece and the
 * panel that the button handlers use. Both handlers do nothing on a worn piece or an unfilled
 * card, and otherwise close the panel.
 */
import { db } from '@/config/db';
import type { EquipmentData } from '@/config/ItemData';
import { mgrSound } from '@/foundation/mgrSound';
import { formatPowerChange } from '@/screens/growth/formatPowerChange';
import { numbered, THREE } from '@/screens/numbered';
import type { Attributes } from '@/systems/data/BatchData';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrRole } from '@/systems/mgrRole';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import type { PanelBase } from '@/ui/view/PanelBase';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { fillSheet, sheetMembers } from './equipmentSheet';

/** The card of one piece. That of a piece in the bag compares it with the worn one and acts on it. */
export class CustomEquipmentDetail extends defineView(
  CustomComponentBase,
  'ui://mainPlayer/CustomEquipmentDetail',
  () => ({
    ...sheetMembers(),
    CC_labelFightPower: UiText,
    ...numbered('CC_imageBaseUp', THREE, UiLoader),
    CC_buttonBreak: UiButton,
    CC_buttonChange: UiButton,
  }),
) {
  private equipmentData: EquipmentData | undefined;
  private bCur = false;
  private panel: PanelBase | undefined;

  @requireResourceLoaded
  fillData(equipmentData: EquipmentData, bCur: boolean, panel: PanelBase): void {
    this.equipmentData = equipmentData;
    this.bCur = bCur;
    this.panel = panel;

    const attributes = mgrEquipment.getEquipmentAttr(equipmentData);
    const part = db.get_from_equipment_db(equipmentData.itemId)?.part ?? '';
    fillSheet(this, equipmentData, attributes);
    this.setPage('bCur', bCur);
    // A card may be filled again, and `compare` writes only the arrows of values that differ, so
    // old ones must be cleared first.
    for (const line of THREE) this[`imageBaseUp${line}`].url = '';
    // With nothing worn on the part, the empty set makes each attribute count in full as a gain.
    if (!bCur) this.compare(attributes, mgrEquipment.getEquipmentAttrByPart(part) ?? {});
  }

  onClickButtonChange(): void {
    if (this.bCur || !this.equipmentData) return;
    // The sound depends on success, but the panel closes either way.
    if (mgrEquipment.wearEquipment(this.equipmentData.itemId, this.equipmentData.param.uuid))
      mgrSound.playSound('equip');
    this.panel?.close();
  }

  onClickButtonBreak(): void {
    if (this.bCur || !this.equipmentData) return;
    mgrEquipment.breadDownEquipment([this.equipmentData]);
    this.panel?.close();
  }

  private compare(attributes: Attributes, worn: Attributes): void {
    const change = mgrRole.calcPowerChange(attributes, worn);
    this.setPage('bFightAdd', change >= 0);
    this.labelFightPower.text = formatPowerChange(change, change >= 0);

    const differences = Object.entries(attributes).map(([key, value]) => value - (worn[key] ?? 0));
    for (const line of THREE) {
      const difference = differences[line - 1];
      // Skips both an equal value, which gives 0, and a line beyond the last attribute, which
      // gives undefined.
      if (difference) this[`imageBaseUp${line}`].url = difference > 0 ? 'ui://mainPlayer/up' : 'ui://mainPlayer/down';
    }
  }
}
