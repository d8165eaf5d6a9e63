import { CTools } from '@/foundation/CTools';

/** A change of fight power with its sign. The dialogs differ on whether no change reads as a gain. */
export function formatPowerChange(change: number, isGain = change > 0): string {
  return `${isGain ? '+' : '-'}${CTools.formatSigal2Chinese(Math.abs(change))}`;
}
