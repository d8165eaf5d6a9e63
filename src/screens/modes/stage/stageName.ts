import { db } from '@/config/db';
import type { UiText } from '@/toolkit/text/UiText';

/** Writes a stage's name in its region's colour, or nothing when there is no such stage. */
export function showStageName(label: UiText, stageId: number): void {
  const stage = db.get_from_stage_db(stageId, true);
  label.text = stage?.name ?? '';
  if (stage) label.color = stage.nameColor;
}
