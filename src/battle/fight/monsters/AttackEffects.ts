import type { Actor } from '@/battle/actor/Actor';
import type { MonsterAttackEffRow } from '@/config/tables/combat';
import { Timer } from '@/foundation/Timer';
import { type EffectLook, ENDLESS, playEffect, showEffect } from '../effects';
import type { FightActor } from '../FightActor';

/** These are drawn around the middle of a body; all others stand on the ground. */
const BODY_EFFECTS = 'game/fx/hit/';

/** The effects that go with a monster's attack: at most one that plays a named animation, and one plain one. */
export class AttackEffects {
  private atkSpine: Actor | undefined;
  private atkEff: Actor | undefined;

  constructor(private readonly monster: FightActor) {}

  /** `duration` is the attack animation's length in real seconds. */
  play(row: MonsterAttackEffRow, duration: number): void {
    const { monster } = this;
    for (const index of row.effPrefabs.keys()) {
      const delay = (row.effShowDelayTimes[index] * duration) / monster.timeScale;
      if (delay > 0) Timer.callLater(delay, () => this.bAttacking && this.show(row, index), monster.resNode);
      else this.show(row, index);
    }
  }

  clear(): void {
    this.atkSpine?.destory();
    this.atkEff?.destory();
  }

  /** An attack that was cut short shows no blow. */
  private get bAttacking(): boolean {
    const { monster } = this;
    return monster.getSpineCurrent()?.name === 'atk' && monster.freezeDuration <= 0 && !monster.bDead;
  }

  private show(row: MonsterAttackEffRow, index: number): void {
    const bearer = row.effOnRoles[index] ? this.monster.controller.role : this.monster;
    if (!bearer) return;

    const prefab = row.effPrefabs[index];
    const animation = row.atkNames[index];
    const look: EffectLook = {
      forward: this.monster.forward,
      lift: prefab.startsWith(BODY_EFFECTS) ? bearer.chestHeight : 0,
      ...Object.fromEntries(row.effPrefabParams[index] ?? []),
    };
    if (animation) {
      this.atkSpine?.destory();
      this.atkSpine = playEffect(bearer, prefab, animation, look);
    } else {
      this.atkEff?.destory();
      this.atkEff = showEffect(bearer, prefab, ENDLESS, look);
    }
  }
}
