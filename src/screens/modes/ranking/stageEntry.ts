import { CTools } from '@/foundation/CTools';
import { showStageName } from '@/screens/modes/stage/stageName';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import { stageOfScore } from '@/systems/mgrGameStage';
import type { UiText } from '@/toolkit/text/UiText';

interface EntryLabels {
  labelStageName: UiText;
  labelFightPower: UiText;
}

/** Writes how far a player of the stage board has come and how strong he is. */
export function showStageEntry(labels: EntryLabels, entry: RankUserItem): void {
  showStageName(labels.labelStageName, stageOfScore(entry.score));
  labels.labelFightPower.text = CTools.formatSigal2Chinese(entry.batchUserData.power);
}
