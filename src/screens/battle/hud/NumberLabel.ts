import type { UiText } from '@/toolkit/text/UiText';

/** Shows a number that is looked at in every frame, and builds its text only when it has changed. */
export class NumberLabel {
  private shown = Number.NaN;

  constructor(private readonly format: (value: number) => string = String) {}

  /** Rounds up. Tells whether the label has changed. */
  show(label: UiText, value: number): boolean {
    const whole = Math.max(0, Math.ceil(value));
    if (whole === this.shown) return false;
    this.shown = whole;
    label.text = this.format(whole);
    return true;
  }
}
