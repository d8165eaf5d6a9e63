/*
 * Each blow first hands the hero's mark settings to its target, then rolls for a bolt. A bolt adds
 * a mark, may set off a burst, may numb, and lastly deals its own damage. The numbers live on the
 * hero as `param_` fields, where several passives write them, so they are read afresh at every
 * blow.
 */
import { ACTOR_CATEGORY, SOUND_ID } from '@/config/Const';
import { log } from '@/foundation/log';
import { mgrSound } from '@/foundation/mgrSound';
import { Tools } from '@/foundation/Tools';
import { attackBy } from '../../damage/AttackInfo';
import { playEffect } from '../../effects';
import type { FightActor } from '../../FightActor';
import { MonsterBase } from '../../monsters/MonsterBase';
import { Role } from '../../roles/Role';
import { NUMB_SECONDS } from '../figures';
import { ThunderPassive } from './thunderPassives';

const boomRange = 200;

/** Every blow may call down a bolt, which marks its target. The other thunder passives build on it. */
export class SkillThunderbolt extends ThunderPassive {
  /** Counts the updates of a battle at its usual speed. */
  private numbRestCd = 0;

  override update(): void {
    // At a time scale of 2 a cooldown of 60 is over after 30 updates, so it takes as long in
    // battle time as at 1.
    if (this.numbRestCd > 0) this.numbRestCd -= this.controller.timeScale;
  }

  override onAttackBeforeEffect(target: FightActor): number[] {
    target.thunderMarkLimitNum = this.role.param_thunderMarkLimitNum;
    target.markAddFactor = this.role.param_markAddFactor;
    return [];
  }

  override onAttackAfterEffect(target: FightActor): void {
    const { role } = this;
    // The two chances add up: 0.2 and 0.1 let rolls below 0.3 through.
    if (target.bDead || Tools.random() >= role.param_triggertRatio + role.param_extraTriggertRatio) return;

    playEffect(target, 'game/effect/EffThunderbolt', 'xiaoluolei', { lift: target.getAbnormalHeight() });
    mgrSound.playSound(SOUND_ID.electric);
    target.addThunderMark();
    // The parameter is 0 without the bursting passive, and any number of marks would reach that,
    // hence the first check.
    if (role.param_boomNeedMarkNum > 0 && target.thunderMarkNum >= role.param_boomNeedMarkNum) this.thunderBoom(target);
    this.tryNumb(target);
    role.getAttack(target, attackBy(role, { factor: role.param_thunderFactor }));
  }

  protected readParams() {
    return { param_triggertRatio: this.numberParam(0), param_thunderFactor: this.numberParam(1) };
  }

  private thunderBoom(target: FightActor): void {
    const { role } = this;
    log.log('雷爆！');
    // Emptied before the damage is dealt, so the count towards the next burst starts from nothing.
    target.thunderMarkNum = 0;
    playEffect(target, 'game/effect/EffThunderboltBig', 'shang');
    playEffect(target, 'game/effect/EffThunderboltBig', 'xia', { category: ACTOR_CATEGORY.EFFECT_BACK });
    mgrSound.playSound(SOUND_ID.electric02);
    for (const enemy of role.findEnemiesAround(target.position, boomRange)) {
      role.getAttack(enemy, attackBy(role, { factor: role.param_boomFactor }));
    }
  }

  private tryNumb(target: FightActor): void {
    // The cooldown belongs to the skill and not to the target: one numbed enemy delays the next,
    // whoever that is.
    if (this.numbRestCd > 0 || Tools.random() >= this.role.param_numbRatio) return;

    if (target instanceof MonsterBase || target instanceof Role) target.paralysisDuration = NUMB_SECONDS;
    this.numbRestCd = this.role.param_numbCd;
  }
}
