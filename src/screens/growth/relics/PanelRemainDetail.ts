/*
 * Shows a bag relic beside the change in fight power it would bring to its slot, and lets the
 * player wear it or break it down. Everything is worked out once on load from the context. No
 * redraw is needed, because both buttons act on the relic and then end in finish, which closes the
 * dialog.
 */
import { db } from '@/config/db';
import type { RelicData } from '@/config/ItemData';
import { formatPowerChange } from '@/screens/growth/formatPowerChange';
import { mgrRelic } from '@/systems/mgrRelic';
import { qualityOf } from '@/systems/rules/quality';
import { UiButton } from '@/toolkit/components/UiButton';
import { Controller } from '@/toolkit/motion/Controller';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { fillRelicCard, relicCardMembers } from './relicCard';

export interface PanelRemainDetailContext {
  /** The slot that the relic would go into. */
  selectSlotId: number;
  relicData: RelicData;
  /** Runs when the relic has been put on or broken down. */
  callback?: () => void;
}

/** A relic from the bag, and what wearing it would change. */
export class PanelRemainDetail extends defineView(
  PopupBase<PanelRemainDetailContext>,
  'ui://remains/PanelRemainDetail',
  () => ({
    ...relicCardMembers(),
    CC_labelFightPower: UiText,
    CC_bFightAdd: Controller,
    CC_bHaveEntryCtrl: Controller,
    CC_buttonWear: UiButton,
    CC_buttonBreakDown: UiButton,
  }),
) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { selectSlotId, relicData } = this.context;
    const gain = mgrRelic.estimateGain(selectSlotId, relicData);
    // This dialog passes its own row for the name's colours, taken from the equipment qualities;
    // without it the card would use the relic quality row.
    fillRelicCard(this, relicData, db.get_from_equipment_quality_db(qualityOf(relicData)));
    this.bHaveEntryCtrl.selectedPage = Boolean(relicData.param.charactId);
    this.bFightAdd.selectedPage = gain > 0;
    // Looks at the relic now worn in the slot, not the one on show. An empty slot counts as level
    // 0 and gives false.
    this.setPage('bWornStrengthened', (mgrRelic.getRelicDataBySlot(selectSlotId)?.param.level ?? 0) > 0);
    this.labelFightPower.text = formatPowerChange(gain);
  }

  onClickButtonWear(): void {
    const { selectSlotId, relicData } = this.context;
    mgrRelic.wearRelic(selectSlotId, relicData.itemId, relicData.param.uuid);
    this.finish();
  }

  onClickButtonBreakDown(): void {
    mgrRelic.breadDownRelic([this.context.relicData]);
    this.finish();
  }

  private finish(): void {
    // Runs after the relic has been worn or broken down, so an opener that redraws here reads the
    // new state.
    this.context.callback?.();
    this.close();
  }
}
