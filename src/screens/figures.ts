import { RoleAvatar } from '@/battle/fight/avatars/RoleAvatar';
import type { Node } from '@/engine/Node';
import type { UiObject } from '@/toolkit/objects/UiObject';

/** Stands a figure, facing left, on the lower edge of a holder whose pivot is its middle. */
export function standOn(holder: UiObject, figure: Node, scale: number): void {
  figure.setPosition(0, -holder.height / 2);
  figure.setScale(-scale, scale);
}

/** The hero in his plain look, for trying things on. */
export function standHero(holder: UiObject): RoleAvatar {
  const hero = new RoleAvatar(holder.node);
  standOn(holder, hero, 0.8);
  return hero;
}
