/*
 * Fills one row with an attribute's name and its value, and marks whether the value differs from
 * the one it is compared with.
 */
import { db } from '@/config/db';
import { attributeName } from '@/screens/names';
import { toPercent } from '@/screens/percent';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** One attribute that a VIP level raises. */
export class CustomVIPOnePrivilege extends defineView(CustomComponentBase, 'ui://vip/CustomVIPOnePrivilege', () => ({
  CC_labelDesc: UiText,
  CC_labelValue: UiText,
})) {
  @requireResourceLoaded
  fillData(key: string, value: number, bChanged: boolean): void {
    this.labelDesc.text = attributeName(key);
    // Attributes flagged bPercent are stored as ratios: 0.125 reads "12.5%", while an unflagged 50
    // reads "50".
    this.labelValue.text = db.get_from_role_attribute_db(key)?.bPercent ? `${toPercent(value)}%` : `${value}`;
    this.setPage('bValueChanged', bChanged);
  }
}
