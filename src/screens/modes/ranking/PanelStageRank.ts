/*
 * Draws the stage board that mgrRank already holds, once, when the popup's resources have loaded.
 * The leading entries go to three fixed cards and the remainder to a virtual list, so the two have
 * to split the same array without a gap. The player's own line is filled separately and copes with
 * a player who isn't on the board.
 */
import { STAGE_RANK_ID } from '@/contract/rankings';
import { CTools } from '@/foundation/CTools';
import { showStageName } from '@/screens/modes/stage/stageName';
import { mgrGameStage, stageOfScore } from '@/systems/mgrGameStage';
import { mgrRank } from '@/systems/mgrRank';
import { mgrRole } from '@/systems/mgrRole';
import { UiList } from '@/toolkit/components/UiList';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { CustomRankTop3Item } from './CustomRankTop3Item';
import { CustomStageRankItem } from './CustomStageRankItem';

/** Who has come furthest on the road. It shows the board as it was last fetched. */
export class PanelStageRank extends defineView(PopupBase, 'ui://stage/PanelStageRank', () => ({
  CC_nodeRank1: CustomRankTop3Item,
  CC_nodeRank2: CustomRankTop3Item,
  CC_nodeRank3: CustomRankTop3Item,
  CC_listRank: UiList,
  CC_labelFightPower: UiText,
  CC_labelMyRank: UiText,
  CC_labelMyStageName: UiText,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillBoard();
    this.fillOwnLine();
  }

  private fillBoard(): void {
    const entries = mgrRank.getRankInfos(STAGE_RANK_ID);
    const cards = [this.nodeRank1, this.nodeRank2, this.nodeRank3];
    // With two entries the third card is hidden and not filled, since entries[2] would be
    // undefined.
    for (const [index, card] of cards.entries()) {
      card.visible = index < entries.length;
      if (card.visible) card.fillData(entries[index]);
    }

    // Row 0 of the list is the fourth entry: of ten entries seven remain, and others[0] is
    // entries[3]. With three or fewer the list is empty.
    const others = entries.slice(cards.length);
    this.listRank.setVirtual();
    this.listRank.setRenderer(CustomStageRankItem, (index, row) => row.fillData(others[index]));
    this.listRank.numItems = others.length;
  }

  private fillOwnLine(): void {
    const own = mgrRank.getCurSelfInfo(STAGE_RANK_ID);
    // Worked out from the player's present data, not taken from the board, so it can be newer than
    // the rank below it.
    this.labelFightPower.text = CTools.formatSigal2Chinese(mgrRole.calcFightPower(mgrRole.getBatchData()));
    this.labelMyRank.text = `我的排名：${own?.rank ?? '未上榜'}`;
    // A listed player's stage comes from his score on the board. Without an entry it is the one
    // before curStage, but at least 1: curStage 8 names stage 7, and curStage 1 still names stage
    // 1.
    showStageName(this.labelMyStageName, own ? stageOfScore(own.score) : Math.max(1, mgrGameStage.curStage - 1));
  }
}
