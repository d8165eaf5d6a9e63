// Items, drops and the shop.
import type { ITEM_CATEGORY, ItemPair, SHOP_CATEGORY } from '../Const';
import type { SHOP_COST_TYPE } from '../kinds';

export type DropItem = [itemId: string, min: number, max: number, weight: number];

/** What every table whose rows are also items says about them. */
export interface ItemLook {
  id: string;
  name: string;
  icon: string;
  quality: number;
  desc: string;
  /** Where the item comes from, one line each. */
  access: string[];
}

export interface ItemRow extends ItemLook {
  category: ITEM_CATEGORY;
  /** Granted once to a new player. */
  defaultAmount: number;
  /** A cap when above 0. */
  maxAmount?: number;
  /** Set at load: true where every unit is an individual. */
  bHaveUUID?: boolean;
  statisiticsId?: string;
}

export interface ItemRecoverRow {
  id: string;
  /** 1 refills every `recoverTime` seconds, 2 daily at that many seconds after midnight. */
  mode: 1 | 2;
  maxAmount: number;
  recoverAmount: number;
  recoverTime: number;
}

export interface ItemMergeRow {
  itemId: string;
  needAmount: number;
  mergedItemId: string;
}

export interface DropRow {
  id: string;
  dropIndex: number;
  /** Only the first row's counts. */
  type: 'NORMAL' | 'TABLE' | 'RATIOTABLE' | 'LIMITTABLE';
  /** A chance from 0 to 1 in a NORMAL table, else a weight. */
  dropProbability: number;
  condition: string;
  /** G skips what the player owns, L what this row gave before, N nothing. */
  noneRepeatMode: 'G' | 'L' | 'N';
  dropItems: DropItem[];
  dropAmount: number;
  quality: number;
  /** LIMITTABLE: how often the row can be won before the counts are reset. */
  count: number;
  turnPrice?: ItemPair;
  maxFreeCount: number;
  /** Seconds for each free turn. */
  freeGap: number;
}

export interface ShopRow {
  id: string;
  name: string;
  type: SHOP_CATEGORY;
  condition: string;
  refreshType: 'DAY' | 'WEEK' | 'MONTH' | 'SEASON';
  /** Purchases in each period, -1 for no limit. */
  buyLimitCount: number;
  /** Seconds between two purchases. */
  buyGap: number;
  costType: SHOP_COST_TYPE;
  /** An item and its price, or an ad event and the number of ads. */
  cost: ItemPair;
  costTip: string;
  items: ItemPair[];
  mainCoinId: string;
  statistics: number;
}

export interface ItemTables {
  item_db: ItemRow;
  item_recover_db: ItemRecoverRow;
  item_merge_db: ItemMergeRow;
  drop_db: DropRow;
  shop_db: ShopRow;
}
