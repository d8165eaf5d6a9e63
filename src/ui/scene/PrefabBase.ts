/*
 * Gets a prefab's node either by loading it or by taking over an instance that already stands in a
 * tree. Both ways end in wrap, which makes the node a child and binds the names in it. Without a
 * resource name the view serves as its own resource.
 */
import type { Node } from '@/engine/Node';
import { instantiate } from '@/engine/prefab/instantiate';
import { Prefab } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { log } from '@/foundation/log';
import { CCViewBase } from './CCViewBase';

/** A view of the prefab "view/<resource name>", or of a prefab that is nested in another view. */
export class PrefabBase<Context extends object = object> extends CCViewBase<Context> {
  override readonly viewType = 'PrefabBase';
  private isInjected = false;

  override _loadResource(): void {
    if (this.isInjected || this.isResourceLoaded()) return;
    const resourceName = this._getResourceName();
    if (!resourceName) {
      this.adoptResource(this);
      return;
    }

    resources.load(`view/${resourceName}`, Prefab, (error, prefab) => {
      if (!prefab) log.warn('警告] view load prefab:', error);
      else if (this.isValid) this.wrap(instantiate(prefab));
    });
  }

  /** Takes the place of a prefab's instance, which becomes the view's child. */
  _injectToNodeResource(node: Node): void {
    // Set before the view enters the tree, where onLoad would otherwise load the prefab a second
    // time.
    this.isInjected = true;
    const { name, layer, position, angle, scale } = node;
    Object.assign(this, { name, layer, position, angle, scale });
    node.name = 'prefab';
    node.angle = 0;
    node.setPosition(0, 0, 0);
    node.setScale(1, 1, 1);
    // Must come before wrap, which moves the node away from the parent and the index that are read
    // here.
    node.parent?.insertChild(this, node.getSiblingIndex());
    this.wrap(node);
  }

  private wrap(node: Node): void {
    this.addChild(node);
    this.setContentSize(node.width, node.height);
    this.setAnchorPoint(node.anchorX, node.anchorY);
    this._bindNodeResource(node);
  }
}
