import { Panels } from '@/config/Panels';
import { isGuard } from '@/contract/rankings';
import { CTools } from '@/foundation/CTools';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrRole } from '@/systems/mgrRole';
import type { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';

export interface EntryLabels {
  labelName: UiText;
  labelPower: UiText;
  labelScore: UiText;
}

export function showEntry(labels: EntryLabels, entry: RankUserItem): void {
  labels.labelName.text = mgrPVP.getUserName(entry);
  labels.labelPower.text = entry.damagedField ? '' : CTools.formatSigal2Chinese(powerOf(entry));
  labels.labelScore.text = entry.score;
}

/** A guard's snapshot says nothing of how he fights. */
function powerOf(entry: RankUserItem): number {
  return isGuard(entry) ? mgrRole.calcFightPower(mgrRole.getRankUserBatchData(entry)) : entry.batchUserData.power;
}

/** For whoever fetches the ladder: no host lets a short one stand. */
export function fillWithGuards(): boolean {
  mgrPVP.tryUploadAi();
  return true;
}

/** Opens a player's role card. A guard has none, whether he was made here or is stored with the host. */
export function preview(entry: RankUserItem | undefined): void {
  if (!entry) return;
  if (isGuard(entry)) mgrTip.showMsgTip('无法查看守卫信息');
  else ViewManager.openPanel(Panels.PanelRoleInfo, { rankUserItem: entry });
}
