/*
 * A table pairs each ailment with its effect and with a test on the fighter. `update` goes through
 * the table and makes what is shown agree with what holds, creating an effect when its ailment
 * begins and destroying it when that ends. `bNeeded` tells cheaply whether such a pass is worth
 * while.
 */
import type { Actor } from '@/battle/actor/Actor';
import { ACTOR_CATEGORY, EFF_PATH } from '@/config/Const';
import { ENDLESS, showEffect } from '../effects';
import type { FightActor } from '../FightActor';

interface Indicator {
  prefab: string;
  holds(fighter: FightActor): boolean;
  bOverhead?: boolean;
  category?: ACTOR_CATEGORY;
}

/**
 * The position in this list is also the slot in `shown`, and the list is never changed.
 */
const INDICATORS: readonly Indicator[] = [
  { prefab: EFF_PATH.zhongdu, holds: fighter => fighter.buffSystem.getPoisonAmount() > 0 },
  { prefab: EFF_PATH.zhongdu_zise, holds: fighter => fighter.buffSystem.getBuffAmountByName('BuffHighlyPoison') > 0 },
  { prefab: EFF_PATH.xuanyun, holds: fighter => fighter.bVertigoIng, bOverhead: true },
  { prefab: EFF_PATH.mabi, holds: fighter => fighter.paralysisDuration > 0, bOverhead: true },
  { prefab: EFF_PATH.zhuoshang, holds: fighter => fighter.buffSystem.getBuffAmountByName('BuffBurn') > 0 },
  {
    prefab: EFF_PATH.jiansu,
    // Below zero means that slowing outweighs haste, so a slowed fighter with enough haste shows
    // nothing.
    holds: fighter => fighter.buffSystem.getSpeedFastEffect() < 0,
    category: ACTOR_CATEGORY.EFFECT_BACK,
  },
];

/** The effects that show what ails a fighter. */
export class StatusIndicators {
  private readonly shown: (Actor | undefined)[] = INDICATORS.map(() => undefined);
  private bAnyShown = false;

  constructor(private readonly fighter: FightActor) {}

  /** False for most fighters in most frames, who need no closer look. */
  get bNeeded(): boolean {
    const { fighter } = this;
    // `bAnyShown` keeps this true after the last ailment has gone, for the pass that must still
    // remove its effect.
    return (
      this.bAnyShown || fighter.bVertigoIng || fighter.paralysisDuration > 0 || fighter.buffSystem.buffs.length > 0
    );
  }

  update(): void {
    for (let index = 0; index < INDICATORS.length; index++) {
      // An effect that is already up is kept, not started anew in each frame.
      if (INDICATORS[index].holds(this.fighter)) this.shown[index] ??= this.show(INDICATORS[index]);
      else this.hide(index);
    }
    this.bAnyShown = this.shown.some(Boolean);
  }

  hideAll(): void {
    for (const index of INDICATORS.keys()) this.hide(index);
  }

  private show({ prefab, bOverhead, category }: Indicator): Actor {
    // The height is taken once, when the effect is created.
    const lift = bOverhead ? this.fighter.getAbnormalHeight() : 0;
    return showEffect(this.fighter, prefab, ENDLESS, { lift, category });
  }

  /**
   * May be called for an empty slot, as `update` does for every ailment that does not hold.
   */
  private hide(index: number): void {
    this.shown[index]?.destory();
    this.shown[index] = undefined;
  }
}
