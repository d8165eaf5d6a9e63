// Skills, marks and monsters.

import type {
  ACTOR_CATEGORY,
  DETECTION_GROUP,
  ENTRY_CATEGORY,
  LIFE_EFFECT_MODE,
  PROP_SHOOT_CATEGORY,
  RUNTIME_ENTRY_CATEGORY,
} from '../Const';
import type { AttributePair } from './hero';

export type EffectParam = [key: 'category', value: ACTOR_CATEGORY] | [key: 'mode', value: LIFE_EFFECT_MODE];

export interface EntryRow {
  id: string;
  logic: string;
  desc: string;
  params: string[];
  CD: number;
}

export interface EntryLogicRow {
  id: string;
  category: ENTRY_CATEGORY;
  runtimeCategory: RUNTIME_ENTRY_CATEGORY;
  /** The registered name of the skill's or buff's class. */
  script: string;
}

export interface SkillRow {
  id: string;
  level: number;
  entryId: string;
  params: string[];
  CD: number;
  nameIcon: string;
  uuid?: string;
}

export interface MarkRow {
  skillPrefab: string;
  skillPrefab2: string;
  combineFlyEff: string;
  linkEff: string;
}

export interface MarkPoolRow {
  num: number;
}

export interface CollisionDetectionRow {
  /** Delays are shares of the animation, each counted from the step before. */
  detectionProgress: [delay: number, shapeName: string, factor: number][];
  detectionGroup: keyof typeof DETECTION_GROUP;
  /** A message whose payload is a text. */
  triggerMessage: 'SWORD_DANCE_HIT';
  messageParam: string;
}

export interface MonsterRow {
  category: ACTOR_CATEGORY;
  shootCategory: PROP_SHOOT_CATEGORY;
  shootRange: number;
  searchRange: number;
  attackSpeed: number;
  speed: number;
  attributes: AttributePair[];
  exp: number;
  BULLET_PREFAB?: string;
  BULLET_SPEED?: number;
  BULLET_OFFSET?: number[];
  BULLET_HIT_PREFAB?: string;
}

/** The five lists have one entry for each effect. */
export interface MonsterAttackEffRow {
  /** The share of the attack animation at which the blow lands. */
  attackProgress: number;
  effPrefabs: string[];
  effPrefabParams: EffectParam[][];
  effShowDelayTimes: number[];
  effOnRoles: boolean[];
  atkNames: string[];
}

export interface PerformScriptRow {
  /** Steps in order, each a list of behaviour ids. */
  behaviors: string[][];
}

export interface PerformBehaviorRow {
  id: string;
  npcTag: string;
  cmdName: string;
  cmdContent: string[];
  duration: number;
  effId: string;
}

export interface CombatTables {
  entry: EntryRow;
  entry_logic: EntryLogicRow;
  skill_db: SkillRow;
  mark_db: MarkRow;
  mark_pool_db: MarkPoolRow;
  collision_detection_db: CollisionDetectionRow;
  monster_db: MonsterRow;
  monster_attack_eff_db: MonsterAttackEffRow;
  perform_script_db: PerformScriptRow;
  perform_behavior_db: PerformBehaviorRow;
}
