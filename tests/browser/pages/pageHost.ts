// The page's side of the host test: asks the host as the game does, and notes what the game hears.
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { AdManager } from '@/platform/AdManager';
import { ChannelManager } from '@/platform/ChannelManager';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { mgrItems } from '@/systems/mgrItems';
import { ViewManager } from '@/ui/ViewManager';
import { step } from '../../../tools/shot/scene';
import { finishLoading } from './service';

export { openPets } from './faults';
export { panels, spotOf, waitFor } from './service';

const heard: string[] = [];

/** Loads the game and leaves its screen empty. */
export async function start(): Promise<void> {
  await finishLoading();
  await step(0.5);
  ViewManager.closeAllPanels(true);
  MsgHandler.registerListeners(
    { bCallerValid: true },
    {
      [BaseMsg.SDK_SOUND_PAUSE]: () => heard.push('silence'),
      [BaseMsg.SDK_SOUND_RESUME]: () => heard.push('sound'),
      [BaseMsg.SDK_SET_CLIPBOARD_DATA_RESULT]: ({ bSuccessful }) => heard.push(`copied ${bSuccessful}`),
      [BaseMsg.SDK_GET_CLIPBOARD_DATA_RESULT]: ({ clipboardData }) => heard.push(`pasted ${clipboardData}`),
    },
  );
}

export async function heardSoFar(): Promise<string[]> {
  await step(0.05);
  return heard;
}

export const forget = () => heard.splice(0);

export const openAd = () =>
  AdManager.openAdEvent('reward_start_secondary_game', null, true, isPaid => heard.push(`paid ${isPaid}`));

export const coins = () => mgrItems.getItemAmount('2');
export const copy = (text: string) => SdkBridgeTavoSDKV7.setClipboardData(text);
export const paste = () => SdkBridgeTavoSDKV7.getClipboardData();

/** A browser without a screen never hides a page, so this says so in its place. */
export function setHidden(isHidden: boolean): void {
  Object.defineProperty(document, 'hidden', { value: isHidden, configurable: true });
  document.dispatchEvent(new Event('visibilitychange'));
}

export const channel = () => ({ ...ChannelManager.channelInfo, ...ChannelManager.baseChannelInfo });
