/*
 * Sets the chest's present drop odds beside those of the next level. Both levels go through
 * chestChances with the same 'dropId' field, and fillOddsRows spreads the two results over the six
 * rows. The levels are read once, on load, and not followed afterwards.
 */
import { fillOddsRows } from '@/screens/dropOdds';
import { numbered, SIX } from '@/screens/numbered';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';
import { CustomBoxDropItem } from './CustomBoxDropItem';
import { chestChances } from './chestChances';

/** What the gemstone chest gives now and at its next level, for the six best qualities within reach. */
export class PanelBoxDropDetail extends defineView(PanelBase, 'ui://gemstone/PanelBoxDropDetail', () => ({
  CC_labelCurLvl: UiText,
  CC_labelNextLvl: UiText,
  ...numbered('CC_nodeQ', SIX, CustomBoxDropItem),
  CC_buttonClose: UiButton,
})) {
  override useOpenTween(): boolean {
    return true;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const level = mgrGemstone.getBoxLevel();
    // At the highest level the next level is the level itself, so both labels show the same number
    // and both sides the same odds.
    const nextLevel = mgrGemstone.isBoxMaxLevel() ? level : level + 1;

    this.labelCurLvl.text = `当前等级：${level}`;
    this.labelNextLvl.text = `下一等级：${nextLevel}`;
    const rows = SIX.map(line => this[`nodeQ${line}`]);
    fillOddsRows(rows, chestChances(level, 'dropId'), chestChances(nextLevel, 'dropId'));
  }

  onClickButtonClose(): void {
    this.close();
  }
}
