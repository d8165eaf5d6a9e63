/*
 * Words the speed offer by the number of ads watched so far: first 1.5, then, once that is owned,
 * double speed. A watched ad stores the time and raises the count.
 */
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { FOREVER_UPPER_SPEED_LEVEL2_AD_COUNT, FOREVER_UPPER_SPEED_LEVEL3_AD_COUNT, mgrGame } from '@/systems/mgrGame';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { AdOffer } from './AdOffer';

/** Offers the lowest speed that the player doesn't own for good. */
export class PanelGameSpeed extends defineView(AdOffer, 'ui://game/PanelGameSpeed', () => ({
  CC_buttonAd: UiButton,
  CC_buttonNo: UiButton,
  CC_labelSpeed: UiText,
  CC_labelUsedCount: UiText,
})) {
  override readonly PANEL_NAME = '战斗加速';
  protected readonly adEventId = AD_EVENT_DB_ID.reward_up_game_speed;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const watched = mgrGame.getGameSpeedAdCount();
    const bDouble = watched >= FOREVER_UPPER_SPEED_LEVEL2_AD_COUNT;
    const from = bDouble ? FOREVER_UPPER_SPEED_LEVEL2_AD_COUNT : 0;
    const goal = bDouble ? FOREVER_UPPER_SPEED_LEVEL3_AD_COUNT : FOREVER_UPPER_SPEED_LEVEL2_AD_COUNT;
    this.labelSpeed.text = bDouble ? '获取10分钟2倍速' : '获取10分钟1.5倍速';
    // Progress counts from the last goal reached. If the goals were 5 and 15, a player with 7 ads
    // would read 2/10, and one with 3 would read 3/5.
    this.labelUsedCount.text = `${watched - from}/${goal - from}`;
  }

  /** The battle screen takes the time from here for either speed. */
  protected grant(seconds: number): void {
    mgrGame.setGameSpeedTimeLevel2(seconds);
    mgrGame.addGameSpeedAdCount();
  }
}
