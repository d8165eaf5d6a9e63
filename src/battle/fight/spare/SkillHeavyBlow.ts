/*
 * Triggers pile up as owed blows, and the sequence in `init` works them off one at a time while an
 * enemy is within reach. Starting a blow plays the animation and fills a queue of hits. `update`
 * then lets each hit go when the animation has come far enough.
 */
import { Const, HURT_TYPE } from '@/config/Const';
import { db } from '@/config/db';
import type { CollisionDetectionRow } from '@/config/tables/combat';
import { log } from '@/foundation/log';
import { act, sequence, startTiming, untilLeft } from '../branches';
import { attackBy } from '../damage/AttackInfo';
import { onSocket } from '../effects';
import { HeroSkill } from '../skills/HeroSkill';

/**
 * Makes the key known to the typed database, so that `start` may set it.
 */
declare module '@/battle/actor/Database' {
  interface Blackboard {
    bNormalAttackCritical: boolean;
  }
}

const REACH = 100;

/** Counts the blows that are owed, and strikes none of them. */
export class SkillHeavyEnchant extends HeroSkill {
  protected canDoCount = 0;

  protected override onTrigger(): void {
    this.canDoCount += 1;
  }
}

/** A blow that hits with the shapes of a configured series. */
export class SkillHeavyBlow extends SkillHeavyEnchant {
  skillDuration = 0;
  skillLeftDuration = 0;
  private hitsToCome: CollisionDetectionRow['detectionProgress'] = [];

  override init(): void {
    const canRun = () => this.canDoCount > 0 && Boolean(this.role.findNearestEnemy(REACH));
    const finish = act(() => {
      // Paid off only at the end: `canRun` asks for a count above 0, and with a single blow owed
      // an earlier deduction would make it false in the middle of the blow.
      this.canDoCount -= 1;
    });
    const steps = [act(() => this.start()), untilLeft(this, 0.05), finish];
    this.hookInto(this.role, canRun, sequence('heavy_blow', 100, canRun, steps));
  }

  override update(): void {
    const next = this.hitsToCome.at(0);
    if (!next) return;

    const [share, shapeName, factor] = next;
    // With a duration of 2 and a share of 0.25, the hit waits until 1.5 or less is left. Only the
    // head of the queue is looked at, so the rows must be in order of progress, and one update
    // releases one hit at most.
    if (this.skillLeftDuration > this.skillDuration * (1 - share)) return;

    this.hitsToCome.shift();
    if (Const.FIGHT_LOG_DEBUG) log.log('FIGHT', this.role.name, '攻击对象生效!');
    this.role.attackDetection(shapeName, attackBy(this.role, { factor, hurtTypes: [HURT_TYPE.NORML] }));
  }

  private start(): void {
    const { role } = this;
    role.database.setData('bNormalAttackCritical', true);
    startTiming(this, role.setAnimation('skill1_1', true, role.ATTACK_SPEED, false));
    role.triggerEnchantEff(onSocket(role, 'test', 'game/effect/EffHand1', this.skillDuration));
    // A copy, since `update` shifts hits off the list and would otherwise empty the configured
    // row. Without a row the blow has no hits.
    this.hitsToCome = [...(db.get_from_collision_detection_db('HeavyBlow_01')?.detectionProgress ?? [])];
  }
}
