/*
 * Looks up how a relic is presented. traitOf goes by the trait id stored on the single relic,
 * while showCore goes by the item's row and the row of its quality.
 */
import { db } from '@/config/db';
import type { RelicData } from '@/config/ItemData';
import type { RelicCharactRow } from '@/config/tables/stones';
import { qualityOf } from '@/systems/rules/quality';
import type { UiLoader } from '@/toolkit/objects/UiLoader';
import type { TextObject } from '@/toolkit/text/TextObject';

/**
 * Described by shape, so a view that has these members can pass itself; the name loader may be
 * absent.
 */
interface CoreDisplay {
  loaderRemainCore: UiLoader;
  loaderRemainCoreName?: UiLoader;
  loaderQualityEffect: UiLoader;
  labelDesc: TextObject;
}

export function traitOf({ param }: RelicData): RelicCharactRow | undefined {
  // A missing id or an id of 0 means no trait, and the table isn't asked.
  return param.charactId ? db.get_from_relic_charact_db(param.charactId) : undefined;
}

/** Shows a core relic in the middle of the wheel. */
export function showCore(display: CoreDisplay, core: RelicData): void {
  const row = db.get_from_relic_db(core.itemId);
  display.loaderRemainCore.url = row?.icon;
  if (display.loaderRemainCoreName) display.loaderRemainCoreName.url = row?.nameIcon;
  display.labelDesc.text = row?.desc ?? '';
  display.loaderQualityEffect.url = db.get_from_relic_quality_db(qualityOf(core))?.coreEff;
}
