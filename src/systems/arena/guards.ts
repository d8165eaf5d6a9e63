import { db } from '@/config/db';
import { guardScore } from '@/contract/rankings';
import { guardSnapshot } from '@/contract/snapshot';
import type { Attributes } from '@/systems/data/BatchData';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import { addLines } from '@/systems/rules/attributes';
import { wholeNumber } from '@/systems/rules/numbers';

const SCORE_BAND = 10;
const FALLBACK_BAND = 1000;

export function makeGuard(rank: number, baseScore: number): RankUserItem {
  const score = guardScore(rank, baseScore);
  return { uid: null, base64Name: '', score: `${score}`, rank: `${rank}`, batchUserData: guardSnapshot() };
}

/** A guard's strength follows from his score and this device's table. */
export function guardAttributes({ score }: RankUserItem): Attributes {
  const band = Math.floor(wholeNumber(score) / SCORE_BAND) * SCORE_BAND;
  const attributes: Attributes = {};
  addLines(attributes, db.get_from_pvp_AI_db(band, true) ?? db.get_from_pvp_AI_db(FALLBACK_BAND));
  return attributes;
}
