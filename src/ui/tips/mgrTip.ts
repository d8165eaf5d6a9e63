import { db } from '@/config/db';
import type { ItemData, ItemParam } from '@/config/ItemData';
import { Panels } from '@/config/Panels';
import type { Color } from '@/engine/math/Color';
import type { Point } from '@/engine/math/Vec2';
import type { Node } from '@/engine/Node';
import { instantiate } from '@/engine/prefab/instantiate';
import type { SpriteFrame } from '@/engine/resources/SpriteFrame';
import { tween } from '@/engine/tween/Tween';
import type { ItemPairs } from '@/foundation/FrameworkAdapter';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { mgrSound } from '@/foundation/mgrSound';
import { Timer } from '@/foundation/Timer';
import { Tools } from '@/foundation/Tools';
import { AdManager } from '@/platform/AdManager';
import type { UiComponent } from '@/toolkit/components/UiComponent';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { FguiViewLayer } from '@/ui/FguiViewLayer';
import { ViewManager } from '@/ui/ViewManager';
import type { CustomFightPowerChange } from './CustomFightPowerChange';
import type { CustomRedPoint } from './CustomRedPoint';
import { ItemFlights } from './ItemFlights';
import { MsgTipQueue } from './MsgTipQueue';
import type { PanelPrompt, PromptCallback } from './PanelPrompt';

const GHOST_OPACITY = 150;
const GHOST_SECONDS = 0.5;
/** Between two looks at whether a fight still holds back a got-item dialog. */
const FIGHT_CHECK_SECONDS = 0.5;

/** Short-lived feedback: message tips, prompts, the got-item dialogs, red badges and flying icons. */
export class mgrTip extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrTip';

  private static msgTipQueue: MsgTipQueue;
  /** Each group gets a dialog of its own. */
  private static gotItemQueue: ItemData[][] = [];
  private static bShowingGotItem = false;
  private static bGotItemHeld = false;
  private static fightCheck?: Timer;
  private static readonly redPointMap = new WeakMap<UiComponent, CustomRedPoint>();
  private static flights: ItemFlights;
  private static powerBand: CustomFightPowerChange | null = null;

  static override init(): void {
    super.init();
    this.msgTipQueue = new MsgTipQueue(1);
    this.gotItemQueue = [];
    this.bShowingGotItem = false;
    this.bGotItemHeld = false;
    this.fightCheck = undefined;
    this.flights = new ItemFlights();
    this.powerBand = null;
  }

  static override onLoad(): void {
    super.onLoad();
    this.msgTipQueue.open();
  }

  /** Tips show one a second. A text that is already waiting is not queued again. */
  static showMsgTip(
    text: string,
    startPosition?: Point | null,
    color?: Color | string,
    strokeColor?: Color | string,
  ): void {
    this.msgTipQueue.add({ text, startPosition, color, strokeColor });
  }

  /** Changes that come soon after one another are told as one. */
  static showFightPower(cur: number, next: number, top?: number): void {
    const last = this.powerBand?.isDisposed === false ? this.powerBand : undefined;
    this.powerBand = ViewManager.createCustom('CustomFightPowerChange', { cur: last?.context.cur ?? cur, next, top });
    last?.dispose();
    addToTipLayer(this.powerBand);
  }

  static showTextureTip(texture: SpriteFrame): void {
    addToTipLayer(ViewManager.createCustom('CustomTextureTip', { texture }));
  }

  static alertPrompt0(title: string, content: string): PanelPrompt | null {
    return openPrompt(title, content, [], []);
  }

  static alertPrompt(title: string, content: string, text: string, callback?: PromptCallback): PanelPrompt | null {
    return openPrompt(title, content, [text], [callback]);
  }

  static alertPrompt2(
    title: string,
    content: string,
    text1: string,
    text2: string,
    ...callbacks: [PromptCallback?, PromptCallback?]
  ): PanelPrompt | null {
    return openPrompt(title, content, [text1, text2], callbacks);
  }

  static alertPrompt3(
    title: string,
    content: string,
    text1: string,
    text2: string,
    text3: string,
    ...callbacks: [PromptCallback?, PromptCallback?, PromptCallback?]
  ): PanelPrompt | null {
    return openPrompt(title, content, [text1, text2, text3], callbacks);
  }

  /** What is granted within one moment shows in one dialog. */
  static addGotItemTip(itemId: string, amount: number, param?: ItemParam | null): void {
    const group = this.gotItemQueue.at(-1);
    const same = group?.find(item => item.itemId === itemId && Tools.equal(item.param ?? null, param ?? null));
    if (same) same.amount += amount;
    else if (group) group.push({ itemId, amount, param });
    else this.gotItemQueue.push([{ itemId, amount, param }]);
    Timer.callLater(0.016, () => this.tryShowGotItemTip());
  }

  static addGotItemTips(items: readonly ItemData[]): void {
    // Copied, since a later grant may be added to an entry, and the caller's may be the bag's own.
    if (items.length > 0) this.gotItemQueue.push(items.map(item => ({ ...item })));
    this.tryShowGotItemTip();
  }

  /** While they are held, got-item dialogs wait in their queue. */
  static holdGotItemTips(bHeld: boolean): void {
    this.bGotItemHeld = bHeld;
    this.tryShowGotItemTip();
  }

  /** An ad may end in the middle of a fight, which a dialog over it would cost the player. So that waits. */
  static tryShowGotItemTip(): void {
    if (this.bShowingGotItem || this.bGotItemHeld || this.gotItemQueue.length === 0) return;
    if (ViewManager.getPanels().some(panel => panel.isFighting())) {
      this.fightCheck ??= Timer.callLater(FIGHT_CHECK_SECONDS, () => {
        this.fightCheck = undefined;
        this.tryShowGotItemTip();
      });
      return;
    }
    const items = this.gotItemQueue.shift();
    if (!items) return;

    this.bShowingGotItem = true;
    const dialog = db.get_from_item_db(items[0].itemId) && ViewManager.openPanel(Panels.PanelGetItemDialog, { items });
    if (dialog) dialog.onClose(() => this.onGotItemDialogClose());
    else this.onGotItemDialogClose();
  }

  static onGotItemDialogClose(): void {
    MsgHandler.sendMsg(MESSAGE.MSG_GOT_ITEM_PANEL_CLOSE);
    this.bShowingGotItem = false;
    this.tryShowGotItemTip();
  }

  /** Shows the target's badge while `count` is above 0. The first call fixes its corner at (width + dx, dy). */
  static addRedPoint(target: UiComponent, count = 1, dx = 0, dy = 0, scale = 1, bTween = false): void {
    const known = this.redPointMap.get(target);
    const badge = known && !known.isDisposed ? known : ViewManager.createCustom('CustomRedPoint', { bTween });
    if (!badge) return;

    if (badge !== known) {
      this.redPointMap.set(target, badge);
      target.addChild(badge);
      badge.setPosition(target.width + dx, dy);
    }
    badge.setScale(scale, scale);
    badge.fillData(count);
    badge.visible = count > 0;
  }

  static itemFlyTo(iconPath: string, from: Point, to: Point): void {
    this.flights.fly(iconPath, from, to);
  }

  static boomItemFlyTo(iconPath: string, count: number, from: Point, to: Point): void {
    this.flights.burst(iconPath, count, from, to);
  }

  static boomJumpItemFlyTo(iconPath: string, count: number, from: Point, to: Point): void {
    mgrSound.playSound('coin');
    this.flights.jump(iconPath, count, from, to);
  }

  /** A large, faint copy shrinks onto the node. */
  static playNodeGhost(node: Node, scale = 2.5): void {
    const ghost = instantiate(node);
    const { scaleX, scaleY } = node;
    ghost.parent = node.parent;
    ghost.setScale(scaleX * scale, scaleY * scale);
    ghost.opacity = GHOST_OPACITY;
    tween(ghost)
      .to(GHOST_SECONDS, { scaleX, scaleY, opacity: 0 })
      .call(() => ghost.destroy())
      .start();
  }

  /** The object itself becomes the ghost, and is gone afterwards. */
  static playFguiGhost(object: UiObject, scale = 2.5): void {
    const { scaleX, scaleY } = object;
    object.setScale(scaleX * scale, scaleY * scale);
    object.alpha = GHOST_OPACITY / 255;
    tween(object)
      .to(GHOST_SECONDS, { scaleX, scaleY, alpha: 0 })
      .call(() => object.dispose())
      .start();
  }

  /** Shows a rewarded ad, and brings the music back before the caller hears the result. */
  static openAdEvent(
    adEventId: string,
    userData?: object | null,
    bSkipCheck = false,
    callback?: ((bSuccess: boolean, items: ItemPairs) => void) | null,
    multitonMessage?: unknown,
  ): void {
    const onResult = (bSuccess: boolean, items: ItemPairs) => {
      mgrSound._resumeMusic();
      callback?.(bSuccess, items);
    };
    AdManager.openAdEvent(adEventId, userData, bSkipCheck, onResult, multitonMessage);
  }
}

function addToTipLayer(tip: UiObject | null): void {
  if (tip) ViewManager.getLayerRoot(FguiViewLayer.tip)?.addChild(tip);
}

function openPrompt(
  title: string,
  content: string,
  btnTexts: string[],
  callbacks: PromptCallback[],
): PanelPrompt | null {
  return ViewManager.openPanel(Panels.PanelPrompt, { title, content, btnTexts, callbacks });
}
