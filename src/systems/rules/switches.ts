import { CopManager } from '@/config/CopManager';

/** The mode for recording promotional videos: no energy is spent, no guide runs and all fashions are owned. */
export function isMaterialMode(): boolean {
  return CopManager.getBooleanValue('b_douyin_material');
}

export function isRankClosed(): boolean {
  return CopManager.getBooleanValue('b_close_rank');
}
