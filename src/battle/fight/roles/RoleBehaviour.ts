import { PauseAction } from '@/battle/actor/actions/PauseAction';
import type { BTNode } from '@/battle/actor/tree/BTNode';
import { SOUND_ID } from '@/config/Const';
import { mgrSound } from '@/foundation/mgrSound';
import { Tools } from '@/foundation/Tools';
import { act, type Condition, countDown, sequence, startTiming, untilLeft, waitThen } from '../branches';
import { attackBy } from '../damage/AttackInfo';
import { addEffectOn, playBetween } from '../effects';
import type { FightActor } from '../FightActor';
import { thaw } from '../status/statusBranch';
import { ROLE_STATE } from './ROLE_STATE';
import { Role } from './Role';

/** The share of a swing that is left when its blow lands. */
const LEFT_AT_BLOW = 0.45;
const LEFT_AT_END = 0.01;
const POWER_A_SWING = 3;
/** The way that the sword's wind is drawn to fly. */
const WIND_LENGTH = 250;

type FindTarget = () => FightActor | undefined;

/** The branches from which the hero's tree is built in every mode, with the points at which the modes differ. */
export abstract class RoleBehaviour extends Role {
  /** Whether this mode tells the log what he is doing. */
  protected readonly bLabelled: boolean = true;

  /** The normal attack. Its target is asked for again at the blow, since the first may have died meanwhile. */
  protected createSwingBranch(priority: number, condition: Condition, aim: FindTarget, findVictim = aim): BTNode {
    return sequence('doAttack', priority, condition, [
      act(() => this.startSwing(aim())),
      waitThen(
        dt => countDown(this, dt, LEFT_AT_BLOW),
        () => this.landBlow(findVictim()),
      ),
      untilLeft(this, 0),
      act(() => {
        this.standIdle();
        this.attckGap = 1 / this.ATTACK_SPEED;
        this.database.setData('bNormalAttack', false);
      }),
    ]);
  }

  /** He stands still for as long as the branch holds. */
  protected createIdleBranch(name: string, priority: number, condition: Condition, onStart?: () => void): BTNode {
    const start = () => {
      onStart?.();
      this.standIdle();
    };
    return sequence(name, priority, condition, [act(start), new PauseAction(this)]);
  }

  /** Rebirth outranks death, which holds until the rebirth has ended. */
  protected createLifeBranches(): BTNode[] {
    const playThrough = (state: ROLE_STATE, animation: string) => [
      act(() => {
        thaw(this);
        this.label(state);
        startTiming(this, this.setAnimation(animation, true, 1, false));
      }),
      untilLeft(this, LEFT_AT_END),
    ];
    return [
      sequence('rebirth', 3, () => this.bRebirthing, [
        ...playThrough(ROLE_STATE.rebirth, 'skill3_3'),
        act(() => {
          this.bRebirthing = false;
          this.bDeadAnimEnd = false;
          this.comeBack();
        }),
      ]),
      sequence('dead', 2, () => this.bDead, [
        ...playThrough(ROLE_STATE.dead, 'die'),
        act(() => {
          this.bDeadAnimEnd = true;
          if (this.bDeadForGood) this.dieForGood();
        }),
        new PauseAction(this),
      ]),
    ];
  }

  protected createEntranceBranch(steps: BTNode[] = []): BTNode {
    return sequence('comeon', 1, () => this.bComeOn, [
      ...steps,
      act(() => {
        this.label(ROLE_STATE.common);
        this.bComeOn = false;
      }),
    ]);
  }

  protected label(state: ROLE_STATE): void {
    if (this.bLabelled) this.state = state;
  }

  protected get bSwingsFists(): boolean {
    return false;
  }

  protected standIdle(): void {
    this.setAnimation('idle', true, this.ATTACK_SPEED);
  }

  protected comeBack(): void {
    this.hp = this.HP * this.rebirthHpRatio;
    this.doRebirthFuncs();
  }

  protected dieForGood(): void {
    this.controller.roleDie();
  }

  private startSwing(target: FightActor | undefined): void {
    const swings = this.bSwingsFists ? ['atk3', 'atk4'] : ['atk', 'atk2'];
    const animation = swings[Tools.random(0, 1)];
    this.label(ROLE_STATE.doNormalAttack);
    this.curAttackEnemy = target;
    mgrSound.playSound(SOUND_ID.atk);
    startTiming(this, this.setAnimation(animation, true, this.ATTACK_SPEED, false));
    this.face(target);
    this.database.setData('bNormalAttack', true);
    this.showKnifeLight(animation);
    if (target && Math.abs(target.x - this.x) > this.RANGE + target.width / 2) this.sendWind(target);
  }

  private landBlow(victim: FightActor | undefined): void {
    this.attackProcess(victim, attackBy(this, { blow: this.bSwingsFists ? 'fist' : 'blade' }));
    this.markSystem?.addFinalSkillPower(POWER_A_SWING);
  }

  /** He strikes his chosen target wherever it stands. What the blade doesn't reach, its wind does. */
  private sendWind(target: FightActor): void {
    playBetween(this, target, WIND_LENGTH, 'game/effect/EffKnifeLight', 'wind', this.ATTACK_SPEED);
  }

  /** One effect serves all swings, until a skill puts its own in its place. */
  private showKnifeLight(animation: string): void {
    this.normalAtkEff ??= addEffectOn(this, 'game/effect/EffKnifeLight');
    this.normalAtkEff.scaleX = this.forward;
    this.normalAtkEff.playAnim(animation, false, this.ATTACK_SPEED);
  }
}
