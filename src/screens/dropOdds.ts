// What the two dialogs that compare a drop table with that of the next level have in common.
import { db } from '@/config/db';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { UiText } from '@/toolkit/text/UiText';
import type { BoundMembers } from '@/ui/view/defineView';
import { toPercent } from './percent';

/** By quality. */
export type Chances = ReadonlyMap<number, number>;

interface OddsRow {
  fillData(quality: number, chance: number, nextChance: number): void;
}

export const oddsRowMembers = () => ({
  CC_loaderName: UiLoader,
  CC_loaderDropBg: UiLoader,
  CC_labelCurRatio: UiText,
  CC_labelNextRatio: UiText,
});

/** A quality that does not exist shows no row. */
export function showOdds(
  row: UiObject & BoundMembers<ReturnType<typeof oddsRowMembers>>,
  quality: number,
  chance: number,
  nextChance: number,
): void {
  const look = db.get_from_equipment_quality_db(quality);
  row.visible = look !== undefined;
  row.loaderName.url = look?.nameIcon;
  row.loaderDropBg.url = look?.dropLvlBg;
  row.labelCurRatio.text = `${toPercent(chance).toFixed(1)}%`;
  row.labelNextRatio.text = `${toPercent(nextChance).toFixed(1)}%`;
}

/** The rows end with the best quality that the next level knows, unless that leaves some of them empty. */
export function fillOddsRows(rows: readonly OddsRow[], chances: Chances, nextChances: Chances): void {
  const lowest = Math.max(rows.length, ...nextChances.keys()) - rows.length + 1;
  for (const [index, row] of rows.entries()) {
    const quality = lowest + index;
    row.fillData(quality, chances.get(quality) ?? 0, nextChances.get(quality) ?? 0);
  }
}
