import { RoleAvatar } from '@/battle/fight/avatars/RoleAvatar';
import type { Node } from '@/engine/Node';
import type { BatchUserData } from '@/systems/data/RankUserItem';
import type { UiObject } from '@/toolkit/objects/UiObject';

export type Facing = 'left' | 'right';

/** Stands a figure on the lower edge of a holder whose pivot is its middle. */
export function standOn(holder: UiObject, figure: Node, facing: Facing, scale: number): void {
  figure.setPosition(0, -holder.height / 2);
  figure.setScale(facing === 'left' ? -scale : scale, scale);
}

/** A hero in his plain look. What he is given to wear at once he wears when he appears. */
export function standHero(holder: UiObject, facing: Facing = 'left', scale = 0.8): RoleAvatar {
  const hero = new RoleAvatar(holder.node);
  hero.opacity = 0;
  standOn(holder, hero, facing, scale);
  return hero;
}

/** Gives a hero the clothes and wings of another player's snapshot. */
export function dressAs(hero: RoleAvatar, { clothingIds, wingId }: BatchUserData): void {
  for (const clothingId of clothingIds) hero.updateRolePartByClothingId(clothingId);
  hero.updateWing(wingId);
}
