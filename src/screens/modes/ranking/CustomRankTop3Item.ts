/*
 * Shows one leaderboard entry as a standing hero with name, stage and fight power, and opens the
 * player's details from a button. The hero is made once, when the resources are loaded, and each
 * `fillData` then dresses him anew for the entry it is given. The entry is kept because the button
 * needs it later.
 */
import type { RoleAvatar } from '@/battle/fight/avatars/RoleAvatar';
import { Panels } from '@/config/Panels';
import { log } from '@/foundation/log';
import { dressAs, standHero } from '@/screens/figures';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import { mgrPVP } from '@/systems/mgrPVP';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiText } from '@/toolkit/text/UiText';
import { ViewManager } from '@/ui/ViewManager';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { showStageEntry } from './stageEntry';

/** One of the stage leaderboard's first three, whose hero stands on the mountain as he is dressed. */
export class CustomRankTop3Item extends defineView(CustomComponentBase, 'ui://stage/CustomRankTop3Item', () => ({
  CC_nodeSpine: UiComponent,
  CC_labelPlayerName: UiText,
  CC_labelStageName: UiText,
  CC_labelFightPower: UiText,
  CC_buttonCheck: UiButton,
})) {
  rankUserItem: RankUserItem | undefined;
  /**
   * Unset until the resources are loaded, which is why `fillData` checks it before dressing him.
   */
  avatar: RoleAvatar | undefined;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.avatar = standHero(this.nodeSpine, 'right', 1);
  }

  @requireResourceLoaded
  fillData(entry: RankUserItem): void {
    this.rankUserItem = entry;
    this.labelPlayerName.text = mgrPVP.getUserName(entry);
    showStageEntry(this, entry);
    if (this.avatar) dressAs(this.avatar, entry.batchUserData);
  }

  onClickButtonCheck(): void {
    log.log('CustomRankTop3Item.onClickButtonCheck');
    // A tap before the first fill has no entry to show and opens nothing.
    if (this.rankUserItem) ViewManager.openPanel(Panels.PanelRoleInfo, { rankUserItem: this.rankUserItem });
  }
}
