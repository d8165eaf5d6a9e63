import { type HURT_TYPE, HURT_TYPE_ORDER } from '@/config/Const';
import { CTools } from '@/foundation/CTools';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** The hero's plain blow is of no kind at all. */
type ByType<Value> = Partial<Record<HURT_TYPE | 'NONE', Value>>;

/** What stands before the number. */
const PREFIXES: ByType<string> = {
  HP_RESUME: '+',
  POISON: '毒',
  KNIFE: '削',
  DEATHBLOW: '削',
  BURN: '灼',
  BREAK_ICE: '冰',
  CRITICAL: '爆',
  HP_STEAL: '吸+',
  SHIELD: '盾-',
  THRON: '反-',
};

/** What stands in its place. */
const WORDS: ByType<string> = { MISS: '闪', PARRY: '闪', INVINCIBLE: '免' };

/** A damage number. Of a blow's kinds, the most telling one chooses its look and its words. */
export class CustomValue1 extends defineView(CustomComponentBase, 'ui://game/CustomValue1', () => ({
  CC_labelValue: UiText,
})) {
  @requireResourceLoaded
  fillData(value: number, hurtTypes: readonly HURT_TYPE[]): void {
    const type = hurtTypes.toSorted(byOrder).at(0) ?? 'NONE';
    this.setPage('type', type);
    this.labelValue.text = WORDS[type] ?? `${PREFIXES[type] ?? ''}${CTools.formatSigal2Chinese(value)}`;
  }
}

/** Kinds without a rank stay where they are. */
function byOrder(a: HURT_TYPE, b: HURT_TYPE): number {
  const ranks: ByType<number> = HURT_TYPE_ORDER;
  const [first, second] = [ranks[a], ranks[b]];
  return first && second ? first - second : 0;
}
