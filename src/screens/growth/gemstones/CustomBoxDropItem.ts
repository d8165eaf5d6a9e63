import { db } from '@/config/db';
import { toPercent } from '@/screens/percent';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** The chance of one quality at the chest's level and at its next. A quality that does not exist shows no row. */
export class CustomBoxDropItem extends defineView(CustomComponentBase, 'ui://gemstone/CustomBoxDropItem', () => ({
  CC_loaderName: UiLoader,
  CC_loaderDropBg: UiLoader,
  CC_labelCurRatio: UiText,
  CC_labelNextRatio: UiText,
})) {
  @requireResourceLoaded
  fillData(quality: number, chance: number, nextChance: number): void {
    const row = db.get_from_equipment_quality_db(quality);
    this.visible = row !== undefined;
    this.loaderName.url = row?.nameIcon;
    this.loaderDropBg.url = row?.dropLvlBg;
    this.labelCurRatio.text = `${toPercent(chance).toFixed(1)}%`;
    this.labelNextRatio.text = `${toPercent(nextChance).toFixed(1)}%`;
  }
}
