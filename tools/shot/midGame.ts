/*
 * Builds a mid-game record by playing the game's own managers through many purchases and upgrades.
 * Stage and play methods are written to storage and loaded first; then the bag is filled to a
 * hundredfold to pay for the growth of level, gear, stones and friends. At the end the bag is set
 * to its plain amounts. The late-game record starts from this one and reuses fillBag.
 */
import { ATTRIBUTE, ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { Storage } from '@/foundation/Storage';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPet } from '@/systems/mgrPet';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { mgrWing } from '@/systems/mgrWing';

const STAGE = 28;
const PARTS = ['WEAPON', 'HEADWEAR', 'TOP', 'BOTTOMS', 'BOOTS', 'HAND_GUARD', 'RING', 'NECKLACE'];
/**
 * The 27 level-ups take these in turn, nine for each.
 */
const GAINS = [ATTRIBUTE.ATTACK, ATTRIBUTE.DEFENSE, ATTRIBUTE.HP];

/** By item id. */
const STOCK = {
  2: 48_600,
  11: 860,
  13: 240,
  16: 7,
  17: 4,
  18: 2,
  19: 3,
  21: 320,
  26: 2,
  27: 1450,
  28: 65,
  31: 430,
  32: 86,
  33: 2,
  41: 34,
  44: 3,
  45: 1,
  46: 1,
  pet_egg_1: 6,
  pet_egg_2: 1,
};

function times(count: number, act: (round: number) => unknown): void {
  for (let round = 0; round < count; round++) act(round);
}

export function fillBag(factor: number): void {
  for (const [itemId, amount] of Object.entries(STOCK)) {
    // Adds the difference, so the amount is set and not piled up. With 5000 of item 11 in the bag
    // and factor 1, it adds 860 - 5000 = -4140. Items outside the stock are left alone.
    mgrItems.addItemAmount(itemId, amount * factor - mgrItems.getItemAmount(itemId));
  }
}

function growGear(): void {
  PARTS.forEach((part, index) => {
    // The remainders vary the pieces: WEAPON gets equip_WEAPON_3_5 and relic_WEAPON_2, BOOTS at
    // index 4 gets equip_BOOTS_3_4 and relic_BOOTS_2.
    const [equipmentId, relicId] = [`equip_${part}_3_${5 - (index % 3)}`, `relic_${part}_${2 + (index % 4)}`];
    mgrEquipment.wearEquipment(equipmentId, mgrEquipment.addEquipment(equipmentId)?.uuid ?? 0);
    times(4 + index, () => mgrEquipment.upgradeEquipmentSlotLevel(part));
    // Two spares that stay unworn: for index 3 they end in 4 and 2.
    times(2, round => mgrEquipment.addEquipment(`equip_${part}_3_${1 + ((index + round * 4) % 6)}`));
    // The eighth part, NECKLACE, has no relic put on and gets just the spares below.
    if (index < 7) mgrRelic.wearRelic(index + 1, relicId, mgrRelic.addRelic(relicId)?.uuid ?? 0);
    times(2, round => mgrRelic.addRelic(`relic_${part}_${1 + ((index + round * 3) % 6)}`));
  });
  mgrRelic.wearRelic(101, 'relic_CORE_3', mgrRelic.addRelic('relic_CORE_3')?.uuid ?? 0);
  times(4, round => mgrRelic.addRelic(`relic_CORE_${round + 1}`));
  // Goes round slots 1 to 4 three times.
  times(12, round => mgrRelic.upgradeLevel(1 + (round % 4)));
}

function growStones(): void {
  Object.keys(db.get_treasure_db()).forEach((itemId, index) => {
    mgrTreasure.addTreasure(itemId);
    mgrTreasure.wearTreasure(itemId, index + 1);
    // 22 upgrades for the first, 18 for the second, and so on. From the seventh the count is below
    // zero, and the loop does not run.
    times(22 - 4 * index, () => mgrTreasure.upgradeLevel(index + 1));
  });
  times(3, () => mgrGemstone.openBoxTen());
  times(6, round => {
    // Takes the first stone of the slot's type; a slot for which the boxes gave none stays as it
    // is.
    const [stone] = mgrGemstone.getGemstones(mgrGemstone.getGemstoneTypeBySlotId(round + 1));
    if (stone) mgrGemstone.wearGemstone(stone.itemId, round + 1, stone.param.uuid);
  });
}

function growFriends(): void {
  for (const petId of ['pet_1', 'pet_2', 'pet_4', 'pet_5']) mgrPet.addPet(petId);
  mgrPet.setFollowPet('pet_1');
  const pet = mgrPet.getFollowPet();
  if (pet) {
    times(24, () => mgrPet.upgradePet(pet));
    mgrPet.upStarPet(pet);
    times(2, () => mgrPet.tryLearnSkill(pet, '44', []));
  }
  mgrWing.unlock();
  times(23, () => mgrWing.tryUpgrade());
}

/** Grows a new record into that of a player in his second week, who has something to show on every screen. */
export function growToMidGame(): void {
  // Storage has to be written before loadRecord, which takes the managers' state from it.
  Storage.setData('mgrGameStage', { curStageId: STAGE, curSelectStageId: STAGE, stageRevengeCount: 60 });
  Storage.setData('mgrPlayMethod', { playedUnlockPlayMethodIds: Object.keys(db.get_play_method_db()) });
  mgrGameStage.loadRecord();
  mgrPlayMethod.loadRecord();

  fillBag(100);
  times(27, round => {
    mgrItems.addItemAmount(ITEM_ID.EXP, mgrRole.getLevelProgress()[1]);
    mgrRole.tryLevelUp([GAINS[round % GAINS.length]]);
  });
  mgrItems.addItemAmount(ITEM_ID.EXP, mgrRole.getLevelProgress()[1] + 120);
  growGear();
  growStones();
  growFriends();
  // Must stay last, since the growth above spends from the bag: item 2 goes from what is left of
  // 4,860,000 to 48,600.
  fillBag(1);
}
