/*
 * Floats a gain upwards for one second, then calls onDone, through which PopUps takes the widget
 * back. The widget itself stays put; only the label inside it moves.
 */
import { tween } from '@/engine/tween/Tween';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

const START_Y = 23;
const RISE = 30;

/** Gained experience, rising beside the hero. The star of its layout stands for the unit. */
export class CustomExp extends defineView(CustomComponentBase, 'ui://game/CustomExp', () => ({
  CC_labelExp: UiText,
})) {
  /**
   * Runs from 0 to 30, and lets PopUps judge how much room has opened below.
   */
  get risen(): number {
    return START_Y - this.labelExp.y;
  }

  @requireResourceLoaded
  fillData(value: number, onDone: () => void): void {
    this.labelExp.text = `+${value}`;
    // A reused widget still has its label at the top, at -7.
    this.labelExp.y = START_Y;
    tween(this.labelExp)
      .to(1, { y: START_Y - RISE }, { easing: 'sineOut' })
      .call(onDone)
      .start();
  }
}
