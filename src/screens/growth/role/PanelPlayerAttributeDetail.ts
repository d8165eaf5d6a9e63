/*
 * Fills a popup with the hero's attributes once, when its layout has loaded, and does not follow
 * later changes. Two tables drive the work: one yields base, two ratios and product for three
 * attributes, the other a plain percentage per label. Label and attribute names are joined from
 * the table words, so a changed word must still match the bindings and the batch data.
 */
import { CTools } from '@/foundation/CTools';
import { formatPercent } from '@/screens/percent';
import { baseValue } from '@/systems/data/BatchData';
import { mgrRole } from '@/systems/mgrRole';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';

/** The attributes that two ratios raise, each with the word by which its four labels are named. */
const RAISED = [
  ['Attack', 'ATTACK'],
  ['Defense', 'DEFENSE'],
  ['Hp', 'HP'],
] as const;

/**
 * The labels keep the layout's spelling, and the two words of a pair need not agree: labelDodge
 * shows PARRY.
 */
const RATIOS = [
  ['labelCritialRatio', 'CRITICAL_RATIO'],
  ['labelCriticalDamate', 'CRITICAL_DAMAGE'],
  ['labelAttackSpeed', 'ATTACK_SPEED'],
  ['labelIncreaseDamage', 'DAMAGE_INCREASE'],
  ['labelReduceDamage', 'DAMAGE_REDUCTION'],
  ['labelDodge', 'PARRY'],
  ['labelSuckBlood', 'HPSTEAL'],
] as const;

/** The hero's attributes as a battle will use them. */
export class PanelPlayerAttributeDetail extends defineView(
  PopupBase,
  'ui://mainPlayer/PanelPlayerAttributeDetail',
  () => ({
    CC_labelBaseAttack: UiText,
    CC_labelAttackRatio: UiText,
    CC_labelFinalAttackRatio: UiText,
    CC_labelAttack: UiText,
    CC_labelBaseDefense: UiText,
    CC_labelDefenseRatio: UiText,
    CC_labelFinalDefenseRatio: UiText,
    CC_labelDefense: UiText,
    CC_labelBaseHp: UiText,
    CC_labelHpRatio: UiText,
    CC_labelFinalHpRatio: UiText,
    CC_labelHp: UiText,
    CC_labelCritialRatio: UiText,
    CC_labelCriticalDamate: UiText,
    CC_labelAttackSpeed: UiText,
    CC_labelIncreaseDamage: UiText,
    CC_labelReduceDamage: UiText,
    CC_labelDodge: UiText,
    CC_labelSuckBlood: UiText,
  }),
) {
  override readonly PANEL_NAME = '属性详情界面';

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { baseData } = mgrRole.getBatchData();
    // For `['Hp', 'HP']` this reads HP, BASE_HP_RATIO and FINAL_HP_RATIO, and fills labelBaseHp,
    // labelHpRatio, labelFinalHpRatio and labelHp.
    for (const [word, key] of RAISED) {
      const base = baseValue(baseData, key);
      const ratio = baseValue(baseData, `BASE_${key}_RATIO`);
      const finalRatio = baseValue(baseData, `FINAL_${key}_RATIO`);
      this[`labelBase${word}`].text = CTools.formatSigal2Chinese(base);
      this[`label${word}Ratio`].text = formatPercent(ratio);
      this[`labelFinal${word}Ratio`].text = formatPercent(finalRatio);
      // The two ratios multiply each other instead of adding up: base 1000 with 0.2 and 0.1 gives
      // 1000 * 1.2 * 1.1 = 1320, not 1300.
      this[`label${word}`].text = CTools.formatSigal2Chinese(base * (1 + ratio) * (1 + finalRatio));
    }
    for (const [label, key] of RATIOS) this[label].text = formatPercent(baseValue(baseData, key));
  }
}
