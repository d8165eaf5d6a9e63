/*
 * Builds the behaviour tree of a hero who plays a stage by himself, and supplies the steps it
 * calls. Control circles through the road branch: while bFighting is false he walks to the next
 * point, roadWalk then sets it, the fight branch takes over while enemies are near, and passPoint
 * clears the flag and reports the point as reached. Performances, falls, deaths, boxes and runes
 * break into that circle through their own conditions and priorities.
 */
import { DelayAction } from '@/battle/actor/actions/DelayAction';
import { PathFindingAction } from '@/battle/actor/actions/PathFindingAction';
import { PauseAction } from '@/battle/actor/actions/PauseAction';
import { performingBranch } from '@/battle/actor/perform/performingBranch';
import type { BTNode } from '@/battle/actor/tree/BTNode';
import { act, aimAt, always, everyTick, selector, sequence } from '../branches';
import { ROLE_STATE } from './ROLE_STATE';
import { RoleBehaviour } from './RoleBehaviour';
import { roadWalk } from './roadWalk';

/** The hero of a main stage. He walks the road by himself, and fights and opens what he finds at each of its points. */
export class RoleMain extends RoleBehaviour {
  findBoxRange = 150;

  override createAITree(): void {
    const { controller } = this;
    // Hooked branches stand at 110 against the 100 of 'noperform', so they come before everything
    // in that group, death included. A hooked skill must therefore rule out a dead hero in its own
    // condition, as bHeroFree does.
    this.root = selector('root', 0, always, [
      performingBranch(this, () => controller.performSystem.isPerforming(), true),
      this.createHookBranch(110),
      selector('noperform', 100, () => !controller.performSystem.isPerforming(), [
        this.createComingAndGoingBranch(),
        sequence('findBox', 115, () => this.canOpenBox(), [everyTick(() => this.openBox())]),
        this.createIdleBranch('getRune', 115, () => controller.bGettingRune),
        this.createRoadBranch(),
        this.createIdleBranch('noBehavior', 10, always, () => {
          this.state = ROLE_STATE.noBehavior;
          this.face(this.findNearestEnemy(this.RANGE));
        }),
      ]),
      ...this.createAbnormalBTBranch(),
    ]);
  }

  protected override get bSwingsFists(): boolean {
    return this.bUnarmed;
  }

  protected override standIdle(): void {
    this.playIdleAnim();
  }

  private createComingAndGoingBranch(): BTNode {
    // This has to name the flag of every branch below it. A flag left out here would leave its
    // branch out of reach whenever no other flag is set.
    const isOutOfPlay = () => this.bComeOn || this.bDead || this.bRebirthing || this.bFall || this.bGetUp;
    return selector('Lvl1', 150, isOutOfPlay, [
      ...this.createLifeBranches(),
      sequence('bFall', 1, () => this.bFall, [
        act(() => {
          this.state = ROLE_STATE.bFall;
          this.setAnimation('in_luo02', true);
        }),
        new PauseAction(this),
      ]),
      sequence('bGetUp', 1, () => this.bGetUp, [
        act(() => this.getUp()),
        new DelayAction(1.5),
        act(() => {
          this.bGetUp = false;
        }),
      ]),
      this.createEntranceBranch([act(() => this.playIdleAnim()), new DelayAction(0.25)]),
    ]);
  }

  /** There is no next point while a fork waits for the player's choice. */
  private createRoadBranch(): BTNode {
    const { controller } = this;
    // The two halves exclude each other through bFighting, so their equal priority of 120 never
    // has to decide between them.
    return selector('operate', 110, () => Boolean(controller.getNextPathElement()), [
      selector('noInFight', 120, () => !this.bFighting, [
        sequence('goToPoint', 20, () => !controller.bWaitingSelectPath, roadWalk(this, ROLE_STATE.goToPoint)),
      ]),
      selector('inFight', 120, () => this.bFighting, [
        this.createFightBranch(),
        sequence('arrivePath', 10, () => !this.findNearestEnemy(this.RANGE), [act(() => this.passPoint())]),
      ]),
    ]);
  }

  private createFightBranch(): BTNode {
    const findTarget = () => this.findAttackEnemy();
    // bSwinging keeps the condition true once a swing has begun, even if the target dies or leaves
    // before the blow. A new swing needs both a gap that has run out and a target: at an
    // ATTACK_SPEED of 2 the gap starts at 1 / 2 = 0.5 after each swing.
    const canSwing = () => this.bSwinging || (this.attckGap <= 0 && Boolean(findTarget()));
    const mustWait = () => this.attckGap > 0 && Boolean(findTarget());
    return selector('toFight', 100, () => Boolean(this.findNearestEnemy(this.SEARCH_RANGE)), [
      this.createSwingBranch(120, canSwing, findTarget),
      this.createIdleBranch('waitAttack', 120, mustWait, () => {
        this.state = ROLE_STATE.waitNormalAttackCd;
        this.face(findTarget());
      }),
      sequence('goToEnemy', 120, () => !this.findNearestEnemy(this.RANGE), [
        act(() => this.approach()),
        new PathFindingAction(this),
      ]),
    ]);
  }

  /** He has landed without a sword, and moves like that until he finds one. */
  private getUp(): void {
    this.state = ROLE_STATE.bGetUp;
    // The unarmed animations are stored only when the landing animation calls back, and before
    // playIdleAnim, so that getting up is not cut short by them.
    this.setAnimation('in_luo03', true, 1, false, () => {
      this.database.setData('tempIdleAnim', 'in_idle');
      this.database.setData('tempMoveAnim', 'in_move');
      this.playIdleAnim();
    });
  }

  private canOpenBox(): boolean {
    const box = this.controller.getNearestBox(this.position, this.findBoxRange);
    // An enemy within the same 150 keeps the box shut, so he fights first and opens it afterwards.
    return Boolean(box) && !this.findNearestEnemy(this.findBoxRange);
  }

  /** Asked on every tick, so that a second box within reach is opened after the first. */
  private openBox(): void {
    this.state = ROLE_STATE.findBox;
    this.playIdleAnim();
    this.controller.getNearestBox(this.position, this.findBoxRange)?.openBox();
  }

  private approach(): void {
    this.state = ROLE_STATE.goToEnemy;
    // Whom he turns to may have been too far off to hear him halt.
    this.controller.dispatchFighting();
    const enemy = this.findNearestEnemy(this.SEARCH_RANGE);
    // Sets the goal that the PathFindingAction after this step walks to, which is a place in front
    // of the enemy and not the enemy's own position.
    if (enemy) aimAt(this, this.findEnemyInFrontPos(enemy));
  }

  private passPoint(): void {
    this.state = ROLE_STATE.arrivePath;
    // Cleared before the point is reported, so that the tree goes back to walking if the road has
    // another point.
    this.bFighting = false;
    const point = this.controller.getNextPathElement();
    if (point) this.controller.arrivePathPoint(point);
  }
}
