import { distance } from '@/battle/actor/Point';
import { type AttackInfo, attackBy } from '../../damage/AttackInfo';
import { playBetween } from '../../effects';
import type { FightActor } from '../../FightActor';
import { CHAIN_JUMPS } from '../figures';
import { HeroSkill } from '../HeroSkill';

/** The length at which the lightning is drawn. */
const DRAWN_LENGTH = 250;

/** A blow on a marked enemy jumps on to another one, as a whole attack that may jump again. */
export class SkillThunderElectricChain extends HeroSkill {
  private factor = 0;
  private chainRange = 0;

  override onAttackAfterEffect(target: FightActor, { electricChainCount = 0 }: AttackInfo): void {
    if (electricChainCount >= CHAIN_JUMPS || target.thunderMarkNum <= 0) return;

    const next = this.findNext(target);
    if (!next) return;

    playBetween(target, next, DRAWN_LENGTH, 'game/effect/EffElectricChain', 'liansuoshandian');
    target.bChainLinked = true;
    next.bChainLinked = true;
    const jump = attackBy(this.role, { factor: this.factor, electricChainCount: electricChainCount + 1 });
    this.role.attackProcess(next, jump);
    next.bChainLinked = false;
    target.bChainLinked = false;
  }

  protected override onSetParam(): void {
    this.factor = this.numberParam(0);
    this.chainRange = this.numberParam(1);
  }

  /** Of those around the target, the one nearest to the hero. */
  private findNext(target: FightActor): FightActor | undefined {
    const { role } = this;
    const unlinked = role
      .findEnemiesAround(target.position, this.chainRange, target)
      .filter(enemy => !enemy.bChainLinked);
    return unlinked.sort((a, b) => distance(role, a) - distance(role, b)).at(0);
  }
}
