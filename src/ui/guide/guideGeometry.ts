import type { Rect } from '@/engine/math/Rect';
import { clamp } from '@/engine/math/scalar';
import type { Point, Size } from '@/engine/math/Vec2';
import type { GuideOverlayContext } from './guideTypes';

// Everything here is in the overlay's coordinates, y down.

const TIP_MARGIN = 10;

/** Across and down: -1 before the target, 0 on its middle, 1 after it. */
const TIP_SIDES: Partial<Record<string, readonly [number, number]>> = {
  leftTop: [-1, -1],
  top: [0, -1],
  rightTop: [1, -1],
  left: [-1, 0],
  center: [0, 0],
  right: [1, 0],
  leftBottom: [-1, 1],
  bottom: [0, 1],
  rightBottom: [1, 1],
};

type Look = Pick<GuideOverlayContext, 'nodeAreaExt' | 'nodeAreaOffset' | 'tipDir' | 'tipOffset'>;

/** Grows and shifts the area around a step's targets as the step asks. */
export function adjustArea(area: Rect, { nodeAreaExt = [], nodeAreaOffset = [] }: Look): Rect {
  const across = nodeAreaExt[0] || 0;
  const down = nodeAreaExt.length > 1 ? nodeAreaExt[1] || 1 : across;
  const x = area.x - across + (nodeAreaOffset[0] || 0);
  const y = area.y - down - (nodeAreaOffset[1] || 0);
  return area.set(x, y, area.width + 2 * across, area.height + 2 * down);
}

/** The centre of the tip: beside the area, or in the middle without one, and always inside the screen. */
export function placeTip(area: Rect | null, tip: Size, screen: Size, { tipDir = '', tipOffset }: Look): Point {
  const [across, down] = TIP_SIDES[tipDir] ?? [0, 1];
  const reachX = TIP_MARGIN + tip.width / 2;
  const reachY = TIP_MARGIN + tip.height / 2;
  const x = area ? area.x + area.width / 2 + across * (area.width / 2 + reachX) : screen.width / 2;
  const y = area ? area.y + area.height / 2 + down * (area.height / 2 + reachY) : screen.height / 2;
  return {
    x: clamp(x + (tipOffset?.x ?? 0), reachX, screen.width - reachX),
    y: clamp(y + (tipOffset?.y ?? 0), reachY, screen.height - reachY),
  };
}
