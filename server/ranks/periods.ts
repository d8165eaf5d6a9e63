import { PVP_RANK_ID, SCORE_PER_STAGE, STAGE_RANK_ID } from '@/contract/rankings';

export const RANK_IDS = [PVP_RANK_ID, STAGE_RANK_ID] as const;
export type RankId = (typeof RANK_IDS)[number];

interface Ranking {
  /** How many scores share a band. */
  bandWidth: number;
  /** The first day of the period that lies `offset` periods from that of `now`, by the server's own calendar. */
  periodStart(now: Date, offset: number): Date;
}

export const RANKINGS: Record<RankId, Ranking> = {
  [PVP_RANK_ID]: {
    bandWidth: 1,
    periodStart: (now, offset) => new Date(now.getFullYear(), now.getMonth(), now.getDate() + offset),
  },
  [STAGE_RANK_ID]: {
    bandWidth: SCORE_PER_STAGE,
    periodStart: (now, offset) => new Date(now.getFullYear(), now.getMonth() + offset),
  },
};

/** How long the running period still lasts. Whoever asks again then finds the next one. */
export function secondsLeft(rankId: RankId, now: number): number {
  return Math.ceil((RANKINGS[rankId].periodStart(new Date(now), 1).getTime() - now) / 1000);
}
