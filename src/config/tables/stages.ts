// The road and the secret realms.
import type { SECRET_REALM_TYPE } from '../kinds';

export interface StageRow {
  id: number;
  name: string;
  nameColor: string;
  nameStrokeColor: string;
  mapModuleId: number;
  /** The stage whose row stands for the map in the drop records. */
  mapId: number;
  /** The defence that halves a blow. */
  defenseA0: number;
  monsterDropRatio: number;
  monsterFirstDropRatios: number[];
  bossDropRatio: number;
  /** Failed rolls after which the next one is certain. */
  mustDropCount: number;
  dropLvl: number;
  secretRealmDropLvl: number;
  templateWeights: [templateId: number, weight: number, factor: number][];
  statistics: number;
}

export interface StageModuleRow {
  id: string;
  readPath: string;
  /** Where the map tool writes, without the extension. */
  filePath: string;
  mapPrefab: string;
  /** The sound id of its land's battle music. */
  music: string;
}

export interface StageBoxRow {
  dropIds: string[];
  /** Openings over all battles, -1 for no limit. */
  dropCount: number;
  dropPosName: string;
}

export interface MapDropRow {
  level: number;
  dropId: string;
}

export interface InstanceTemplateRow {
  id: number;
  type: SECRET_REALM_TYPE;
  mapCfgUrl: string;
  materialMagnification: number;
  statistic: number;
}

export interface InstanceStageWaveRow {
  waveIdx: number;
  waitTime: number;
  monsters: [monsterId: string, pointName: string, templateActorId: string][];
  bBoss: boolean;
}

export interface SecretRealmBaseConfigRow {
  /** Seconds for which a realm stays open. */
  duration: number;
  baseRatio: number;
  /** Seconds that a battle must exceed to give the chance of a realm. */
  needEnergy: number;
}

export interface SecretRealmDropRow {
  monsterDropId: string;
  bossDropId: string;
}

export interface SecretRealmRelicDropRow {
  qualityWeights: [quality: number, weight: number][];
}

export interface StageTables {
  stage_db: StageRow;
  stage_module_db: StageModuleRow;
  stage_box_db: StageBoxRow;
  map_drop_db: MapDropRow;
  instance_template_db: InstanceTemplateRow;
  instance_stage_wave_db: InstanceStageWaveRow;
  secret_realm_base_config_db: SecretRealmBaseConfigRow;
  secret_realm_material_drop_db: SecretRealmDropRow;
  secret_realm_pet_drop_db: SecretRealmDropRow;
  secret_realm_relic_drop_db: SecretRealmRelicDropRow;
}
