/*
 * Draws one relic medal, either as a framed list cell or as a wheel slot that may be empty or
 * locked. fillData stores its arguments before drawing, and the level message replays it with the
 * stored ones, so a medal follows an upgrade without help from its owner. The state page is first
 * chosen from the relic alone; if a slot number is given, showSlot chooses again and its choice
 * wins.
 */
import { db } from '@/config/db';
import type { RelicData } from '@/config/ItemData';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrRelic, RELIC_SLOT_2_PART } from '@/systems/mgrRelic';
import { qualityOf } from '@/systems/rules/quality';
import { Controller } from '@/toolkit/motion/Controller';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { traitOf } from './relicLook';

/** A relic on its medal: a cell of a list when it has its frame, or one of the slots. */
export class CustomRemainItems extends defineView(CustomComponentBase, 'ui://base/CustomRemainItems', () => ({
  CC_loaderQualityIcon: UiLoader,
  CC_loaderIcon: UiLoader,
  CC_loaderCharactorIcon: UiLoader,
  CC_labelLevel: UiText,
  CC_labelCondition: UiText,
  CC_loadEffLiZi: UiLoader,
  CC_bUpgradeLevel: Controller,
  CC_controllerUp: Controller,
  CC_bCheck: Controller,
  CC_partCtrl: Controller,
})) {
  relicData: RelicData | undefined;
  bHaveKuang = false;
  slotId: number | undefined;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // fillData leaves this controller alone unless asked for the mark, so it needs a defined
    // start.
    this.controllerUp.selectedPage = 'none';
    MsgHandler.registerListeners(this, {
      [MESSAGE.RELIC_LEVEL_CHANGED]: () => this.fillData(this.relicData, this.bHaveKuang, this.slotId),
    });
  }

  /** `bShowUp` marks a relic that would raise the fight power; without it the mark stays as it is. */
  @requireResourceLoaded
  fillData(relic: RelicData | undefined, bHaveKuang: boolean, slotId?: number, bShowUp = false): void {
    // Stored before the drawing below, since showSlot reads the relic from the field and not from
    // an argument.
    this.relicData = relic;
    this.bHaveKuang = bHaveKuang;
    this.slotId = slotId;
    this.setPage('bHaveKuang', bHaveKuang);
    this.setPage('state', relic ? 'fill' : 'lock');
    // No relic and a relic of level 0 both count as not strengthened.
    this.bUpgradeLevel.selectedPage = (relic?.param.level ?? 0) > 0;
    if (relic) this.showRelic(relic);
    if (slotId !== undefined) this.showSlot(slotId);
    // The gain is measured against the slot the relic would go into; a gain of exactly 0 earns no
    // mark.
    if (relic && bShowUp) this.controllerUp.selectedPage = mgrRelic.estimateGain(mgrRelic.getSlotOf(relic), relic) > 0;
  }

  @requireResourceLoaded
  refreshCheck(isChecked: boolean): void {
    this.bCheck.selectedPage = isChecked;
  }

  private showRelic(relic: RelicData): void {
    this.loaderQualityIcon.url = db.get_from_relic_quality_db(qualityOf(relic))?.bgIcon;
    this.loaderIcon.url = db.get_from_relic_db(relic.itemId)?.icon;
    this.loaderCharactorIcon.url = traitOf(relic)?.icon;
    this.labelLevel.text = `强化+${relic.param.level}`;
  }

  private showSlot(slotId: number): void {
    this.partCtrl.selectedPage = RELIC_SLOT_2_PART[slotId];
    // The lock outranks the relic: an open slot shows fill or unlock depending on whether it holds
    // one, while a closed slot shows lock in either case, with its condition.
    if (mgrRelic.isRelicSlotUnlock(slotId)) {
      this.setPage('state', this.relicData ? 'fill' : 'unlock');
      return;
    }
    this.setPage('state', 'lock');
    this.labelCondition.text = db.get_from_relic_slot_db(slotId)?.unlockConditionDesc ?? '';
  }
}
