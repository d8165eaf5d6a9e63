/*
 * Builds the drop tables: gear for each level, road chests for each stage, gem chests, realm loot,
 * eggs and the pet wheel. Small helpers describe single drops, `table` completes them to full rows
 * under one id, and `keyed` files each group of rows under that id. Other tables refer to these
 * ids as strings, as `gemstone_box_level_db` does with `gem_1`, so the prefixes here and there
 * must change together.
 */
import type { DropRow } from '@/config/tables/items';
import type { Rows } from '@/config/tables/list';
import { GEAR_PARTS, gearId } from './rules/gear';
import { GEM_CHEST_LEVELS, GEMS, gemId } from './rules/gems';
import { ITEM } from './rules/items';
import { grown, round, sum } from './rules/numbers';
import { PETS, WHEEL_PRIZES } from './rules/pets';
import { gearOdds, gemOdds } from './rules/quality';
import { relicId } from './rules/relics';
import { chapterOf, DROP_LEVELS, FIRST_WEEK, STAGES, TIERS, tierOf } from './rules/road';
import { keyed, stagePassed } from './rules/rows';

/**
 * Only the items are required; `table` fills in whatever else a drop leaves open.
 */
type Drop = Pick<DropRow, 'dropItems'> & Partial<DropRow>;

/** From `min` to `max` of one item. */
function some(itemId: string, min = 1, max = min): Drop {
  // The fourth number stays 1 here and in `byQuality`. `hatching` replaces it with a percentage.
  return { dropItems: [[itemId, min, max, 1]] };
}

function chance(dropProbability: number, drop: Drop): Drop {
  return { ...drop, dropProbability };
}

/** One row for each quality, with the same chance for all of its items. */
function byQuality(lowest: number, odds: number[], itemsOf: (quality: number) => string[]): Drop[] {
  return odds.map((dropProbability, index) => {
    // The position in `odds` decides the quality: with `lowest` 3, the odds [0.7, 0.25, 0.05]
    // belong to qualities 3, 4 and 5.
    const quality = lowest + index;
    return { quality, dropProbability, dropItems: itemsOf(quality).map(itemId => [itemId, 1, 1, 1]) };
  });
}

function table(id: string, type: DropRow['type'], drops: Drop[]): DropRow[] {
  // The drop is spread last, so that its own chance, condition or quality replaces the default.
  return drops.map((drop, dropIndex) => ({
    id,
    dropIndex,
    type,
    dropProbability: 1,
    condition: '',
    noneRepeatMode: 'N',
    dropAmount: 1,
    quality: 0,
    count: 0,
    maxFreeCount: 0,
    freeGap: 0,
    ...drop,
  }));
}

function equipment(level: number): DropRow[] {
  const pieces = (quality: number) => GEAR_PARTS.map(part => gearId(part.id, tierOf(level), quality));
  // Levels must stay clear of 998 and 999, whose ids are taken by the two fixed drops below.
  return table(`equipmentDrop_${level}`, 'TABLE', byQuality(1, gearOdds(level), pieces));
}

const FIRST_RELIC_STAGE = 3;

/** Most coins become gemstones, and each of those costs taps. So they soon grow more slowly than at first. */
function coinsOf(stage: number): number {
  const early = Math.min(stage, FIRST_WEEK);
  // Past FIRST_WEEK a stage adds a single coin: five stages later the chest holds five coins more.
  return grown([250, 4], early) + (stage - early);
}

function roadChest(stage: number): DropRow[] {
  const drops = [some(ITEM.COIN, coinsOf(stage)), some(ITEM.BREAK_MATERIAL, 2 * chapterOf(stage).tier)];
  // Only this row carries a condition; the coins and the material of the same chest have none.
  if (stage === FIRST_RELIC_STAGE) drops.push({ ...some(relicId('CORE', 1)), condition: `${stagePassed(stage)}==0` });
  return table(`chest_${stage}`, 'NORMAL', drops);
}

/** The opening by advertisement has the odds of two levels further on, and never gives the lowest quality. */
function gemChests(level: number): DropRow[][] {
  const stones = (quality: number) => GEMS.map(gem => gemId(gem, quality));
  // The odds start at quality 1, so `slice(1)` removes the lowest. `gemOdds` must have an answer
  // for two levels past the last chest level.
  const better = gemOdds(level + 2).slice(1);
  // Without the lowest quality the rest no longer sums to 1, so it is scaled up: shares of 0.3 and
  // 0.1 become 0.75 and 0.25.
  const betterOdds = better.map(share => round(share / sum(better), 4));
  return [
    table(`gem_${level}`, 'TABLE', byQuality(1, gemOdds(level), stones)),
    table(`gemBetter_${level}`, 'TABLE', byQuality(2, betterOdds, stones)),
  ];
}

/** Piles of ten, since luck raises each pile and rounds it down. */
function realmLoot(tier: number): DropRow[][] {
  // The chances of the TABLE must sum to 1, here 0.5 + 0.25 + 0.25. Those of a NORMAL table need
  // not, as the last one shows.
  return [
    table(`material_${tier}`, 'TABLE', [
      chance(0.5, some(ITEM.BREAK_MATERIAL, 10 * tier)),
      chance(0.25, some(ITEM.RELIC_STONE, 10 * tier)),
      chance(0.25, some(ITEM.FEATHER, 10)),
    ]),
    table(`materialBoss_${tier}`, 'NORMAL', [
      some(ITEM.BREAK_MATERIAL, tier),
      some(ITEM.RELIC_STONE, tier),
      some(ITEM.FEATHER),
    ]),
    table(`petFood_${tier}`, 'NORMAL', [some(ITEM.PET_BISCUIT, 20 * tier)]),
    table(`petBoss_${tier}`, 'NORMAL', [
      some(ITEM.PET_BISCUIT, 4 * tier),
      chance(0.75, some(ITEM.PET_COIN, 10)),
      chance(0.2, some(ITEM.BAMBOO_EGG)),
    ]),
  ];
}

const petsOf = (quality: number) => PETS.filter(pet => pet.quality === quality).map(pet => pet.id);

/** The screen adds up each pet's chance, rounded up. Whole percents keep that sum from reading 100.02 %. */
function hatching(lowest: number, odds: number[]): Drop[] {
  // Lowering the dividend by one for each pet makes the rounded parts sum to exactly 100: three
  // pets get 34, 33 and 33. A quality without pets gives an empty list, and nothing is divided by
  // zero.
  return byQuality(lowest, odds, petsOf).map(({ dropItems, ...drop }) => ({
    ...drop,
    dropItems: dropItems.map(([petId], index) => [petId, 1, 1, Math.ceil((100 - index) / dropItems.length)]),
  }));
}

/**
 * Here `quality` is the place of the prize on the wheel, counted from 1, and each row repeats the
 * price of a turn.
 */
const wheel = WHEEL_PRIZES.map(
  ({ id, amount, weight, count }, index): Drop => ({
    ...chance(weight, some(id, amount)),
    count,
    quality: index + 1,
    turnPrice: [ITEM.PET_COIN, 10],
  }),
);

/**
 * The key is read from the first row, so a table without drops would throw here.
 */
export default keyed(
  [
    ...DROP_LEVELS.map(equipment),
    // The first two lucky drops of stage 1.
    table('equipmentDrop_998', 'TABLE', [{ ...some(gearId('WEAPON', 1, 2)), quality: 2 }]),
    table('equipmentDrop_999', 'TABLE', [{ ...some(gearId('BOOTS', 1, 1)), quality: 1 }]),
    ...STAGES.map(roadChest),
    table('side', 'TABLE', [
      chance(0.4, some(ITEM.EQUIPMENT_PROTECTED_ITEM)),
      chance(0.25, some(ITEM.SECRET_DOUBLE_TICKET)),
      chance(0.25, some(ITEM.SKY_GEMSTONE)),
      chance(0.1, some(ITEM.ENERGY_FILL_COUPEN)),
    ]),
    table('egg', 'NORMAL', [some(ITEM.BAMBOO_EGG)]),
    ...GEM_CHEST_LEVELS.flatMap(gemChests),
    ...TIERS.flatMap(realmLoot),
    table('hatch_1', 'TABLE', hatching(3, [0.7, 0.25, 0.05])),
    table('hatch_2', 'TABLE', hatching(4, [0.75, 0.25])),
    table('hatch_3', 'TABLE', hatching(5, [1])),
    table('petTurntable', 'LIMITTABLE', wheel),
  ],
  rows => rows[0].id,
) satisfies Rows<'drop_db'>;
