import { CopManager } from '@/config/CopManager';
import { ChannelManager } from '@/platform/ChannelManager';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import type { UiObject } from '@/toolkit/objects/UiObject';

/** Has the host show its list of other games while a dialog lives, if that place of the switch allows it. */
export function showMoreGamesWhileOpen(dialog: UiObject, switchIndex: number): void {
  if (!ChannelManager.channelInfo.isSupportChannelMoreGame) return;
  if (!CopManager.getNumberValue('a_channel_more_game', switchIndex)) return;
  SdkBridgeTavoSDKV7.showChannelMoreGame('list');
  dialog.node.once('destroyed', () => SdkBridgeTavoSDKV7.hideChannelMoreGame());
}
