import { initActors } from '@/battle/actor/initActors';
import { initFighters } from '@/battle/fight/initFighters';
import { GameController } from '@/battle/stage/GameController';
import { convertDesc } from '@/config/convertDesc';
import { db } from '@/config/db';
import { director } from '@/engine/director';
import { Node } from '@/engine/Node';
import { registerComponents } from '@/engine/prefab/componentRegistry';
import { world } from '@/engine/world';
import { resetFoundation } from '@/foundation/resetFoundation';
import { usePatchedResources } from '@/platform/patcher/patchedResources';
import { initSideGame } from '@/sidegame/initSideGame';
import { PreloadAllResource } from './loading/PreloadAllResource';
import { main } from './main';
import { start } from './start';

/** Launches the game in the engine's empty start scene, for the first time or after a restart. */
export function boot(): void {
  resetFoundation();
  initActors();
  GameController.reset();
  initFighters();
  initSideGame();
  usePatchedResources();
  // For the debugging console.
  Object.assign(world.globals, { db, convertDesc });
  // The components that prefabs and scenes name.
  registerComponents({ main });
  director.once('after-scene-launch', () => PreloadAllResource.init());

  const starter = new Node('start');
  starter.addComponent(start);
  director.scene.addChild(starter);
}
