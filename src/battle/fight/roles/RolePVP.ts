/*
 * Runs a duel with a tree that knows a single opponent, the rival whom the controller finds by
 * this hero's uuid. He closes in until the rival is in reach, swings when the gap has run out, and
 * waits otherwise. The rival is looked up anew at each use, so every condition allows for there
 * being none.
 */
import { distance } from '@/battle/actor/Point';
import { aimAt, always, chase, selector, sequence } from '../branches';
import type { FightActor } from '../FightActor';
import { statusBranch } from '../status/statusBranch';
import { RoleBehaviour } from './RoleBehaviour';

/** Either hero of a duel in the arena. */
export class RolePVP extends RoleBehaviour {
  protected override readonly bLabelled = false;

  override createAITree(): void {
    // A dead rival stops new swings only; one that has begun goes on through bSwinging.
    const canStrike = () => this.attckGap <= 0 && this.isRivalInReach() && !this.rival?.bDead;
    this.root = selector('root', 0, always, [
      selector('ailing', 200, () => !this.bDead, [statusBranch(this, 'anesthesia')]),
      this.createHookBranch(180),
      selector('Lvl1', 150, () => this.bComeOn || this.bDead || this.bRebirthing, [
        ...this.createLifeBranches(),
        this.createEntranceBranch(),
      ]),
      this.createSwingBranch(
        130,
        () => this.bSwinging || canStrike(),
        () => this.rival,
      ),
      sequence('goToEnemy', 120, () => Boolean(this.rival) && !this.isRivalInReach(), [
        chase(this, 1, () => this.rival && aimAt(this, this.findEnemyInFrontPos(this.rival))),
      ]),
      this.createIdleBranch('waitAttack', 120, () => this.attckGap > 0 && this.isRivalInReach()),
      this.createIdleBranch('noBehavior', 10, always),
    ]);
  }

  /** His only enemy is the other hero, and never that one's pet. */
  override findNearestEnemy(range: number): FightActor | undefined {
    const { rival } = this;
    // A range of 0 or less accepts the rival at any distance. With 200, a rival at exactly 200
    // still counts and one at 201 does not.
    return rival && (range <= 0 || distance(this, rival) <= range) ? rival : undefined;
  }

  /** The arena gives him all his hit points back, and no rage. */
  protected override comeBack(): void {
    this.hp = this.HP;
  }

  private get rival(): FightActor | undefined {
    return this.controller.getEnemyInPvp(this.uuid);
  }

  private isRivalInReach(): boolean {
    const rival = this.findNearestEnemy(this.RANGE);
    // Being within RANGE is not enough: the two must also stand at nearly the same height.
    return rival !== undefined && Math.abs(rival.y - this.y) <= this.checkYRange;
  }
}
