import type { Rect } from '@/engine/math/Rect';
import { type Point, Vec2 } from '@/engine/math/Vec2';
import type { Node } from '@/engine/Node';
import { screen } from '@/engine/screen';

/** A node or a UI object. */
interface Named {
  readonly name: string;
  readonly parent: Named | null;
}

const OUT_OF_SIGHT = 10000;
const originalPositions = new WeakMap<Node, Point>();

/** Visits every living descendant, each before its own children unless `childrenFirst` is set. */
export function recursionChildren(
  node: Node | null | undefined,
  visitor: (child: Node) => void,
  childrenFirst = false,
): void {
  if (!node?.isValid) return;
  for (const child of [...node.children]) {
    if (!child.isValid) continue;
    if (!childrenFirst) visitor(child);
    recursionChildren(child, visitor, childrenFirst);
    if (childrenFirst) visitor(child);
  }
}

export function findChildrenByName(node: Node | null | undefined, name: string): Node[] {
  const found: Node[] = [];
  recursionChildren(node, child => {
    if (child.name === name) found.push(child);
  });
  return found;
}

/** Follows a path of child names such as `body/hand`. */
export function findChild(node: Node | null | undefined, path: string): Node | null {
  return node?.getChildByPath(path) ?? null;
}

/** Puts the node and all below it on a render layer. */
export function setNodeLayer(root: Node, layer: number): void {
  root.walk(node => {
    node.layer = layer;
  });
}

export function calcRecursiveScale(node: Node | null): number {
  return node ? node.scaleX * calcRecursiveScale(node.parent) : 1;
}

/** From 0 to 255. */
export function calcRecursiveOpacity(node: Node | null): number {
  return node ? (node.opacity / 255) * calcRecursiveOpacity(node.parent) : 255;
}

/** The world rectangle around the node's own one. */
export function calcBoundingBoxToWorldWithoutChild(node: Node): Rect {
  return node.getBoundingBoxToWorld();
}

/** Hides nodes without stopping them. `setNodesOriginalPos` brings them back. */
export function setNodesOutScene(nodes: readonly Node[]): void {
  for (const node of nodes) {
    originalPositions.set(node, node.position.clone());
    node.setPosition(OUT_OF_SIGHT, OUT_OF_SIGHT);
  }
}

export function setNodesOriginalPos(nodes: readonly Node[]): void {
  for (const node of nodes) node.setPosition(originalPositions.get(node) ?? Vec2.ZERO);
}

/** The names from the root down, joined by `/`. */
export function pathByName({ name, parent }: Named): string {
  return parent ? `${pathByName(parent)}/${name}` : name;
}

/** From pixels with y up to design units with y down. */
export function convertScreenPosToFguiPos(point: Point, out = new Vec2()): Vec2 {
  const { viewport, designSize } = screen;
  const x = ((point.x - viewport.x) / viewport.width) * designSize.width;
  return out.set(x, designSize.height - ((point.y - viewport.y) / viewport.height) * designSize.height);
}

export function convertFguiPosToScreenPos(point: Point, out = new Vec2()): Vec2 {
  const { viewport, designSize } = screen;
  const x = (point.x / designSize.width) * viewport.width + viewport.x;
  return out.set(x, ((designSize.height - point.y) / designSize.height) * viewport.height + viewport.y);
}

export function convertFguiPosToViewPortPos(x: number, y: number): Vec2 {
  return convertFguiPosToScreenPos({ x, y });
}

/** From pixels of the viewport to design units. */
export function convertViewportPos2ScreenPos(point: Point, out = new Vec2()): Vec2 {
  const { viewport, designSize } = screen;
  return out.set((point.x / viewport.width) * designSize.width, (point.y / viewport.height) * designSize.height);
}
