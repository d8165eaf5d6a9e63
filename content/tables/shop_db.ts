/*
 * Builds the shop table from daily offers, arena offers and fashions. The price helpers supply the
 * cost fields, the builders spread them into a good, and GOODS puts all goods in one order. The
 * last step keys them by id and derives their statistics ids from that order.
 */
import type { ItemPair } from '@/config/Const';
import type { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { STATISTICAL_SID } from '@/config/ids/analytics';
import type { SHOP_DB_ID } from '@/config/ids/rows';
import type { ShopRow } from '@/config/tables/items';
import type { Rows } from '@/config/tables/list';
import { type Fashion, fashionShopId, SOLD_FASHIONS } from './rules/fashions';
import { ITEM } from './rules/items';
import { itemLook } from './rules/lookup';
import { round } from './rules/numbers';
import { forEachId, stagePassed } from './rules/rows';
import { WING_UNLOCK_STAGE } from './rules/wings';

type Price = Pick<ShopRow, 'costType' | 'cost' | 'costTip' | 'buyGap'>;
/**
 * Statistics are left out because they depend on the place in GOODS, which a builder does not
 * know.
 */
type Good = Omit<ShopRow, 'statistics'>;

const coins = (amount: number): Price => ({
  costType: 'ITEM',
  cost: [ITEM.COIN, amount],
  costTip: '金币不足',
  buyGap: 0,
});
const arenaCoins = (amount: number): Price => ({
  ...coins(amount),
  cost: [ITEM.ARENA_COIN, amount],
  costTip: '擂台币不足',
});
/**
 * The cost pair starts with an ad event here and with an item in the coin prices, so costType must
 * be read before cost.
 */
const oneAd = (event: AD_EVENT_DB_ID): Price => ({ costType: 'AD', cost: [event, 1], costTip: '', buyGap: 60 });

function daily(
  id: SHOP_DB_ID,
  item: ItemPair,
  price: Price,
  [buyLimitCount, refreshType]: [number, ShopRow['refreshType']],
  condition = '',
): Good {
  return {
    id,
    name: itemLook(item[0]).name,
    type: 'DAILY',
    mainCoinId: ITEM.COIN,
    items: [item],
    ...price,
    buyLimitCount,
    refreshType,
    condition,
  };
}

/**
 * The overrides must follow the spread, or the type and main coin set by daily would win.
 */
function arena(...good: Parameters<typeof daily>): Good {
  return { ...daily(...good), type: 'PVP', mainCoinId: ITEM.ARENA_COIN };
}

/** Each piece costs more than the one before it. */
function cloth(fashion: Fashion, index: number): Good {
  // The first piece costs 400; the second comes to about 919 and is rounded to 900.
  const price = coins(round(400 * (index + 1) ** 1.2, -2));
  return {
    id: fashionShopId(fashion),
    name: fashion.name,
    type: 'CLOTH',
    mainCoinId: ITEM.COIN,
    items: [[fashion.id, 1]],
    ...price,
    buyLimitCount: 1,
    refreshType: 'SEASON',
    condition: '',
  };
}

const GOODS = [
  daily('gift_shop2', [ITEM.SKY_GEMSTONE, 1], coins(1500), [3, 'DAY']),
  daily('gift_shop5', [ITEM.BREAK_MATERIAL, 20], oneAd('reward_daily_material'), [2, 'DAY']),
  daily('gift_shop6', [ITEM.RUNE_STONE, 30], oneAd('reward_free_rune_stone_coupen'), [1, 'DAY']),
  daily('gift_shop7', [ITEM.PET_COIN, 10], oneAd('reward_free_pet_turntable'), [3, 'DAY'], stagePassed(10)),
  {
    ...daily('gift_shop8', [ITEM.PVP_CHALLENGE_ITEM, 1], coins(600), [3, 'DAY'], `${stagePassed(14)}&&B_CLOSE_RANK==0`),
    // At midnight there are five again, however many there were.
    name: '挑战券·当日有效',
  },
  daily('gift_shop9', [ITEM.FEATHER, 10], coins(1200), [2, 'DAY'], stagePassed(WING_UNLOCK_STAGE)),
  daily('gift_shop10', [ITEM.FROST_EGG, 1], coins(12000), [1, 'WEEK'], stagePassed(10)),
  arena('pvp_shop2', [ITEM.SERAPH_FEATHER, 1], arenaCoins(60), [2, 'DAY']),
  arena('pvp_shop6', [ITEM.PET_SKILL_BOOK3, 1], arenaCoins(200), [2, 'WEEK']),
  arena('pvp_shop8', [ITEM.THUNDER_EGG, 1], arenaCoins(1200), [1, 'MONTH']),
  ...SOLD_FASHIONS.map(cloth),
];

/**
 * The fourth good gets the base id plus 3. Inserting or moving a good shifts the statistics ids of
 * those behind it, and since fashions come last, a new offer above them shifts them all.
 */
export default forEachId(GOODS, (good, index) => ({
  ...good,
  statistics: STATISTICAL_SID.商品购买 + index,
})) satisfies Rows<'shop_db'>;
