/*
 * Measures the open guide overlay and returns one sentence per fault, or an empty array if it
 * finds none. Hand, frame and tip become lists of boxes, which are held against the visible
 * screen; hand and tip are also held against the objects named by the guide's context, and against
 * each other. A hidden hand or frame gives an empty list and so passes.
 */
import { Rect } from '@/engine/math/Rect';
import { UiObject } from '@/toolkit/objects/UiObject';
import { findSights, isText } from '@/ui/guide/findSights';
import { handParts } from '@/ui/guide/guideGeometry';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import { isShown } from '../headless/findObjects';

const TOLERANCE = 1;
/**
 * A share of the covered object's own area: of one that is 100 by 40, up to 200 square units may
 * be hidden.
 */
const HIDDEN_SHARE = 0.05;

const boxOf = (object: UiObject) => FguiTools.getGlobalBoundingBox(object).clone();

const objectsOf = (urls: readonly string[]) => ViewManager.findNodes(urls).flatMap(node => UiObject.of(node) ?? []);

/** Whether one box covers more of another than a corner or a rim. */
const covers = (one: Rect, other: Rect) => one.sharedArea(other) > HIDDEN_SHARE * other.width * other.height;

/** What is wrong with the places of a tutorial's hand, frame and tip, which must all show. */
export function overlayFaults(): string[] {
  const [overlay] = ViewManager.findPanel('PanelGuide');
  const { fingerClick: finger, holeFrame, tip, context } = overlay;
  const { fullWidth, fullHeight, width, height } = ViewManager;
  // The visible part lies centred in the full area: with 800 across and 720 visible, it starts at
  // 40.
  const [left, top] = [(fullWidth - width) / 2, (fullHeight - height) / 2];
  const { x, y } = boxOf(finger).center;
  const hand = isShown(finger) ? handParts({ x, y, rotation: finger.rotation }) : [];
  const frame = isShown(holeFrame) ? [boxOf(holeFrame)] : [];
  const words = [boxOf(tip)];

  const screen = new Rect(left - TOLERANCE, top - TOLERANCE, width + 2 * TOLERANCE, height + 2 * TOLERANCE);
  const shapes = Object.entries({ hand, frame, words });
  const outside = shapes.filter(([, boxes]) => !boxes.every(box => screen.containsRect(box)));

  const labels = objectsOf(context.ndoeUrls).flatMap(target => findSights(target).filter(isText));
  const seen = [...labels, ...objectsOf(context.aboutUrls ?? [])].filter(isShown);
  const hidden = seen.filter(object => [...hand, ...words].some(box => covers(box, boxOf(object))));
  // The share is taken of the hand's part, so a small part under a large tip still counts.
  const isCrowded = hand.some(part => covers(words[0], part));
  return [
    ...outside.map(([name]) => `the ${name} leaves the screen`),
    ...hidden.map(({ name }) => `${name} is hidden`),
    ...(isCrowded ? ['the hand lies on the words'] : []),
  ];
}
