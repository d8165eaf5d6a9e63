/*
 * Builds the menu entries that hand out fixed amounts of items, add all relics or a hundred
 * levels, or ask to reset the record. Building the list changes nothing: each effect waits in a
 * callback until its row is tapped.
 */
import { ITEM_ID } from '@/config/Const';
import { mgrTip } from '@/ui/tips/mgrTip';
import { addAllRelics, addLevels, askToResetRecord, grant } from './cheats';
import { entry } from './menus';

/**
 * Each call makes a fresh array. The rows come from `entry`, which leaves `bBanClose` unset, so
 * the big picker closes after a tap.
 */
export const materialEntries = () => [
  entry('增加10000经验', () => grant([ITEM_ID.EXP], 10_000)),
  entry('增加1000000金币', () => grant([ITEM_ID.COIN], 1_000_000)),
  entry('增加100000装备强化石', () => grant([ITEM_ID.BREAK_MATERIAL], 100_000)),
  entry('增加100000遗物强化石', () => grant(['13'], 100_000)),
  entry('增加10000强化保护券', () => grant([ITEM_ID.EQUIPMENT_PROTECTED_ITEM], 10_000)),
  entry('增加100000符石强化石', () => grant(['21'], 100_000)),
  entry('添加所有遗物', addAllRelics),
  entry('添加羽毛5000', () => grant(['32'], 5000)),
  entry('添加炽天使之羽5000', () => grant(['33'], 5000)),
  entry('添加高级技能卡5000', () => grant(['44', '45', '46'], 5000)),
  entry('添加宠物蛋各种5000', () => grant(['pet_egg_1', 'pet_egg_2', 'pet_egg_3'], 5000)),
  entry('添加宠物碎片5000', () => grant(['41', '42', '43'], 5000)),
  entry('添加宠物饼干5000000', () => grant(['27'], 5_000_000)),
  entry('添加宠物币5000000', () => grant([ITEM_ID.PET_COIN], 5_000_000)),
  entry('等级加100', () => addLevels(100)),
  entry('pejz', () => askToResetRecord(() => mgrTip.showMsgTip('请重启游戏使用新存档！'))),
];
