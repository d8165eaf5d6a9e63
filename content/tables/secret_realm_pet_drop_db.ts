/*
 * Gives each tier the ids of its pet drops, for monsters and for bosses.
 */
import type { Rows } from '@/config/tables/list';
import { TIERS } from './rules/road';
import { tabulate } from './rules/rows';

export default tabulate(TIERS, tier => ({
  monsterDropId: `petFood_${tier}`,
  bossDropId: `petBoss_${tier}`,
})) satisfies Rows<'secret_realm_pet_drop_db'>;
