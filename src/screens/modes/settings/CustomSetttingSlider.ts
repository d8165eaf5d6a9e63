/*
 * Keeps one percentage, cur, and draws the label, the bar and the handle from it. It can be set
 * from outside through setValue, which reports nothing back, or by a drag, which tells
 * changeCallback about each step and endCallback about the release. Callers deal in fractions from
 * 0 to 1, while cur runs from 0 to 100.
 */
import { clamp } from '@/engine/math/scalar';
import { Tween, tween } from '@/engine/tween/Tween';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiText } from '@/toolkit/text/UiText';
import { FguiTools } from '@/ui/touch/FguiTools';
import type { FguiTouchEvent } from '@/ui/touch/FguiTouchEvent';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

const FULL = 100;
const HELD_SCALE = 1.1;
const SCALE_SECONDS = 0.2;

/** A percentage that the player sets by dragging a handle along the widget's width. */
export class CustomSetttingSlider extends defineView(CustomComponentBase, 'ui://setting/CustomSetttingSlider', () => ({
  CC_labelProgress: UiText,
  CC_nodeBg: UiImage,
  CC_nodeHandle: UiImage,
  CC_spriteProgress: UiImage,
})) {
  cur = 0;
  /** Where the finger has pulled the handle. The handle itself snaps, which would swallow a slow drag. */
  private pulledX = 0;
  private changeCallback: ((fraction: number) => void) | undefined;
  private endCallback: (() => void) | undefined;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    FguiTools.registerTouchHandler(this.nodeHandle, event => this.onHandleTouch(event));
  }

  @requireResourceLoaded
  onChangeCb(changeCallback: (fraction: number) => void, endCallback: () => void): void {
    this.changeCallback = changeCallback;
    this.endCallback = endCallback;
  }

  @requireResourceLoaded
  setValue(fraction: number): void {
    // Out-of-range fractions are held at the ends, so 1.3 becomes 100. Unlike a drag, this doesn't
    // round to whole percents.
    this.cur = clamp(FULL * fraction, 0, FULL);
    this.refresh();
  }

  private onHandleTouch(event: FguiTouchEvent): void {
    if (event.bBegin) {
      // Starting from where the handle is drawn drops whatever the last drag had pulled beyond the
      // ends.
      this.pulledX = this.nodeHandle.x;
      this.scaleHandle(HELD_SCALE);
      return;
    }
    this.pulledX += event._deltaX;
    // At a width of 300 a pull to 100 gives 33.3, so cur is 33 and refresh puts the handle at 99,
    // while pulledX stays 100. pulledX itself isn't clamped: a finger that went 20 past the end
    // has to come back 20 before the handle follows.
    this.cur = clamp(Math.round((FULL * this.pulledX) / this.width), 0, FULL);
    this.refresh();
    this.changeCallback?.(this.cur / FULL);
    // The release has passed through the steps above like a move, so changeCallback hears the
    // final value before endCallback runs.
    if (event.bMove) return;
    this.endCallback?.();
    this.scaleHandle(1);
  }

  private refresh(): void {
    this.labelProgress.text = `${Math.round(this.cur)}%`;
    this.spriteProgress.fillAmount = this.cur / FULL;
    this.nodeHandle.x = (this.width * this.cur) / FULL;
  }

  private scaleHandle(scale: number): void {
    // A press and a release within SCALE_SECONDS would otherwise leave two tweens pulling at the
    // same scale.
    Tween.stopAllByTarget(this.nodeHandle);
    tween(this.nodeHandle).to(SCALE_SECONDS, { scaleX: scale, scaleY: scale }).start();
  }
}
