import type { FollowSoldier } from './FollowSoldier';
import type { Hero } from './Hero';

/** A hero and his train as the pairing sees them. It is filled anew for each pair, in every frame. */
export class Side {
  /** The living ones, by rising slot. */
  readonly soldiers: FollowSoldier[] = [];
  /** False for the player's side while he steers. */
  bMayAttack = true;

  constructor(readonly hero: Hero) {}

  muster(bMayAttack = true): this {
    this.hero.getFollowSoldierArr(this.soldiers).reverse();
    this.bMayAttack = bMayAttack;
    return this;
  }
}
