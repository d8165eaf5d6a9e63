import type { Point } from '@/battle/actor/Point';
import { HURT_TYPE } from '@/config/Const';
import { clamp, lerp } from '@/engine/math/scalar';
import { easing } from '@/engine/tween/easing';
import { Tween, tween } from '@/engine/tween/Tween';
import { CTools } from '@/foundation/CTools';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import type { UiComponent } from '@/toolkit/components/UiComponent';
import { ViewManager } from '@/ui/ViewManager';
import { CustomValue1 } from './CustomValue1';

export interface HurtValueMessage {
  value: number;
  hurtTypes: readonly HURT_TYPE[];
  screenPos: Point;
}

declare module '@/foundation/MsgHandler' {
  interface Messages {
    SHOW_HURT_VALUE: HurtValueMessage;
  }
}

/** The heights to which numbers rise in turn, so that those of a burst do not cover each other. */
const SLOTS = [
  { rise: 120, scale: 1.3 },
  { rise: 90, scale: 1.1 },
  { rise: 60, scale: 0.9 },
];
/** Once all three are taken, the next numbers rise beside them. */
const COLUMNS = [0, 1, -1];
const COLUMN_GAP = 20;
/** For so long a slot is taken. */
const SLOT_SECONDS = 0.6;
const RISE_SECONDS = 0.4;
const YIELD_SECONDS = 0.1;
/** The share of their sizes that two numbers, one above the other, may lose without being hard to read. */
const TOLERANCE = 0.1;

/** A number on its way, and where it will stand. */
class Floating {
  readonly widget = new CustomValue1();
  x = 0;
  top = 0;
  scale = 0;
  /** Real seconds. */
  since = 0;

  riseTo(column: number, { rise, scale }: (typeof SLOTS)[number]): void {
    const { widget } = this;
    const width = widget.labelValue.width * scale;
    this.x = widget.x + column * (width + COLUMN_GAP);
    // The layer scrolls with the map, and its origin shows where the screen's left edge is.
    const left = -(widget.parent?.x ?? 0);
    const right = left + ViewManager.width;
    const isInSight = widget.x > left && widget.x < right;
    if (isInSight) this.x = clamp(this.x, left + width / 2, right - width / 2);
    this.top = widget.y - rise;
    this.scale = scale;
  }

  covers(other: Floating): boolean {
    const [one, two] = [this.widget.labelValue, other.widget.labelValue];
    const height = (one.fontSize * this.scale + two.fontSize * other.scale) / 2;
    const width = (one.width * this.scale + two.width * other.scale) / 2;
    return Math.abs(this.top - other.top) < (1 - TOLERANCE) * height && Math.abs(this.x - other.x) < width;
  }
}

/** The numbers that float up from fighters. */
export class HurtValues {
  /** In the order in which they came. */
  private readonly floating: Floating[] = [];
  private readonly pool: Floating[] = [];

  /** `pace` is the battle's speed. */
  show({ value, hurtTypes, screenPos }: HurtValueMessage, layer: UiComponent, pace: number): void {
    if (mgrGameTimer.isFullScreen()) return;

    const number = this.pool.pop() ?? new Floating();
    const { widget } = number;
    const onScreen = ViewManager.convertAdapterPosToFullPos(CTools.convertScreenPosToFguiPos(screenPos));
    const { x, y } = layer.globalToLocal(onScreen.x, onScreen.y);
    layer.addChild(widget);
    widget.fillData(value || 0, hurtTypes);
    widget.setPosition(x + 5, y);

    // A monster's plain blow only rises. Everything else pops.
    const bPlain = hurtTypes.length === 1 && hurtTypes[0] === HURT_TYPE.NORML;
    this.findPlace(number, pace);
    const { x: startX, y: startY } = widget;
    const { x: endX, top: endY, scale } = number;
    // Written directly: many rise at once, and a tween finds each property anew in every frame.
    const rise = (progress: number) => {
      const share = bPlain ? progress : easing.backOut(progress);
      widget.setPosition(lerp(startX, endX, share), lerp(startY, endY, share));
      widget.setScale(bPlain ? scale : lerp(0.5, scale, share));
      widget.alpha = bPlain ? 1 : lerp(0.5, 1, share);
    };
    rise(0);
    tween(widget)
      .to(RISE_SECONDS / pace, {}, { onUpdate: (_widget, progress) => rise(progress) })
      .to((bPlain ? 0.5 : 0.6) / pace, { alpha: 0 }, { easing: 'cubicIn' })
      .call(() => this.end(number))
      .start();
  }

  /** Those that are still floating go with their layer. */
  releaseAll(): void {
    for (const { widget } of this.pool.splice(0)) widget.dispose();
  }

  /** Above where the number sets out: the first place that is free, or else the one that was taken first. */
  private findPlace(number: Floating, pace: number): void {
    number.since = mgrGameTimer.getRealWorldTime();
    const isTakenBy = (other: Floating) => (number.since - other.since) * pace <= SLOT_SECONDS && other.covers(number);
    let earliest = Infinity;
    let [bestColumn, bestSlot] = [COLUMNS[0], SLOTS[0]];
    for (const column of COLUMNS) {
      for (const slot of SLOTS) {
        number.riseTo(column, slot);
        const taken = this.floating.findLastIndex(isTakenBy);
        if (taken >= earliest) continue;
        [bestColumn, bestSlot, earliest] = [column, slot, taken];
      }
    }
    number.riseTo(bestColumn, bestSlot);
    for (const other of this.floating) {
      if (!other.covers(number)) continue;
      tween(other.widget.labelValue)
        .to(YIELD_SECONDS / pace, { alpha: 0 })
        .start();
    }
    this.floating.push(number);
  }

  private end(number: Floating): void {
    const { widget } = number;
    Tween.stopAllByTarget(widget.labelValue);
    widget.labelValue.alpha = 1;
    widget.removeFromParent();
    this.floating.splice(this.floating.indexOf(number), 1);
    this.pool.push(number);
  }
}
