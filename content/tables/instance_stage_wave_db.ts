import type { Rows } from '@/config/tables/list';
import type { InstanceStageWaveRow } from '@/config/tables/stages';
import { REALMS, SPAWN_POINTS, WAVES } from './rules/realms';
import { forEachId, keyed } from './rules/rows';

/** Monsters take every third point, going on round the ring from wave to wave. */
function pointOf(waveIndex: number, place: number): string {
  const spawnedBefore = WAVES.slice(0, waveIndex).flat().length + place;
  return `monsterPos${((3 * spawnedBefore) % SPAWN_POINTS) + 1}`;
}

export default forEachId(REALMS, ({ cast }) =>
  keyed(
    WAVES.map(
      (wave, index): InstanceStageWaveRow => ({
        waveIdx: index + 1,
        waitTime: 8,
        monsters: wave.map((id, place) => [id, pointOf(index, place), cast[id]]),
        bBoss: wave.includes('boss'),
      }),
    ),
    row => row.waveIdx,
  ),
) satisfies Rows<'instance_stage_wave_db'>;
