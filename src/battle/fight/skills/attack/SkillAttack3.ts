/*
 * Runs the hero's whirlwind on two tracks that share the role's state. The per-frame update starts
 * a use once canRun allows it, then counts its time down and deals blows at intervals until
 * release. The behaviour tree built in init only steers the walk: on to the next fight while the
 * role is not fighting, and after the nearest enemy while it is. start and release are a pair, and
 * bSkilling between them decides which half of update runs.
 */
import type { BTNode } from '@/battle/actor/tree/BTNode';
import { GAME_MODE, SOUND_ID } from '@/config/Const';
import { ENTRY_ID } from '@/config/ids/rows';
import { log } from '@/foundation/log';
import { act, aimAt, always, chase, everyTick, selector, sequence } from '../../branches';
import { BEHIND, IN_FRONT, loopEffect } from '../../effects';
import type { FightActor } from '../../FightActor';
import { IntervalTimer } from '../../IntervalTimer';
import { ROLE_STATE } from '../../roles/ROLE_STATE';
import { roadWalk } from '../../roles/roadWalk';
import { WHIRL_HASTE } from '../figures';
import { AttackSkill } from './AttackSkill';

const ANIMATION = 'skill1_3';
const SWORDS = 'game/effect/EffSkillKnifeLight';
/** The reach for which the swords are drawn. */
const defaultEffLen = 300;
/** On the road he leaves it only for enemies this near. */
const _attractRange = 250;
/**
 * Two thousand times the reach on the road, so off it distance hardly limits whom he goes for.
 */
const ATTRACT_RANGE_OFF_ROAD = 500000;

/** Three marks: a whirlwind, in which the hero walks into his enemies and hits all around him again and again. */
export class SkillAttack3 extends AttackSkill {
  private hurtRange = 0;
  private readonly hits = new IntervalTimer();
  private bSkilling = false;

  override init(): void {
    const canRun = () => this.canRun();
    // True while no performance is running, so the walk yields whenever the perform system is
    // busy.
    const isPlaying = () => !this.controller.performSystem.isPerforming();
    const root = selector('skill_attack3', 100, canRun, [selector('noperform', 100, isPlaying, this.createWalk())]);
    this.hookInto(this.role, canRun, root);
  }

  canRun(): boolean {
    return this.canDoCount > 0 && !this.role.bSwinging && this.bHeroFree;
  }

  override update(dt: number): void {
    if (this.bSkilling) this.whirl(dt);
    else if (this.canRun()) this.start();
  }

  protected override onSetParam(): void {
    this.skillFactor = this.numberParam(0);
    this.hits.seconds = this.numberParam(1);
    this.hurtRange = this.numberParam(2);
    this.skillDuration = this.numberParam(3);
    this.addFinalPowerValue = this.optionalParam(4);
    this.hits.makeDue();
  }

  protected override onTrigger(): void {
    super.onTrigger();
    log.log('查看canDoCount', this.canDoCount);
  }

  protected override release(): void {
    super.release();
    log.log('查看canDoCount--', this.canDoCount);
    // A release without a running whirl ends here, since the rest only undoes what start set up.
    if (!this.bSkilling) return;

    this.bSkilling = false;
    this.controller.sounds.stop(SOUND_ID.atk3);
    this.endBuffs();
    this.holdEffects();
    this.role.unhookMotionAnimation(ANIMATION);
  }

  private get bOnRoad(): boolean {
    return this.controller.MODE === GAME_MODE.MAIN;
  }

  private createWalk(): BTNode[] {
    const { role } = this;
    const joinFight = act(() => {
      role.bFighting = true;
    });
    // Chosen once, when init builds the tree. Off the road the step merely marks the fight as
    // joined.
    const toNextFight = this.bOnRoad ? roadWalk(role, ROLE_STATE.skillAttack3GoToPoint) : [joinFight];
    return [
      selector('noInFight', 120, () => !role.bFighting, [
        sequence('waitSelect', 30, () => this.controller.bWaitingSelectPath, [everyTick(() => role.playMovAnim())]),
        sequence('goToPoint', 20, always, toNextFight),
      ]),
      selector('inFight', 120, () => role.bFighting, [
        sequence('toFight', 10, () => Boolean(this.findPrey()), [chase(role, 10, () => this.aimAtPrey())]),
        sequence('noEnemy', 10, () => !this.findPrey(), [act(() => this.passPoint())]),
      ]),
    ];
  }

  private findPrey(): FightActor | undefined {
    return this.role.findNearestEnemy(this.bOnRoad ? _attractRange : ATTRACT_RANGE_OFF_ROAD);
  }

  private aimAtPrey(): void {
    const { role } = this;
    const prey = this.findPrey();
    role.state = ROLE_STATE.skillAttack3ToFight;
    // Aims for a spot short of full reach: with a RANGE of 100 the distance handed over is 4 * 100
    // / 5 = 80.
    if (prey) aimAt(role, role.findEnemyInFrontPos(prey, (4 * role.RANGE) / 5));
  }

  /**
   * Off the road the hero stays in the fighting state, so the tree keeps looking for prey. On it,
   * reaching the next point clears bFighting and hands the walk back to the noInFight branch.
   */
  private passPoint(): void {
    this.role.state = ROLE_STATE.skillAttack3NoEnemy;
    if (!this.bOnRoad) return;

    // There is none while he watches a boss fall, and until then the fight goes on.
    const point = this.controller.getNextPathElement();
    if (!point) return;

    this.controller.arrivePathPoint(point);
    this.role.bFighting = false;
  }

  private start(): void {
    const { role } = this;
    // The art is stretched to match the damage radius: a hurtRange of 450 gives 450 / 300 = 1.5.
    const scale = this.hurtRange / defaultEffLen;
    this.bSkilling = true;
    this.skillLeftDuration = this.skillDuration;
    this.holdBuff(ENTRY_ID.BUFF_SPEED, WHIRL_HASTE);
    role.startAttackSkill(this.entryId);
    this.controller.sounds.start(SOUND_ID.atk3, false);
    role.setAnimation(ANIMATION, true);
    role.hookMotionAnimation(ANIMATION);
    this.holdEffects(
      loopEffect(role, SWORDS, 'skill_03_q', { ...IN_FRONT, scale }),
      loopEffect(role, SWORDS, 'skill_03_h', { ...BEHIND, scale }),
    );
    this.controller.waitClickAttackCallback?.();
  }

  private whirl(dt: number): void {
    const { role } = this;
    this.skillLeftDuration -= dt;
    // While he is dead or helpless the hit timer is not ticked either, so the interval stands
    // still, yet the skill's time above keeps running.
    if (!role.bDead && !role.bHelpless && this.hits.tick(dt)) {
      for (const enemy of role.findEnemiesAround(role.position, this.hurtRange)) {
        role.attackProcess(enemy, this.blow());
        this.gainPower(1);
      }
    }
    // Death uses up the rest at once, so release runs in this same frame.
    if (role.bDead) this.skillLeftDuration = 0;
    if (this.skillLeftDuration <= 0) this.release();
  }
}
