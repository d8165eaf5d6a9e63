import type { Node } from '@/engine/Node';
import { Timer } from '@/foundation/Timer';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiRoot } from '@/toolkit/components/UiRoot';
import { UiObject } from '@/toolkit/objects/UiObject';
import { FguiTools } from '@/ui/touch/FguiTools';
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

/** Whether a finger on the node's middle meets it. What lies outside the user interface is taken on trust. */
export function isWithinReach(target: Node): boolean {
  const object = UiObject.of(target);
  if (!object) return true;
  const { x, y, width, height } = FguiTools.getGlobalBoundingBox(object);
  const met = target.activeInHierarchy && width * height > 0 && UiRoot.inst.hitTest(x + width / 2, y + height / 2);
  // A picture takes no touches itself, but the button around it does.
  return Boolean(met && (met.node.isChildOf(target) || target.isChildOf(met.node)));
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
