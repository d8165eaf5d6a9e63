import { PetAvatar } from '@/battle/fight/avatars/PetAvatar';
import { standOn } from '@/screens/figures';
import type { UiObject } from '@/toolkit/objects/UiObject';

/** A place where one pet stands at a time. Each figure is made when it is first shown, and then kept. */
export class PetStand {
  readonly petAvatar = new Map<string, PetAvatar>();

  constructor(
    private readonly holder: UiObject,
    private readonly scale = 1,
  ) {}

  show(petId: string): void {
    if (!this.petAvatar.has(petId)) {
      const avatar = new PetAvatar(petId, this.holder.node);
      standOn(this.holder, avatar, 'left', this.scale);
      this.petAvatar.set(petId, avatar);
    }
    for (const [id, avatar] of this.petAvatar) avatar.active = id === petId;
  }
}
