/*
 * Asks the host for promoted games and shows them in one of two lists, chosen by the shape of the
 * slot. Each answer that arrives refills the list and starts an endless tween on its scroll pane.
 * Touch and wheel input stops that tween and arms a short timer, which starts it again. The
 * current pane is the shared state: until the first answer there is none, and starting or stopping
 * the scroll leaves it alone.
 */
import { Tween, tween } from '@/engine/tween/Tween';
import { Timer } from '@/foundation/Timer';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import type { ScrollPane } from '@/toolkit/components/ScrollPane';
import { UiList } from '@/toolkit/components/UiList';
import { GEvent } from '@/toolkit/input/GEvent';
import { GGraph } from '@/toolkit/objects/GGraph';
import { defineView } from '@/ui/view/defineView';
import { CustomJumpGameIcon } from '../promotions/CustomJumpGameIcon';
import { ALL, listenToPromotions, type Promotion } from '../promotions/Promotion';
import { SlotUiBase } from './SlotUiBase';

const SCROLL_SECONDS = 5;
const REST_SECONDS = 0.5;
const HOLDING_EVENTS = [GEvent.TOUCH_BEGIN, GEvent.TOUCH_MOVE, GEvent.TOUCH_END, GEvent.MOUSE_WHEEL] as const;

/** Promoted games that scroll to and fro along the longer side of the slot. */
export class CustomChannelSlotUiJumpGameList extends defineView(
  SlotUiBase,
  'ui://channel/CustomChannelSlotUiJumpGameList',
  () => ({
    CC_listHorizontal: UiList,
    CC_listVertical: UiList,
    CC_strip: GGraph,
  }),
) {
  private pane?: ScrollPane | null;
  private readonly resumeTimer = new Timer(REST_SECONDS, 1, () => this.startScroll());

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Both lists get the handlers, because only a later answer decides which of them shows.
    for (const list of [this.listHorizontal, this.listVertical]) {
      list.visible = false;
      for (const type of HOLDING_EVENTS) list.on(type, () => this.hold());
    }
    // Registered before the request goes out, so even an immediate answer is heard.
    listenToPromotions(this, 'list', promotions => this.fill(promotions));
    SdkBridgeTavoSDKV7.openJump(null, 'list', ALL);
  }

  override onDestroy(): void {
    super.onDestroy();
    this.stopScroll();
  }

  private fill(promotions: Promotion[]): void {
    const isWide = this.width > this.height;
    this.strip.visible = true;
    this.listHorizontal.visible = isWide;
    this.listVertical.visible = !isWide;

    const list = isWide ? this.listHorizontal : this.listVertical;
    list.setRenderer(CustomJumpGameIcon, (index, icon) => {
      if (isWide) icon.setAdapterHeight(list.height);
      else icon.setAdapterWidth(list.width);
      icon.fillData(promotions[index].index, 'list', promotions[index].url);
    });
    list.numItems = promotions.length;
    // Must run before the pane is replaced: stopScroll knows only the current pane, so a tween on
    // the old one would run on.
    this.stopScroll();
    this.pane = list.scrollPane;
    this.startScroll();
  }

  /** Goes first to the end that is farther away. */
  private startScroll(): void {
    const { pane } = this;
    if (!pane) return;
    // A pane at 0.3 goes to 1 first and then to 0; one at 0.7 goes to 0 first and then to 1.
    const far = Math.max(pane.percX, pane.percY) < 0.5 ? 1 : 0;
    tween(pane)
      .to(SCROLL_SECONDS, { percX: far, percY: far })
      .delay(REST_SECONDS)
      .to(SCROLL_SECONDS, { percX: 1 - far, percY: 1 - far })
      .delay(REST_SECONDS)
      .repeatForever()
      .start();
  }

  private stopScroll(): void {
    this.resumeTimer.stop();
    if (this.pane) Tween.stopAllByTarget(this.pane);
  }

  private hold(): void {
    this.stopScroll();
    this.resumeTimer.start();
  }
}
