import type { Point } from '@/engine/math/Vec2';
import { screen } from '@/engine/screen';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiRoot } from '@/toolkit/components/UiRoot';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { TextObject } from '@/toolkit/text/TextObject';
import { FguiTools } from '@/ui/touch/FguiTools';

/** An object, or a path to one. Each name may lie at any depth inside the one before; a number is a child's index. */
export type Target = UiObject | string;

const childrenOf = (object: UiObject) => (object instanceof UiComponent ? object.children : []);
const lineageOf = (object: UiObject | null | undefined): UiObject[] =>
  object ? [...lineageOf(object.parent), object] : [];
const pathOf = (object: UiObject | null | undefined) =>
  lineageOf(object)
    .flatMap(({ name }) => name || [])
    .join('/');

function descendantsOf(object: UiObject, found: UiObject[] = []): UiObject[] {
  for (const child of childrenOf(object)) {
    found.push(child);
    descendantsOf(child, found);
  }
  return found;
}

export const isShown = (object: UiObject) =>
  object.node.activeInHierarchy && lineageOf(object).every(({ visible }) => visible);

/** Every object at the path, in drawing order. A widget answers to its class's name as well as to its own. */
export function objectsAt(path: string): UiObject[] {
  let found: UiObject[] = [UiRoot.inst];
  for (const step of path.split('/')) {
    const hasName = (object: UiObject) => object.name === step || Reflect.get(object, 'viewName') === step;
    const isIndex = /^\d+$/.test(step);
    found = found.flatMap(object =>
      isIndex ? (childrenOf(object)[Number(step)] ?? []) : descendantsOf(object).filter(hasName),
    );
  }
  return found;
}

export function findObject(target: Target): UiObject {
  const all = typeof target === 'string' ? objectsAt(target) : [target];
  const shown = all.findLast(isShown);
  if (shown) return shown;
  throw new Error(all.length > 0 ? `${pathOf(all[0])} is hidden.` : `There is no ${target}.`);
}

/** The middle of the target, when a finger put down there meets it and nothing that lies over it. */
export function reach(target: Target): Point {
  const object = findObject(target);
  const { x, y } = FguiTools.getGlobalBoundingBox(object).center;
  const root = UiRoot.inst;
  if (x < 0 || y < 0 || x > root.width || y > root.height) throw new Error(`${pathOf(object)} is off the screen.`);

  const met = root.hitTest(x, y);
  // A picture or a text takes no touches itself, but the button or cell around it does.
  const isPartOfMet = !object.touchable && lineageOf(object).some(owner => owner === met && owner !== root);
  if (lineageOf(met).includes(object) || isPartOfMet) return { x, y };
  throw new Error(`A touch on ${pathOf(object)} meets ${pathOf(met) || 'nothing'}.`);
}

/** From design units, y down, to the pixels in which touches arrive. */
export function toScreen({ x, y }: Point): Point {
  return { x: x * screen.scale, y: screen.frameSize.height - y * screen.scale };
}

export function textsOf(target: Target = UiRoot.inst): string[] {
  const object = findObject(target);
  return [object, ...descendantsOf(object)].flatMap(
    part => (part instanceof TextObject && isShown(part) && part.text) || [],
  );
}
