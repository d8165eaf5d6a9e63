/*
 * Gives every pet its cost and bonus for levels 1 to 100.
 */
import type { Rows } from '@/config/tables/list';
import type { PetLevelRow } from '@/config/tables/pets';
import { ITEM } from './rules/items';
import { grown, range, round } from './rules/numbers';
import { PETS, petBonus } from './rules/pets';
import { forEachId, tabulate } from './rules/rows';

const WORTH_OF_QUALITY: Record<number, number> = { 3: 1, 4: 1.4, 5: 2 };

/**
 * Cost ignores quality: level 10 takes 10 + 20 + 10 = 40 biscuits for any pet. Quality scales only
 * the bonus.
 */
export default forEachId(PETS, pet =>
  tabulate(
    range(1, 100),
    (level): PetLevelRow => ({
      level,
      cost: [ITEM.PET_BISCUIT, round(10 + 2 * level + 0.1 * level * level)],
      ...petBonus(round(WORTH_OF_QUALITY[pet.quality] * grown([0.024, 0.004], level), 3)),
    }),
  ),
) satisfies Rows<'pet_level_db'>;
