/*
 * Turns the touches on a UI object into scale tweens, a click sound and a call to one registered
 * callback. `onEnable` attaches a handler that passes each event to `onTouchHandler`, which
 * compares it with `_bFocused` to choose between the press, release and slide-off tweens. These
 * work in multiples of a resting scale that is cached once. `onDisable` stops the tween and
 * removes the handler.
 */
import { Component } from '@/engine/Component';
import type { EasingName } from '@/engine/tween/easing';
import { Tween, tween } from '@/engine/tween/Tween';
import { UiObject } from '@/toolkit/objects/UiObject';
import { ViewManager } from '../ViewManager';
import type { FguiTouchEvent } from './FguiTouchEvent';
import { type TouchCallback, TouchHandler } from './TouchHandler';

/**
 * Marks the tweens made here, so that stopping them leaves others on the same object running.
 */
const TWEEN_TAG = 998;

/** The factor is a multiple of the resting scale. */
type Step = [factor: number, seconds: number, easing?: EasingName];

/** Makes the UI object of its node give way under the finger and bounce back, with the click sound. */
export class FguiScaleButton extends Component {
  fOnTouchCallback: TouchCallback | undefined;
  bActionEnable = true;
  bClickAudioEnabled = true;
  propagationStopped = false;
  private _bFocused = false;
  private bOriginCached = false;
  private _origin_scaleX = 1;
  private _origin_scaleY = 1;
  private handler: TouchHandler | undefined;

  override onLoad(): void {
    this._tryCacheOriginScale();
  }

  override onEnable(): void {
    const object = UiObject.of(this.node);
    if (!object) return;
    this.handler = new TouchHandler(object, event => this.onTouchHandler(event));
    // Disabling may have stopped a tween halfway, which would leave the object at the wrong size.
    if (this.bOriginCached) object.setScale(this._origin_scaleX, this._origin_scaleY);
  }

  override onDisable(): void {
    this._bFocused = false;
    this.stopAnimation();
    this.handler?.remove();
  }

  registerOnTouchCallback(callback: TouchCallback): void {
    this.fOnTouchCallback = callback;
  }

  triggerOnTouchCallback(event: FguiTouchEvent): void {
    this.fOnTouchCallback?.(event);
  }

  setActionEnable(enabled: boolean): void {
    this.bActionEnable = enabled;
  }

  setClickAudioEnabled(enabled: boolean): void {
    this.bClickAudioEnabled = enabled;
  }

  setPropagationStopped(stopped: boolean): void {
    this.propagationStopped = stopped;
  }

  onTouchHandler(event: FguiTouchEvent): void {
    if (this.propagationStopped) event.propagationStopped = true;
    // Tried again here for an object that was at scale 0 on load. It has to come before the press
    // tween, or a shrunken scale would be cached as the resting one.
    this._tryCacheOriginScale();

    // A press followed by a move outside gives the slide-off tween, and a move back in gives the
    // press tween again. Letting go inside gives the release tween; letting go outside gives none,
    // since the focus is already gone.
    const isFocused = event.bBegin || (event.bMove && event.bInComArea);
    const hasLeft = this._bFocused && !isFocused;
    if (event.bBegin || (isFocused && !this._bFocused)) this._doDownAction();
    else if (hasLeft && event.bMove) this._doCancellAction();
    else if (hasLeft) this._doUpAction();
    this._bFocused = isFocused;

    // The sound comes with the press, not the release, and also when the animation is switched
    // off.
    if (event.bBegin && this.bClickAudioEnabled) ViewManager.triggerButtonClickSound();
    this.triggerOnTouchCallback(event);
  }

  /** An object that is shown at scale 0 has no resting scale yet. */
  private _tryCacheOriginScale(): void {
    const { scaleX, scaleY } = this.node;
    if (this.bOriginCached || scaleX === 0 || scaleY === 0) return;
    this.bOriginCached = true;
    this._origin_scaleX = scaleX;
    this._origin_scaleY = scaleY;
  }

  private _doDownAction(): void {
    this.animate([0.85, 0.1, 'sineIn']);
  }

  private _doUpAction(): void {
    // At a resting scale of 2 this goes to 2.2, 1.9 and back to 2, in 0.205 s altogether.
    this.animate([1.1, 0.1, 'sineIn'], [0.95, 0.075], [1, 0.03]);
  }

  /** The finger has slid off. */
  private _doCancellAction(): void {
    this.animate([1.05, 0.15, 'quadInOut'], [1, 0.1]);
  }

  private animate(...steps: Step[]): void {
    const object = UiObject.of(this.node);
    // Switching the action off prevents new tweens, but one that is already running plays to its
    // end.
    if (!this.bActionEnable || !object || object.isDisposed) return;
    // Otherwise a quick release would leave the press tween running, and both would write the
    // scale.
    this.stopAnimation();
    const animation = tween(object).tag(TWEEN_TAG);
    for (const [factor, seconds, easing] of steps) {
      animation.to(seconds, { scaleX: this._origin_scaleX * factor, scaleY: this._origin_scaleY * factor }, { easing });
    }
    animation.start();
  }

  private stopAnimation(): void {
    const object = UiObject.of(this.node);
    if (object) Tween.stopAllByTag(TWEEN_TAG, object);
  }
}
