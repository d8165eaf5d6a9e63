// The hero with whom a steady player, who watches no advertisements, wins each stage.
import { lerp } from '@/engine/math/scalar';
import { Storage } from '@/foundation/Storage';
import { baseValue } from '@/systems/data/BatchData';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrPet } from '@/systems/mgrPet';
import { mgrRelic, RELIC_PART_2_SLOT } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { mgrWing } from '@/systems/mgrWing';

/**
 * `growPlannedHero` takes these apart by position, so a new column must be added there and in each
 * row.
 */
type Milestone = [
  stage: number,
  level: number,
  attack: number,
  defense: number,
  life: number,
  runeLevel: number,
  coreQuality: number,
  petLevel: number,
  wingLevel: number,
  /** How far the small bonuses of gear and gemstones have come on their way to `FULL_BONUSES`. */
  bonuses: number,
];

/**
 * Rows must rise by stage, since `plannedAt` searches them in order. A 0 means that he doesn't
 * have the thing yet; once a column has left 0 it must not return to it, as the logarithm of 0
 * would spoil the stages in between.
 */
const MILESTONES: readonly Milestone[] = [
  [1, 1, 10, 6, 126, 0, 0, 0, 0, 0],
  [2, 3, 14, 6, 164, 0, 0, 0, 0, 0.05],
  [3, 4, 24, 7, 190, 3, 0, 0, 0, 0.05],
  [4, 5, 25, 13, 205, 3, 0, 0, 0, 0.07],
  [5, 8, 61, 14, 326, 3, 1, 0, 0, 0.08],
  [6, 9, 68, 25, 340, 3, 1, 0, 0, 0.09],
  [7, 9, 72, 27, 364, 4, 2, 0, 0, 0.09],
  [8, 10, 101, 29, 382, 5, 2, 0, 0, 0.12],
  [10, 11, 120, 33, 650, 6, 2, 0, 0, 0.2],
  [11, 12, 160, 45, 680, 7, 2, 1, 0, 0.2],
  [15, 18, 420, 98, 1550, 8, 2, 5, 0, 0.25],
  [20, 23, 830, 200, 3580, 10, 3, 10, 0, 0.3],
  [21, 23, 830, 205, 3670, 10, 3, 10, 9, 0.3],
  [30, 35, 3600, 750, 11_400, 14, 3, 18, 19, 0.44],
  [40, 46, 10_000, 2000, 30_000, 17, 4, 23, 26, 0.54],
  [60, 72, 56_000, 11_000, 165_000, 23, 4, 33, 36, 0.6],
  [100, 114, 500_000, 98_000, 1.55e6, 34, 5, 53, 47, 0.85],
  [150, 165, 3.4e6, 680_000, 1.05e7, 46, 5, 68, 71, 0.97],
  [200, 214, 1.5e7, 2.8e6, 4.6e7, 56, 6, 79, 83, 1],
  [300, 320, 1.15e8, 2e7, 3.5e8, 76, 6, 100, 90, 1],
  [400, 420, 5.3e8, 9e7, 1.6e9, 93, 6, 100, 90, 1],
  [510, 535, 1.8e9, 3e8, 5.4e9, 100, 6, 100, 90, 1],
];

/**
 * Scaled by the `bonuses` column: at stage 10, with 0.2, the critical ratio is 0.27 * 0.2 = 0.054.
 */
const FULL_BONUSES = {
  CRITICAL_RATIO: 0.27,
  CRITICAL_DAMAGE: 1.14,
  ATTACK_SPEED: 0.12,
  PARRY: 0.17,
  DAMAGE_REDUCTION: 0.13,
  HPSTEAL: 0.01,
  MARK_SPEED: 0.2,
  RAMPAGE_SPEED: 0.38,
};

/** What multiplies each of the three main attributes. */
const RATIOS = {
  ATTACK: ['BASE_ATTACK_RATIO', 'FINAL_ATTACK_RATIO', 'PET_ATTACK_RATIO'],
  DEFENSE: ['BASE_DEFENSE_RATIO', 'FINAL_DEFENSE_RATIO', 'PET_DEFENCE_RATIO'],
  HP: ['BASE_HP_RATIO', 'FINAL_HP_RATIO', 'PET_HP_RATIO'],
};

/** Between two milestones he grows as a power of the stage, as the monsters do. */
function plannedAt(stage: number): number[] {
  const before = MILESTONES.findLast(([reached]) => reached <= stage) ?? MILESTONES[0];
  // Past the last milestone there is no next one, and the last row holds unchanged.
  const after = MILESTONES.find(([reached]) => reached > stage) ?? before;
  // Stage 50 lies between 40 and 60: ln(1.25) / ln(1.5) is about 0.55, which puts attack at 10,000
  // * 5.6^0.55, or some 25,800. Without a next row the division would be by ln(1) = 0, hence the
  // check.
  const share = after === before ? 0 : Math.log(stage / before[0]) / Math.log(after[0] / before[0]);
  // A 0 is passed through, because it has no logarithm. So things arrive at their milestone and
  // not gradually: no wing at stage 20, level 9 at stage 21.
  return before.map((from, column) => from && Math.exp(lerp(Math.log(from), Math.log(after[column]), share)));
}

/**
 * Grows the hero of a new record. All that fights by itself is really worn: rune stones, core relic, pet and wing.
 * What only adds numbers is stood in for by level points.
 */
export function growPlannedHero(stage: number): void {
  const [, level, ATTACK, DEFENSE, HP, runeLevel, coreQuality, petLevel, wingLevel, bonuses] = plannedAt(stage);
  // Replaces the stored role and has the manager read it anew, with no attributes left over that
  // `topUp` would have to reckon with.
  Storage.setData('mgrRole', { level: Math.round(level), roleData: { attributes: {} } });
  mgrRole.loadRecord();
  // At stage 1 he keeps the attributes that the game gives a newcomer; of the first milestone only
  // the level is used.
  if (stage === 1) return;

  for (const itemId of ['equip_WEAPON_1_1', 'equip_TOP_1_1']) {
    mgrEquipment.wearEquipment(itemId, mgrEquipment.addEquipment(itemId)?.uuid ?? 0);
  }
  if (runeLevel) wearRuneStones(Math.round(runeLevel));
  if (coreQuality) wearCore(`relic_CORE_${Math.round(coreQuality)}`);
  if (petLevel) adoptPet(Math.round(petLevel));
  if (wingLevel) growWing(Math.round(wingLevel));

  const { attributes } = mgrRole.getRoleData();
  // These must be set before `topUp`, and all that he wears must be on by then too, because it
  // fills only the gap between what he has and what is planned.
  for (const [key, full] of Object.entries(FULL_BONUSES)) attributes[key] = full * bonuses;
  topUp('ATTACK', ATTACK);
  topUp('DEFENSE', DEFENSE);
  topUp('HP', HP);
}

function wearRuneStones(level: number): void {
  for (const [index, itemId] of ['treasure_attack1', 'treasure_defence1', 'treasure_hp1'].entries()) {
    mgrTreasure.addTreasure(itemId);
    // Slots count from 1, so the three stones go into slots 1 to 3.
    mgrTreasure.wearTreasure(itemId, index + 1);
    const stone = mgrTreasure.getTreasureDataBySlotId(index + 1);
    if (stone) stone.param.level = level;
  }
}

function wearCore(itemId: string): void {
  mgrRelic.wearRelic(RELIC_PART_2_SLOT.CORE, itemId, mgrRelic.addRelic(itemId)?.uuid ?? 0);
}

function adoptPet(level: number): void {
  mgrPet.addPet('pet_1');
  mgrPet.setFollowPet('pet_1');
  const pet = mgrPet.getFollowPet();
  // The plan may ask for more than this pet can reach, so its own maximum caps the level.
  if (pet) pet.param.level = Math.min(level, mgrPet.getPetMaxLevel(pet.itemId));
}

function growWing(level: number): void {
  Storage.setData('mgrWing', { level, bUnlocked: true });
  mgrWing.loadRecord();
}

function topUp(key: keyof typeof RATIOS, wanted: number): void {
  const { baseData } = mgrRole.getBatchData();
  // The ratios multiply one another: 0.1 and 0.2 give 1.1 * 1.2 = 1.32, not 1.3.
  const factor = RATIOS[key].reduce((product, ratio) => product * (1 + baseValue(baseData, ratio)), 1);
  // Solves (base + points) * factor = wanted for the points. With 120 wanted, a factor of 1.2 and
  // a base of 30, that is 100 - 30 = 70. The result is negative when his gear already gives more
  // than planned.
  mgrRole.getRoleData().attributes[key] = wanted / factor - baseValue(baseData, key);
}
