import type { PerformBehaviorRow } from '@/config/tables/combat';

/** One command of a cutscene, and whether it has been carried out. */
export interface Behavior {
  behaviorData: PerformBehaviorRow;
  executed: boolean;
}
