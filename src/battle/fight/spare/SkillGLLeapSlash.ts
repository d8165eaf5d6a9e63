/*
 * A trigger makes the skill active, and the hero runs with a speed bonus. Once an enemy is near,
 * the sequence built in `init` takes over: leap, flight, blow, the rest of the animation, and
 * `end`, which takes back what the trigger and the leap have set.
 */
import { MoveToAction } from '@/battle/actor/spare/actions/MoveToAction';
import { HURT_TYPE } from '@/config/Const';
import { easing } from '@/engine/tween/easing';
import { act, sequence, startTiming, untilLeft } from '../branches';
import { CooldownSkill } from './CooldownSkill';

const RUN = 'run02';
const LEAP_WITHIN = 500;
const LAND_BEFORE = 150;
/** The share of the animation that he spends in the air. */
const FLIGHT_SHARE = 0.35;

/** The hero runs faster until an enemy is near, then leaps at it. */
export class SkillGLLeapSlash extends CooldownSkill {
  skillDuration = 0;
  skillLeftDuration = 0;
  private bLeaping = false;

  override init(): void {
    // Once he has leapt, the distance no longer counts. Without `bLeaping` the sequence would lose
    // its condition if the enemy died or moved away in mid-flight.
    const canRun = () => this.bLeaping || (this.isActive() && this.isEnemyNear());
    const steps = [
      act(() => this.leap()),
      new MoveToAction(this.role, easing.linear),
      act(() => this.strike(this.controller.getLiveEnemy(), this.numberParam(1), HURT_TYPE.NORMAL_SKILL)),
      // The count starts only after the flight.
      untilLeft(this, FLIGHT_SHARE + 0.01),
      act(() => this.end()),
    ];
    this.hookInto(this.role, canRun, sequence('leap slash', 100, canRun, steps));
  }

  protected override onTrigger(): void {
    super.onTrigger();
    this.role.hookMotionAnimation(RUN);
    this.holdBuff('BUFF_MOVEMENT_SPEED_BONUS', this.numberParam(0));
  }

  private isEnemyNear(): boolean {
    const enemy = this.controller.getLiveEnemy();
    // Only the horizontal distance counts: 499 is near, 500 is not.
    return enemy !== undefined && Math.abs(enemy.x - this.role.x) < LEAP_WITHIN;
  }

  private leap(): void {
    const { role } = this;
    const enemy = this.controller.getLiveEnemy();
    this.bLeaping = true;
    startTiming(this, role.setAnimation('atk04', true, 1, false));
    // He lands short of the enemy on the left: for one at 900 he aims at 750. With no enemy left
    // he comes down where he stands.
    const pos = { x: enemy ? enemy.x - LAND_BEFORE : role.x, y: role.y };
    // Needs the duration of the animation that has just been started. Two seconds at double speed
    // give a flight of 2 * 0.35 / 2 = 0.35.
    const duration = (this.skillDuration * FLIGHT_SHARE) / this.controller.timeScale;
    role.database.setData('moveTo', { pos, opacity: role.opacity, duration });
  }

  private end(): void {
    this.bLeaping = false;
    this.resetCd();
    this.setActive(false);
    this.role.unhookMotionAnimation(RUN);
    this.endBuffs();
  }
}
