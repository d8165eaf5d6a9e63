// What a player can tell by looking. Places are design units from the upper left of the screen.
import type { Point } from '@/engine/math/Vec2';
import { mgrRole } from '@/systems/mgrRole';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiRoot } from '@/toolkit/components/UiRoot';
import { GuideManager } from '@/ui/guide/GuideManager';
import { MaskType } from '@/ui/guide/guideTypes';
import { PanelGuide } from '@/ui/guide/PanelGuide';
import { CustomRedPoint } from '@/ui/tips/CustomRedPoint';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import type { PanelBase } from '@/ui/view/PanelBase';
import { findObject, isShown, objectsAt, reach, type Target } from '../headless/findObjects';

export type Kind<Instance> = abstract new (...values: never[]) => Instance;

/** A guide's word without a mask is in nobody's way. */
export function topPanel(): PanelBase | undefined {
  return ViewManager.getPanels().findLast(
    panel => !(panel instanceof PanelGuide && panel.context.maskType === MaskType.none),
  );
}

export const isOnTop = (panelName: string) => topPanel()?.viewName === panelName;

export const sees = (path: string) => objectsAt(path).some(isShown);

/** Where to touch the target. Nowhere while it is missing, hidden or covered. */
export function spotOf(target: Target): Point | undefined {
  try {
    return reach(target);
  } catch {
    return undefined;
  }
}

/** Where the tutorial's finger points. A word without a finger takes a tap anywhere. */
export function guidedSpot(): Point | undefined {
  const overlay = topPanel();
  if (!(overlay instanceof PanelGuide) || !overlay.isResourceLoaded() || overlay.isAside) return undefined;
  return FguiTools.getGlobalBoundingBox(overlay.fingerClick.visible ? overlay.holeFrame : UiRoot.inst).center;
}

/** The running guide and its step in words, or nothing. */
export function guideStep(): string {
  const id = GuideManager.getRunnungGuideId();
  return id === null ? '' : `(guide ${id}, step ${(GuideManager.getRunningStepIndex() ?? 0) + 1})`;
}

export const fightPower = () => mgrRole.calcFightPower(mgrRole.getBatchData());

export function hasBadge(target: Target): boolean {
  return partsOf(target).some(part => part instanceof CustomRedPoint && isShown(part));
}

/** Whether the target wears that look, such as an arrow or a price in red. */
export function looks(target: Target, controller: string, page = 'true'): boolean {
  const object = shownAt(target);
  return object instanceof UiComponent && object.getController(controller)?.selectedPage === page;
}

/** The cells of a list that a finger can reach without scrolling. */
export function cellsOf<Cell extends UiComponent>(list: Target, kind: Kind<Cell>): Cell[] {
  return partsOf(list).filter((part): part is Cell => part instanceof kind && spotOf(part) !== undefined);
}

function shownAt(target: Target) {
  return typeof target !== 'string' || sees(target) ? findObject(target) : undefined;
}

function partsOf(target: Target) {
  const object = shownAt(target);
  return object instanceof UiComponent ? object.children : [];
}
