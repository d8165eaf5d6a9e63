import type { Rows } from '@/config/tables/list';
import { RUNE_STONES } from './rules/markSkills';
import { forEachId } from './rules/rows';

export default forEachId(RUNE_STONES, ({ id, name, icon, type, markName }) => ({
  id,
  name,
  icon,
  type,
  desc: `点亮${markName}印记时出招，相连的印记越多，招式越强。`,
  access: [],
})) satisfies Rows<'treasure_db'>;
