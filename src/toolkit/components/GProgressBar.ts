/*
 * Turns a value into a share from 0 to 1 and shows it as a bar's length or fill, a caption and an
 * animation frame. constructExtension measures the parts while the bar still has its full length,
 * setup_afterAdd fills in the numbers, and from then on changes are drawn by updateValue. The
 * stored value and the drawn one differ while a tween runs: the first is already the target.
 */
import { clamp } from '@/engine/math/scalar';
import { type Tween, tween } from '@/engine/tween/Tween';
import { world } from '@/engine/world';
import type { UiObject } from '../objects/UiObject';
import { UiPicture } from '../objects/UiPicture';
import type { ComponentData, InstanceData, ProgressTitleType } from '../packageData';
import { UiComponent } from './UiComponent';

/**
 * Numbers are rounded down, so a share of 0.999 reads 99%. The value comes unclamped: 120 of 100
 * reads "120/100" beside a full bar.
 */
const CAPTIONS: Record<ProgressTitleType, (share: number, value: number, max: number) => string> = {
  percent: share => `${Math.floor(share * 100)}%`,
  valueAndMax: (_share, value, max) => `${Math.floor(value)}/${Math.floor(max)}`,
  value: (_share, value) => `${Math.floor(value)}`,
  max: (_share, _value, max) => `${Math.floor(max)}`,
};

/** A part that shows the share, with where it starts and how much shorter than the component it is when full. */
interface Bar {
  object: UiObject;
  length: 'width' | 'height';
  position: 'x' | 'y';
  start: number;
  /**
   * A bar 180 wide in a component 200 wide has a delta of 20, which stays the same when the
   * component is resized.
   */
  delta: number;
}

/** Shows a value between `min` and `max` by its optional parts "bar", "bar_v", "title" and "ani". */
export class GProgressBar extends UiComponent {
  #min = 0;
  #max = 100;
  #value = 50;
  #titleType: ProgressTitleType = 'percent';
  #reverse = false;
  readonly #bars: Bar[] = [];
  #caption: UiObject | undefined;
  #animation: UiObject | undefined;
  #tween: Tween<GProgressBar> | undefined;
  #tweenedValue = 0;

  get min(): number {
    return this.#min;
  }

  set min(min: number) {
    if (min === this.#min) return;
    this.#min = min;
    this.updateValue(this.#value);
  }

  get max(): number {
    return this.#max;
  }

  set max(max: number) {
    if (max === this.#max) return;
    this.#max = max;
    this.updateValue(this.#value);
  }

  get titleType(): ProgressTitleType {
    return this.#titleType;
  }

  set titleType(titleType: ProgressTitleType) {
    if (titleType === this.#titleType) return;
    this.#titleType = titleType;
    this.updateValue(this.#value);
  }

  /** While a tween runs, its target. */
  get value(): number {
    return this.#value;
  }

  set value(value: number) {
    // Setting the target of a running tween again lets the tween go on.
    if (value === this.#value) return;
    // Otherwise the next step of the tween would draw over the new value.
    this.#tween?.stop();
    this.#value = value;
    this.updateValue(value);
  }

  tweenValue(target: number, seconds: number): Tween<GProgressBar> {
    // Must be read before the old tween is stopped. A tween from 0 to 100 that is replaced at 50
    // goes on from 50, not from its target 100.
    const start = this.#tween?.running ? this.#tweenedValue : this.#value;
    const onUpdate = (_bar: GProgressBar, ratio: number) => {
      this.#tweenedValue = start + (target - start) * ratio;
      this.updateValue(this.#tweenedValue);
    };
    this.#tween?.stop();
    this.#tweenedValue = start;
    this.#value = target;
    this.#tween = tween<GProgressBar>(this).to(seconds, {}, { onUpdate }).start();
    return this.#tween;
  }

  /** Shows a value without storing it. */
  updateValue(value: number): void {
    const range = this.#max - this.#min;
    // With min equal to max there is nothing to divide by: the bar is full from max on and empty
    // below. Otherwise min 20, max 120 and value 70 give 0.5.
    const share = range === 0 ? Number(value >= this.#max) : clamp((value - this.#min) / range, 0, 1);
    if (this.#caption) this.#caption.text = CAPTIONS[this.#titleType](share, value, this.#max);
    for (const bar of this.#bars) this.#showShare(bar, share);
    this.#animation?.setProp('frame', Math.floor(share * 100));
  }

  /** @deprecated Call `updateValue`. */
  update(value: number): void {
    world.log.error('GProgressBar.update: 该方法已废弃，调用updateValue方法替代update.');
    this.updateValue(value);
  }

  override constructExtension(data: ComponentData): void {
    this.#titleType = data.titleType ?? 'percent';
    this.#reverse = data.reverse ?? false;
    // Only direct children count as parts here.
    this.#caption = this.getChild('title');
    this.#animation = this.getChild('ani');
    this.#addBar('bar', 'width', 'x');
    this.#addBar('bar_v', 'height', 'y');
  }

  override setup_afterAdd(data: InstanceData): void {
    super.setup_afterAdd(data);
    // Written to the fields rather than through the setters, so that one update at the end sees
    // all three.
    this.#value = data.value ?? this.#value;
    this.#max = data.max ?? this.#max;
    this.#min = data.min ?? this.#min;
    this.updateValue(this.#value);
  }

  protected override handleSizeChanged(): void {
    super.handleSizeChanged();
    // During building the numbers are not complete; setup_afterAdd draws them.
    if (!this.isBuilding) this.updateValue(this.#value);
  }

  #addBar(name: string, length: Bar['length'], position: Bar['position']): void {
    const object = this.getChild(name);
    if (!object) return;
    this.#bars.push({ object, length, position, start: object[position], delta: this[length] - object[length] });
  }

  #showShare({ object, length, position, start, delta }: Bar, share: number): void {
    // A picture with a fill method keeps its size and is filled instead.
    if (object instanceof UiPicture && object.fillMethod !== 'none') {
      object.fillAmount = this.#reverse ? 1 - share : share;
      return;
    }
    // With a delta of 20, a component 300 wide has a full length of 280, and a share of 0.5 gives
    // 140. In reverse the bar moves by the other 140, so its far end stays put.
    const full = this[length] - delta;
    object[length] = Math.round(full * share);
    if (this.#reverse) object[position] = start + full - object[length];
  }
}
