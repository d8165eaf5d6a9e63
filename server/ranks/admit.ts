import { findIllegalField } from '@/contract/legality';
import { readSnapshot, type Snapshot } from '@/contract/snapshot';
import type { Setup } from '../Setup';

/** What a board keeps of the snapshot that came with an entry. Nothing, where the game would hide the entry. */
export function admit(uid: string, sent: unknown, { tables, settings }: Setup): Snapshot | undefined {
  const blacklist = `${settings.switches.rank_black_uids ?? ''}`.split(';');
  const read = readSnapshot(uid, sent);
  return blacklist.includes(uid) || findIllegalField(read, tables) ? undefined : read.batchUserData;
}
