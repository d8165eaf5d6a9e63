/*
 * Builds the map module table, deriving the paths from the id and the music from the region's
 * theme, with a track of its own for forest.
 */
import type { Rows } from '@/config/tables/list';
import { MODULES } from './rules/road';
import { forEachId } from './rules/rows';

export default forEachId(MODULES, ({ id, region }) => ({
  id: `${id}`,
  readPath: `cfg/stages/Map${id}`,
  filePath: `.build/maps/Map${id}`,
  mapPrefab: `game/map/Map${id}`,
  music: region.theme === 'forest' ? 'bgm_instance' : `bgm_${region.theme}`,
})) satisfies Rows<'stage_module_db'>;
