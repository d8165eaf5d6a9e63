/*
 * Puts the global state of the battle actors in order for a new run. Component classes are
 * registered first, under the names saved in prefabs; then the pools are replaced and told about
 * released resources, and the atlases, the router and the actor ids are reset.
 */
import { registerComponents } from '@/engine/prefab/componentRegistry';
import { resources } from '@/engine/resources/resources';
import { Actor } from './Actor';
import { DynamicAtlasManager } from './atlas/DynamicAtlasManager';
import * as editorColliders from './collision/editorColliders';
import { VexelBoxCollider2D } from './collision/VexelBoxCollider2D';
import { VexelCircleCollider2D } from './collision/VexelCircleCollider2D';
import { VexelPolygonCollider2D } from './collision/VexelPolygonCollider2D';
import { Ground } from './ground/Ground';
import { MapAttackRangeShow } from './mapTool/editing/MapAttackRangeShow';
import { MapLayout } from './mapTool/editing/MapLayout';
import { MapPrefabZIndex } from './mapTool/editing/MapPrefabZIndex';
import { PolygonCollider2D } from './mapTool/editing/PolygonCollider2D';
import { GameRemoteRouter } from './mapTool/link/GameRemoteRouter';
import { ActorPrefabPool } from './pools/ActorPrefabPool';
import { ActorSkeletonPool } from './pools/ActorSkeletonPool';
import { ActorSpritePool } from './pools/ActorSpritePool';
import { EDITOR_SPINE_PREVIEW } from './render/EDITOR_SPINE_PREVIEW';
import { FrameAnimationPlayer } from './render/FrameAnimationPlayer';
import { MapController } from './render/MapController';
import { TestMove } from './render/TestMove';

/** At every start of the game: names the components that prefabs use, and forgets what an earlier run kept. */
export function initActors(): void {
  // The shorthand keys are the registered names, so renaming one of these classes also changes the
  // name that prefabs must use.
  registerComponents({ VexelBoxCollider2D, VexelCircleCollider2D, VexelPolygonCollider2D, Ground });
  // Registers everything the module exports, so a new export there becomes a component too. Its
  // abstract base isn't exported and stays out.
  registerComponents(editorColliders);
  registerComponents({ MapAttackRangeShow, MapLayout, MapPrefabZIndex, PolygonCollider2D });
  registerComponents({ EDITOR_SPINE_PREVIEW, FrameAnimationPlayer, MapController, TestMove });
  ActorPrefabPool.ins = new ActorPrefabPool();
  ActorSkeletonPool.ins = new ActorSkeletonPool();
  ActorSpritePool.ins = new ActorSpritePool();
  // Runs after the three assignments, because each listener holds on to the pool object it was
  // given, not to the ins field.
  for (const pool of [ActorPrefabPool.ins, ActorSkeletonPool.ins, ActorSpritePool.ins]) {
    resources.events.on('release', path => pool.forget(path));
  }
  // The atlas managers are emptied in place rather than replaced, unlike the pools above.
  DynamicAtlasManager.insBg.reset();
  DynamicAtlasManager.insGame.reset();
  GameRemoteRouter.reset();
  Actor.resetUUID();
}
