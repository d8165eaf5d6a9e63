/*
 * Builds one row per stage. The chapter supplies region name, colours and drop levels, the module
 * supplies the map, and the realm list supplies the weighted templates.
 */
import { STATISTICAL_SID } from '@/config/ids/analytics';
import type { Rows } from '@/config/tables/list';
import type { StageRow } from '@/config/tables/stages';
import { armourOf } from './rules/monsters';
import { REALMS, realmStrength } from './rules/realms';
import { chapterOf, moduleOf, STAGES } from './rules/road';
import { tabulate } from './rules/rows';

/** The tutorial counts on the trial tower opening after this stage. */
const TOWER_STAGE = 4;

function realmWeights(stage: number): StageRow['templateWeights'] {
  const factor = realmStrength(stage);
  // A single entry leaves a weighted draw no other realm to pick, whatever else is open by this
  // stage.
  if (stage === TOWER_STAGE) return [[2001, 1, factor]];
  return REALMS.filter(realm => realm.fromStage <= stage).map(({ id, weight }) => [id, weight, factor]);
}

export default tabulate(STAGES, stage => {
  const { number, tier, region } = chapterOf(stage);
  // Stage 1 takes the base statistics id itself, so stage 7 takes the base plus 6. A stage's id
  // follows from its number and not from its place in a list.
  return {
    id: stage,
    name: `${region.name}·第${stage}关`,
    nameColor: region.nameColor,
    nameStrokeColor: region.nameStrokeColor,
    mapModuleId: moduleOf(stage).id,
    mapId: stage,
    defenseA0: armourOf(stage),
    monsterDropRatio: 0.2,
    monsterFirstDropRatios: stage === 1 ? [1] : [],
    bossDropRatio: 1,
    mustDropCount: 8,
    dropLvl: number,
    secretRealmDropLvl: tier,
    templateWeights: realmWeights(stage),
    statistics: STATISTICAL_SID.关卡统计 + stage - 1,
  };
}) satisfies Rows<'stage_db'>;
