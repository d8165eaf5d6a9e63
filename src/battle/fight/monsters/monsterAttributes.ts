/*
 * Builds a monster's attribute record in layers, fixed fields first, then the row's own pairs,
 * then training hit points and experience, so a later write replaces an earlier one.
 */
import { ATTRIBUTE, DETECTION_GROUP, GAME_MODE } from '@/config/Const';
import type { MonsterRow } from '@/config/tables/combat';
import type { BaseData } from '@/systems/data/BatchData';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';

const SCALED_IN_REALMS: readonly string[] = [ATTRIBUTE.ATTACK, ATTRIBUTE.DEFENSE, ATTRIBUTE.HP];
const TRAINING_HP = 1000000;

/** A monster's base attributes: its row, made stronger by a secret realm, or all but immortal in training. */
export function monsterAttributes(row: MonsterRow, prefabUrl: string, mode: GAME_MODE): BaseData {
  // With no current realm the factor falls back to 1, which leaves the row's values as they are.
  const factor = mode === GAME_MODE.SECRET_REALM ? (mgrSecretRealm.getSecretRealm(false)?.factor ?? 1) : 1;
  const attributes: BaseData = {
    DETECTION_GROUP: DETECTION_GROUP.ENEMY,
    TARGET_DETECTION_GROUP: DETECTION_GROUP.ROLE,
    PREFAB_URL: prefabUrl,
    RANGE: row.shootRange,
    SEARCH_RANGE: row.searchRange,
    ATTACK_SPEED: row.attackSpeed,
    SPEED: row.speed,
  };
  // At a factor of 1.5, an attack of 200 becomes 300, unrounded; keys outside the list pass
  // unscaled.
  for (const [key, value] of row.attributes) attributes[key] = SCALED_IN_REALMS.includes(key) ? value * factor : value;
  // Comes after the loop, where an HP pair in the row would overwrite it.
  if (mode === GAME_MODE.TRAINING) attributes.HP = TRAINING_HP;
  attributes.EXP = row.exp;
  return attributes;
}
