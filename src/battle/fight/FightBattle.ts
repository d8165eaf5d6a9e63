import type { Battle } from '@/battle/actor/Battle';
import type { VexelCollider2D } from '@/battle/actor/collision/VexelCollider2D';
import type { VexelCollisionDetectionSystem } from '@/battle/actor/collision/VexelCollisionDetectionSystem';
import type { EffectParam } from '@/battle/actor/effects/EffectParam';
import type { EffSpine } from '@/battle/actor/effects/EffSpine';
import type { LifeEffect } from '@/battle/actor/effects/LifeEffect';
import type { Point } from '@/battle/actor/Point';
import type { ACTOR_CATEGORY, DETECTION_GROUP, GAME_MODE, HURT_TYPE } from '@/config/Const';
import type { MARK_TYPE } from '@/config/kinds';
import type { RoadPathElement } from '@/config/maps/StageMapJson';
import type { Row } from '@/config/tables/list';
import type { Rect } from '@/engine/math/Rect';
import type { Node } from '@/engine/Node';
import type { BaseData, EntryData } from '@/systems/data/BatchData';
import type { BulletBase } from './bullets/BulletBase';
import type { FightActor } from './FightActor';
import type { ReviveElf, ReviveParams } from './roles/ReviveElf';
import type { Role } from './roles/Role';
import type { SkillBase } from './skills/SkillBase';

/** What fighters ask of the battle they are in. */
export interface FightBattle extends Battle, EnemyQueries, Road, MarkRules {
  readonly MODE: GAME_MODE;
  readonly stageId: number;
  /** The result stands. The fighters still move until it is shown, but nothing that they do counts. */
  readonly bEnded: boolean;
  /** The player's hero, once he has been created. */
  readonly role: Role | null;
  readonly panel: FightScreen;
  readonly performSystem: { isPerforming(name?: string): boolean };
  /** For a sound that goes on until its skill ends: the battle silences it while it stands, and when it is over. */
  readonly sounds: { start(soundId: string, bLoop: boolean): void; stop(soundId: string): void };
  /** The stage's row; the arena has none. */
  readonly mainStageConfig: Row<'stage_db'> | null | undefined;
  readonly collisionDetectionSystem: VexelCollisionDetectionSystem;
  /** The stage's map, in map coordinates. */
  readonly mapRect: Rect;
  /** The debug switch under which heroes take no damage. */
  readonly bInvincible: boolean;

  addEffect(param: EffectParam): LifeEffect;
  addSpineEff(param: EffectParam): EffSpine;
  addReviveElf(role: Role, params: ReviveParams): ReviveElf;
  createBullet(
    position: Point,
    options: BulletOptions,
    baseAttributes: BaseData,
    entries: readonly EntryData[],
    attackSource: FightActor,
  ): BulletBase | undefined;
  showHurtValue(fighter: FightActor, value: number, hurtTypes: readonly HURT_TYPE[]): void;

  /** Calls every monster near the hero to fight. */
  dispatchFighting(): void;
  tryDropItems(monster: FightActor, category: ACTOR_CATEGORY, waveIdx?: number): void;
  addAccumulateExp(exp: number): void;
  /** A hero is dead for good. */
  roleDie(): void;
}

/** Searches among the fighters. A range of 0 or less is no limit for those that find the nearest. */
export interface EnemyQueries {
  getEnemyByRange(position: Point, range: number, excludedUuids?: readonly number[]): FightActor[];
  getNearestLiveEnemy(position: Point, range?: number, self?: FightActor): FightActor | undefined;
  getNearestLiveEnemyInInstance(position: Point, range?: number, bIncludeFalling?: boolean): FightActor | undefined;
  getLiveEnemy(): FightActor | undefined;
  getEnemyInPvp(uuid: number): Role | undefined;
  tryDetection(group: DETECTION_GROUP, collider: VexelCollider2D, found: FightersFound): void;
  tryDetectionWithShape(
    group: DETECTION_GROUP,
    position: Point,
    forward: number,
    shapeName: string,
    sizePercent: number,
    found: FightersFound,
  ): void;
}

export type FightersFound = (fighters: readonly FightActor[]) => void;

/** The ground, and the road of a main stage with what lies beside it. */
export interface Road {
  readonly bWaitingSelectPath: boolean;
  readonly bGettingRune: boolean;
  findPolygon(point: Point): { readonly bObstacle: boolean } | null | undefined;
  getNextPathElement(): RoadPathElement | null | undefined;
  arrivePathPoint(element: RoadPathElement): void;
  getNearestBox(position: Point, range: number): { openBox(): void } | undefined;
}

/** The mark slots, and how the arena and the tutorial steer them. */
export interface MarkRules {
  readonly bBanClickMark: boolean;
  /** Set by a slot that was just freed, so that the guide can point at its first mark. */
  bWaitStartGuide140: boolean;
  readonly pvpSkillPoolConfig: Row<'pvp_skill_pool'> | null;
  readonly waitClickAttackCallback: (() => void) | null;
  readonly waitClickDefenceCallback: (() => void) | null;
  getMarks(): readonly MarkSlot[];
}

export interface BulletOptions {
  /** The name under which the bullet's class is registered. */
  name: string;
  category?: ACTOR_CATEGORY;
  id?: string;
  parent?: Node;
  uuid?: number;
  skillSource?: SkillBase;
  hitPrefab?: string;
  bIgnoreFadeIn?: boolean;
}

/** What the mark board asks of the battle's screen. */
export interface FightScreen {
  readonly bAutoSkill: boolean;
  triggerSkillName(role: Role, nameIcon: string): void;
  playDefenceSkillBanner(): void;
  playAttackSkillBanner(): void;
}

/** One of the five places where marks charge. */
export interface MarkSlot {
  readonly markIdx: number;
  readonly bWaitingClick: boolean;
  /** The kind of its mark while it waits. */
  readonly type: MARK_TYPE | null;
  init(role: Role, markIdx: number): void;
  initRes(): void;
  tryUpdate(dt: number): void;
  /** Takes the mark off as one of `count`. `onDone` must come, also when the mark's flight cannot be shown. */
  eliminate(count: number, tapped: MarkSlot, onDone?: () => void): void;
}
