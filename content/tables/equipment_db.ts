import type { AttributePair, EquipmentRow } from '@/config/tables/hero';
import type { Rows } from '@/config/tables/list';
import { GROWTH_LIMIT } from '@/contract/limits';
import { attributeName } from './rules/attributes';
import { setPieceId } from './rules/fashions';
import { FINE_QUALITY, GEAR_PARTS, gearId } from './rules/gear';
import { ITEM } from './rules/items';
import { round } from './rules/numbers';
import { QUALITIES } from './rules/quality';
import { TIERS } from './rules/road';
import { byId } from './rules/rows';

const TIER_WORDS = ['青竹', '寒江', '幽渡', '听雨', '赤焰', '流光', '断流', '青云', '星河', '破晓'];
const WORTH_OF_QUALITY = [1, 1.3, 1.7, 2.2, 2.8, 3.5];
/** What a whole share of a plain piece gives at level 1, and for each further level. */
const FIRST_RATIO = 0.115;
const RATIO_STEP = 0.015;

/** The wardrobe's pictures of these pieces are too small to tell apart in a cell. */
const BOLDER_ICONS: Partial<Record<string, string>> = {
  [setPieceId('plate', 'WEAPON')]: 'item-sword',
  [setPieceId('plate', 'HEADWEAR')]: 'item-helmet',
  [setPieceId('plate', 'BOTTOMS')]: 'item-pants',
  [setPieceId('traveller', 'BOTTOMS')]: 'item-pants',
  [setPieceId('plate', 'BOOTS')]: 'item-boots',
  [setPieceId('traveller', 'BOOTS')]: 'item-boots',
};

function attributeLine([key, share]: AttributePair, quality: number) {
  if (!key.startsWith('BASE_')) return { key, value: round(share * quality, 3), growth: 0 };
  const worth = share * WORTH_OF_QUALITY[quality - 1];
  return { key, value: round(worth * FIRST_RATIO, 2), growth: round(worth * RATIO_STEP, 4) };
}

function piece(part: (typeof GEAR_PARTS)[number], tier: number, quality: number): EquipmentRow {
  const isFine = quality >= FINE_QUALITY;
  const clothingId = part.icon ? '' : setPieceId(isFine ? 'plate' : 'traveller', part.id);
  const lines = part.lines.map(line => attributeLine(line, quality));
  return {
    id: gearId(part.id, tier, quality),
    name: TIER_WORDS[tier - 1] + part.nouns[isFine ? 1 : 0],
    icon: part.icon ?? `art/items/${BOLDER_ICONS[clothingId] ?? clothingId}`,
    quality,
    desc: `提高${lines.map(line => attributeName(line.key)).join('、')}。`,
    access: [],
    part: part.id,
    baseLevel: 1,
    maxLevel: GROWTH_LIMIT.equipmentLevel,
    baseAttributeNames: lines.map(line => line.key),
    baseAttributeValues: lines.map(line => line.value),
    baseAttributeFloats: lines.map(line => line.growth),
    // Of a single piece, no bonus could make more.
    breakItems: [[ITEM.BREAK_MATERIAL, 2 ** (quality - 1) * Math.max(tier, 2)]],
    clothingId,
  };
}

/** The bag follows this order, so its first cell holds the best weapon. */
export default byId(
  GEAR_PARTS.flatMap(part =>
    TIERS.toReversed().flatMap(tier => QUALITIES.toReversed().map(quality => piece(part, tier, quality))),
  ),
) satisfies Rows<'equipment_db'>;
