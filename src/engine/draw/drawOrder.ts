import { Camera } from '../Camera';
import { Layers } from '../Layers';
import type { Node } from '../Node';

const roots: Node[] = [];

const priorityOf = (node: Node) => Camera.of(node)?.priority ?? (node.layer === Layers.UI_2D ? 2 ** 31 : 0);
const byPriority = (a: Node, b: Node) => priorityOf(a) - priorityOf(b);

/** The scene's direct children from back to front. The list is reused. */
export function rootsInDrawOrder(scene: Node): readonly Node[] {
  roots.length = 0;
  for (const child of scene.children) roots.push(child);
  return roots.sort(byPriority);
}
