/*
 * Shows one entry of the ladder and opens a preview of it on a click. fillData stores the entry as
 * well as drawing it, because the click handler has no other way to know whom the row stands for.
 */
import { portraitOf } from '@/screens/modes/ranking/portraits';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { preview, showEntry } from './entries';

/** A row of the arena's ladder, from the fourth place on. */
export class CustomPvpRankItem extends defineView(CustomComponentBase, 'ui://pvp/CustomPvpRankItem', () => ({
  CC_labelRank: UiText,
  CC_labelName: UiText,
  CC_labelScore: UiText,
  CC_labelPower: UiText,
  CC_buttonPreview: UiButton,
})) {
  rankUserItem: RankUserItem | undefined;

  @requireResourceLoaded
  fillData(entry: RankUserItem): void {
    this.rankUserItem = entry;
    // Set here because showEntry, which the podium and the opponent rows share, writes only name,
    // power and score.
    this.labelRank.text = entry.rank;
    this.buttonPreview.icon = portraitOf(entry.uid);
    showEntry(this, entry);
  }

  onClickButtonPreview(): void {
    preview(this.rankUserItem);
  }
}
