/*
 * Holds the drawing that views of a rune stone share: icon, quality frame and level on a cell, and
 * the per cent text for attribute values.
 */
import { db } from '@/config/db';
import type { TreasureData } from '@/config/ItemData';
import { CTools } from '@/foundation/CTools';
import { percentTo } from '@/screens/percent';
import { levelRowOf } from '@/systems/rules/runeStones';
import type { UiLoader } from '@/toolkit/objects/UiLoader';
import type { UiText } from '@/toolkit/text/UiText';

interface RuneStoneCell {
  loaderRuneStone: UiLoader;
  loaderRuneQuality: UiLoader;
  labelLevel: UiText;
}

/** Rounds to hundredths of a per cent before it cuts them off, so 0.12999 reads "13%" and 0.1249 "12%". */
export function runePercent(ratio: number): string {
  return `${CTools.formatSigal2Chinese(percentTo(2, Math.round, ratio))}%`;
}

export function showRuneStone(
  cell: RuneStoneCell,
  stone: TreasureData,
  frame: 'qualityBg' | 'qualityBgFromItem' = 'qualityBg',
): void {
  // A stone without a level row gets both pictures cleared, yet its level is still written. The
  // frame argument picks which picture of the quality row is used.
  const row = levelRowOf(stone);
  cell.loaderRuneStone.url = row?.icon;
  cell.loaderRuneQuality.url = row && db.get_from_equipment_quality_db(row.quality)?.[frame];
  cell.labelLevel.text = `${stone.param.level}级`;
}
