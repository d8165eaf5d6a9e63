/*
 * Builds the soldier table by joining each lantern's own numbers with shared attack settings and a
 * prefab path made from its id.
 */
import type { Rows } from '@/config/tables/list';
import { forEachId } from './rules/rows';

const LANTERNS = [
  { id: 'lantern', weight: 9, hp: 40, atk: 6, atkRange: 45, bElite: false, dropRatio: 50 },
  { id: 'bigLantern', weight: 1, hp: 120, atk: 14, atkRange: 55, bElite: true, dropRatio: 100 },
];

export default forEachId(LANTERNS, lantern => ({
  ...lantern,
  prefabUrl: `prefab/soldier/${lantern.id}`,
  atkCd: 1,
  startAtkRange: 150,
  startAtkMoveSpeedRatio: 1.2,
})) satisfies Rows<'secondary_game_follow_soldier_db'>;
