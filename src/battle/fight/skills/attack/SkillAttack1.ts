/*
 * Carries out a single heavy cut at the hero's current target. A trigger adds to the owed count,
 * the branch hooked into the hero's tree sees that through canRun, start turns him to the enemy
 * and plays the animation, and strike deals the damage. Buffs for a critical hit are held only
 * between start and strike.
 */
import { SOUND_ID } from '@/config/Const';
import { ENTRY_ID } from '@/config/ids/rows';
import { mgrSound } from '@/foundation/mgrSound';
import { act, sequence, startTiming } from '../../branches';
import type { FightActor } from '../../FightActor';
import { ROLE_STATE } from '../../roles/ROLE_STATE';
import { AttackMode, type StrikeLook, StrikeSkill } from './StrikeSkill';

const LOOK: StrikeLook = { animation: 'skill1_1', speed: 1, enchant: 'game/effect/EffHand1', knifeLight: 'skill_01' };

/** Longer than any attack gap, so that the hero picks a target at once while the strike is owed. */
const GAP_OPENER = -5;

/** One mark: a heavy cut, which can be critical the first time it meets each enemy. */
export class SkillAttack1 extends StrikeSkill {
  private bFirstCritical = false;
  private extraCriticalDamage = 0;
  /**
   * Kept for as long as the skill exists, so each enemy is granted the critical once.
   */
  private readonly criticalEnemyUuids = new Set<number>();

  override init(): void {
    const canRun = () => this.canRun();
    const steps = [act(() => this.start()), ...this.strikeSteps(() => this.strike())];
    this.hookInto(this.role, canRun, sequence('skill_attack1', 100, canRun, steps));
  }

  canRun(): boolean {
    const bOwed = this.canDoCount > 0 && this.role.getCurAttackEnemy() !== undefined;
    // An owed cut needs a target to begin. Once attackMode has left idle the cut goes on without
    // one, provided the hero stays free.
    return (bOwed || this.attackMode !== AttackMode.idle) && this.bHeroFree;
  }

  protected override onSetParam(): void {
    this.skillFactor = this.numberParam(0);
    // Only the exact text TRUE, in capitals, turns this on.
    this.bFirstCritical = this.entryData.params[1] === 'TRUE';
    this.extraCriticalDamage = this.optionalParam(2);
    this.addFinalPowerValue = this.optionalParam(3);
  }

  protected override onTrigger(): void {
    super.onTrigger();
    this.role._attackGapDelta = GAP_OPENER;
  }

  protected override release(): void {
    super.release();
    this.role._attackGapDelta = 0;
  }

  private start(): void {
    const { role } = this;
    const target = role.findAttackEnemy();
    role.state = ROLE_STATE.skillAttack1;
    role.curAttackEnemy = target;
    // Set before the target is checked, so that a cut whose target has just vanished still counts
    // as begun.
    this.attackMode = AttackMode.standing;
    startTiming(this);
    if (!target) return;

    this.tryFirstCritical(target);
    role.startAttackSkill(this.entryId);
    role.resetNormalAtk();
    role.face(target);
    mgrSound.playSound(SOUND_ID.atk1);
    this.perform(LOOK);
  }

  private tryFirstCritical({ uuid }: FightActor): void {
    if (!this.bFirstCritical || this.criticalEnemyUuids.has(uuid)) return;

    this.criticalEnemyUuids.add(uuid);
    // Both must be in place before strike deals its blow, and strike ends them.
    this.holdBuff(ENTRY_ID.BUFF_CRITICAL_RATIO, 1);
    this.holdBuff(ENTRY_ID.BUFF_CRITICAL_DAMAGE, this.extraCriticalDamage);
  }

  private strike(): void {
    const target = this.role.findAttackEnemy();
    if (target && !target.bDead) {
      this.role.attackProcess(target, this.blow());
      this.gainPower(1);
    }
    // Also reached when the target is gone or dead, or else the critical would carry over to the
    // hero's next blows.
    this.endBuffs();
  }
}
