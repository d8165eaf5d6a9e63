const SLOTS = 24;

/** Lets each key take up to `most` of something within any span of `spanMs`. */
export class Allowance {
  /** What each key took, by the slot of time in which it did. */
  private readonly slots = new Map<number, Map<string, number>>();

  constructor(
    private readonly most: number,
    private readonly spanMs: number,
    private readonly now: () => number,
  ) {}

  /** Tells whether that much was left. If not, it takes nothing. */
  take(key: string, amount = 1): boolean {
    const current = Math.floor((this.now() / this.spanMs) * SLOTS);
    let taken = 0;
    for (const [slot, amounts] of this.slots) {
      if (Math.abs(current - slot) > SLOTS) this.slots.delete(slot);
      else taken += amounts.get(key) ?? 0;
    }
    if (taken + amount > this.most) return false;

    const amounts = this.slots.get(current) ?? new Map<string, number>();
    this.slots.set(current, amounts.set(key, (amounts.get(key) ?? 0) + amount));
    return true;
  }
}
