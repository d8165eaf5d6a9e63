import { ATTRIBUTE } from '@/config/Const';
import type { Rows } from '@/config/tables/list';
import { attributeName } from './rules/attributes';
import { tabulate } from './rules/rows';

const NEW_HERO: Partial<Record<ATTRIBUTE, number>> = {
  RANGE: 125,
  SEARCH_RANGE: 260,
  SPEED: 240,
  HP: 126,
  ATTACK: 10,
  DEFENSE: 6,
  CRITICAL_RATIO: 0.05,
  CRITICAL_DAMAGE: 1.5,
  ATTACK_SPEED: 1,
};
const PLAIN_NUMBERS: ATTRIBUTE[] = ['RANGE', 'SEARCH_RANGE', 'SPEED', 'HP', 'ATTACK', 'DEFENSE', 'HP_RESUME', 'SHIELD'];

/** The marks' own icons, as everywhere else. */
function iconOf(key: ATTRIBUTE): string {
  if (/(^|_)ATTACK(_RATIO)?$/.test(key)) return 'art/common/mark-attack';
  if (/(^|_)DEFEN[SC]E(_RATIO)?$/.test(key)) return 'art/common/mark-defence';
  return /(^|_)HP(_RATIO)?$/.test(key) ? 'art/common/mark-recovery' : '';
}

/** The keys before `RANGE` say who a fighter is, not how strong. */
const keys = Object.values(ATTRIBUTE);

export default tabulate(keys.slice(keys.indexOf(ATTRIBUTE.RANGE)), key => ({
  attributeId: key,
  defaultValue: NEW_HERO[key] ?? 0,
  name: attributeName(key),
  // A relic multiplies what the rune stones give.
  relicName: attributeName(key).replace('最终', '符石'),
  bPercent: !PLAIN_NUMBERS.includes(key),
  icon: iconOf(key),
})) satisfies Rows<'role_attribute_db'>;
