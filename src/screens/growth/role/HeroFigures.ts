/*
 * Puts the hero and his pet on two holders and redraws them on request. The constructor builds
 * both figures and sets the wing, while clothes and pet wait until the owner calls `dress` and
 * `showFollowPet`. These methods read the managers afresh, so the owner calls them again after a
 * change.
 */
import type { RoleAvatar } from '@/battle/fight/avatars/RoleAvatar';
import type { EQUIPMENT_PART } from '@/config/Const';
import { db } from '@/config/db';
import { standHero } from '@/screens/figures';
import { mgrClothing } from '@/systems/mgrClothing';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrPet } from '@/systems/mgrPet';
import { mgrWing } from '@/systems/mgrWing';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { PetStand } from '../pets/PetStand';

/** Where two parts dress the same slot, the later one shows. */
const DRESSING_ORDER: EQUIPMENT_PART[] = [
  'HEADWEAR',
  'TOP',
  'BOTTOMS',
  'BOOTS',
  'RING',
  'NECKLACE',
  'WEAPON',
  'HAND_GUARD',
];

/** The hero and his pet as they stand on the role page. */
export class HeroFigures {
  readonly roleAvatar: RoleAvatar;
  readonly petStand: PetStand;

  constructor(heroHolder: UiObject, petHolder: UiObject) {
    this.roleAvatar = standHero(heroHolder);
    this.petStand = new PetStand(petHolder);
    this.showWing();
  }

  dress(): void {
    const equipped = mgrEquipment.getCurAllPartClothingIds();
    const clothingIds = DRESSING_ORDER.flatMap(part => {
      // A worn fashion replaces the equipped item of its part. If its row is missing, the part
      // adds nothing to the list and does not fall back to the equipment.
      const fashionId = mgrClothing.getFashionByPart(part);
      return (fashionId ? db.get_from_fashion_db(fashionId)?.clothingId : equipped[part]) ?? [];
    });
    this.roleAvatar.wearOnly(clothingIds);
  }

  showWing(): void {
    this.roleAvatar.updateWing(mgrWing.getShowWingId());
  }

  showFollowPet(): void {
    const pet = mgrPet.getFollowPet();
    if (pet) this.petStand.show(pet.itemId);
  }
}
