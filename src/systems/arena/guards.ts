import { db } from '@/config/db';
import type { Attributes } from '@/systems/data/BatchData';
import type { BatchUserData, RankUserItem } from '@/systems/data/RankUserItem';
import { addLines } from '@/systems/rules/attributes';
import { wholeNumber } from '@/systems/rules/numbers';

/** Guards that are stored with the host stand there under this prefix and their rank. */
export const GUARD_UID_PREFIX = 'guard_';

const GUARD_LEVEL = 10;
/** The guard of this rank has the base score, and each rank above him one point more. */
const BASE_SCORE_RANK = 201;
const SCORE_BAND = 10;
const FALLBACK_BAND = 1000;

/** The snapshot of a hero who owns nothing. */
export function blankSnapshot(level: number): BatchUserData {
  return {
    level,
    roleData: { attributes: {} },
    wearedEquipments: {},
    equipmentSlotLevels: {},
    wearedTreasures: {},
    wearedRelics: {},
    power: 0,
    clothingIds: [],
    haveFashionIds: [],
    wearedGemstones: {},
    wingId: '',
    wingLevel: 1,
    petData: null,
  };
}

export function makeGuard(rank: number, baseScore: number): RankUserItem {
  const score = baseScore + BASE_SCORE_RANK - rank;
  return { uid: null, base64Name: '', score: `${score}`, rank: `${rank}`, batchUserData: blankSnapshot(GUARD_LEVEL) };
}

export function isGuard({ uid }: Pick<RankUserItem, 'uid'>): boolean {
  return !uid || uid.startsWith(GUARD_UID_PREFIX);
}

/** A guard's strength follows from his score and this device's table, so no snapshot can change it. */
export function guardAttributes({ score }: RankUserItem): Attributes {
  const band = Math.floor(wholeNumber(score) / SCORE_BAND) * SCORE_BAND;
  const attributes: Attributes = {};
  addLines(attributes, db.get_from_pvp_AI_db(band, true) ?? db.get_from_pvp_AI_db(FALLBACK_BAND));
  return attributes;
}
