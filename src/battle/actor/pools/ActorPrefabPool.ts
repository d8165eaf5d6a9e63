/*
 * Hands out an idle copy of a prefab at once, or else loads the prefab and lends a new copy under
 * its path, delivering null when there is no prefab.
 */
import { instantiate } from '@/engine/prefab/instantiate';
import { Prefab } from '@/engine/resources/assets';
import { CTools } from '@/foundation/CTools';
import { ActorPool, type Delivery } from './ActorPool';

/** Instances of prefabs, by path. */
export class ActorPrefabPool extends ActorPool {
  static ins = new ActorPrefabPool();

  get(path: string, deliver: Delivery): void {
    const idle = this.takeIdle(path);
    if (idle) deliver(idle);
    else
      CTools.loadRes(path, Prefab, (_error, prefab) => deliver(prefab ? this.lend(path, instantiate(prefab)) : null));
  }
}
