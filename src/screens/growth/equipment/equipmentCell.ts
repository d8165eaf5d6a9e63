/*
 * Turns a piece of equipment into the image urls and level text of a small cell, falling back to
 * empty strings when a lookup finds nothing.
 */
import { db } from '@/config/db';
import type { EquipmentData } from '@/config/ItemData';
import type { UiLoader } from '@/toolkit/objects/UiLoader';
import type { UiText } from '@/toolkit/text/UiText';

/**
 * Any view with these three members fits, which is why CustomEquipmentItem and CustomWearEquipment
 * can pass themselves.
 */
interface EquipmentCell {
  loaderIcon: UiLoader;
  loaderKuang: UiLoader;
  labelLvl: UiText;
}

/**
 * Only undefined means no quality; a quality of 0 is still looked up.
 */
export const qualityFrame = (quality: number | undefined) =>
  quality === undefined ? '' : (db.get_from_equipment_quality_db(quality)?.qualityBg ?? '');

/** Shows a piece's icon, frame and level; without a piece it clears all three. */
export function showInCell(cell: EquipmentCell, unit: EquipmentData | undefined): void {
  const row = unit && db.get_from_equipment_db(unit.itemId);
  cell.loaderIcon.url = row?.icon ?? '';
  cell.loaderKuang.url = qualityFrame(row?.quality);
  cell.labelLvl.text = unit ? `${unit.param.level}级` : '';
}
