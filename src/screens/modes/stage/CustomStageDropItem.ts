import { db } from '@/config/db';
import { toPercent } from '@/screens/percent';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** The chance of one quality of equipment, now and at the next drop level. */
export class CustomStageDropItem extends defineView(CustomComponentBase, 'ui://stage/CustomStageDropItem', () => ({
  CC_loaderName: UiLoader,
  CC_loaderDropBg: UiLoader,
  CC_labelCurRatio: UiText,
  CC_labelNextRatio: UiText,
})) {
  @requireResourceLoaded
  fillData(quality: number, chance: number, nextChance: number): void {
    const row = db.get_from_equipment_quality_db(quality);
    this.loaderName.url = row?.nameIcon ?? '';
    this.loaderDropBg.url = row?.dropLvlBg ?? '';
    this.labelCurRatio.text = `${toPercent(chance).toFixed(1)}%`;
    this.labelNextRatio.text = `${toPercent(nextChance).toFixed(1)}%`;
  }
}
