import type { FightActor } from '@/battle/fight/FightActor';

type Figure = Pick<FightActor, 'x' | 'y' | 'width' | 'aside' | 'bDead'>;

/** The room that one is drawn with, in parts of his width: to his sides, and before and behind him. */
const ROOM_ACROSS = 0.75;
const ROOM_DEEP = 0.5;
/** What a second would make up for, of an overlap, of the way back to his place, and of a step into the hero. */
const PUSH = 5;
const RETURN = 1.2;
const LEAVE_HERO = 12;
/** Two in exactly one place part along this line. */
const WAY = { x: 0.3, y: 0.95 };

/**
 * All who strike the hero from one side stand on one point, and on narrow ground that lies behind him. This draws them
 * beside each other and beside him, so that each is seen. Whoever has room goes back to his place, and the fallen lie
 * where they fell.
 */
export function standApart(fighters: readonly Figure[], hero: Figure | null, seconds: number): void {
  for (let index = 0; index < fighters.length; index++) {
    const fighter = fighters[index];
    if (fighter === hero) continue;
    if (fighter.aside.x !== 0 || fighter.aside.y !== 0) comeBack(fighter, hero, seconds);
    if (hero) comeOut(fighter, hero, PUSH * seconds);
    for (let other = 0; other < index; other++) {
      if (fighters[other] !== hero) part(fighter, fighters[other], PUSH * seconds);
    }
  }
}

function comeBack(fighter: Figure, hero: Figure | null, seconds: number): void {
  if (fighter.bDead) return;
  const { aside, x } = fighter;
  aside.multiplyScalar(1 - RETURN * seconds);
  if (hero && aside.x * (x - hero.x) < 0) aside.x *= 1 - LEAVE_HERO * seconds;
}

function comeOut(fighter: Figure, hero: Figure, share: number): void {
  const { aside, x, y } = fighter;
  const room = (ROOM_ACROSS * (fighter.width + hero.width)) / 2;
  const overlap = room - Math.hypot(x + aside.x - hero.x, y + aside.y - hero.y);
  if (overlap > 0 && !fighter.bDead && !hero.bDead) aside.x += (x < hero.x ? -overlap : overlap) * share;
}

function part(one: Figure, other: Figure, share: number): void {
  const width = one.width + other.width;
  const across = (ROOM_ACROSS * width) / 2;
  const deep = (ROOM_DEEP * width) / 2;
  const x = (one.x + one.aside.x - other.x - other.aside.x) / across;
  const y = (one.y + one.aside.y - other.y - other.aside.y) / deep;
  const distance = Math.sqrt(x * x + y * y);
  // The distance first: it is far cheaper than the attributes.
  if (distance >= 1 || one.bDead || other.bDead) return;

  const step = (1 - distance) * share;
  const stepX = across * step * (distance > 0.01 ? x / distance : WAY.x);
  const stepY = deep * step * (distance > 0.01 ? y / distance : WAY.y);
  // The larger one yields less.
  const yields = other.width / width;
  one.aside.set(one.aside.x + stepX * yields, one.aside.y + stepY * yields);
  other.aside.set(other.aside.x - stepX * (1 - yields), other.aside.y - stepY * (1 - yields));
}
