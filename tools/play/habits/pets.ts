import { db } from '@/config/db';
import { CustomPetItem } from '@/screens/growth/pets/cultivate/CustomPetItem';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPet } from '@/systems/mgrPet';
import { type Habit, leave, tapIfThere, WAIT, waitWhile } from '../moves';
import { cellsOf, looks, sees } from '../sight';

const qualityOf = ({ petData }: CustomPetItem) => (petData && db.get_from_pet_db(petData.itemId)?.quality) ?? 0;

export function* tendPets(): Habit {
  if (!sees('CC_buttonPet')) return;
  yield 'CC_buttonPet';
  yield* hatchEggs();
  if (mgrPet.getAllPets().length > 0) yield* raiseBest();
  yield leave();
}

function* hatchEggs(): Habit {
  for (const [index, { id }] of Object.values(db.get_pet_egg_db()).entries()) {
    for (let eggs = mgrItems.getItemAmount(id); eggs > 0; eggs--) {
      yield 'CC_buttonMenuHatch';
      yield `CC_buttonEgg${index + 1}`;
      yield 'CC_buttonHatch';
      yield* waitWhile(() => mgrItems.getItemAmount(id) === eggs);
      yield WAIT;
    }
  }
}

function* raiseBest(): Habit {
  yield 'CC_buttonMenuCultivate';
  const pets = cellsOf('CC_listPet', CustomPetItem);
  const companion = pets.find(pet => looks(pet, 'CC_controllerFollow'));
  const [best] = pets.toSorted((a, b) => qualityOf(b) - qualityOf(a));
  if (best && (!companion || qualityOf(best) > qualityOf(companion))) {
    yield best;
    yield* tapIfThere('CC_buttonFollow');
  }

  for (;;) {
    if (sees('PanelPet/CC_buttonUpgrade') && looks('PanelPet', 'CC_ctrlUpgradeEnough'))
      yield 'PanelPet/CC_buttonUpgrade';
    else if (sees('CC_buttonUpStar') && looks('PanelPet', 'CC_ctrlUpStarEnough')) yield 'CC_buttonUpStar';
    else return;
  }
}
