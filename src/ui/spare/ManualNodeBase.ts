import type { Node } from '@/engine/Node';
import { CCViewBase } from '../scene/CCViewBase';

/** A view that builds its nodes in code. It binds no members. */
export class ManualNodeBase<Context extends object = object> extends CCViewBase<Context> {
  /** Hands back the node that was built, or none when the view is its own resource. */
  manualCreateNodeResource(callback: (node: Node | null) => void): void {
    callback(null);
  }

  override _loadResource(): void {
    this.manualCreateNodeResource(node => this.adoptResource(node ?? this));
  }
}
