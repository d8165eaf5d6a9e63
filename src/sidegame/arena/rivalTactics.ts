// How a hero whom nobody steers makes up his mind.
import { type Point, Vec2 } from '@/engine/math/Vec2';
import { random } from '@/foundation/helpers/random';
import { HERO_BOUNDS, keepWithin, pointAround } from './bounds';
import type { Hero } from './Hero';
import type { StageGame } from './StageGame';

const HUNT_DISTANCE = 50;
const PROWL_DISTANCE = 500;
const FLIGHT_DISTANCE = 400;

export const rollsHeavyAtk = () => random(100) < 5;
export const rollsRunApart = () => random(100) < 50;

/** He hunts a weaker player more often than not. Otherwise he gathers soldiers, or prowls round the player. */
export function getAiRandomPos(rival: Hero, arena: StageGame): Point {
  const player = arena.getPlayerHero();
  const near = (distance: number) => keepWithin(HERO_BOUNDS, pointAround(player.node, distance));
  if (player.getHp() < rival.getHp() && random(100) < 60) return near(HUNT_DISTANCE);
  return arena.getClosestFollowSoldierPos(rival.node) ?? near(PROWL_DISTANCE);
}

/** Two rivals break off their fight, so that enough of them are left for the player. The weaker one sprints. */
export function runApart(rival: Hero, other: Hero): void {
  const { x, y } = rival.node;
  const flee = (hero: Hero, dx: number) => {
    hero.setAiTargetPos(keepWithin(HERO_BOUNDS, new Vec2(x + dx, hero.getAiTargetPos()?.y ?? y)));
    hero.breakOff();
  };
  flee(other, FLIGHT_DISTANCE);
  flee(rival, -FLIGHT_DISTANCE);
  (other.getHp() < rival.getHp() ? other : rival).doSpeepUp();
}
