/*
 * Supplies the one row of base settings for the secret realm.
 */
import type { Rows } from '@/config/tables/list';

export default { 1: { duration: 1800, baseRatio: 0.35, needEnergy: 10 } } satisfies Rows<'secret_realm_base_config_db'>;
