/*
 * Hatches every egg he owns, then spends the material on a single pet. Hatching comes first so
 * that a new pet can already be the one he raises.
 */
import { db } from '@/config/db';
import type { PetData } from '@/config/ItemData';
import { CustomPetItem } from '@/screens/growth/pets/cultivate/CustomPetItem';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPet } from '@/systems/mgrPet';
import { type Habit, leave, search, tapIfThere, WAIT, waitWhile } from '../moves';
import { looks, sees } from '../sight';

const qualityOf = (pet: PetData) => db.get_from_pet_db(pet.itemId)?.quality ?? 0;
const bonusOf = (pet: PetData | undefined) => mgrPet.getAttributes(pet).PET_ATTACK_RATIO ?? 0;

export function* tendPets(): Habit {
  if (!sees('CC_buttonPet')) return;
  yield 'CC_buttonPet';
  yield* hatchEggs();
  if (mgrPet.getAllPets().length > 0) yield* raiseBest();
  yield leave();
}

function* hatchEggs(): Habit {
  for (const [index, { id }] of Object.values(db.get_pet_egg_db()).entries()) {
    // The count has to match the real amount, as the wait below ends once the amount differs from
    // it: with 3 eggs it waits until 2 are left.
    for (let eggs = mgrItems.getItemAmount(id); eggs > 0; eggs--) {
      yield 'CC_buttonMenuHatch';
      yield `CC_buttonEgg${index + 1}`;
      yield 'CC_buttonHatch';
      yield* waitWhile(() => mgrItems.getItemAmount(id) === eggs);
      yield WAIT;
    }
  }
}

/** He raises the finest pet, and takes it along once it gives him more than his companion. */
function* raiseBest(): Habit {
  yield 'CC_buttonMenuCultivate';
  // Quality decides, and the attack bonus only between equals. The caller has made sure that there
  // is at least one pet.
  const [best] = mgrPet.getAllPets().sort((a, b) => qualityOf(b) - qualityOf(a) || bonusOf(b) - bonusOf(a));
  const cell = yield* search('CC_listPet', CustomPetItem, ({ petData }) => petData?.itemId === best.itemId, 'right');
  if (!cell) return;

  yield cell;
  for (;;) {
    if (sees('PanelPet/CC_buttonUpgrade') && looks('PanelPet', 'CC_ctrlUpgradeEnough'))
      yield 'PanelPet/CC_buttonUpgrade';
    else if (sees('CC_buttonUpStar') && looks('PanelPet', 'CC_ctrlUpStarEnough')) yield 'CC_buttonUpStar';
    else break;
  }
  // Compared after the raising, with the bonus he has by then. If the best is already his
  // companion, the two are equal and nothing is tapped.
  if (bonusOf(best) > bonusOf(mgrPet.getFollowPet())) yield* tapIfThere('CC_buttonFollow');
}
