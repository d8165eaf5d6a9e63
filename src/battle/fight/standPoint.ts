import type { Point } from '@/battle/actor/Point';
import { log } from '@/foundation/log';
import type { FightActor } from './FightActor';

const STEPS = 10;

/** Where a fighter stands to strike: on his own side at his full reach, and nearer only where the ground is blocked. */
export function findStandPoint(fighter: FightActor, target: Point, reach: number, shiftY = 0): Point {
  const point = { x: target.x, y: target.y + shiftY };
  const ownSide = target.x > fighter.x ? -1 : 1;
  for (let index = 0; index < 2 * STEPS; index++) {
    const side = index < STEPS ? ownSide : -ownSide;
    point.x = target.x + side * (reach - ((index % STEPS) * reach) / STEPS - 1);
    if (fighter.controller.findPolygon(point)?.bObstacle === false) return point;
  }
  log.log('没有找到路点！', point);
  return { x: target.x, y: target.y };
}
