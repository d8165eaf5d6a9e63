/*
 * Builds a row for each fashion piece, with a bonus that depends only on its part and a note of
 * where the piece comes from. The same bonus feeds both the description and the attribute lists,
 * so text and effect agree.
 */
import type { ATTRIBUTE } from '@/config/Const';
import { STATISTICAL_SID } from '@/config/ids/analytics';
import type { FashionRow } from '@/config/tables/hero';
import type { Rows } from '@/config/tables/list';
import { bonusText } from './rules/attributes';
import { FASHIONS, type Fashion, fashionShopId, type LookPart } from './rules/fashions';
import { gearId } from './rules/gear';
import { QUALITIES } from './rules/quality';
import { TIERS } from './rules/road';
import { attributeLists, forEachId } from './rules/rows';

const BONUS = 0.01;
const BONUS_OF_PART: Record<LookPart, ATTRIBUTE> = {
  WEAPON: 'FINAL_ATTACK_RATIO',
  HEADWEAR: 'FINAL_HP_RATIO',
  TOP: 'FINAL_DEFENSE_RATIO',
  BOTTOMS: 'FINAL_HP_RATIO',
  BOOTS: 'FINAL_DEFENSE_RATIO',
};

function accessOf(fashion: Fashion): FashionRow['access'] {
  const { part, foundFrom } = fashion;
  // Compared with `undefined` on purpose: a piece without `foundFrom` is sold in the shop.
  if (foundFrom === undefined) return ['BUY', fashionShopId(fashion)];
  const qualities = QUALITIES.filter(quality => quality >= foundFrom);
  // Lists all gear of this part from that quality up, in every tier, since any of it can bring the
  // piece.
  return ['EQUIPMENT', ...TIERS.flatMap(tier => qualities.map(quality => gearId(part, tier, quality)))];
}

/**
 * The analytics id is a base plus the position, so new pieces belong at the end of FASHIONS.
 * Inserted earlier, they would shift the ids after them.
 */
export default forEachId(FASHIONS, (fashion, index) => {
  const { id, name, part, quality } = fashion;
  return {
    id,
    name,
    icon: `art/items/${id}`,
    quality,
    desc: `${bonusText(BONUS_OF_PART[part], BONUS)}，不穿也算。`,
    access: accessOf(fashion),
    part,
    clothingId: id,
    ...attributeLists([[BONUS_OF_PART[part], BONUS]]),
    statistics: STATISTICAL_SID.时装解锁 + index,
  };
}) satisfies Rows<'fashion_db'>;
