import { setTimeOffset } from './helpers/clock';
import { clearGrandomCache } from './helpers/random';
import { MsgHandler } from './MsgHandler';
import { Manager } from './managers/Manager';
import { WillResetRecordManager } from './managers/WillResetRecordManager';

/** Forgets what an earlier launch in this process left behind, so that a restart equals a fresh page. */
export function resetFoundation(): void {
  MsgHandler.clear();
  Manager.clearRegistry();
  WillResetRecordManager.clearRegistry();
  setTimeOffset(0);
  clearGrandomCache();
}
