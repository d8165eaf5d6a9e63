/*
 * Shows how many ads have been watched out of those that make the aid permanent, and stores the
 * time and the count when another one has been watched.
 */
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { FOREVER_AUTO_SKILL_AD_COUNT, mgrGame } from '@/systems/mgrGame';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { AdOffer } from './AdOffer';

/** Offers to have the marks tapped for the player. */
export class PanelGameAutoSkill extends defineView(AdOffer, 'ui://game/PanelGameAutoSkill', () => ({
  CC_buttonAd: UiButton,
  CC_buttonNo: UiButton,
  CC_labelUsedCount: UiText,
})) {
  override readonly PANEL_NAME = '自动施法';
  protected readonly adEventId = AD_EVENT_DB_ID.reward_auto_rune_use;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.labelUsedCount.text = `${mgrGame.getAutoSkillAdCount()}/${FOREVER_AUTO_SKILL_AD_COUNT}`;
  }

  protected grant(seconds: number): void {
    // Replaces the time that is left instead of adding to it. `AutoSkill` opens this offer only
    // when there is none left.
    mgrGame.setRestAutoSkillTime(seconds);
    mgrGame.addAutoSkillAdCount();
  }
}
