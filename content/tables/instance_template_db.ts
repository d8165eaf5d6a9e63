/*
 * One row per realm, in which type MATERIAL gets a magnification of 2, any other type 0.
 */
import type { Rows } from '@/config/tables/list';
import { REALMS } from './rules/realms';
import { forEachId } from './rules/rows';

export default forEachId(REALMS, ({ id, type }) => ({
  id,
  type,
  mapCfgUrl: 'cfg/stages/MapRealm',
  materialMagnification: type === 'MATERIAL' ? 2 : 0,
  statistic: 60000 + id,
})) satisfies Rows<'instance_template_db'>;
