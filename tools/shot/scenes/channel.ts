/*
 * Shows the channel's own views, and ordinary panels as they look at a host with channel features.
 * The wrapper installs a sample host, initialises the SDK, requests the channel info and then runs
 * the scene it was given. Scenes borrowed from the battle screens run unchanged inside it. Those
 * that need an answer from the host get the host as an argument and send the message themselves.
 * Two scenes run without the wrapper and so show the panel without that host.
 */
import { channelViews } from '@/channel/views';
import { MAIN_PAGE } from '@/config/kinds';
import { Panels } from '@/config/Panels';
import { Storage } from '@/foundation/Storage';
import { basics } from '@/host/basics';
import { Host } from '@/host/Host';
import { WebHost } from '@/platform/bridge/WebHost';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { E_BASE_TASK_STATE, mgrBaseTask } from '@/systems/mgrBaseTask';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrStartReward } from '@/systems/mgrStartReward';
import { UiRoot } from '@/toolkit/components/UiRoot';
import { ViewManager } from '@/ui/ViewManager';
import { sampleChannel } from '../sampleChannel';
import { sampleOverlays } from '../sampleOverlays';
import { type Scene, step, tap } from '../scene';
import hud from './hud';

/** The scene as it looks at a host that has every feature. */
const atPublisher = (scene: (host: Host) => unknown) => async () => {
  // The order matters: the host is installed before the SDK is initialised, and the channel info
  // is requested after both. The short step leaves time for the answer before the scene opens its
  // views.
  const { middleware } = WebHost;
  const host = new Host(middleware, [basics(Date.now), sampleChannel(), sampleOverlays()]);
  host.install();
  middleware.initTavosdk();
  SdkBridgeTavoSDKV7.requestBaseChannelInfo();
  await step(0.1);
  await scene(host);
};

const main = (mianPage: MAIN_PAGE, above?: Panels) => () => {
  ViewManager.openPanel(Panels.PanelMain, { mianPage });
  // Without a second panel the value stays undefined and the main panel stands alone. A panel that
  // could not be created is skipped in the same way.
  const panel = above && ViewManager.createPanel(above);
  if (panel) ViewManager.openPanel(panel);
};

function showSlotViews(): void {
  const names = Object.keys(channelViews()).filter(name => name.startsWith('CustomChannelSlotUi'));
  // A matching name counts as 1 and the others as 0, so it sorts to the end. The rest compare as
  // equal and keep their order, because the sort is stable.
  const lastOfAll = (name: string) => Number(name.endsWith('JumpGameList'));
  for (const [index, name] of names.sort((first, second) => lastOfAll(first) - lastOfAll(second)).entries()) {
    const view = ViewManager.createCustom(name);
    // A name without a view is skipped but still uses up its index, which leaves a gap in the
    // grid.
    if (!view) continue;
    UiRoot.inst.addChild(view);
    // Three columns 240 apart and rows 160 apart: index 4 lands in the second column of the second
    // row, at 250, 320.
    view.setPosition(10 + (index % 3) * 240, 160 + Math.floor(index / 3) * 160);
  }
}

export default {
  'channel-slots': atPublisher(showSlotViews),
  'PanelMain-channel': atPublisher(main(MAIN_PAGE.ROLE)),
  'PanelMain-stage-channel': atPublisher(main(MAIN_PAGE.STAGE)),
  'PanelMain-camp-channel': atPublisher(main(MAIN_PAGE.CAMP)),
  'PanelSetting-channel': atPublisher(main(MAIN_PAGE.ROLE, Panels.PanelSetting)),
  'PanelAnnounceMent-channel': atPublisher(main(MAIN_PAGE.ROLE, Panels.PanelAnnounceMent)),
  'PanelEnergy-channel': atPublisher(main(MAIN_PAGE.STAGE, Panels.PanelEnergy)),
  'PanelPreSecondaryGame-channel': atPublisher(main(MAIN_PAGE.STAGE, Panels.PanelPreSecondaryGame)),
  'PanelShop-channel': atPublisher(main(MAIN_PAGE.CAMP, Panels.PanelShop)),
  'PanelGame-channel': atPublisher(hud.PanelGame),
  'PanelGameBag-channel': atPublisher(hud.PanelGameBag),
  'PanelGameSettlement-channel': atPublisher(hud.PanelGameSettlement),
  'PanelPvpSettlement-channel': atPublisher(() => mgrPVP.endGamePVP(true, mgrPVP.getRankList()[1])),
  PanelFollow: atPublisher(() => ViewManager.openPanel(Panels.PanelFollow)),
  PanelSubscribe: atPublisher(() => ViewManager.openPanel(Panels.PanelSubscribe)),
  'PanelSubscribe-none': () => ViewManager.openPanel(Panels.PanelSubscribe),
  'PanelSubscribe-reward': atPublisher(() => {
    ViewManager.openPanel(Panels.PanelSubscribe);
    return tap('CC_buttonSubscribe');
  }),
  'PanelSideReward-canReward': atPublisher(host => {
    ViewManager.openPanel(Panels.PanelSideReward);
    host.tell('/c/launchRewardResult');
  }),
  PanelJumpGameReward: atPublisher(async () => {
    ViewManager.openPanel(Panels.PanelJumpGameReward);
    await tap('CC_list/1');
    // The reward dialog gets a second to come up and is then closed, as it would cover the panel
    // that the picture is about.
    await step(1);
    ViewManager.closePanel(Panels.PanelGetItemDialog, true);
  }),
  PanelInviteReward: atPublisher(async host => {
    mgrBaseTask.setBaseTaskState('invite_1', E_BASE_TASK_STATE.GetedReward);
    ViewManager.openPanel(Panels.PanelInviteReward);
    await step(0.5);
    // The share result is sent half a second after the panel was opened, so that the panel is
    // there when it arrives.
    host.tell('/c/queryShareResult', { result: 3 });
  }),
  PanelWeiXinStartLogin: () => {
    // The manager works from its loaded record, so the sample must be stored before the load and
    // loaded before the panel opens.
    Storage.setData(mgrStartReward.RECORD_KEY, { startRewardDay: 3, receivedRewardIds: [1, 2] });
    mgrStartReward.loadRecord();
    mgrStartReward.openStartRewardPanel();
  },
} satisfies Record<string, Scene>;
