/*
 * Gives all pets the same steps from star to star.
 */
import type { Rows } from '@/config/tables/list';
import type { PetStarRow } from '@/config/tables/pets';
import { ITEM } from './rules/items';
import { range, round } from './rules/numbers';
import { PETS, petBonus } from './rules/pets';
import { forEachId, tabulate } from './rules/rows';

const LEVEL_TO_LEAVE_STAR = [20, 35, 45, 55, 65, 72, 80, 100];

/**
 * Star 1 adds no bonus, star 8 adds 0.15 * 7 = 1.05. The list of levels also sets how many stars
 * there are.
 */
const stars = tabulate(
  range(1, LEVEL_TO_LEAVE_STAR.length),
  (star): PetStarRow => ({
    star,
    cost: [ITEM.PET_SHARD, 10 * star],
    skillSlotNum: star,
    needLevel: LEVEL_TO_LEAVE_STAR[star - 1],
    ...petBonus(round(0.15 * (star - 1), 2)),
  }),
);

export default forEachId(PETS, () => stars) satisfies Rows<'pet_star_db'>;
