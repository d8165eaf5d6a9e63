import { db } from '@/config/db';
import type { ItemAmount } from '@/config/ItemData';
import type { UiLoader } from '@/toolkit/objects/UiLoader';

export const GEMSTONE_SLOT_NUM = 9;

/** Shows a stone in the setting of its quality; without a stone it clears both. */
export function showGemstone(icon: UiLoader, setting: UiLoader, stone: ItemAmount | undefined): void {
  const row = stone && db.get_from_gemstone_db(stone.itemId);
  icon.url = row?.icon;
  setting.url = row && db.get_from_gemstone_quality_db(row.quality)?.kuangEff;
}
