/*
 * Performs a cut that hits one enemy and splashes onto those around it, after a dash if the enemy
 * stands slightly too far off. The choice between dashing and standing is made while attackMode is
 * idle and kept in it, and the two sequences in the tree follow that choice. start finds the
 * target and prepares the dash, dash moves the hero over the first half of the animation, and
 * strike deals the damage and may add another owed strike.
 */
import { distance, type Point } from '@/battle/actor/Point';
import { SOUND_ID } from '@/config/Const';
import { log } from '@/foundation/log';
import { mgrSound } from '@/foundation/mgrSound';
import { Tools } from '@/foundation/Tools';
import { act, countDown, during, selector, sequence, startTiming } from '../../branches';
import type { FightActor } from '../../FightActor';
import { ROLE_STATE } from '../../roles/ROLE_STATE';
import { DASH_REACH, SPLASH_SHARE } from '../figures';
import { AttackMode, type StrikeLook, StrikeSkill } from './StrikeSkill';

/**
 * Adds the key to the shared blackboard's type, so that setData and getData know moveDir as a
 * Point.
 */
declare module '@/battle/actor/Database' {
  interface Blackboard {
    moveDir: Point;
  }
}

const LOOK: StrikeLook = { animation: 'skill1_2', speed: 1.2, enchant: 'game/effect/EffHand2', knifeLight: 'skill_02' };
const SPLASH_RANGE = 150;
/** The share of the animation that the dash takes. */
const DASH_SHARE = 0.5;

/** Two marks: a dash when the enemy is just out of reach, a cut that splashes, and perhaps another one after it. */
export class SkillAttack2 extends StrikeSkill {
  private killResetRatio = 0;
  private noKillResetRatio = 0;
  private approachingSpeed = 0;

  override init(): void {
    const canRun = () => this.canRun();
    const root = selector('skill_attack2', 100, canRun, [
      sequence('moveTo', 100, () => this.choose() === AttackMode.dashing, [
        act(() => this.start(AttackMode.dashing)),
        during(dt => this.dash(dt)),
        ...this.strikeSteps(() => this.strike()),
      ]),
      sequence('noMove', 100, () => this.choose() === AttackMode.standing, [
        act(() => this.start(AttackMode.standing)),
        ...this.strikeSteps(() => this.strike()),
      ]),
    ]);
    this.hookInto(this.role, canRun, root);
  }

  canRun(): boolean {
    const { role } = this;
    // Unlike a first condition that only starts a strike, this one is asked throughout it, so the
    // count has to stay above 0 until the strike is over.
    if (this.canDoCount <= 0 || role.bSwinging || !this.bHeroFree) return false;
    return this.attackMode !== AttackMode.idle || Boolean(role.findAttackEnemy(role.position, role.RANGE + DASH_REACH));
  }

  protected override onSetParam(): void {
    this.skillFactor = this.numberParam(0);
    this.killResetRatio = this.numberParam(1);
    this.noKillResetRatio = this.numberParam(2);
    this.addFinalPowerValue = this.optionalParam(3);
  }

  /** A strike that has begun stays what it is, however the enemy moves. */
  private choose(): AttackMode {
    if (this.attackMode !== AttackMode.idle) return this.attackMode;

    const { role } = this;
    const enemy = role.findAttackEnemy(role.position, -1);
    // With a RANGE of 100, an enemy at 80 gives a gap of -20 and he strikes where he stands; one
    // at 130 gives 30, a dash if DASH_REACH allows it. Without an enemy the gap is infinite and
    // the mode stays idle.
    const gap = enemy ? distance(role, enemy) - role.RANGE : Number.POSITIVE_INFINITY;
    if (gap > DASH_REACH) return AttackMode.idle;
    return gap > 0 ? AttackMode.dashing : AttackMode.standing;
  }

  private findTarget(): FightActor | undefined {
    const { role } = this;
    // The dash mode searches farther, so attackMode has to be set before this is called.
    return role.findAttackEnemy(role.position, role.RANGE + (this.attackMode === AttackMode.dashing ? DASH_REACH : 0));
  }

  private start(mode: AttackMode): void {
    const { role } = this;
    this.attackMode = mode;
    role.state = ROLE_STATE.skillAttack2;
    role.startAttackSkill(this.entryId);
    const target = this.findTarget();
    role.curAttackEnemy = target;
    startTiming(this);
    if (!target) return;

    const goal = mode === AttackMode.dashing ? this.findDashGoal(target) : role.position;
    // Judged from where he will stand after the dash, not from where he is now, so that he faces
    // the enemy on arrival.
    role.forward = target.x > goal.x ? 1 : -1;
    this.perform(LOOK);
    this.aimDash(goal);
  }

  private findDashGoal(target: FightActor): Point {
    // The road's next point comes before the enemy as the goal; only without one does he dash to a
    // place in front of the target.
    return this.controller.getNextPathElement()?.pos ?? this.role.findEnemyInFrontPos(target);
  }

  private aimDash(goal: Point): void {
    const { role } = this;
    const way = distance(role, goal);
    // The speed that covers the way in the dash's share of the time: 200 over half of 0.8 seconds
    // is 200 / 0.4 = 500 a second.
    this.approachingSpeed = this.skillDuration > 0 ? way / (this.skillDuration * DASH_SHARE) : 0;
    // A unit vector, or null when he is already at the goal, which avoids a division by 0 and
    // tells dash not to move him.
    role.database.setData('moveDir', way > 0 ? { x: (goal.x - role.x) / way, y: (goal.y - role.y) / way } : null);
  }

  private dash(dt: number): boolean {
    const { role } = this;
    const direction = role.database.getData('moveDir');
    const dashLeft = this.skillLeftDuration - this.skillDuration * DASH_SHARE;
    if (direction && dashLeft > 0) {
      // The last step is cut to the time left for dashing, so he doesn't overshoot. At a duration
      // of 0.8 with 0.5 left, dashLeft is 0.1, and a tick of 0.25 moves him for 0.1 only.
      const step = this.approachingSpeed * Math.min(dt, dashLeft);
      role.setPosition(role.x + direction.x * step, role.y + direction.y * step);
    }
    // Counted down after the step, since dashLeft is measured from the time before this tick.
    return countDown(this, dt, DASH_SHARE);
  }

  private strike(): void {
    const { role } = this;
    const target = this.findTarget();
    mgrSound.playSound(SOUND_ID.atk2);
    if (!target || target.bDead) return;

    role.attackProcess(target, this.blow());
    const splashed = role.findEnemiesAround(target.position, SPLASH_RANGE, target);
    for (const enemy of splashed) role.attackProcess(enemy, this.blow(SPLASH_SHARE));
    log.log(`打中${splashed.length + 1}人`);
    // The extra one is the target itself: with two enemies splashed, power is gained for three.
    this.gainPower(splashed.length + 1);
    // A kill among the splashed enemies counts as much as the death of the target.
    this.tryAnotherStrike(target.bDead || splashed.some(enemy => enemy.bDead));
  }

  private tryAnotherStrike(bKilled: boolean): void {
    const chance = bKilled ? this.killResetRatio : this.noKillResetRatio;
    log.log(bKilled ? '查看击杀重置概率' : '查看未击杀重置概率', chance);
    // The roll has to fall below the chance: at 0.3, a roll of 0.29 grants another strike and 0.3
    // does not.
    if (Tools.random() >= chance) return;

    // The present strike is still counted here, so 1 becomes 2, and release brings it back to 1
    // with a strike still owed.
    this.canDoCount += 1;
    log.log(bKilled ? '触发击杀敌人刷新技能' : '触发未击杀敌人刷新技能');
  }
}
