/*
 * Starts loading the figure that the pet's row names as soon as it is constructed; an id without a
 * row loads nothing, and `onFailure` isn't called then.
 */
import { db } from '@/config/db';
import { Color } from '@/engine/math/Color';
import type { Node } from '@/engine/Node';
import { AvatarParent } from './AvatarParent';

/** A pet's figure, in battle and on the screens. */
export class PetAvatar extends AvatarParent {
  constructor(petId: string, parent: Node, onFailure?: () => void) {
    super('PetAvatar');
    this.parent = parent;
    const pet = db.get_from_pet_db(petId);
    if (pet) this.loadFigure(pet.url, onFailure);
  }

  protected get flashColor(): Color {
    return Color.WHITE;
  }
}
