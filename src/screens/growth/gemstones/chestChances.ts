import { db } from '@/config/db';

/** By quality, the chances above 0 in one of the chest's two drop tables at a level. */
export function chestChances(level: number, table: 'dropId' | 'betterDropId'): Map<number, number> {
  const dropId = db.get_from_gemstone_box_level_db(level)?.[table] ?? '';
  const rows = Object.values(db.get_drop_db()[dropId] ?? []).filter(row => row.dropProbability > 0);
  return new Map(rows.map(row => [row.quality, row.dropProbability]));
}
