import { PetAvatar } from '@/battle/fight/avatars/PetAvatar';
import { standOn } from '@/screens/figures';
import type { UiObject } from '@/toolkit/objects/UiObject';

/** A place where one pet stands at a time. Each figure is made when it is first shown, and then kept. */
export class PetStand {
  readonly petAvatar = new Map<string, PetAvatar>();
  private chosenId = '';

  constructor(
    private readonly holder: UiObject,
    private readonly scale = 1,
  ) {}

  /** The pet before stays until this one has loaded. If it can't be, the place is empty, and choosing it tries again. */
  show(petId: string): void {
    this.chosenId = petId;
    const avatar = this.petAvatar.get(petId) ?? this.makeAvatar(petId);
    avatar.waitResourceLoaded(() => this.leaveOthers(petId));
  }

  private leaveOthers(petId: string): void {
    if (petId !== this.chosenId) return;
    for (const [id, each] of this.petAvatar) each.active = id === petId;
  }

  private makeAvatar(petId: string): PetAvatar {
    const avatar = new PetAvatar(petId, this.holder.node, () => {
      this.petAvatar.get(petId)?.destroy();
      this.petAvatar.delete(petId);
      this.leaveOthers(petId);
    });
    avatar.active = false;
    standOn(this.holder, avatar, 'left', this.scale);
    this.petAvatar.set(petId, avatar);
    return avatar;
  }
}
