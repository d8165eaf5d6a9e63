/*
 * Fills one line of an egg's odds, a percentage beside a quality picture; HatchPage makes the rows
 * in oddsOf and hands one to each of its lines.
 */
import { db } from '@/config/db';
import { percentTo } from '@/screens/percent';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

export interface QualityOdds {
  quality: number;
  ratio: number;
}

/** The chance that an egg holds a pet of one quality. */
export class CustomPetQuality extends defineView(CustomComponentBase, 'ui://pet/CustomPetQuality', () => ({
  CC_labelRatio: UiText,
  CC_loaderQuality: UiLoader,
})) {
  @requireResourceLoaded
  fillData({ quality, ratio }: QualityOdds): void {
    this.labelRatio.text = `${percentTo(2, Math.ceil, ratio)}%`;
    // A quality that has no row leaves the url undefined instead of throwing.
    this.loaderQuality.url = db.get_from_pet_quality_db(quality)?.outputQuality;
  }
}
