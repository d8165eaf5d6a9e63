import { GEvent } from '../input/GEvent';
import { GLabel } from './GLabel';

/** A label that turns its controller "button", if it has one, to the page "down" while a finger is on it. */
export class UiButton extends GLabel {
  #held = false;

  constructor() {
    super();
    this.on(GEvent.TOUCH_BEGIN, event => {
      event.captureTouch();
      this.#hold(true);
    });
    this.on(GEvent.TOUCH_END, () => this.#hold(false));
    this.on(GEvent.ROLL_OUT, () => this.#showPressed(false));
    this.on(GEvent.ROLL_OVER, () => this.#showPressed(this.#held));
  }

  /** A button that is hidden under the finger never hears the touch end. */
  protected override handleStageChanged(isOnStage: boolean): void {
    super.handleStageChanged(isOnStage);
    this.#hold(false);
  }

  #hold(held: boolean): void {
    this.#held = held;
    this.#showPressed(held);
  }

  #showPressed(pressed: boolean): void {
    if (this.getController('button')) this.setPage('button', pressed ? 'down' : 'up');
  }
}
