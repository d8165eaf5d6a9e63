/*
 * Builds up a hero for tests through the game's own managers, from one worn piece to every system
 * at its end. The helpers for single items share a pattern: a manager adds the item, and the uuid
 * of what it returned names the piece to wear. growToMaximum chains them, raising gear, stones and
 * relics to their top level after they are worn. They change the shared managers, so those must
 * have been started before.
 */
import { EQUIPMENT_PART, ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import type { PetData } from '@/config/ItemData';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPet } from '@/systems/mgrPet';
import { mgrRelic, RELIC_PART_2_SLOT } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { mgrWing } from '@/systems/mgrWing';
import { present } from './startManagers';

export function wearNewEquipment(itemId: string): void {
  mgrEquipment.wearEquipment(itemId, present(mgrEquipment.addEquipment(itemId)).uuid);
}

export function wearNewRelic(slotId: number, itemId: string, charactId: string | null = null): void {
  const param = Object.assign(present(mgrRelic.addRelic(itemId)), { charactId });
  mgrRelic.wearRelic(slotId, itemId, param.uuid);
}

export function wearNewGemstone(slotId: number, itemId: string): void {
  mgrGemstone.wearGemstone(itemId, slotId, present(mgrGemstone.addGemstone(itemId)).uuid);
}

export function wearAllRuneStones(): void {
  for (const itemId of Object.keys(db.get_treasure_db())) {
    mgrTreasure.addTreasure(itemId);
    // The free slot is asked for anew each time, because the stone worn before has taken the last
    // one found.
    mgrTreasure.wearTreasure(itemId, present(mgrTreasure.getNoneTreasureSlot()));
  }
}

export function adoptPet(petId: string): PetData {
  mgrPet.addPet(petId);
  mgrPet.setFollowPet(petId);
  return present(mgrPet.getFollowPet());
}

/** Takes every growth system to its end. */
export function growToMaximum(): void {
  // No experience is granted here, so the loop relies on the true flag to level up without
  // payment; a refusal would leave hasNextLevel true and the loop endless.
  while (mgrRole.hasNextLevel()) mgrRole.tryLevelUp(['ATTACK', 'DEFENSE', 'HP'], true);
  for (const part of Object.values(EQUIPMENT_PART)) wearNewEquipment(`equip_${part}_10_6`);
  mgrEquipment._debugEquipmentMaxLevel();
  wearAllRuneStones();
  mgrTreasure._debugRuneMaxLevel();

  const traits = Object.keys(db.get_relic_charact_db()).filter(id => id.endsWith('_2'));
  for (const [index, [type, slotId]] of Object.entries(RELIC_PART_2_SLOT).entries()) {
    // If there are more parts than traits, traits[index] is undefined and the parameter's default
    // turns it into null.
    wearNewRelic(slotId, `relic_${type}_6`, traits[index]);
  }
  mgrRelic._debugRelicMaxLevel();

  mgrGemstone._debugAddAllGemstone();
  for (const slot of Object.values(db.get_gemstone_slot_db())) {
    const best = present(mgrGemstone.getGemstones(slot.type).at(-1));
    mgrGemstone.unlockSlot(slot.id);
    mgrGemstone.wearGemstone(best.itemId, slot.id, best.param.uuid);
  }
  for (const fashionId of Object.keys(db.get_fashion_db())) mgrItems.addItemAmount(fashionId, 1);
  mgrWing.unlock();
  mgrWing._debugWingMaxLevel();

  const pet = adoptPet('pet_12');
  Object.assign(pet.param, { level: mgrPet.getPetMaxLevel(pet.itemId), starlv: mgrPet.getPetMaxStar(pet.itemId) });
  // One book and one try per star, so the stars have to be set first.
  mgrItems.addItemAmount(ITEM_ID.PET_SKILL_BOOK3, pet.param.starlv);
  for (let slot = 0; slot < pet.param.starlv; slot++) mgrPet.tryLearnSkill(pet, ITEM_ID.PET_SKILL_BOOK3, []);
}
