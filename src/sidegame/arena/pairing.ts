// Who attacks whom when two heroes meet. Everybody takes the first foe in reach by slot, not the nearest, and a
// hero's soldiers shield him. Of several targets that a unit gets in one frame it keeps the last, so the order counts.
import { pDistanceSQ } from '@/foundation/helpers/geometry';
import type { Brawler } from './Brawler';
import type { FollowSoldier } from './FollowSoldier';
import type { Hero } from './Hero';
import type { Side } from './Side';

const reaches = (unit: Brawler, other: Brawler) => pDistanceSQ(unit.node, other.node) <= unit.getStartAtkRange() ** 2;
const isFree = (unit: Brawler) => !unit.isAtking();
const isReady = (unit: Brawler) => isFree(unit) && !unit.isInAtkCd();
const canLead = (hero: Hero) => !hero.isInAtkCd() && !hero.isDead();

const areEngaged = (one: Hero, other: Hero) =>
  (reaches(one, other) && !one.isDead()) || (reaches(other, one) && !other.isDead());

export function pairWithPlayer(rivalHero: Hero, playerHero: Hero, isSteering: boolean): void {
  if (!areEngaged(rivalHero, playerHero)) return;
  const rival = rivalHero.side.muster();
  const player = playerHero.side.muster(!isSteering);

  sendSoldiers(rival, player);
  if (!rivalHero.isInAtkCd() && !playerHero.isInAtkCd()) sendHero(rival, player);
  if (isSteering) return;
  sendSoldiers(player, rival);
  if (canLead(playerHero)) sendHero(player, rival);
}

/** `laterHero` is the one who came into the arena after the other. */
export function pairRivals(laterHero: Hero, earlierHero: Hero): void {
  if (!areEngaged(laterHero, earlierHero)) return;
  const later = laterHero.side.muster();
  const earlier = earlierHero.side.muster();

  sendSoldiers(later, earlier);
  if (canLead(laterHero)) sendHero(later, earlier);
  sendSoldiers(earlier, later, isFree);
  if (canLead(earlierHero)) sendHero(earlier, later);
}

function sendSoldiers(own: Side, foe: Side, canTakeOnSoldier = isReady): void {
  for (const soldier of own.soldiers) {
    const canTakeOn = canTakeOnSoldier(soldier);
    for (const other of foe.soldiers) {
      if (foe.bMayAttack) offer(other, soldier);
      if (!canTakeOn || !reaches(soldier, other)) continue;
      soldier.setStartAtk(other);
      break;
    }
    if (foe.soldiers.length === 0) offer(soldier, foe.hero);
  }
}

function sendHero({ hero, soldiers }: Side, foe: Side): void {
  const isExposed = foe.bMayAttack && soldiers.length === 0;
  for (const other of foe.soldiers) {
    if (isExposed) offer(other, hero);
    if (!reaches(hero, other)) continue;
    hero.setStartAtk(other);
    return;
  }
  if (foe.soldiers.length === 0 && isFree(hero)) hero.setStartAtk(foe.hero);
  if (isExposed && isReady(foe.hero)) foe.hero.setStartAtk(hero);
}

function offer(soldier: FollowSoldier, target: Brawler): void {
  if (reaches(soldier, target) && isReady(soldier)) soldier.setStartAtk(target);
}
