import type { RoleAvatar } from '@/battle/fight/avatars/RoleAvatar';
import type { BatchUserData } from '@/systems/data/RankUserItem';

/** Gives a figure the clothes and wings of another player's snapshot. */
export function dressAs(avatar: RoleAvatar, { clothingIds, wingId }: BatchUserData): void {
  for (const clothingId of clothingIds) avatar.updateRolePartByClothingId(clothingId);
  avatar.updateWing(wingId);
}
