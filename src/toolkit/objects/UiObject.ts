import { Component } from '@/engine/Component';
import type { Rect } from '@/engine/math/Rect';
import { type Point, Vec2 } from '@/engine/math/Vec2';
import type { Node } from '@/engine/Node';
import type { NodeEvents } from '@/engine/nodeEvents';
import type { UiComponent } from '../components/UiComponent';
import type { Appearance } from '../input/Appearance';
import { Dragger } from '../input/Dragger';
import { GEvent } from '../input/GEvent';
import type { PropId } from '../motion/props';
import type { Transition } from '../motion/Transition';
import type { PackageItem } from '../PackageItem';
import type { BaseObjectData, Values } from '../packageData';
import { ownerOf } from '../stage';
import { UiBox } from './UiBox';

type Listener<Type extends keyof NodeEvents> = (...values: NodeEvents[Type]) => void;

/** Tells an object when it comes on the stage and when it leaves. */
class StageWatch extends Component {
  onChange?: (isOnStage: boolean) => void;

  override onEnable(): void {
    this.onChange?.(true);
  }

  override onDisable(): void {
    this.onChange?.(false);
  }
}

const hitPoint = new Vec2();

/** Anything that a layout places. */
export class UiObject extends UiBox {
  /** Written only by the parent, as it adds and removes the object. */
  parent: UiComponent | undefined;
  touchable = true;
  /** For what comes into view as a whole, such as a panel. Without one an object shares that of its parent. */
  appearance: Appearance | undefined;
  /** For what is played rather than decided, such as a stick: it need not have been seen. */
  takesTouchesAtOnce = false;
  /** A thumb rolls by some pixels in a tap. What moves further than this on either axis is none. */
  tapDistance = 36;
  /** Seconds that must pass between two clicks for a view to hear the second. */
  clickInterval = 0;
  /** In the root's coordinates. */
  dragBounds: Rect | undefined;
  /** Free for whoever uses the object. */
  data: unknown;
  /** The text that the layout stores on the object. */
  userData: string | undefined;
  packageItem: PackageItem | undefined;
  isBuilding = false;

  #visible = true;
  #shownByPage = true;
  #alpha = 1;
  #grayed = false;
  #sortingOrder = 0;
  #draggable = false;
  #dragger: Dragger | undefined;
  #disposed = false;
  #watched = false;
  readonly #motions: Transition[] = [];

  constructor() {
    super();
    this.node.owner = this;
  }

  /** The object whose node this is. */
  static of(node: Node | null | undefined): UiObject | undefined {
    return node ? ownerOf(node) : undefined;
  }

  get id(): string {
    return this.node.uuid;
  }

  get name(): string {
    return this.node.name;
  }

  set name(name: string) {
    this.node.name = name;
  }

  /** Objects that show no text ignore it. */
  get text(): string {
    return '';
  }

  set text(_text: string) {}

  /** Objects that show no picture ignore it. */
  get icon(): string {
    return '';
  }

  set icon(_icon: string) {}

  get visible(): boolean {
    return this.#visible;
  }

  set visible(visible: boolean) {
    if (visible === this.#visible) return;
    this.#visible = visible;
    this.#showNode();
  }

  /** The layout's say: an object shows only while code and the pages of its controllers agree. */
  set shownByPage(shown: boolean) {
    this.#shownByPage = shown;
    this.#showNode();
  }

  get isShown(): boolean {
    return this.#visible && this.#shownByPage;
  }

  get alpha(): number {
    return this.#alpha;
  }

  set alpha(alpha: number) {
    this.#alpha = alpha;
    this.node.opacity = Math.min(Math.max(alpha, 0), 1) * 255;
  }

  get grayed(): boolean {
    return this.#grayed;
  }

  set grayed(grayed: boolean) {
    if (grayed === this.#grayed) return;
    this.#grayed = grayed;
    this.handleGrayedChanged();
  }

  /** Among siblings, a higher one lies above. */
  get sortingOrder(): number {
    return this.#sortingOrder;
  }

  set sortingOrder(order: number) {
    if (order === this.#sortingOrder) return;
    this.#sortingOrder = order;
    if (this.parent && !this.parent.isInOrder(this)) this.parent.setChildIndex(this, this.parent.numChildren);
  }

  get draggable(): boolean {
    return this.#draggable;
  }

  set draggable(draggable: boolean) {
    this.#draggable = draggable;
    if (!draggable) return;
    this.#dragger ??= new Dragger(this);
    this.#dragger.listen();
  }

  get isDisposed(): boolean {
    return this.#disposed;
  }

  on<Type extends keyof NodeEvents>(type: Type, listener: Listener<Type>, receiver?: unknown): void {
    this.node.on(type, listener, receiver);
  }

  once<Type extends keyof NodeEvents>(type: Type, listener: Listener<Type>, receiver?: unknown): void {
    this.node.once(type, listener, receiver);
  }

  /** Without a listener, removes all of that type. */
  off<Type extends keyof NodeEvents>(type: Type, listener?: Listener<Type>, receiver?: unknown): void {
    this.node.off(type, listener, receiver);
  }

  onClick(listener: (event: GEvent) => void, receiver?: unknown): void {
    this.node.on(GEvent.CLICK, listener, receiver);
  }

  removeFromParent(): void {
    this.parent?.removeChild(this);
  }

  dispose(): void {
    if (this.#disposed) return;
    this.#disposed = true;
    this.removeFromParent();
    for (const motion of this.#motions) motion.stop(false);
    this.handleDispose();
    this.node.destroy();
    this.onDestroy();
  }

  handleNodeDestroyed(): void {
    if (!this.#disposed) this.dispose();
  }

  /** Called once, when the object and its children are gone. */
  onDestroy(): void {}

  /** The object that a touch hits at a point among the parent's children. */
  hitTest(x: number, y: number): UiObject | undefined {
    if (!this.touchable || !this.node.active || this.scaleX === 0 || this.scaleY === 0) return undefined;
    this.parentToBox(hitPoint.set(x, y));
    return this._hitTest(hitPoint.x, hitPoint.y);
  }

  /** Whether a tap may be meant for this object itself. */
  get isTapTarget(): boolean {
    const { node, parent } = this;
    const isCell = parent?.node.hasListener(GEvent.CLICK_ITEM) === true;
    return isCell || node.hasListener(GEvent.CLICK) || node.hasListener(GEvent.TOUCH_BEGIN);
  }

  /** Whether a picture of it, which may be larger than its box, covers a point in the root's coordinates. */
  paintsAt(_point: Point): boolean {
    return false;
  }

  /** What gears and transitions can set, as it is now. */
  getProps(): Values {
    const { width, height, scaleX, scaleY, rotation, alpha, visible, grayed, touchable, text, icon } = this;
    return { width, height, scaleX, scaleY, rotation, alpha, visible, grayed, touchable, text, icon };
  }

  setProps(values: Values): void {
    if (values.width !== undefined) this.width = values.width;
    if (values.height !== undefined) this.height = values.height;
    if (values.scaleX !== undefined) this.scaleX = values.scaleX;
    if (values.scaleY !== undefined) this.scaleY = values.scaleY;
    if (values.rotation !== undefined) this.rotation = values.rotation;
    if (values.alpha !== undefined) this.alpha = values.alpha;
    if (values.visible !== undefined) this.visible = values.visible;
    if (values.grayed !== undefined) this.grayed = values.grayed;
    if (values.touchable !== undefined) this.touchable = values.touchable;
    if (values.text !== undefined) this.text = values.text;
    if (values.icon !== undefined) this.icon = values.icon;
  }

  getProp<Id extends PropId>(id: Id): Values[Id] {
    return this.getProps()[id];
  }

  setProp<Id extends PropId>(id: Id, value: Values[Id]): void {
    this.setProps({ [id]: value });
  }

  /** Lets a transition follow the object on and off the stage, and end with it. */
  addMotion(motion: Transition): void {
    this.#motions.push(motion);
    if (this.#watched && this.node.activeInHierarchy) motion.onOwnerShown();
    this.watchStage();
  }

  setup_beforeAdd(data: BaseObjectData): void {
    // A view keeps the name of its class unless the layout names it.
    this.name = data.name ?? this.name;
    this.userData = data.userData ?? this.userData;
    if (data.minWidth) this.minWidth = data.minWidth;
    if (data.maxWidth) this.maxWidth = data.maxWidth;
    if (data.minHeight) this.minHeight = data.minHeight;
    if (data.maxHeight) this.maxHeight = data.maxHeight;
    if (data.pivot) this.setPivot(...data.pivot, data.pivotAsAnchor ?? this.pivotAsAnchor);
    if (data.scale) this.setScale(...data.scale);
    this.setupSize(data);
    const { rotation, alpha, visible, grayed, touchable } = data;
    this.setProps({ rotation, alpha, visible, grayed, touchable });
  }

  setup_afterAdd(_data: BaseObjectData): void {}

  protected setupSize(data: BaseObjectData): void {
    this.setSize(data.width ?? this.width, data.height ?? this.height);
  }

  /** The point is measured from the upper left corner. */
  protected _hitTest(x: number, y: number): UiObject | undefined {
    return x >= 0 && y >= 0 && x < this.width && y < this.height ? this : undefined;
  }

  protected handleGrayedChanged(): void {}

  protected handleDispose(): void {}

  /** From now on, `handleStageChanged` is called. */
  protected watchStage(): void {
    if (this.#watched) return;
    this.#watched = true;
    this.node.addComponent(StageWatch).onChange = isOnStage => this.handleStageChanged(isOnStage);
    if (this.node.activeInHierarchy) this.handleStageChanged(true);
  }

  protected handleStageChanged(isOnStage: boolean): void {
    for (const motion of this.#motions) {
      if (isOnStage) motion.onOwnerShown();
      else motion.onOwnerHidden();
    }
    this.node.emit(isOnStage ? GEvent.DISPLAY : GEvent.UNDISPLAY, this);
  }

  protected reportMoved(): void {
    this.node.emit(GEvent.XY_CHANGED, this);
  }

  protected reportResized(): void {
    this.node.emit(GEvent.SIZE_CHANGED, this);
    this.parent?.handleChildChanged(this);
  }

  #showNode(): void {
    if (this.node.active === this.isShown) return;
    this.node.active = this.isShown;
    this.parent?.handleChildChanged(this);
  }
}
