import { PetAvatar } from '@/battle/fight/avatars/PetAvatar';
import { RoleAvatar } from '@/battle/fight/avatars/RoleAvatar';
import type { EQUIPMENT_PART } from '@/config/Const';
import { db } from '@/config/db';
import { mgrClothing } from '@/systems/mgrClothing';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrPet } from '@/systems/mgrPet';
import { mgrWing } from '@/systems/mgrWing';
import type { UiObject } from '@/toolkit/objects/UiObject';

const HERO_SCALE = 0.8;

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

/** The hero and his pet as they stand on the role page, facing left, each on the lower edge of a holder. */
export class HeroFigures {
  readonly roleAvatar: RoleAvatar;
  readonly petAvatar = new Map<string, PetAvatar>();

  constructor(
    heroHolder: UiObject,
    private readonly petHolder: UiObject,
  ) {
    this.roleAvatar = new RoleAvatar(heroHolder.node);
    this.roleAvatar.y = -heroHolder.height / 2;
    this.roleAvatar.setScale(-HERO_SCALE, HERO_SCALE);
    this.showWing();
  }

  dress(): void {
    const equipped = mgrEquipment.getCurAllPartClothingIds();
    const clothingIds = DRESSING_ORDER.flatMap(part => {
      const fashionId = mgrClothing.getFashionByPart(part);
      return (fashionId ? db.get_from_fashion_db(fashionId)?.clothingId : equipped[part]) ?? [];
    });
    this.roleAvatar.wearOnly(clothingIds);
  }

  showWing(): void {
    this.roleAvatar.updateWing(mgrWing.getShowWingId());
  }

  showFollowPet(): void {
    const petId = mgrPet.getFollowPet()?.itemId;
    if (!petId) return;

    if (!this.petAvatar.has(petId)) {
      const avatar = new PetAvatar(petId, this.petHolder.node);
      avatar.y = -this.petHolder.height / 2;
      avatar.setScale(-1, 1);
      this.petAvatar.set(petId, avatar);
    }
    for (const [id, avatar] of this.petAvatar) avatar.active = id === petId;
  }
}
