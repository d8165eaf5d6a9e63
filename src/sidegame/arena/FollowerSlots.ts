import type { FollowSoldier } from './FollowSoldier';

export const SLOT_COUNT = 12;
/** The two places ahead of the hero. */
const ELITE_SLOTS = [0, 1];
/** From straight behind the hero outwards, the inner row first. */
const fillFollowPosIdxArr = [4, 3, 5, 2, 6, 9, 8, 10, 7, 11];

/** The twelve places in a hero's train. */
export class FollowerSlots {
  private readonly followSoldiersArr = new Array<FollowSoldier | null>(SLOT_COUNT).fill(null);

  /** Answers the slot that it got, or undefined when none is free for its kind. */
  add(soldier: FollowSoldier): number | undefined {
    const order = soldier.isElite() ? ELITE_SLOTS : fillFollowPosIdxArr;
    const slot = order.find(index => !this.followSoldiersArr[index]);
    if (slot !== undefined) this.followSoldiersArr[slot] = soldier;
    return slot;
  }

  remove(soldier: FollowSoldier): void {
    const slot = this.followSoldiersArr.indexOf(soldier);
    if (slot >= 0) this.followSoldiersArr[slot] = null;
  }

  livingAt(slot: number): FollowSoldier | null {
    const soldier = this.followSoldiersArr[slot];
    return soldier?.isValid && !soldier.isDead() ? soldier : null;
  }

  /** From the highest slot to the lowest. */
  listLiving(out: FollowSoldier[]): FollowSoldier[] {
    let count = 0;
    for (let slot = SLOT_COUNT - 1; slot >= 0; slot--) {
      const soldier = this.livingAt(slot);
      if (soldier) out[count++] = soldier;
    }
    out.length = count;
    return out;
  }
}
