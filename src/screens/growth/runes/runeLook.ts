import { db } from '@/config/db';
import type { TreasureLevelRow } from '@/config/tables/stones';
import { CTools } from '@/foundation/CTools';
import type { TreasureData } from '@/systems/data/ItemData';
import type { UiLoader } from '@/toolkit/objects/UiLoader';
import type { UiText } from '@/toolkit/text/UiText';

interface RuneStoneCell {
  loaderRuneStone: UiLoader;
  loaderRuneQuality: UiLoader;
  labelLevel: UiText;
}

export function levelRowOf({ itemId, param }: TreasureData): TreasureLevelRow | undefined {
  return db.get_from_treasure_level_db(itemId, param.level);
}

/** The skill that `index + 1` linked marks fire. */
export function skillAt(row: TreasureLevelRow, index: number): { id: string; level: number } {
  return [
    { id: row.treasureSkillId1, level: row.treasureSkill1Level },
    { id: row.treasureSkillId2, level: row.treasureSkill2Level },
    { id: row.treasureSkillId3, level: row.treasureSkill3Level },
  ][index];
}

/** Rounds to hundredths of a per cent before it cuts them off, so 0.12999 reads "13%" and 0.1249 "12%". */
export function runePercent(ratio: number): string {
  return `${CTools.formatSigal2Chinese(Math.round(ratio * 10_000) / 100)}%`;
}

export function showRuneStone(
  cell: RuneStoneCell,
  stone: TreasureData,
  frame: 'qualityBg' | 'qualityBgFromItem' = 'qualityBg',
): void {
  const row = levelRowOf(stone);
  cell.loaderRuneStone.url = row?.icon;
  cell.loaderRuneQuality.url = row && db.get_from_equipment_quality_db(row.quality)?.[frame];
  cell.labelLevel.text = `${stone.param.level}级`;
}
