import { Rect } from '@/engine/math/Rect';
import { clamp } from '@/engine/math/scalar';
import type { Point, Size } from '@/engine/math/Vec2';
import type { GuideOverlayContext } from './guideTypes';

// Everything here is in the overlay's coordinates, y down.

const TIP_MARGIN = 10;
/** At the screen's edge the frame's outer rim lies outside, or its line would cut through the names of the tabs there. */
const FRAME_MARGIN = 5;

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

/** Something that the overlay should not hide, and how much it matters. */
export interface Sight {
  box: Rect;
  weight: number;
}

/** What the tip speaks of matters more than all else on the screen. */
export const WEIGHT = { icon: 1, text: 3, target: 20, subject: 30 };

/** Where the fingertip lies, and how the hand is turned. Unturned it comes straight from below. */
export interface HandPlace extends Point {
  rotation: number;
}

/**
 * On which side of the target the hand comes in, in order of liking: the side, how far from its middle in shares of
 * half the target, and the hand's turn.
 */
const HAND_SIDES: readonly (readonly [across: number, down: number, rotation: number])[] = [
  [0.4, 1, -28],
  [-0.4, 1, 28],
  [1, 0.3, -70],
  [-1, 0.3, 70],
  [0.4, -1, -152],
  [-0.4, -1, 152],
  [0.8, -1, -152],
  [-0.8, -1, 152],
];
/** How far from its middle the finger touches a wide target, unless it means to touch near a corner. */
const FARTHEST_ALONG = 70;
const NEAR_CORNER = 0.8;
/** The finger and the hand behind it, as they are drawn, with the way that they draw back. */
const HAND_PARTS = [new Rect(-11, 4, 22, 52), new Rect(-42, 56, 94, 102)];

/** Hiding so many square units is as bad as standing one unit farther away. */
const AREA_PER_DISTANCE = 2;
const SEARCH_STEP = 16;

type Look = Pick<GuideOverlayContext, 'nodeAreaExt' | 'nodeAreaOffset' | 'tipDir' | 'tipOffset'>;

/** Grows and shifts the area around a step's targets as the step asks. */
export function adjustArea(area: Rect, { nodeAreaExt = [], nodeAreaOffset = [] }: Look): Rect {
  const across = nodeAreaExt[0] || 0;
  const down = nodeAreaExt.length > 1 ? nodeAreaExt[1] || 1 : across;
  const x = area.x - across + (nodeAreaOffset[0] || 0);
  const y = area.y - down - (nodeAreaOffset[1] || 0);
  return area.set(x, y, area.width + 2 * across, area.height + 2 * down);
}

/** The part of the area that a frame can surround without leaving the screen. */
export function fitFrame(area: Rect, screen: Size): Rect {
  const left = clamp(area.x, FRAME_MARGIN, screen.width - FRAME_MARGIN);
  const top = clamp(area.y, FRAME_MARGIN, screen.height - FRAME_MARGIN);
  const right = clamp(area.xMax, left, screen.width - FRAME_MARGIN);
  const bottom = clamp(area.yMax, top, screen.height - FRAME_MARGIN);
  return area.set(left, top, right - left, bottom - top);
}

/** The centre that a step asks for its tip: beside the area, or in the middle without one, and inside the screen. */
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

/** The place nearest to the wanted one where the tip hides least. */
export function findFreePlace(wanted: Point, tip: Size, screen: Size, sights: readonly Sight[]): Point {
  const box = new Rect(0, 0, tip.width, tip.height);
  const costAt = (x: number, y: number) => {
    box.x = x - tip.width / 2;
    box.y = y - tip.height / 2;
    return hiddenBy(box, sights) + AREA_PER_DISTANCE * (Math.abs(x - wanted.x) + Math.abs(y - wanted.y));
  };

  const edgeX = TIP_MARGIN + tip.width / 2;
  const edgeY = TIP_MARGIN + tip.height / 2;
  const columns = [wanted.x, screen.width / 2, edgeX, screen.width - edgeX];
  let best = wanted;
  let lowest = costAt(wanted.x, wanted.y);
  for (let y = edgeY; y <= screen.height - edgeY; y += SEARCH_STEP) {
    for (const x of columns) {
      const cost = costAt(x, y);
      if (cost >= lowest) continue;
      lowest = cost;
      best = { x, y };
    }
  }
  return best;
}

/** Lets the hand point at the target's rim from outside, from where it lies whole on the screen and hides least. */
export function placeHand(target: Rect, screen: Size, sights: readonly Sight[]): HandPlace {
  const { x, y } = target.center;
  const places = HAND_SIDES.map(([across, down, rotation]) => ({
    x: x + along(across, target.width),
    y: y + along(down, target.height),
    rotation,
  }));
  const screenBox = new Rect(0, 0, screen.width, screen.height);
  const costOf = (place: HandPlace, rank: number) => {
    const parts = handParts(place);
    const outside = parts.reduce((sum, part) => sum + part.width * part.height - part.sharedArea(screenBox), 0);
    return 100 * outside + parts.reduce((sum, part) => sum + hiddenBy(part, sights), 0) + 100 * rank;
  };
  const costs = places.map(costOf);
  return places[costs.indexOf(Math.min(...costs))];
}

/** Upright boxes around the finger and around the hand behind it. */
export function handParts({ x, y, rotation }: HandPlace): Rect[] {
  const angle = (rotation * Math.PI) / 180;
  const [sin, cos] = [Math.sin(angle), Math.cos(angle)];
  return HAND_PARTS.map(part => {
    const corners = [part.x, part.xMax].flatMap(across =>
      [part.y, part.yMax].flatMap(down => [x + across * cos - down * sin, y + across * sin + down * cos]),
    );
    return new Rect().surround(corners);
  });
}

/** From the middle to the rim, or a share of the way there. */
function along(share: number, size: number): number {
  if (Math.abs(share) >= NEAR_CORNER) return (share * size) / 2;
  return Math.sign(share) * Math.min((Math.abs(share) * size) / 2, FARTHEST_ALONG);
}

function hiddenBy(box: Rect, sights: readonly Sight[]): number {
  return sights.reduce((sum, sight) => sum + sight.weight * box.sharedArea(sight.box), 0);
}
