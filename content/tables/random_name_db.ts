/*
 * Numbers the names from 1, hence the id - 1 into the list, whose length sets the last key.
 */
import type { Rows } from '@/config/tables/list';
import { range } from './rules/numbers';
import { tabulate } from './rules/rows';

const NAMES = [
  '云海孤舟',
  '借过借过',
  '再吃一笼',
  '书里有刀',
  '慈悲为怀',
  '满堂彩',
  '滚滚来了',
  '沙海明月',
  '两笼起步',
  '醉里挑灯',
  '墨染青衣',
  '牡丹不开',
  '半面妖',
  '第一次打架',
  '提灯找猫',
  '汤圆不圆',
  '先让三招',
  '路过看灯',
  '别追我呀',
  '今晚加个菜',
];

export default tabulate(range(1, NAMES.length), id => ({ name: NAMES[id - 1] })) satisfies Rows<'random_name_db'>;
