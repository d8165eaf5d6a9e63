// Runs in the page: a shipped map with a crowd on it, in place of the game.
import { DynamicAtlasManager } from '@/battle/actor/atlas/DynamicAtlasManager';
import type { StageMapJson } from '@/config/maps/StageMapJson';
import { startInBrowser } from '@/engine/browser/startInBrowser';
import { Camera } from '@/engine/Camera';
import { director } from '@/engine/director';
import { Sprite } from '@/engine/draw/Sprite';
import { Node } from '@/engine/Node';
import { JsonAsset } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { bootActors, Crowd } from '../../../tools/headless/Crowd';

export { loseAndRestoreContext } from './loseContext';

document.getElementById('splash')?.remove();
startInBrowser(bootActors);

/**
 * Set only when the map's file has arrived. Until then addWalkers does nothing, or still adds to
 * the crowd of the map shown before.
 */
let crowd: Crowd | undefined;

/** Shows the scenery of a map as soon as it has loaded. */
export function showMap(name: string, x: number, y: number): void {
  // Takes away the former map together with its camera, so both are built anew below.
  director.scene.destroyAllChildren();
  const [eye, root] = [new Node('camera'), new Node('map')];
  eye.parent = director.scene;
  root.parent = director.scene;
  eye.setPosition(x, y);
  eye.addComponent(Camera);

  resources.load(`cfg/stages/${name}`, JsonAsset, (error, file) => {
    // Runs after showMap has returned, so its caller cannot catch this error.
    if (!file) throw error;
    const stageMap = file.read<StageMapJson>();
    crowd = new Crowd(stageMap, root);
    crowd.addScenery(stageMap.actors);
  });
}

export function lookAt(x: number, y: number): void {
  // Moves the first camera there is, so showMap must have made one; on an empty list this throws.
  Camera.all[0].node.setPosition(x, y);
}

export function addWalkers(count: number): void {
  crowd?.add(count, 'game/monster/monster-bamboo');
  // One update without any time passing, then one of a hundredth, so the new walkers have been
  // through the crowd's update before this returns.
  crowd?.update(0);
  crowd?.update(0.01);
}

export function stopPacking(): void {
  DynamicAtlasManager.insGame.enabled = false;
}

/**
 * Counts the sprites whose frame has an original; sprites without a frame are left out.
 */
export const packedSprites = () =>
  director.scene.getComponentsInChildren(Sprite).filter(sprite => sprite.spriteFrame?.original).length;
