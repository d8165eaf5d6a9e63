import { db } from '@/config/db';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPet } from '@/systems/mgrPet';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';

/** All that a player has won or can spend, as the running game knows it. */
export function belongings() {
  const amounts = Object.keys(db.get_item_db()).map(itemId => [itemId, mgrItems.getItemAmount(itemId)]);
  const pieces = [mgrEquipment.getAllEquipments(), mgrPet.getAllPets(), mgrRelic.getAllRelics()];
  return {
    stage: mgrGameStage.curStage,
    level: mgrRole.getLevel(),
    power: mgrRole.calcFightPower(mgrRole.getBatchData()),
    gemstoneBoxExp: mgrGemstone.getBoxExp(),
    pieces: pieces.map(list => list.length),
    items: Object.fromEntries(amounts.filter(([, amount]) => amount !== 0)),
  };
}
