/*
 * Shows one attribute bonus of a pet as an icon and a signed percentage.
 */
import { db } from '@/config/db';
import { formatPercent, percentTo } from '@/screens/percent';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** One bonus that a pet gives the hero. */
export class CustomPetBaseAttributeItem extends defineView(
  CustomComponentBase,
  'ui://pet/CustomPetBaseAttributeItem',
  () => ({ CC_labelValue: UiText, CC_loaderAttr: UiLoader }),
) {
  @requireResourceLoaded
  fillData({ attributeName, value }: { attributeName: string; value: number }): void {
    // The value is rounded up by percentTo, then divided by 100 for formatPercent. The plus sign
    // is fixed, so the text suits bonuses that are not negative.
    this.labelValue.text = `+${formatPercent(percentTo(1, Math.ceil, value) / 100)}`;
    this.loaderAttr.url = db.get_from_role_attribute_db(attributeName)?.icon;
  }
}
