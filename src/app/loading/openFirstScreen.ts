import { CopManager } from '@/config/CopManager';
import { Panels } from '@/config/Panels';
import { ChannelManager } from '@/platform/ChannelManager';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { ViewManager } from '@/ui/ViewManager';

/** A feed of this kind leads to the stage page; every other one straight into a battle. */
const STAGE_PAGE_FEED = 1;

/** Whether this is a new player's first visit. */
export function isStoryDue(): boolean {
  const isNew = !ChannelManager.channelInfo.isLaunchGameFromChannelFeed && mgrGameStage.getRevengeCount() === 0;
  return isNew && !CopManager.getBooleanValue('b_close_start_plot');
}

/** What follows the loading screen: the main screen for a player who has fought before, else the opening story. */
export function openFirstScreen(): void {
  aimAtNextStage();
  if (ChannelManager.channelInfo.isLaunchGameFromChannelFeed) openFeedScene();
  else if (isStoryDue()) ViewManager.openPanel(Panels.PanelStartPlot);
  else if (mgrGameStage.getRevengeCount() > 0) ViewManager.openPanel(Panels.PanelMain);
  else startBattle(1);
}

function openFeedScene(): void {
  const report = () => SdkBridgeTavoSDKV7.reportChannelFeedSceneLoaded();
  if (ChannelManager.channelInfo.channelFeedGameChannel === STAGE_PAGE_FEED) {
    ViewManager.openPanel(Panels.PanelMain, { mianPage: 'STAGE' }, report);
  } else {
    startBattle(Math.max(1, mgrGameStage.curStage - 1), report);
  }
}

/** The loading screen goes all the same, so a map that fails to load must lead somewhere too. */
function startBattle(stage: number, onShown?: () => void): void {
  mgrGameStage.selectStage(stage);
  mgrGameStage.startStage(onShown, () => ViewManager.openPanel(Panels.PanelMain, null, onShown));
  aimAtNextStage();
}

/** An older stage is played again only by who has just chosen it. */
function aimAtNextStage(): void {
  mgrGameStage.selectStage(mgrGameStage.curStage);
}
