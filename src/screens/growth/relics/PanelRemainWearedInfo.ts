/*
 * Fills a relic card once on load from the relic handed in through the context, with no buttons to
 * change it.
 */
import { db } from '@/config/db';
import type { RelicData } from '@/config/ItemData';
import { qualityOf } from '@/systems/rules/quality';
import { Controller } from '@/toolkit/motion/Controller';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { fillRelicCard, relicCardMembers } from './relicCard';

export interface PanelRemainWearedInfoContext {
  slotId: number;
  relicData: RelicData;
}

/** A relic that another player wears. */
export class PanelRemainWearedInfo extends defineView(
  PopupBase<PanelRemainWearedInfoContext>,
  'ui://remains/PanelRemainWearedInfo',
  () => ({ ...relicCardMembers(), CC_bMaxCtrl: Controller }),
) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { relicData } = this.context;
    // The highest level is recognised by a missing next row: a relic of level 9 asks for row 10,
    // and if there is none it counts as full.
    const nextLevel = db.get_from_relic_level_db(qualityOf(relicData), relicData.param.level + 1, true);
    fillRelicCard(this, relicData);
    this.bMaxCtrl.selectedPage = !nextLevel;
  }
}
