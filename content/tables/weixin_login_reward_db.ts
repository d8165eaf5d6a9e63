/*
 * Builds the login reward table, one item pair per day.
 */
import type { ItemPair } from '@/config/Const';
import type { Rows } from '@/config/tables/list';
import { ITEM } from './rules/items';
import { range } from './rules/numbers';
import { tabulate } from './rules/rows';

const REWARDS: ItemPair[] = [
  [ITEM.COIN, 500],
  [ITEM.EQUIPMENT_PROTECTED_ITEM, 3],
  [ITEM.RUNE_STONE, 40],
  [ITEM.SKY_GEMSTONE, 2],
  [ITEM.SECRET_DOUBLE_TICKET, 2],
  [ITEM.COIN, 2000],
  [ITEM.FROST_EGG, 1],
];

/**
 * Day 7 takes REWARDS[6], the frost egg. The number of days follows the list's length, so
 * appending a pair adds a day.
 */
export default tabulate(range(1, REWARDS.length), day => ({
  id: day,
  title: `第${day}天`,
  reward: REWARDS[day - 1],
})) satisfies Rows<'weixin_login_reward_db'>;
