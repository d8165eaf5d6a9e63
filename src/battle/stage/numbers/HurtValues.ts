import type { Point } from '@/battle/actor/Point';
import { HURT_TYPE } from '@/config/Const';
import { tween } from '@/engine/tween/Tween';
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

/** One of the heights to which numbers rise, so that those of a burst do not cover each other. */
interface Slot {
  readonly rise: number;
  readonly scale: number;
  /** Its place in the burst. */
  times: number;
  /** When it was last taken, in real seconds. */
  time: number;
}

const SLOT_SECONDS = 0.6;
const RISE_SECONDS = 0.4;

/** The numbers that float up from fighters. */
export class HurtValues {
  private readonly slots: Slot[] = [
    { rise: 120, scale: 1.3, times: 0, time: -Infinity },
    { rise: 90, scale: 1.1, times: 0, time: -Infinity },
    { rise: 60, scale: 0.9, times: 0, time: -Infinity },
  ];
  private readonly pool: CustomValue1[] = [];

  show({ value, hurtTypes, screenPos }: HurtValueMessage, layer: UiComponent): void {
    if (mgrGameTimer.isFullScreen()) return;

    const widget = this.pool.pop() ?? new CustomValue1();
    const onScreen = ViewManager.convertAdapterPosToFullPos(CTools.convertScreenPosToFguiPos(screenPos));
    const { x, y } = layer.globalToLocal(onScreen.x, onScreen.y);
    layer.addChild(widget);
    widget.fillData(value || 0, hurtTypes);
    widget.setPosition(x + 5, y);

    // A monster's plain blow only rises. Everything else pops.
    const bPlain = hurtTypes.length === 1 && hurtTypes[0] === HURT_TYPE.NORML;
    const { rise, scale } = this.takeSlot();
    const startScale = bPlain ? scale : 0.5;
    widget.setScale(startScale, startScale);
    widget.alpha = bPlain ? 1 : 0.5;
    tween(widget)
      .to(
        RISE_SECONDS,
        { y: y - rise, scaleX: scale, scaleY: scale, alpha: 1 },
        { easing: bPlain ? 'linear' : 'backOut' },
      )
      .to(bPlain ? 0.5 : 0.6, { alpha: 0 }, { easing: 'cubicIn' })
      .call(() => {
        widget.removeFromParent();
        this.pool.push(widget);
      })
      .start();
  }

  /** Those that are still floating go with their layer. */
  releaseAll(): void {
    for (const widget of this.pool.splice(0)) widget.dispose();
  }

  /** The first slot that is free again, or else the one that came earliest in the burst. */
  private takeSlot(): Slot {
    const { slots } = this;
    const now = mgrGameTimer.getRealWorldTime();
    const slot =
      slots.find(({ time }) => now - time > SLOT_SECONDS) ??
      slots.reduce((earliest, other) => (other.times < earliest.times ? other : earliest));
    const index = slots.indexOf(slot);
    if (index === 0) for (const other of slots) other.times = 0;
    slot.times = index === 0 ? 1 : slots[index - 1].times + 1;
    slot.time = now;
    return slot;
  }
}
