import { distance, type Point, turn } from '../Point';
import type { MeshEdge } from './MeshEdge';

/** How far a path keeps from a corner: half the room that there is, within these limits. */
export const CORNER_OFFSET = { least: 25, most: 50 };
const STRAIGHT = 1e-8;

/** Seen in walking direction, a portal's `START` is its right end and its `END` its left. */
type Side = 'START' | 'END';
const RIGHT: Side = 'START';
const LEFT: Side = 'END';

/** Pulls a path tight through a row of portals. Its two legs run from the apex to the ends of the narrowest ones. */
export class Funnel {
  private readonly path: Point[];
  private apex: Point;
  /** For each side, the portal at whose end its leg lies. */
  private readonly legs: Record<Side, number> = { START: 0, END: 0 };

  constructor(
    start: Point,
    private readonly portals: readonly MeshEdge[],
  ) {
    this.apex = { x: start.x, y: start.y };
    this.path = [this.apex];
  }

  pathTo(end: Point): Point[] {
    let next = 0;
    while (next < this.portals.length) {
      const side = this.narrowFrom(next) ?? this.sideHiding(end, end);
      if (!side) break;

      next = this.legs[side] + 1;
      const oldApex = this.apex;
      this.turnAround(side);
      if (next === this.portals.length) this.leaveLastPortal(oldApex, end);
    }
    this.path.push(end);
    return this.path;
  }

  /** Narrows the funnel portal by portal, and answers the side around which the corridor turns out of sight. */
  private narrowFrom(first: number): Side | undefined {
    this.legs[LEFT] = first;
    this.legs[RIGHT] = first;
    for (let index = first + 1; index < this.portals.length; index++) {
      const portal = this.portals[index];
      const side = this.sideHiding(portal[LEFT], portal[RIGHT]);
      if (side) return side;

      if (turn(this.apex, this.tip(LEFT), portal[LEFT]) < -STRAIGHT) this.legs[LEFT] = index;
      if (turn(this.apex, this.tip(RIGHT), portal[RIGHT]) > STRAIGHT) this.legs[RIGHT] = index;
    }
    return undefined;
  }

  /** The leg, if any, behind which all between `left` and `right` is hidden from the apex. */
  private sideHiding(left: Point, right: Point): Side | undefined {
    if (turn(this.apex, this.tip(RIGHT), left) < -STRAIGHT) return RIGHT;
    if (turn(this.apex, this.tip(LEFT), right) > STRAIGHT) return LEFT;
    return undefined;
  }

  /** Moves the apex to the portal at the end of a leg, clear of the corner by half the room up to the other leg. */
  private turnAround(side: Side): void {
    const portal = this.portals[this.legs[side]];
    const corner = portal[side];
    const otherTip = this.tip(side === LEFT ? RIGHT : LEFT);
    const atCorner = turn(this.apex, otherTip, corner);
    const change = atCorner - turn(this.apex, otherTip, portal.getOtherPoint(corner));
    // An apex on the portal's own line has no leg across it: all of the portal is room.
    const share = Math.abs(change) > STRAIGHT ? Math.abs(atCorner / change) : 1;
    this.apex = clearOfCorner(portal, corner, share * portal.length);
    this.path.push(this.apex);
  }

  /** After a turn on the last portal, keeps clear of its corner too when the goal lies outside the old funnel. */
  private leaveLastPortal(oldApex: Point, end: Point): void {
    const portal = this.portals[this.portals.length - 1];
    const heading = { x: oldApex.x + end.x - this.apex.x, y: oldApex.y + end.y - this.apex.y };
    const turningPoint = this.apex;
    this.apex = oldApex;
    const side = this.sideHiding(heading, heading);
    if (!side) return;

    const point = clearOfCorner(portal, portal[side], portal.length);
    if (distance(point, turningPoint) > STRAIGHT) this.path.push(point);
  }

  private tip(side: Side): Point {
    return this.portals[this.legs[side]][side];
  }
}

function clearOfCorner(portal: MeshEdge, corner: Point, room: number): Point {
  const other = portal.getOtherPoint(corner);
  const share = Math.max(Math.min(room / 2, CORNER_OFFSET.most), CORNER_OFFSET.least) / portal.length;
  return { x: corner.x + (other.x - corner.x) * share, y: corner.y + (other.y - corner.y) * share };
}
