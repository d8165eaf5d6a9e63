import type { Node } from '@/engine/Node';
import { Timer } from '@/foundation/Timer';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiObject } from '@/toolkit/objects/UiObject';
import { ViewManager } from '@/ui/ViewManager';

/** The first view directly on a layer that holds one of the addressed nodes. */
export function findTopLevelView(nodeUrls: readonly string[]): UiComponent | null {
  for (const target of ViewManager.findNodes(nodeUrls)) {
    for (let node: Node | null = target; node; node = node.parent) {
      const object = UiObject.of(node);
      if (object instanceof UiComponent && ViewManager.isLayerRoot(object.parent)) return object;
    }
  }
  return null;
}

/** Keeps the overlay directly above the view with its target, so that a dialog which opens later lies above both. */
export function keepAboveTarget(overlay: UiComponent, nodeUrls: readonly string[]): void {
  const follow = () => {
    const target = findTopLevelView(nodeUrls);
    const layer = target?.parent;
    if (!target || !layer || target === overlay || !overlay.parent) return;

    if (overlay.parent !== layer) layer.addChild(overlay);
    const targetIndex = layer.getChildIndex(target);
    const overlayIndex = layer.getChildIndex(overlay);
    if (overlayIndex === targetIndex + 1) return;
    layer.setChildIndex(overlay, overlayIndex < targetIndex ? targetIndex : targetIndex + 1);
  };
  follow();
  Timer.callLoop(1 / 60, follow, overlay.node);
}
