/*
 * Builds every relic in every quality. The eight common kinds share one list of weighted traits,
 * while a core has a name and picture for each quality and just one trait, its bolt. The trait ids
 * written here must match those in the relic trait table.
 */
import type { RELIC_TYPE } from '@/config/kinds';
import type { Rows } from '@/config/tables/list';
import type { RelicRow } from '@/config/tables/stones';
import { QUALITIES } from './rules/quality';
import { ATTRIBUTE_TRAITS, boltText, relicId, SKILL_TRAITS } from './rules/relics';
import { byId } from './rules/rows';

/** These keep their name and picture through all qualities. */
const NAMES: [type: RELIC_TYPE, name: string][] = [
  ['WEAPON', '沉沙古剑'],
  ['HEADWEAR', '望月铜面'],
  ['TOP', '兽纹铜甲'],
  ['BOTTOMS', '云雷铜裳'],
  ['BOOTS', '踏云铜靴'],
  ['HAND_GUARD', '错金护臂'],
  ['RING', '玄渊玉琮'],
  ['NECKLACE', '夜光玉璜'],
];

/** By quality. */
const CORES = [
  ['引雷灯', 'core-lamp'],
  ['藏雷葫芦', 'core-gourd'],
  ['惊雷鼓', 'core-drum'],
  ['照雷镜', 'core-mirror'],
  ['镇雷塔', 'core-pagoda'],
  ['山河鼎', 'item-relic'],
];

/**
 * The plain form of a trait weighs three times as much as the strong one.
 */
const TRAIT_WEIGHTS = [...SKILL_TRAITS, ...ATTRIBUTE_TRAITS].flatMap(({ id }): RelicRow['charactWeights'] => [
  [`${id}_1`, 3],
  [`${id}_2`, 1],
]);

function relic(type: RELIC_TYPE, name: string, quality: number): RelicRow {
  // HAND_GUARD becomes relic-hand-guard. Only the first underscore is replaced, so a type with two
  // would keep one.
  const icon = `art/items/relic-${type.toLowerCase().replace('_', '-')}`;
  return {
    id: relicId(type, quality),
    name,
    icon,
    quality,
    desc: '塔中的古物，能增强符石。',
    access: ['试炼之塔'],
    type,
    charactWeights: TRAIT_WEIGHTS,
    nameIcon: '',
  };
}

/**
 * Starts as a plain relic of type CORE and replaces what differs. CORES needs an entry for each
 * quality, as quality 1 reads the first.
 */
function core(quality: number): RelicRow {
  const [name, picture] = CORES[quality - 1];
  return {
    ...relic('CORE', name, quality),
    icon: `art/items/${picture}`,
    desc: boltText(quality),
    charactWeights: [[`bolt_${quality}`, 1]],
    nameIcon: `art/lettering/${relicId('CORE', quality)}`,
  };
}

export default byId([
  ...NAMES.flatMap(([type, name]) => QUALITIES.map(quality => relic(type, name, quality))),
  ...QUALITIES.map(core),
]) satisfies Rows<'relic_db'>;
