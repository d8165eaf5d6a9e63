/*
 * Offers opponents for a duel in a popup. A search runs on load and again for each click on
 * refresh; its answer comes through a callback, which replaces the array and refills the virtual
 * list. Tickets and their countdown are independent of the search and are written on every update.
 */
import { Panels } from '@/config/Panels';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import { mgrPVP } from '@/systems/mgrPVP';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiList } from '@/toolkit/components/UiList';
import { Appearance } from '@/toolkit/input/Appearance';
import { UiText } from '@/toolkit/text/UiText';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { CustomPvpOpponentItem } from './CustomPvpOpponentItem';
import { showTickets } from './countdowns';

/** Five opponents from the ranks around the player's. */
export class PanelPvpOpponentList extends defineView(PopupBase, 'ui://pvp/PanelPvpOpponentList', () => ({
  CC_listOpponents: UiList,
  CC_buttonRefresh: UiButton,
  CC_buttonAdd: UiButton,
  CC_labelCount: UiText,
  CC_labelCountRecoverTime: UiText,
})) {
  /**
   * The rows read it by index, so it has to change before the list's count does.
   */
  oppoInfos: RankUserItem[] = [];

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.listOpponents.setVirtual();
    this.listOpponents.setRenderer(CustomPvpOpponentItem, (index, row) => row.fillData(this.oppoInfos[index]));
    this.listOpponents.numItems = 0;
    // Only this first search is forced; the refresh button passes false.
    this.findOpponents(true);
    this.refreshChallengeCountInfo();
  }

  override update(dt: number): void {
    super.update(dt);
    this.refreshChallengeCountInfo();
  }

  onClickButtonRefresh(): void {
    this.findOpponents(false);
  }

  onClickButtonAdd(): void {
    ViewManager.openPanel(Panels.PanelShop);
  }

  private findOpponents(bForce: boolean): void {
    mgrPVP.findOpponents(bForce, opponents => {
      // The popup may be closed before the answer arrives, and its list must not be touched after
      // that.
      if (this.isDisposed) return;
      this.oppoInfos = opponents;
      this.listOpponents.numItems = opponents.length;
      // Assigned for each answer, so that refreshed opponents are treated like the first ones.
      this.listOpponents.appearance = new Appearance();
      this.playTransition('arrive');
    });
  }

  private refreshChallengeCountInfo(): void {
    showTickets(this, this.labelCountRecoverTime, '后补满');
  }
}
