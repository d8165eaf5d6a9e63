import { Camera, ClearFlag } from '../Camera';
import { Rect } from '../math/Rect';
import type { Node } from '../Node';
import { screen } from '../screen';
import { rootsInDrawOrder } from './drawOrder';
import type { Painter } from './Painter';

const area = new Rect();

/** The colour behind everything: that of the last camera that clears, or black. */
export function backgroundColor(): number {
  return Camera.all.findLast(camera => camera.clearFlags & ClearFlag.COLOR)?.clearColor.rgb ?? 0;
}

/** Every frame is painted afresh from the tree, so there is no second tree to keep in step with it. */
export function paintScene(scene: Node, painter: Painter): void {
  painter.confineTo(screen.border?.activeInHierarchy ? screen.viewport : null);
  for (const root of rootsInDrawOrder(scene)) paintNode(root, painter);
}

function paintNode(node: Node, painter: Painter): void {
  if (!node.activeInHierarchy || node.opacity <= 0) return;
  if (node === screen.border) painter.confineTo(null);
  const seen = painter.enter(node);
  const { children, components, clip } = node;
  if (clip) painter.pushClip(node.getLocalRect(area), node.clipRadius, node.clipInverted);

  if (node.hadChildBehind) paintChildren(children, painter, true);
  for (let index = 0; seen && index < components.length; index++) {
    if (components[index].enabledInHierarchy) components[index].draw?.(painter);
  }
  if (children.length > 0) paintChildren(children, painter, false);

  if (clip) painter.popClip();
  painter.leave();
}

function paintChildren(children: readonly Node[], painter: Painter, behindParent: boolean): void {
  for (let index = 0; index < children.length; index++) {
    if (children[index].behindParent === behindParent) paintNode(children[index], painter);
  }
}
