export const PVP_RANK_ID = '1';
export const STAGE_RANK_ID = '2';

/** A ranking's list holds its best this many, and so many guards fill an empty arena. */
export const RANK_LIST_LENGTH = 50;

/** How long the Base64 text of a name may be. */
export const LONGEST_BASE64_NAME = 128;

/** A stage outweighs any time in its ranking's score; the seconds only break ties. */
export const SCORE_PER_STAGE = 10_000;

/**
 * Where a newcomer starts, what a duel gives and takes, and below what it takes nothing. The ladder lasts a day, so
 * that day's free duels, all won, must lead to a rank that is paid.
 */
export const ARENA = { baseScore: 1000, winScore: 25, loseScore: 5, lowestScore: 800 } as const;

/** Guards that are stored with the host stand there under this prefix and their rank. */
export const GUARD_UID_PREFIX = 'guard_';

/** The guard of this rank has the base score, and each rank above him one point more. */
const BASE_SCORE_RANK = 201;

export const guardScore = (rank: number, baseScore: number) => baseScore + BASE_SCORE_RANK - rank;

/** A guard who was made on the device has no user id. */
export function isGuard({ uid }: { uid: string | null }): boolean {
  return !uid || uid.startsWith(GUARD_UID_PREFIX);
}
