import { clamp } from '@/engine/math/scalar';
import type { Point } from '@/engine/math/Vec2';
import { Node } from '@/engine/Node';
import { world } from '@/engine/world';
import { GEvent } from '../input/GEvent';
import type { Controller } from '../motion/Controller';
import type { Transition } from '../motion/Transition';
import { GGraph } from '../objects/GGraph';
import { UiObject } from '../objects/UiObject';
import type { ComponentData, InstanceData } from '../packageData';
import { ScrollPane } from './ScrollPane';

/** An object that holds others. Later children lie above earlier ones. */
export class UiComponent extends UiObject {
  /** The node that holds the children's nodes. Its origin is the component's upper left corner. */
  readonly container = new Node('Container');
  readonly controllers: Controller[] = [];
  readonly transitions: Transition[] = [];
  /** Its whole area catches touches, not only its children. */
  opaque = false;

  readonly #children: UiObject[] = [];
  #scrollPane: ScrollPane | undefined;
  #hole: UiObject | undefined;

  constructor() {
    super();
    this.container.setAnchorPoint(0, 1);
    this.node.addChild(this.container);
    this.watchStage();
  }

  get children(): readonly UiObject[] {
    return this.#children;
  }

  get numChildren(): number {
    return this.#children.length;
  }

  get scrollPane(): ScrollPane | undefined {
    return this.#scrollPane;
  }

  get scrollX(): number {
    return this.#scrollPane?.posX ?? 0;
  }

  get scrollY(): number {
    return this.#scrollPane?.posY ?? 0;
  }

  addChild<Child extends UiObject>(child: Child): Child {
    return this.addChildAt(child, this.numChildren);
  }

  addChildAt<Child extends UiObject>(child: Child, index: number): Child {
    if (child.parent !== this) {
      child.removeFromParent();
      child.parent = this;
      this.#children.push(child);
    }
    this.setChildIndex(child, index);
    return child;
  }

  /** The child stays among those of its sorting order. */
  setChildIndex(child: UiObject, index: number): void {
    const children = this.#children;
    const from = children.indexOf(child);
    if (from < 0) return;
    children.splice(from, 1);
    let to = clamp(index, 0, children.length);
    while (to > 0 && children[to - 1].sortingOrder > child.sortingOrder) to -= 1;
    while (to < children.length && children[to].sortingOrder < child.sortingOrder) to += 1;
    children.splice(to, 0, child);

    // Joining the scene wakes a view, which may at once add siblings or dispose itself.
    const isNew = child.node.parent !== this.container;
    if (isNew) this.container.addChild(child.node);
    if (child.parent !== this || (!isNew && to === from)) return;
    if (!isNew || to < children.length - 1) this.#orderNode(child);
    this.handleChildChanged(child);
  }

  /** Whether a child is the last of its sorting order. Orders that change in every frame seldom pass a neighbour's. */
  isInOrder(child: UiObject): boolean {
    const children = this.#children;
    const index = children.indexOf(child);
    if (index > 0 && children[index - 1].sortingOrder > child.sortingOrder) return false;
    return index === children.length - 1 || children[index + 1].sortingOrder > child.sortingOrder;
  }

  removeChild(child: UiObject, dispose = false): void {
    if (child.parent !== this) return;
    this.#children.splice(this.#children.indexOf(child), 1);
    child.parent = undefined;
    child.node.removeFromParent();
    if (!this.isDisposed) this.handleChildChanged(child);
    if (dispose) child.dispose();
  }

  removeChildren(dispose = false): void {
    for (const child of [...this.#children]) this.removeChild(child, dispose);
  }

  getChildIndex(child: UiObject): number {
    return this.#children.indexOf(child);
  }

  getChild(name: string): UiObject | undefined {
    return this.#children.find(child => child.name === name);
  }

  getChildByName(name: string): UiObject | undefined {
    return this.getChild(name);
  }

  /** The object of that name at any depth; direct children come first. */
  findChild(name: string): UiObject | undefined {
    let found = this.getChild(name);
    for (const child of this.#children) {
      if (child instanceof UiComponent) found ??= child.findChild(name);
    }
    return found;
  }

  /** A part that the layout must have. */
  child<Kind extends UiObject>(name: string, kind: abstract new (...args: never[]) => Kind): Kind {
    const found = this.findChild(name);
    if (!(found instanceof kind)) throw new Error(`${this.name} has no ${kind.name} named "${name}".`);
    return found;
  }

  getController(name: string): Controller | undefined {
    return this.controllers.find(controller => controller.name === name);
  }

  setPage(controllerName: string, page: string | number | boolean): void {
    const controller = this.getController(controllerName);
    if (controller) controller.selectedPage = page;
    else world.log.error(`${this.name} has no controller "${controllerName}".`);
  }

  getTransition(name: string): Transition | undefined {
    return this.transitions.find(transition => transition.name === name);
  }

  /** Plays a transition that the layout must have. A missing one is logged, and counts as played. */
  playTransition(name: string, onComplete?: () => void): void {
    const transition = this.getTransition(name);
    if (transition) {
      transition.play(onComplete);
      return;
    }
    world.log.error(`${this.name} has no transition "${name}".`);
    onComplete?.();
  }

  /** What scrolls or lists others is no target itself. */
  override get isTapTarget(): boolean {
    return !this.#scrollPane && super.isTapTarget;
  }

  override paintsAt(point: Point): boolean {
    return this.#children.some(child => child.isShown && child.paintsAt(point));
  }

  /** Builds the children that `packageItem` describes. */
  constructFromResource(): void {
    this.packageItem?.build(this);
  }

  /** Takes what the data says of the component itself, before any child is built. */
  setupFrame(data: ComponentData): void {
    this.opaque = data.opaque ?? false;
    this.userData ??= data.userData;
    this.node.clip = data.clip === true || data.scroll !== undefined;
    if (data.pivot) this.setPivot(...data.pivot, data.pivotAsAnchor);
    this.setSize(data.width, data.height);
    this.designWidth = data.width;
    this.designHeight = data.height;
    if (data.scroll) this.#scrollPane = new ScrollPane(this, data.scroll);
  }

  /** Called when all children are built. */
  constructExtension(_data: ComponentData): void {
    this.#measureContent();
  }

  override setup_afterAdd(data: InstanceData): void {
    for (const [controllerName, page] of Object.entries(data.pages ?? {})) this.setPage(controllerName, page);
  }

  /** Cuts a child's area out of the graphs below it and out of what catches touches. The child itself is not drawn. */
  setHole(hole: UiObject): void {
    const covers = this.#children.slice(0, this.getChildIndex(hole)).filter(child => child instanceof GGraph);
    const cut = () => {
      for (const cover of covers) cover.cutOut(hole);
    };
    this.#hole = hole;
    hole.shownByPage = false;
    hole.on(GEvent.XY_CHANGED, cut);
    hole.on(GEvent.SIZE_CHANGED, cut);
    cut();
  }

  /** Called when a child came, went, was resized, shown or hidden. */
  handleChildChanged(_child: UiObject): void {
    if (!this.isBuilding) this.#measureContent();
  }

  /** Keeps the children's origin on the upper left corner, less what is scrolled. */
  placeContainer(): void {
    this.container.setPosition(-this.pivotX * this.width - this.scrollX, this.pivotY * this.height + this.scrollY);
  }

  /** It keeps what it has grown since it was built, as a dialog does with a long text. */
  protected override setupSize(data: InstanceData): void {
    const { width = this.designWidth, height = this.designHeight } = data;
    this.setSize(this.width + width - this.designWidth, this.height + height - this.designHeight);
  }

  protected override _hitTest(x: number, y: number): UiObject | undefined {
    const own = super._hitTest(x, y);
    if ((this.node.clip && !own) || this.#isInHole(x, y)) return undefined;
    for (let index = this.numChildren - 1; index >= 0; index -= 1) {
      const hit = this.#children[index].hitTest(x + this.scrollX, y + this.scrollY);
      if (hit) return hit;
    }
    return this.opaque ? own : undefined;
  }

  protected override handleSizeChanged(): void {
    this.placeContainer();
    this.#scrollPane?.setContentSize(this.#scrollPane.contentWidth, this.#scrollPane.contentHeight);
  }

  protected override handleAnchorChanged(): void {
    this.placeContainer();
  }

  /** A layout with a controller "grayed" has a grey look of its own. */
  protected override handleGrayedChanged(): void {
    if (this.getController('grayed')) this.setPage('grayed', this.grayed);
    else for (const child of this.#children) child.grayed = this.grayed;
  }

  protected override handleStageChanged(isOnStage: boolean): void {
    super.handleStageChanged(isOnStage);
    if (!isOnStage) this.#scrollPane?.cancel();
  }

  protected override handleDispose(): void {
    this.removeChildren(true);
  }

  /** Code may have hung plain nodes into the container too, so the place is found by the next sibling's node. */
  #orderNode(child: UiObject): void {
    const next = this.#children[this.#children.indexOf(child) + 1];
    child.node.setSiblingIndex(-1);
    if (next?.node.parent === this.container) child.node.setSiblingIndex(next.node.getSiblingIndex());
  }

  #measureContent(): void {
    if (!this.#scrollPane) return;
    const shown = this.#children.filter(child => child.isShown);
    this.#scrollPane.setContentSize(
      Math.max(0, ...shown.map(child => child.x + child.width * (1 - child.anchorX))),
      Math.max(0, ...shown.map(child => child.y + child.height * (1 - child.anchorY))),
    );
  }

  #isInHole(x: number, y: number): boolean {
    const hole = this.#hole;
    if (!hole) return false;
    const inX = x - hole.x + hole.width * hole.anchorX;
    const inY = y - hole.y + hole.height * hole.anchorY;
    return inX >= 0 && inY >= 0 && inX < hole.width && inY < hole.height;
  }
}
