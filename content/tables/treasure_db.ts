/*
 * Builds the rune stone table, writing the name of each stone's mark into its description.
 */
import type { Rows } from '@/config/tables/list';
import { RUNE_STONES } from './rules/markSkills';
import { forEachId } from './rules/rows';

export default forEachId(RUNE_STONES, ({ id, name, icon, type, markName }) => ({
  id,
  name,
  icon,
  type,
  desc: `${markName}印记亮了，点一下就出招。相连的越多，招式越强。`,
  access: [],
})) satisfies Rows<'treasure_db'>;
