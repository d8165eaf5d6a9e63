import { GAME_MODE } from '@/config/Const';
import { act, sequence } from '../../branches';
import { attackBy } from '../../damage/AttackInfo';
import type { FightActor } from '../../FightActor';
import { PetSkill } from './PetSkill';

const ANYWHERE = 50000;

/** A pet's own skill. A full gauge adds one use, and the pet's tree starts it. */
export abstract class PetAttackSkill extends PetSkill {
  /** Uses that wait. */
  canDoCount = 0;
  /** The steps to come of the running use. They go by battle time, and come also when the figure could not load. */
  private steps: { secondsLeft: number; run(): void }[] = [];

  override init(): void {
    const canRun = () => this.canRun();
    const name = this.logicCfg.script.replace('Skill', 'skill');
    this.hookInto(this.pet, canRun, sequence(name, 100, canRun, [act(() => this.start())]));
  }

  /** Until then the pet goes on following the hero. */
  canRun(): boolean {
    return this.canDoCount > 0 && this.steps.length === 0 && this.hasTarget();
  }

  override update(dt: number): void {
    for (const step of this.steps) step.secondsLeft -= dt;
    while (this.steps.length > 0 && this.steps[0].secondsLeft <= 0) this.steps.shift()?.run();
  }

  protected abstract start(): void;

  protected override onTrigger(): void {
    this.canDoCount += 1;
  }

  protected hasTarget(): boolean {
    return this.findTarget() !== undefined;
  }

  /** On the road only whom the hero fights. Of others he would walk away, out of the picture, while the pet leaps. */
  protected findTarget(): FightActor | undefined {
    const { role, pet, controller } = this;
    const isOnRoad = controller.MODE === GAME_MODE.MAIN;
    if (isOnRoad && !role.bFighting) return undefined;
    const target = isOnRoad
      ? role.findAttackEnemy(role.position, role.SEARCH_RANGE)
      : role.findAttackEnemy(pet.position, ANYWHERE);
    return target?.bDead ? undefined : target;
  }

  /** Spends a use and plays the pet's animation. Answers its length in battle seconds. */
  protected perform(): number {
    const seconds = this.pet.setAnimation('skill_01', true, 1, false);
    this.canDoCount -= 1;
    this.after(seconds, () => this.pet.playIdleAnim());
    return seconds;
  }

  protected after(seconds: number, run: () => void): void {
    this.steps.push({ secondsLeft: seconds, run });
    this.steps.sort((a, b) => a.secondsLeft - b.secondsLeft);
  }

  /** While it performs, its gauge is hidden; the end of that cheers the hero on. */
  protected setPerforming(bPerforming: boolean): void {
    this.pet.bHidingBloodBar = bPerforming;
    this.pet.bSkilling = bPerforming;
  }

  protected hit(target: FightActor, factor: number): void {
    this.pet.getAttack(target, attackBy(this.pet, { factor }));
  }

  /** Gives an enemy a timed buff, or renews the one that this skill gave it before. */
  protected afflict(target: FightActor, entryId: string, amount: number, seconds: number, uuid: string): void {
    const buff = target.buffSystem.addBuff({ entryId, params: [String(amount)] }, this, uuid);
    if (buff) buff.life = seconds;
  }
}
