// What is seen and heard at the moment a blow lands.
import { HURT_TYPE } from '@/config/Const';
import { mgrSound } from '@/foundation/mgrSound';
import { showEffect } from '../effects';
import type { FightActor } from '../FightActor';
import type { AttackInfo } from './AttackInfo';
import { FighterBody } from './FighterBody';

const SPARKS = {
  blade: { prefab: 'game/fx/hit/blade', seconds: 0.2 },
  fist: { prefab: 'game/fx/hit/blunt', seconds: 0.2 },
  critical: { prefab: 'game/fx/hit/critical', seconds: 0.45 },
  parry: { prefab: 'game/fx/hit/parry', seconds: 0.3 },
  shieldBroken: { prefab: 'game/fx/hit/shield-broken', seconds: 0.55 },
};

/**
 * The sound is passed separately, since for a plain blow it depends on the body struck as well as
 * on the kind of spark.
 */
function spark(target: FightActor, kind: keyof typeof SPARKS, forward: number, sound: string): void {
  showEffect(target, SPARKS[kind].prefab, SPARKS[kind].seconds, { lift: target.chestHeight, forward });
  mgrSound.playSound(sound);
}

export function showBlow(target: FightActor, { blow, hurtTypes, attackSource }: AttackInfo): void {
  if (!blow) return;

  // The spark is mirrored when the target stands to the left of the attack's source. At equal x it
  // is not.
  const forward = target.x < attackSource.x ? -1 : 1;
  // A target with no figure loaded, or without a `FighterBody`, sounds soft.
  const material = target.resNode?.renderNode?.getComponent(FighterBody)?.material ?? 'soft';
  // A critical replaces the spark and sound of the weapon, so the material is heard only on other
  // blows, as in `hit_blade_metal`.
  if (hurtTypes.includes(HURT_TYPE.CRITICAL)) spark(target, 'critical', forward, 'critical');
  else spark(target, blow, forward, `hit_${blow}_${material}`);
}

/**
 * No attacker is known here, so the spark follows the way the target faces.
 */
export const showParry = (target: FightActor) => spark(target, 'parry', target.forward, 'parry');

export const showShieldBreak = (target: FightActor) => spark(target, 'shieldBroken', target.forward, 'shield_break');
