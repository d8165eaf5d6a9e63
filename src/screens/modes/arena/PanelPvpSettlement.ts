/*
 * Shows how a duel ended: the loot in cells that pop in, and for both sides the name and the
 * change of score. It draws on the context given at opening and on the PVP configuration, and only
 * displays them. The two fill methods run once on load and don't depend on each other.
 */
import type { ItemData } from '@/config/ItemData';
import { fillLootCell, popCellsIn } from '@/screens/battle/loot/lootCells';
import { CustomEquipmentItem } from '@/screens/growth/equipment/CustomEquipmentItem';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import { mgrGame } from '@/systems/mgrGame';
import { mgrPVP } from '@/systems/mgrPVP';
import { UiGroup } from '@/toolkit/components/UiGroup';
import { UiList } from '@/toolkit/components/UiList';
import { Controller } from '@/toolkit/motion/Controller';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';

export interface PanelPvpSettlementContext {
  /** Already granted. */
  accumulateDropItems: ItemData[];
  /**
   * Seen from the player: true means that the opponent lost.
   */
  bWin: boolean;
  oppoRankUserItem: RankUserItem;
}

/**
 * Counted in code points and applied to the player's name only.
 */
const OWN_NAME_LENGTH = 8;

/** The result of a duel. It shows the configured score changes, whatever the host makes of them. */
export class PanelPvpSettlement extends defineView(
  PopupBase<PanelPvpSettlementContext>,
  'ui://pvp/PanelPvpSettlement',
  () => ({
    CC_winCtrl: Controller,
    CC_bHaveRewardCtrl: Controller,
    CC_labelMyName: UiText,
    CC_labelOppoName: UiText,
    CC_labelMyScore: UiText,
    CC_labelEnemyScore: UiText,
    CC_listItems: UiList,
    CC_nodeWin: UiImage,
    CC_nodeLose: UiImage,
    CC_nodeNoneReward: UiGroup,
  }),
) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillRewards();
    this.fillSides();
  }

  private fillRewards(): void {
    const dropItemArr = this.context.accumulateDropItems;
    this.listItems.setRenderer(CustomEquipmentItem, (index, cell) => fillLootCell(cell, dropItemArr[index]));
    this.listItems.numItems = dropItemArr.length;
    this.bHaveRewardCtrl.selectedPage = dropItemArr.length > 0;
    // Has to follow numItems, as the cells it animates are the children that the list has by then.
    popCellsIn(this.listItems.children, 0.25);
  }

  private fillSides(): void {
    const { bWin, oppoRankUserItem } = this.context;
    // With a winScore of 20 and a loseScore of 10, a victory shows +20 for the player and -10 for
    // the opponent, and a defeat swaps the two.
    const gain = `（+${mgrPVP.baseConfig.winScore}）`;
    const loss = `（-${mgrPVP.baseConfig.loseScore}）`;
    this.winCtrl.selectedPage = bWin;
    // Spreading splits the name into code points, so the cut can't halve a surrogate pair as a
    // plain slice of the string could. A name of ten characters keeps its first eight, and an
    // empty one becomes 我.
    this.labelMyName.text = [...(mgrGame.nickName || '我')].slice(0, OWN_NAME_LENGTH).join('');
    this.labelOppoName.text = mgrPVP.getUserName(oppoRankUserItem);
    this.labelMyScore.text = bWin ? gain : loss;
    this.labelEnemyScore.text = bWin ? loss : gain;
  }
}
