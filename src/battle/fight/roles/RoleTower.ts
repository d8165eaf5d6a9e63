/*
 * Drives a hero who has no road to walk: he picks the nearest monster, chases it until their
 * heights match, and swings whenever the attack gap allows. curAttackEnemy carries the choice from
 * one branch to the next, while bFighting goes up with the first swing and down again when nothing
 * else is left to do.
 */
import type { Point } from '@/battle/actor/Point';
import { act, aimAt, always, chase, selector, sequence } from '../branches';
import type { FightActor } from '../FightActor';
import { RoleBehaviour } from './RoleBehaviour';

const ANYWHERE = 0;

/** The hero of the secret realm, who goes for the nearest monster of each wave. */
export class RoleTower extends RoleBehaviour {
  protected override readonly bLabelled = false;

  override createAITree(): void {
    const findTarget = () => this.findAttackEnemy();
    // Used for the start of a swing only. The blow asks through findTarget, which finds a victim
    // without touching bFighting.
    const joinFight = () => {
      this.bFighting = true;
      return findTarget();
    };
    const canSwing = () => this.bSwinging || (this.attckGap <= 0 && this.isTargetAligned());
    this.root = selector('root', 0, always, [
      this.createHookBranch(180),
      selector('Lvl1', 150, () => this.bComeOn || this.bDead || this.bRebirthing, [
        ...this.createLifeBranches(),
        this.createEntranceBranch(),
      ]),
      this.createSwingBranch(130, canSwing, joinFight, findTarget),
      sequence('goToEnemy', 120, () => !this.isTargetAligned() && Boolean(this.findNearestEnemy(ANYWHERE)), [
        sequence('callback', 1, always, [act(() => this.chooseNearest())]),
        chase(this, 1, () => this.curAttackEnemy && aimAt(this, this.findEnemyInFrontPos(this.curAttackEnemy))),
      ]),
      this.createIdleBranch('waitAttack', 120, () => this.attckGap > 0 && this.isTargetAligned()),
      this.createIdleBranch('noBehavior', 10, always, () => {
        this.bFighting = false;
      }),
    ]);
  }

  /** Monsters that are still arriving do not count. */
  override findNearestEnemy(range: number, position: Point = this.position): FightActor | undefined {
    return this.controller.getNearestLiveEnemyInInstance(position, range);
  }

  private chooseNearest(): void {
    this.curAttackEnemy = this.findNearestEnemy(ANYWHERE);
  }

  private isTargetAligned(): boolean {
    const target = this.findAttackEnemy();
    // Compares heights alone; any limit on distance is left to findAttackEnemy.
    return target !== undefined && Math.abs(target.y - this.y) <= this.checkYRange;
  }
}
