/*
 * Puts one leader on the podium, as labels and as a hero in that player's outfit. It can be filled
 * again whenever the ladder changes, since each call replaces the figure of the one before.
 */
import type { RoleAvatar } from '@/battle/fight/avatars/RoleAvatar';
import { dressAs, standHero } from '@/screens/figures';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import type { UiComponent } from '@/toolkit/components/UiComponent';
import { type EntryLabels, showEntry } from './entries';

/** One of the three drums on which the arena's leaders stand. */
export class PodiumSlot {
  private roleAvatar: RoleAvatar | undefined;

  constructor(
    private readonly holder: UiComponent,
    private readonly labels: EntryLabels,
  ) {}

  show(entry: RankUserItem): void {
    showEntry(this.labels, entry);
    // The slot owns its figure; without this, each refill would add another hero to the holder.
    this.roleAvatar?.destroy();
    this.roleAvatar = standHero(this.holder, 'right', 1);
    dressAs(this.roleAvatar, entry.batchUserData);
  }
}
