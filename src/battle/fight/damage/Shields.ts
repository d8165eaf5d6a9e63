/**
 * Soaks up damage with a stack of shields, kept sorted so that the next one to spend is at the
 * end. `add` hands out a uid, by which the giver can later ask whether his shields still stand or
 * take them away; a spent shield leaves the list by itself.
 */
interface Shield {
  uid: number;
  value: number;
  useWeight: number;
}

/** A fighter's shields. The heaviest is spent first and, among equals, the newest. */
export class Shields {
  /** Spent from the end. */
  private shields: Shield[] = [];
  private shiledUid = 1;

  get total(): number {
    let total = 0;
    for (const shield of this.shields) total += shield.value;
    return total;
  }

  get list(): readonly Readonly<Shield>[] {
    return this.shields;
  }

  add(value: number, useWeight: number): number {
    const uid = this.shiledUid++;
    this.shields.push({ uid, value, useWeight });
    // The sort is stable, so a new shield lands behind older ones of equal weight and is spent
    // before them.
    this.shields.sort((a, b) => a.useWeight - b.useWeight);
    return uid;
  }

  hasAny(uids: readonly number[]): boolean {
    return this.shields.some(shield => uids.includes(shield.uid));
  }

  remove(uids: readonly number[]): void {
    this.shields = this.shields.filter(shield => !uids.includes(shield.uid));
  }

  /** Answers the damage that gets through. */
  absorb(damage: number): number {
    let left = damage;
    // Damage of 50 against a last shield of 30 and one of 40 before it empties the first, leaves
    // 20 in the second and answers 0.
    for (let shield = this.shields.at(-1); shield && left > 0; shield = this.shields.at(-1)) {
      const taken = Math.min(left, shield.value);
      left -= taken;
      shield.value -= taken;
      if (shield.value <= 0) this.shields.pop();
    }
    return left;
  }
}
