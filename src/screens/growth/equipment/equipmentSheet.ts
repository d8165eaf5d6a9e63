// What the card and the two dialogs all tell of a piece: its name, look, part, level and attributes.
import { ATTRIBUTE } from '@/config/Const';
import { db } from '@/config/db';
import type { EquipmentData } from '@/config/ItemData';
import { attributeName, showName } from '@/screens/names';
import { numbered, THREE } from '@/screens/numbered';
import { formatPercent } from '@/screens/percent';
import type { Attributes } from '@/systems/data/BatchData';
import { mgrEquipment } from '@/systems/mgrEquipment';
import type { UiComponent } from '@/toolkit/components/UiComponent';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import type { BoundMembers } from '@/ui/view/defineView';

/**
 * Each view spreads these into its own members, so that fillSheet finds the same names in all of
 * them. The code that uses them drops the CC_ prefix.
 */
export const sheetMembers = () => ({
  CC_labelName: UiText,
  CC_labelPart: UiText,
  CC_labelLevel: UiText,
  ...numbered('CC_labelBaseAttriName', THREE, UiText),
  ...numbered('CC_labelBaseAttri', THREE, UiText),
  CC_loaderIcon: UiLoader,
  CC_loaderQuality: UiLoader,
  CC_loaderEffect: UiLoader,
});

/**
 * Derived from sheetMembers, so a member added there is known to fillSheet without a second list.
 */
type Sheet = UiComponent & BoundMembers<ReturnType<typeof sheetMembers>>;

/** A `slotLevel` above 0 is written after the name. */
export function fillSheet(sheet: Sheet, unit: EquipmentData, attributes: Attributes, slotLevel = 0): void {
  const row = db.get_from_equipment_db(unit.itemId);
  // An item without a row leaves the sheet as it was.
  if (!row) return;
  const quality = db.get_from_equipment_quality_db(row.quality);
  showName(sheet.labelName, slotLevel > 0 ? `${row.name} +${slotLevel}` : row.name, quality);
  sheet.labelPart.text = db.get_from_equipment_part_db(row.part)?.name ?? '';
  sheet.labelLevel.text = `${unit.param.level}  装备等级`;
  sheet.loaderIcon.url = row.icon;
  sheet.loaderQuality.url = quality?.nameIcon ?? '';
  sheet.loaderEffect.url = quality?.selectLight ?? '';
  sheet.setPage('quality', row.quality);

  // The lines follow the key order of the attributes object.
  const lines = Object.entries(attributes);
  sheet.setPage('lines', lines.length);
  for (const line of THREE.slice(0, lines.length)) {
    const [key, value] = lines[line - 1];
    sheet[`labelBaseAttriName${line}`].text = attributeName(key);
    sheet[`labelBaseAttri${line}`].text = `+${formatPercent(value)}`;
  }
}

/** What a part gains from being strengthened to a level, as in "+60%". */
export function formatBoost(part: string, slotLevel: number): string {
  // The boost is read from one ratio, BASE_ATTACK_RATIO, at the given level of the part.
  return `+${formatPercent(mgrEquipment.getSlotRatio(part, slotLevel, ATTRIBUTE.BASE_ATTACK_RATIO))}`;
}
