/** The numbers of the arena that the service must know to tell a duel from a forgery. */
export const ARENA = { baseScore: 1000, winScore: 10, loseScore: 5, lowestScore: 800, guards: 50 };

export const guardScore = (rank: number) => ARENA.baseScore + 201 - rank;

export interface Ranking {
  /** How many scores share a band. */
  bandWidth: number;
  /** The first day of the period that lies `offset` periods from that of `now`, by the server's own calendar. */
  periodStart(now: Date, offset: number): Date;
}

export const ARENA_ID = '1';
export const STAGES_ID = '2';

export const RANKINGS: Record<typeof ARENA_ID | typeof STAGES_ID, Ranking> = {
  [ARENA_ID]: {
    bandWidth: 1,
    periodStart: (now, offset) => new Date(now.getFullYear(), now.getMonth(), now.getDate() + offset),
  },
  // A score is 10,000 for each stage, plus less than that for a quick win.
  [STAGES_ID]: {
    bandWidth: 10_000,
    periodStart: (now, offset) => new Date(now.getFullYear(), now.getMonth() + offset),
  },
};

export const HIGHEST_STAGE_SCORE = 511 * 10_000;
