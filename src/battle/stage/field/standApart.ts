import type { FightActor } from '@/battle/fight/FightActor';

type Figure = Pick<FightActor, 'x' | 'y' | 'width' | 'height' | 'aside' | 'bDead'>;

/** The room that one is drawn with to his sides, in parts of his width. Behind him it is his whole height. */
const ROOM_ACROSS = 0.75;
/** What a second would make up for, of an overlap, of the way back to his place, and of a step into the hero. */
const PUSH = 5;
const RETURN = 1.2;
const LEAVE_HERO = 12;
/** Two in exactly one place part along this line. */
const WAY = { x: 0.3, y: 0.95 };

type Place = Pick<Figure, 'x' | 'y' | 'width' | 'height'>;

/** Where each stands, asked once a frame and not again for every other: an actor must look at his node. Reused. */
const places: Place[] = [];

/**
 * All who strike the hero from one side stand on one point, and on narrow ground that lies behind him. This draws them
 * beside each other and beside him, so that each is seen. Whoever has room goes back to his place, and the fallen lie
 * where they fell.
 */
export function standApart(fighters: readonly Figure[], hero: Figure | null, seconds: number): void {
  for (let index = 0; index < fighters.length; index++) {
    const fighter = fighters[index];
    places[index] ??= { x: 0, y: 0, width: 0, height: 0 };
    const place = places[index];
    place.x = fighter.x;
    place.y = fighter.y;
    place.width = fighter.width;
    place.height = fighter.height;
    if (fighter === hero) continue;
    if (fighter.aside.x !== 0 || fighter.aside.y !== 0) comeBack(fighter, hero, seconds);
    if (hero) comeOut(fighter, hero, PUSH * seconds);
    for (let other = 0; other < index; other++) {
      if (fighters[other] !== hero) part(fighter, place, fighters[other], places[other], PUSH * seconds);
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
  const across = x + aside.x - hero.x;
  if (Math.abs(across) >= room) return;

  const overlap = room - Math.hypot(across, y + aside.y - hero.y);
  if (overlap > 0 && !fighter.bDead && !hero.bDead) aside.x += (x < hero.x ? -overlap : overlap) * share;
}

function part(one: Figure, here: Place, other: Figure, there: Place, share: number): void {
  const width = here.width + there.width;
  const across = (ROOM_ACROSS * width) / 2;
  const deep = Math.min(here.height, there.height);
  const x = (here.x + one.aside.x - there.x - other.aside.x) / across;
  const y = (here.y + one.aside.y - there.y - other.aside.y) / deep;
  const distance = Math.sqrt(x * x + y * y);
  // The distance first: it is far cheaper than the attributes.
  if (distance >= 1 || one.bDead || other.bDead) return;

  const step = (1 - distance) * share;
  const stepX = across * step * (distance > 0.01 ? x / distance : WAY.x);
  const stepY = deep * step * (distance > 0.01 ? y / distance : WAY.y);
  // The larger one yields less.
  const yields = there.width / width;
  one.aside.set(one.aside.x + stepX * yields, one.aside.y + stepY * yields);
  other.aside.set(other.aside.x - stepX * (1 - yields), other.aside.y - stepY * (1 - yields));
}
