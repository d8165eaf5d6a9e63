// What the three dialogs about one relic have in common.

import { db } from '@/config/db';
import type { RelicData } from '@/config/ItemData';
import type { NameColors } from '@/config/tables/hero';
import { CTools } from '@/foundation/CTools';
import { showName } from '@/screens/names';
import { numbered, THREE } from '@/screens/numbered';
import { formatPercent } from '@/screens/percent';
import { mgrRelic } from '@/systems/mgrRelic';
import { qualityOf } from '@/systems/rules/quality';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import type { BoundMembers } from '@/ui/view/defineView';
import { CustomRemainItems } from './CustomRemainItems';
import { traitOf } from './relicLook';

/**
 * The members that each dialog spreads into its own view. RelicCard is derived from this
 * function's result, so a dialog can be passed to fillRelicCard as it is, and renaming a member
 * here shows up there as a type error.
 */
export const relicCardMembers = () => ({
  CC_nodeItem: CustomRemainItems,
  CC_loaderQualityEffect: UiLoader,
  CC_labelName: UiText,
  ...numbered('CC_imageBullet', THREE, UiImage),
  ...numbered('CC_labelBaseAttriName', THREE, UiText),
  ...numbered('CC_labelBaseAttri', THREE, UiText),
  CC_labelDesc: UiText,
});

type RelicCard = BoundMembers<ReturnType<typeof relicCardMembers>>;

/** The name takes the colours of the relic's own quality row unless it is given others. */
export function fillRelicCard(card: RelicCard, relic: RelicData, nameColors?: NameColors): void {
  const quality = db.get_from_relic_quality_db(qualityOf(relic));
  const name = db.get_from_item_db(relic.itemId)?.name ?? '';
  const { level } = relic.param;

  card.nodeItem.fillData(relic, true);
  card.loaderQualityEffect.url = quality?.coreEff;
  // Level 0 shows the bare name; level 3 adds +3 to it. Colours given by the caller come before
  // those of the quality row.
  showName(card.labelName, level > 0 ? `${name}+${level}` : name, nameColors ?? quality);
  card.labelDesc.text = traitOf(relic)?.desc ?? '无特性';
  fillAttributeLines(card, relic);
}

function fillAttributeLines(card: RelicCard, relic: RelicData): void {
  const attributes = Object.entries(mgrRelic.getSingleRelicAttributes(relic));
  // Walks over all three lines even when there are fewer attributes, so a line left from an
  // earlier fill is hidden. With two attributes the third line's labels vanish and its bullet
  // fades to 0.25. A fourth attribute would not be shown.
  for (const [index, line] of THREE.entries()) {
    const nameLabel = card[`labelBaseAttriName${line}`];
    const valueLabel = card[`labelBaseAttri${line}`];
    nameLabel.visible = index < attributes.length;
    valueLabel.visible = nameLabel.visible;
    card[`imageBullet${line}`].alpha = nameLabel.visible ? 1 : 0.25;
    if (!nameLabel.visible) continue;

    const [key, value] = attributes[index];
    const row = db.get_from_role_attribute_db(key);
    // An attribute without a row shows its raw key, and its value is formatted as a plain number.
    nameLabel.text = row?.relicName ?? key;
    valueLabel.text = `+${row?.bPercent ? formatPercent(value) : CTools.formatSigal2Chinese(value)}`;
  }
}
