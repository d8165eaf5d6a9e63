import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiList } from '@/toolkit/components/UiList';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { TextObject } from '@/toolkit/text/TextObject';

/** Larger pictures are grounds and scenery. */
const LARGEST_ICON = 160;

/** What a player may want to see in the object: its texts and icons, and the cells of its lists. */
export function findSights(object: UiObject, found: UiObject[] = []): UiObject[] {
  if (!object.visible || object.alpha === 0 || !object.node.activeInHierarchy) return found;
  if (object.parent instanceof UiList || isText(object) || isIcon(object)) found.push(object);
  else if (object instanceof UiComponent) for (const child of object.children) findSights(child, found);
  return found;
}

export const isText = (object: UiObject) => object instanceof TextObject && object.text !== '';

function isIcon(object: UiObject): boolean {
  const isShown = object instanceof UiImage || (object instanceof UiLoader && object.url !== '');
  return isShown && Math.max(object.width, object.height) <= LARGEST_ICON;
}
