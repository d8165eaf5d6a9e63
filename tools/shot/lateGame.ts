import { Storage } from '@/foundation/Storage';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrPet } from '@/systems/mgrPet';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { mgrWing } from '@/systems/mgrWing';
import { fillBag, growToMidGame } from './midGame';

const STAGE = 500;

/** Grows a new record into that of a player at the road's end, whose numbers are the longest that a screen must hold. */
export function growToLateGame(): void {
  growToMidGame();
  Storage.setData('mgrGameStage', { curStageId: STAGE, curSelectStageId: STAGE, stageRevengeCount: 60 });
  Storage.setData('mgrRole', { level: 488, roleData: { attributes: { ATTACK: 3e8, DEFENSE: 5e7, HP: 9e8 } } });
  mgrGameStage.loadRecord();
  mgrRole.loadRecord();

  mgrEquipment._debugEquipmentMaxLevel();
  mgrRelic._debugRelicMaxLevel();
  mgrTreasure._debugRuneMaxLevel();
  mgrWing._debugWingMaxLevel();
  mgrGemstone._debugAddAllGemstone();
  for (const pet of mgrPet.getAllPets()) pet.param.level = mgrPet.getPetMaxLevel(pet.itemId) - 1;
  fillBag(1234);
}
