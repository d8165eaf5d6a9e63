import type { Rows } from '@/config/tables/list';
import type { InstanceStageWaveRow } from '@/config/tables/stages';
import { REALMS, SPAWN_POINTS, WAVES } from './rules/realms';
import { forEachId, keyed } from './rules/rows';

/** Waves overlap a little, which keeps a realm near a minute. Any sooner, and they swamp the hero. */
const WAIT_TIME = 5;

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
        waitTime: WAIT_TIME,
        monsters: wave.map((id, place) => [id, pointOf(index, place), cast[id]]),
        bBoss: wave.includes('boss'),
      }),
    ),
    row => row.waveIdx,
  ),
) satisfies Rows<'instance_stage_wave_db'>;
