/*
 * Lets switches decide which branches of the hero's tree may run: one allows normal attacks,
 * another allows walking to an enemy. With both off he stands idle, apart from hooked skills, the
 * abnormal branches, death and rebirth.
 */
import { PathFindingAction } from '@/battle/actor/actions/PathFindingAction';
import { act, aimAt, always, selector, sequence } from '../branches';
import { ROLE_STATE } from './ROLE_STATE';
import { RoleBehaviour } from './RoleBehaviour';

/** The hero of the training ground, who does only what its switches say. */
export class RoleTrain extends RoleBehaviour {
  bNormalAttack = false;
  bFindingEnemy = false;
  bCanEnemyAttack = false;

  setNormalAttack(): void {
    // Flips the switch, so a second call takes back the first.
    this.bNormalAttack = !this.bNormalAttack;
  }

  findEnemy(): void {
    this.bFindingEnemy = !this.bFindingEnemy;
  }

  override loadBaseData(): void {
    super.loadBaseData();
    // Set as soon as he is loaded, because no branch built here would turn it on later.
    this.bFighting = true;
  }

  override createAITree(): void {
    const findAnywhere = () => this.findNearestEnemy(0);
    // The switch is asked for even during a swing, so turning it off ends this condition at once.
    const canSwing = () => this.bNormalAttack && (this.bSwinging || this.attckGap <= 0);
    const mustApproach = () => this.bFindingEnemy && Boolean(findAnywhere()) && !this.findNearestEnemy(this.RANGE);
    const mustWait = () => this.bNormalAttack && this.attckGap > 0;
    this.root = selector('root', 0, always, [
      this.createHookBranch(1000),
      selector('Lvl1', 150, () => this.bDead || this.bRebirthing, this.createLifeBranches()),
      this.createSwingBranch(130, canSwing, () => this.findAttackEnemy(), findAnywhere),
      sequence('goToEnemy', 120, mustApproach, [
        act(() => {
          this.state = ROLE_STATE.goToEnemy;
          // An enemy existed when the condition was asked; should it be gone by now, he himself
          // stands in for it and aimAt still gets a position.
          aimAt(this, this.findEnemyInFrontPos(findAnywhere() ?? this));
        }),
        new PathFindingAction(this),
      ]),
      this.createIdleBranch('waitAttack', 120, mustWait, () => this.label(ROLE_STATE.waitNormalAttackCd)),
      ...this.createAbnormalBTBranch(),
      this.createIdleBranch('noBehavior', 0, always, () => this.label(ROLE_STATE.noBehavior)),
    ]);
  }

  /** Training goes on. */
  protected override dieForGood(): void {}
}
