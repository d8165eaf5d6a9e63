import { setTimeOffset } from '@/foundation/helpers/clock';
import { clearGrandomCache } from '@/foundation/helpers/random';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Manager } from '@/foundation/managers/Manager';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';

/** Forgets what an earlier launch in this process left behind, so that a restart equals a fresh page. */
export function resetFoundation(): void {
  MsgHandler.clear();
  Manager.clearRegistry();
  WillResetRecordManager.clearRegistry();
  setTimeOffset(0);
  clearGrandomCache();
}
