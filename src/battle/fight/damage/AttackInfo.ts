import type { Point } from '@/battle/actor/Point';
import { type ATTACK_TYPE, type HURT_TYPE, PROP_SHOOT_CATEGORY } from '@/config/Const';
import type { FightActor } from '../FightActor';
import type { SkillBase } from '../skills/SkillBase';

/** What is left of an attack when it reaches a fighter's shields and hit points. */
export interface Hurt {
  attackValue: number;
  /** The kinds that the damage number shows. */
  hurtTypes: HURT_TYPE[];
}

/** One attack. The same record passes through the whole pipeline and is changed on the way. */
export interface AttackInfo extends Hurt {
  /** Whose attack, criticals and misses count, and who steals life. */
  attackSource: FightActor;
  shootCategory: PROP_SHOOT_CATEGORY;
  factor: number;
  /** Of a shape attack: whether it hits all that it finds, and where it lies. */
  attackType?: ATTACK_TYPE;
  position?: Point;
  /** Whether skills may follow up on a blow. */
  bCanEffect?: boolean;
  skillSource?: SkillBase | null;
  electricChainCount?: number;
  /** What strikes, for the spark and the sound. Attacks that bring their own leave it out. */
  blow?: 'blade' | 'fist';
}

/** The record of an attack that has yet to be made: melee and of normal strength, unless told otherwise. */
export function attackBy(attackSource: FightActor, details?: Partial<AttackInfo>): AttackInfo {
  return {
    attackSource,
    shootCategory: PROP_SHOOT_CATEGORY.MELEE,
    factor: 1,
    attackValue: 0,
    hurtTypes: [],
    ...details,
  };
}
