/*
 * Shows one wheel prize as a name and a percentage; WheelPage.fill computes the share from the
 * weights of the rows now on the wheel.
 */
import { db } from '@/config/db';
import type { DropRow } from '@/config/tables/items';
import { percentTo } from '@/screens/percent';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** A prize of the wheel and its chance. */
export class CustomPetTurntableRatio extends defineView(
  CustomComponentBase,
  'ui://pet/CustomPetTurntableRatio',
  () => ({ CC_labelName: UiText, CC_labelRatio: UiText }),
) {
  @requireResourceLoaded
  fillData(row: DropRow, share: number): void {
    const look = db.get_from_pet_turntable_quality_db(row.quality);
    // Without a row for the quality the label keeps the colour it had.
    if (look) this.labelName.color = look.color;
    this.labelName.text = db.get_from_pet_turntable_icon_db(row.id, row.dropIndex)?.name ?? '';
    // Rounds with Math.floor, whereas the egg odds pass Math.ceil.
    this.labelRatio.text = `${percentTo(2, Math.floor, share)}%`;
  }
}
