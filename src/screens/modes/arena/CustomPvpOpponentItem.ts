/*
 * Fills a row with one opponent and turns its buttons into a duel or a preview. The click handlers
 * get no argument, so fillData keeps the entry for them, and they act on the one that was filled
 * in last.
 */
import { portraitOf } from '@/screens/modes/ranking/portraits';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import { mgrPVP } from '@/systems/mgrPVP';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { preview, showEntry } from './entries';

/** Somebody whom the player can challenge. */
export class CustomPvpOpponentItem extends defineView(CustomComponentBase, 'ui://pvp/CustomPvpOpponentItem', () => ({
  CC_labelScore: UiText,
  CC_labelName: UiText,
  CC_labelPower: UiText,
  CC_buttonChallenge: UiButton,
  CC_buttonPreview: UiButton,
})) {
  /**
   * Undefined until the first fillData, and a click does nothing until then. It has to change
   * together with the labels, or a row would challenge somebody other than it shows.
   */
  rankInfo: RankUserItem | undefined;

  @requireResourceLoaded
  fillData(entry: RankUserItem): void {
    this.rankInfo = entry;
    this.buttonPreview.icon = portraitOf(entry.uid);
    showEntry(this, entry);
  }

  onClickButtonChallenge(): void {
    if (this.rankInfo) mgrPVP.startStage(this.rankInfo);
  }

  onClickButtonPreview(): void {
    preview(this.rankInfo);
  }
}
