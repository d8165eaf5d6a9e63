/*
 * Gathers all that counts as an item into one table: currencies, materials, tickets, the daily ad
 * allowances and the pet skills. material gives the common shape, and hidden is built on it with
 * another category. Entries that differ in category, icon or starting amount spread one of these
 * and then name what changes. Ad and skill rows are derived from their own lists, so a new ad or
 * pet skill gets its item row without an edit here.
 */
import type { ItemRow } from '@/config/tables/items';
import type { Rows } from '@/config/tables/list';
import pet_skill_db from './pet_skill_db';
import { DAILY_ADS, ITEM } from './rules/items';
import { byId } from './rules/rows';

/** Something that shows in the bag. */
function material(id: string, name: string, icon: string, quality: number, desc: string, access: string[]): ItemRow {
  // Category and starting amount are only defaults here. A caller that wants others must write
  // them after the spread, or these win.
  return { id, name, icon: `art/items/item-${icon}`, quality, desc, access, category: 'MATERIALS', defaultAmount: 0 };
}

/**
 * Takes the row from material and swaps its category for NONE. Text and sources may be left out.
 */
function hidden(id: string, name: string, icon: string, quality: number, desc = '', access: string[] = []): ItemRow {
  return { ...material(id, name, icon, quality, desc, access), category: 'NONE' };
}

/**
 * Ids from ITEM, DAILY_ADS and the pet skills share one key space here, so they must differ from
 * each other. The ad and skill rows pass an empty icon name, which alone would give the bare path
 * art/items/item-, and set the full path after the spread.
 */
export default byId([
  hidden(ITEM.DIAMOND, '钻石', 'gem', 5),
  {
    ...material(ITEM.COIN, '金币', 'coin', 3, '开金蟾宝箱、买衣裳都靠它。', ['关卡宝箱', '擂台', '灯会乱斗']),
    category: 'COIN',
  },
  hidden(ITEM.ENERGY, '疲劳值', 'energy', 2),
  hidden(ITEM.LOYALTY, '忠诚度', 'scroll', 2),
  hidden(ITEM.AD_FREE, '免广告券', 'scroll', 2),
  hidden(ITEM.EXP, '经验', 'potion', 2, '攒够了就能升一级。', ['关卡']),
  material(ITEM.BREAK_MATERIAL, '装备强化石', 'stone-enhance', 2, '强化装备部位，换了装备等级也还在。', [
    '分解装备',
    '关卡宝箱',
    '材料秘境',
    '商铺',
  ]),
  material(ITEM.RELIC_STONE, '遗物强化石', 'stone-relic', 3, '强化遗物，让符石更强。', ['分解遗物', '材料秘境']),
  hidden(ITEM.RUNE_STONE_INSTANCE_ITEM, '符石秘境券', 'scroll', 3),
  hidden(ITEM.TRIL_INSTANCE_ITEM, '试炼之塔券', 'scroll', 3),
  {
    ...material(ITEM.EQUIPMENT_PROTECTED_ITEM, '强化保护券', 'coupon-protect', 4, '强化失败时保住等级。', [
      '每日赠送',
      '岔路宝箱',
    ]),
    defaultAmount: 3,
  },
  {
    ...material(
      ITEM.PVP_CHALLENGE_ITEM,
      '擂台挑战券',
      'ticket-arena',
      3,
      '凭券上擂台比一场。每日零点重置为5张，多出的不保留。',
      ['每日补满', '商铺'],
    ),
    defaultAmount: 5,
  },
  material(ITEM.ENERGY_FILL_COUPEN, '疲劳补充券', 'coupon-energy', 3, '补充10分钟的战斗时间。', ['岔路宝箱']),
  material(ITEM.SECRET_DOUBLE_TICKET, '双倍券', 'ticket-double', 4, '让一次秘境的收获翻倍。', ['岔路宝箱']),
  {
    ...material(ITEM.RUNE_STONE, '符石强化石', 'stone-rune', 3, '升级符石，印记的招式会越来越强。', [
      '符石秘境',
      '商铺',
    ]),
    defaultAmount: 8,
  },
  material(ITEM.SKY_GEMSTONE, '天工石', 'sky-stone', 5, '合成宝石时，成功率翻倍。', ['商铺', '岔路宝箱']),
  material(ITEM.PET_BISCUIT, '宠物饼干', 'biscuit', 2, '宠物吃了会升级。', ['宠物秘境', '宠物转盘']),
  material(ITEM.PET_COIN, '宠物币', 'pet-coin', 4, '用来转动宠物转盘。', ['宠物秘境', '商铺']),
  material(ITEM.ARENA_COIN, '擂台币', 'coin-arena', 4, '在擂台商铺换取稀罕物。', ['擂台', '排名奖励']),
  material(ITEM.FEATHER, '羽毛', 'feather', 4, '升级羽翼。十根能合成一根炽天使之羽。', ['材料秘境', '商铺']),
  material(ITEM.SERAPH_FEATHER, '炽天使之羽', 'feather-seraph', 5, '羽翼到了6阶，就靠它升级。', [
    '合成羽毛',
    '擂台商铺',
  ]),
  material(ITEM.PET_SHARD, '宠物碎片', 'pet-shard', 3, '给宠物升星，打开新的技能格。', ['孵出重复的宠物', '宠物转盘']),
  hidden('42', '宠物碎片', 'pet-shard', 4),
  hidden('43', '宠物碎片', 'pet-shard', 5),
  {
    ...hidden(ITEM.FREE_LEVEL_UP, '免费升级券', 'coupon-level', 4, '不花经验升一级。', ['每50分钟一张']),
    defaultAmount: 1,
  },
  ...DAILY_ADS.map(({ id, name, views }) => ({
    ...hidden(id, name, '', 1),
    icon: 'art/common/sign-ad',
    defaultAmount: views,
  })),
  ...Object.values(pet_skill_db).map(({ id, name, icon, quality, desc }) => ({
    ...hidden(id, name, '', quality, desc),
    icon,
  })),
]) satisfies Rows<'item_db'>;
