import { db } from '@/config/db';
import type { Row } from '@/config/tables/list';
import type { Battle } from '../Battle';

/** The base of a rule that brings a stage's monsters into a battle. */
export class MonsterRefreshRuntimeBase {
  readonly stageCfg: Row<'stage_db'> | undefined;

  constructor(
    readonly stageId: number | string,
    readonly controller: Battle,
  ) {
    this.stageCfg = db.get_from_stage_db(stageId);
  }
}
