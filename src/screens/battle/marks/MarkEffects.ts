/*
 * Loads one prefab for each kind of mark and keeps a single inactive node of it, which `play`
 * switches on and restarts. A kind without a node gives undefined, so callers must be ready for
 * that.
 */
import type { MARK_TYPE } from '@/config/kinds';
import type { Node } from '@/engine/Node';
import { instantiate } from '@/engine/prefab/instantiate';
import { Prefab } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { Effect } from '@/engine/skeleton/Effect';

/** One of a slot's effects, in the colours of each kind of mark. Those that haven't loaded are left out. */
export class MarkEffects {
  private readonly nodes = new Map<MARK_TYPE, Node>();

  load(kind: MARK_TYPE, path: string, parent: Node): void {
    if (this.nodes.has(kind)) return;
    resources.load(path, Prefab, (_error, prefab) => {
      // The answer comes later: by then the parent may be gone, or another request may have filled
      // this kind.
      if (!prefab || !parent.isValid || this.nodes.has(kind)) return;
      const node = instantiate(prefab);
      node.active = false;
      parent.addChild(node);
      this.nodes.set(kind, node);
    });
  }

  play(kind: MARK_TYPE | null): Node | undefined {
    const node = kind ? this.nodes.get(kind) : undefined;
    if (!node) return undefined;
    node.active = true;
    for (const effect of node.getComponentsInChildren(Effect)) effect.play();
    return node;
  }
}
