/*
 * Describes the three eggs and derives their look, text and drop from quality and position.
 */
import type { Rows } from '@/config/tables/list';
import { ITEM } from './rules/items';
import { qualityLook } from './rules/quality';
import { forEachId } from './rules/rows';

/**
 * Order matters: the place in the list sets icon and dropId, so the first egg uses hatch_1. The
 * last egg's text promises no better pet, so the best quality must stay last.
 */
const EGGS = [
  {
    id: ITEM.BAMBOO_EGG,
    name: '竹青蛋',
    quality: 3,
    shell: 'bamboo',
    defaultAmount: 1,
    access: ['岔路宝箱', '宠物秘境', '宠物转盘'],
  },
  { id: ITEM.FROST_EGG, name: '霜月蛋', quality: 4, shell: 'frost', defaultAmount: 0, access: ['宠物转盘', '商铺'] },
  { id: ITEM.THUNDER_EGG, name: '惊雷蛋', quality: 5, shell: 'thunder', defaultAmount: 0, access: ['擂台商铺'] },
];

export default forEachId(EGGS, ({ shell, ...egg }, index) => {
  const icon = `art/items/item-pet-egg-${index + 1}`;
  const look = qualityLook(egg.quality);
  return {
    ...egg,
    icon,
    hatchIcon: icon,
    desc: `必出一只${look.name}${index < EGGS.length - 1 ? '或更好的' : ''}宠物。`,
    url: `skeletons/pet-egg-${shell}`,
    nameColor: look.nameColcor,
    dropId: `hatch_${index + 1}`,
  };
}) satisfies Rows<'pet_egg_db'>;
