import { ITEM_ID } from '@/config/Const';
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';

/** Every plain item that a table names. */
export const ITEM = {
  ...ITEM_ID,
  RELIC_STONE: '13',
  RUNE_STONE: '21',
  PET_BISCUIT: '27',
  ARENA_COIN: '31',
  FEATHER: '32',
  SERAPH_FEATHER: '33',
  PET_SHARD: '41',
  LEVEL_UP_ADS: '1006',
  GEM_BOX_ADS: '1007',
  PROTECTION_ADS: '1008',
  ENERGY_ADS: '1009',
  BAMBOO_EGG: 'pet_egg_1',
  FROST_EGG: 'pet_egg_2',
  THUNDER_EGG: 'pet_egg_3',
} as const;

/** The advertisements that can be watched only so often in a day. An item counts the views that are left. */
export const DAILY_ADS = [
  { id: ITEM.LEVEL_UP_ADS, name: '升级次数', event: AD_EVENT_DB_ID.reward_free_level_up, views: 1, coolsDown: false },
  {
    id: ITEM.GEM_BOX_ADS,
    name: '宝箱次数',
    event: AD_EVENT_DB_ID.reward_open_gemstone_box,
    views: 3,
    coolsDown: false,
  },
  {
    id: ITEM.PROTECTION_ADS,
    name: '保护券次数',
    event: AD_EVENT_DB_ID.reward_free_pretend_coupen,
    views: 2,
    coolsDown: true,
  },
  { id: ITEM.ENERGY_ADS, name: '补充券次数', event: AD_EVENT_DB_ID.reward_energy_coupen, views: 3, coolsDown: true },
];
