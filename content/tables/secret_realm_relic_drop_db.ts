import type { Rows } from '@/config/tables/list';
import { range } from './rules/numbers';
import { relicOdds } from './rules/quality';
import { TIERS } from './rules/road';
import { tabulate } from './rules/rows';

/** The last row is never drawn. Without it the top tier would start a new round and lift every relic by a quality. */
export default tabulate(range(1, TIERS.length + 1), tier => ({
  qualityWeights: relicOdds(tier)
    .map((weight, index): [number, number] => [index + 1, weight])
    .filter(([, weight]) => weight > 0),
})) satisfies Rows<'secret_realm_relic_drop_db'>;
