import type { Point } from '@/battle/actor/Point';
import type { BTNode } from '@/battle/actor/tree/BTNode';
import { act, sequence } from '../branches';
import { MonsterBase } from './MonsterBase';

/** A monster of a main stage. It chases the hero while he is near, and goes back to its place when he is gone. */
export class NormalMonster extends MonsterBase {
  private originPos: Point | null = null;

  protected createCustomBTBranch(): BTNode[] {
    const rememberPlace = () => {
      this.originPos ??= { x: this.x, y: this.y };
    };
    return [
      this.createFightBranch(() => this.mayFight(), this.createChaseSteps(rememberPlace)),
      sequence('goToOriginPos', 0, () => this.originPos !== null, [
        ...this.createWalkSteps(() => this.originPos ?? this),
        act(() => {
          this.originPos = null;
          this.playIdleAnim();
        }),
      ]),
      sequence('noBehavior', 0, () => this.hero?.bDead === true, [act(() => this.playIdleAnim())]),
    ];
  }

  /** Shooters open fire by themselves; the others wait to be called. */
  private mayFight(): boolean {
    return (this.bStartFighting || !this.bMelee) && this.isHeroWithin(this.SEARCH_RANGE) && !this.hero?.bDead;
  }
}
