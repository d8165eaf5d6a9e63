/*
 * Completes each pet with paths, source and shared growth values.
 */
import type { Rows } from '@/config/tables/list';
import { ITEM } from './rules/items';
import { PETS } from './rules/pets';
import { forEachId } from './rules/rows';

/**
 * animal is taken out of the row and serves only to build the two paths.
 */
export default forEachId(PETS, ({ animal, ...pet }) => ({
  ...pet,
  icon: `art/items/item-pet-${animal}`,
  access: ['孵化宠物蛋'],
  url: `game/pet/pet-${animal}`,
  skillNeedPower: 100,
  addPowerSpeed: 5,
  repeatTransformItem: [ITEM.PET_SHARD, 10],
})) satisfies Rows<'pet_db'>;
