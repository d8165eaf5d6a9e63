/*
 * Gives each tier the ids of its material drops, one for monsters and one for bosses.
 */
import type { Rows } from '@/config/tables/list';
import { TIERS } from './rules/road';
import { tabulate } from './rules/rows';

export default tabulate(TIERS, tier => ({
  monsterDropId: `material_${tier}`,
  bossDropId: `materialBoss_${tier}`,
})) satisfies Rows<'secret_realm_material_drop_db'>;
