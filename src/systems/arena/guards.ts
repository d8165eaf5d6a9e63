import { db } from '@/config/db';
import { guardScore } from '@/contract/rankings';
import { guardSnapshot } from '@/contract/snapshot';
import type { Attributes } from '@/systems/data/BatchData';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import { addLines } from '@/systems/rules/attributes';
import { wholeNumber } from '@/systems/rules/numbers';

export function makeGuard(rank: number, baseScore: number): RankUserItem {
  const score = guardScore(rank, baseScore);
  return { uid: null, base64Name: '', score: `${score}`, rank: `${rank}`, batchUserData: guardSnapshot() };
}

/** A guard's strength follows from his score and this device's table. Duels may take him past either end of it. */
export function guardAttributes({ score }: RankUserItem): Attributes {
  const rows = Object.values(db.get_pvp_AI_db());
  const attributes: Attributes = {};
  addLines(attributes, rows.findLast(row => row.score <= wholeNumber(score)) ?? rows[0]);
  return attributes;
}
