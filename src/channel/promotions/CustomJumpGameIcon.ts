/*
 * Shows one promoted game as an icon that can shake, be scaled to a given width or height, and
 * jump to its game on a tap. Its layout size is recorded on loading, and both scaling methods work
 * from that record to keep the proportions.
 */
import type { JumpType } from '@/platform/commands/socialCommands';
import { UiButton } from '@/toolkit/components/UiButton';
import { Transition } from '@/toolkit/motion/Transition';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { jumpTo, type Promotion, showIcon } from './Promotion';

/**
 * Passed as the number of plays, to make the shake repeat without end.
 */
const ENDLESS = -1;

/** The icon of a promoted game. A tap leaves for it. */
export class CustomJumpGameIcon extends defineView(CustomComponentBase, 'ui://channel/CustomJumpGameIcon', () => ({
  CC_button: UiButton,
  CC_loaderIcon: UiLoader,
  CC_transShake: Transition,
})) {
  private gameIndex?: Promotion['index'];
  private jumpType: JumpType = 'single';
  private originWidth = 1;
  private originHeight = 1;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Taken before any scaling. Since later sizes are computed from these values and not from the
    // current ones, repeated calls do not add up.
    this.originWidth = this.width;
    this.originHeight = this.height;
  }

  @requireResourceLoaded
  fillData(gameIndex: Promotion['index'], jumpType: JumpType, iconUrl: string): void {
    this.gameIndex = gameIndex;
    this.jumpType = jumpType;
    showIcon(this.loaderIcon, iconUrl);
  }

  @requireResourceLoaded
  playShake(): void {
    this.transShake.play(undefined, ENDLESS);
  }

  /**
   * An icon laid out at 100 by 120 and given the width 50 becomes 50 by 60.
   */
  @requireResourceLoaded
  setAdapterWidth(width: number): void {
    this.setSize(width, (width / this.originWidth) * this.originHeight);
  }

  /**
   * The same ratio the other way round: with the height 60, that icon becomes 50 wide.
   */
  @requireResourceLoaded
  setAdapterHeight(height: number): void {
    this.setSize((height / this.originHeight) * this.originWidth, height);
  }

  onClickButton(): void {
    // The index 0 names no game.
    jumpTo(this.gameIndex || undefined, this.jumpType);
  }
}
