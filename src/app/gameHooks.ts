import { db } from '@/config/db';
import type { FrameworkAdapter, ItemPair, ItemPairs } from '@/foundation/FrameworkAdapter';
import { log } from '@/foundation/log';
import { Storage } from '@/foundation/Storage';
import { multiplied } from '@/platform/items/ItemManager';
import { mgrItems } from '@/systems/mgrItems';
import { grantWithTip } from '@/systems/rules/costs';
import { mgrTip } from '@/ui/tips/mgrTip';

/** The hooks that lead to the game's inventory, tips and save record. */
export function gameHooks(): Partial<typeof FrameworkAdapter> {
  return {
    ItemManager_addItemAmount: (itemId, amount) => grant([itemId, amount], ''),
    ItemManager_subItemAmount: (itemId, amount) => mgrItems.addItemAmount(itemId, -amount, ''),
    ItemManager_getItemAmount: itemId => mgrItems.getItemAmount(itemId),
    ItemManager_addItems: grantAll,
    ItemManager_subItems: (items, count, reason) => {
      for (const [itemId, amount] of multiplied(items, count)) mgrItems.addItemAmount(itemId, -amount, reason);
    },
    ItemManager_openItemBox: refuseBoxes,
    ItemManager_openItemBoxs: refuseBoxes,

    RecordManager_getData: Storage.getData,
    RecordManager_setData: Storage.setData,

    TipManager_showMsgTip: (text, startPosition) => mgrTip.showMsgTip(text, startPosition),
    TipManager_alertPrompt: (...prompt) => mgrTip.alertPrompt(...prompt),
    TipManager_alertPrompt2: (...prompt) => mgrTip.alertPrompt2(...prompt),
    TipManager_alertPrompt3: () => mgrTip.showMsgTip('游戏内置mgrTip未实现alertPrompt3接口！'),
    TipManager_showPicker: () => mgrTip.showMsgTip('游戏内置mgrTip未实现showPicker接口！'),

    AdManager_getRemainCount: adEventId => {
      const itemId = remainCountItemOf(adEventId);
      return itemId ? mgrItems.getItemAmount(itemId) : 1;
    },
    AdManager_reduceRemainCount: adEventId => {
      const itemId = remainCountItemOf(adEventId);
      // Two late ads may share the last view. That is no debt for the next day.
      if (itemId && mgrItems.getItemAmount(itemId) > 0) mgrItems.addItemAmount(itemId, -1);
    },
  };
}

/** Shows what the inventory took, and tells whether it took anything. */
const grant = ([itemId, amount]: ItemPair, reason?: string | number) => grantWithTip(itemId, amount, reason).length > 0;

function grantAll(items: ItemPairs | undefined, count: number, reason?: number): ItemPairs | undefined {
  if (!items?.length || count === 0) return undefined;
  return multiplied(items, count).filter(pair => grant(pair, reason));
}

function refuseBoxes(): ItemPairs {
  log.warn('游戏内置mgrItem未实现itemBox，请勿在framework渠道功能中配置box相关信息');
  return [];
}

/** How often an ad may still be watched is an ordinary item, so whatever refills that item refills the ad. */
function remainCountItemOf(adEventId: string): string | undefined {
  return db.get_from_ad_event_db(adEventId)?.remainCountItemId;
}
