import type { ItemPair } from '@/config/Const';
import { BaseMsg } from '@/foundation/BaseMsg';
import { type ICaller, MsgHandler } from '@/foundation/MsgHandler';
import type { HostData } from '@/platform/bridge/SdkLink';
import type { JumpType } from '@/platform/commands/socialCommands';
import { grantableRewards, textOf } from '@/platform/results/fields';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import type { UiLoader } from '@/toolkit/objects/UiLoader';
import { mgrTip } from '@/ui/tips/mgrTip';

/** Another game that the host promotes. */
export interface Promotion {
  /** The host's name for it. */
  index: number | string;
  /** The address of its icon. */
  url: string;
  /** The first of its rewards, unless that could not be granted. */
  reward?: ItemPair;
  bReceived: boolean;
}

/** The count that asks for every promotion of a type. */
export const ALL = -1;
const ICON_RADIUS = 16;

function readPromotion({ index, url, rewards, bReceived }: HostData): Promotion {
  const address = textOf(url);
  return {
    index: typeof index === 'number' ? index : textOf(index),
    // A host names pictures, never parts of the interface.
    url: address.startsWith('ui://') ? '' : address,
    reward: Array.isArray(rewards) ? grantableRewards(rewards.slice(0, 1)).at(0) : undefined,
    bReceived: Boolean(bReceived),
  };
}

/** Hears the host's lists of that type. Empty ones are passed over, so what shows stays. */
export function listenToPromotions(caller: ICaller, type: JumpType, show: (promotions: Promotion[]) => void): void {
  MsgHandler.registerListener(caller, BaseMsg.SDK_OPEN_JUMP_RESULT, answer => {
    if (answer.type === type && answer.jumpInfo.length > 0) show(answer.jumpInfo.map(readPromotion));
  });
}

/** A host's icons are square, and our tiles are not. */
export function showIcon(loader: UiLoader, url: string): void {
  loader.node.clip = true;
  loader.node.clipRadius = ICON_RADIUS;
  loader.url = url;
}

/** Leaves for another game, unless the host has yet to name it. */
export function jumpTo(gameIndex: Promotion['index'] | undefined, type: JumpType): void {
  if (gameIndex === undefined) mgrTip.showMsgTip('加载中，请稍后');
  else SdkBridgeTavoSDKV7.jumpOtherGame(gameIndex, type, '');
}
