import { db } from '@/config/db';
import { guardScore } from '@/contract/rankings';
import { guardSnapshot } from '@/contract/snapshot';
import { lerp } from '@/engine/math/scalar';
import type { Attributes } from '@/systems/data/BatchData';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { wholeNumber } from '@/systems/rules/numbers';

/** Until this stage guards go easy on a player, who has only just found the arena. */
const FULL_FORCE_STAGE = 19;

export function makeGuard(rank: number, baseScore: number): RankUserItem {
  const score = guardScore(rank, baseScore);
  return { uid: null, base64Name: '', score: `${score}`, rank: `${rank}`, batchUserData: guardSnapshot() };
}

/**
 * How a guard fights follows from his score, this device's table and how far the player has come. It doesn't depend on
 * what he wears, so better gear still pays off.
 */
export function guardAttributes({ score }: RankUserItem): Attributes {
  const { curStage } = mgrGameStage;
  const force = Math.min(1, curStage / FULL_FORCE_STAGE) ** 2;
  const monsters = db.get_monster_db();
  // One stage ahead weighs most in the first weeks, when every night makes a player much stronger.
  const { small } = monsters[curStage + 1] ?? monsters[curStage];
  const measure = new Map(small.attributes.map(([name, value]) => [name, force * value]));

  const rows = Object.values(db.get_pvp_AI_db());
  const points = wholeNumber(score);
  // Duels may take him past either end of the table.
  const row = rows.findLast(({ score: from }) => from <= points) ?? rows[0];
  const next = rows.find(({ score: from }) => from > points) ?? row;
  const way = next === row ? 0 : (points - row.score) / (next.score - row.score);
  const entry = (index: number) => lerp(row.attributeValues[index], next.attributeValues[index], way);
  // What no monster has, the row gives as it is.
  return Object.fromEntries(row.attributeNames.map((name, index) => [name, (measure.get(name) ?? 1) * entry(index)]));
}
