/*
 * Fills one row with a player's rank, name, portrait, stage and fight power, and opens his details
 * from the button. The kept entry links the two: `fillData` stores it, and the tap passes it to
 * the panel.
 */
import { Panels } from '@/config/Panels';
import { log } from '@/foundation/log';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import { mgrPVP } from '@/systems/mgrPVP';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiText } from '@/toolkit/text/UiText';
import { ViewManager } from '@/ui/ViewManager';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { portraitOf } from './portraits';
import { showStageEntry } from './stageEntry';

/** A row of the stage leaderboard, from the fourth place on. */
export class CustomStageRankItem extends defineView(CustomComponentBase, 'ui://stage/CustomStageRankItem', () => ({
  CC_labelRank: UiText,
  CC_labelName: UiText,
  CC_labelStageName: UiText,
  CC_labelFightPower: UiText,
  CC_buttonCheck: UiButton,
})) {
  /**
   * Replaced at each fill, so the button opens the player the row now shows; before the first fill
   * it opens nothing.
   */
  rankUserItem: RankUserItem | undefined;

  @requireResourceLoaded
  fillData(entry: RankUserItem): void {
    this.rankUserItem = entry;
    this.labelRank.text = entry.rank;
    this.labelName.text = mgrPVP.getUserName(entry);
    // The portrait is the icon of the check button, so a tap on it opens the details.
    this.buttonCheck.icon = portraitOf(entry.uid);
    showStageEntry(this, entry);
  }

  onClickButtonCheck(): void {
    log.log('CustomStageRankItem.onClickButtonCheck');
    if (this.rankUserItem) ViewManager.openPanel(Panels.PanelRoleInfo, { rankUserItem: this.rankUserItem });
  }
}
