/*
 * Shows a band of ranks with its rewards as cells of a nested list. The list's renderer is set
 * once on load and reads the rewards field, so that fillData only swaps the field and the count
 * when the row gets another band.
 */
import type { RankRewardRow } from '@/config/tables/contests';
import { CustomItem } from '@/screens/growth/items/CustomItem';
import { numbered, THREE } from '@/screens/numbered';
import { UiList } from '@/toolkit/components/UiList';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** A band of ranks and what it earns. The first three have a medal in place of a text. */
export class CustomPvpSeasonRewardItem extends defineView(
  CustomComponentBase,
  'ui://pvp/CustomPvpSeasonRewardItem',
  () => ({
    ...numbered('CC_imageRank', THREE, UiImage),
    CC_imageRank4: UiText,
    CC_listRewards: UiList,
  }),
) {
  private rewards: RankRewardRow['rewards'] = [];

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.listRewards.setVirtual();
    this.listRewards.setRenderer(CustomItem, (index, cell) => {
      const [itemId, amount] = this.rewards[index];
      cell.fillData({ itemId, type: 'item', amount });
    });
  }

  @requireResourceLoaded
  fillData({ idx, rankDesc, rewards }: RankRewardRow): void {
    // An idx of 2 shows the second medal alone; an idx of 5 hides all medals and shows the text
    // instead.
    for (const place of THREE) this[`imageRank${place}`].visible = idx === place;
    this.imageRank4.visible = idx > THREE.length;
    this.imageRank4.text = rankDesc;
    this.setPage('bFirst', idx === 1);
    // Has to come before numItems, since the renderer takes its cells from this array by index.
    this.rewards = rewards;
    this.listRewards.numItems = rewards.length;
  }
}
