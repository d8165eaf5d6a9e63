import type { Component, ComponentClass, ComponentKind } from './Component';
import { Layers } from './Layers';
import type { Point } from './math/Vec2';
import type { NodeEvent, NodeEvents } from './nodeEvents';
import { Placement } from './Placement';
import { scheduler } from './scheduler';

let nodeCount = 0;

/** What a higher layer has built round a node, such as a UI object. */
export interface NodeOwner {
  handleNodeDestroyed(): void;
}

/** A place in the scene tree. It does nothing and shows nothing by itself: its components do. */
export class Node extends Placement {
  readonly uuid = String(++nodeCount);
  /** Set on the root of a prefab's instance. */
  prefabPath: string | null = null;
  owner: NodeOwner | undefined;
  /** Cuts the node and its children to the upright rectangle around it. */
  clip = false;
  /** Rounds the corners of the cut; half the size makes it a circle. */
  clipRadius = 0;
  /** Keeps what lies outside the cut instead. */
  clipInverted = false;
  /** Moves the picture of the node and of all below it, in its parent's space. Whoever asks for places sees none of it. */
  paintShift: Readonly<Point> | null = null;
  /** Whether any child ever was `behindParent`. Spares the painter a look at them all. */
  hadChildBehind = false;
  #parent: Node | null = null;
  readonly #children: Node[] = [];
  /** Replaced, never changed, so that hooks may add and remove components while the list is walked. */
  #components: readonly Component[] = [];
  #active = true;
  #activeInHierarchy = false;
  #life: 'alive' | 'ending' | 'destroyed' = 'alive';
  #opacity = 255;
  #zIndex = 0;
  #behindParent = false;
  #layer: number = Layers.NONE;

  constructor(public name = '') {
    super();
  }

  get isValid(): boolean {
    return this.#life !== 'destroyed';
  }

  /** 0 to 255; multiplies down the tree. */
  get opacity(): number {
    return this.#opacity;
  }

  set opacity(value: number) {
    this.#opacity = value;
  }

  /** The parent's, unless the node was given its own. */
  get layer(): number {
    return this.#layer || (this.#parent?.layer ?? Layers.DEFAULT);
  }

  set layer(value: number) {
    this.#layer = value;
  }

  /** `Layers.NONE` while the node follows its parent. */
  get ownLayer(): number {
    return this.#layer;
  }

  /** Drawn before its parent's own components instead of after them, as wings are. */
  get behindParent(): boolean {
    return this.#behindParent;
  }

  set behindParent(value: boolean) {
    this.#behindParent = value;
    if (value && this.#parent) this.#parent.hadChildBehind = true;
  }

  /** Siblings are put in this order before the next frame is drawn. A node without a parent ignores it. */
  get zIndex(): number {
    return this.#zIndex;
  }

  set zIndex(value: number) {
    if (value === this.#zIndex || !this.#parent) return;
    this.#zIndex = value;
    scheduler.sortLater(this.#parent);
  }

  /** `zIndex` as it was last stored, whatever a subclass makes of that property. */
  get drawOrder(): number {
    return this.#zIndex;
  }

  get active(): boolean {
    return this.#active;
  }

  set active(value: boolean) {
    this.#active = value;
    this.refreshActivity();
  }

  get activeInHierarchy(): boolean {
    return this.#activeInHierarchy;
  }

  get parent(): Node | null {
    return this.#parent;
  }

  set parent(value: Node | null) {
    this.setParent(value);
  }

  get children(): readonly Node[] {
    return this.#children;
  }

  setParent(parent: Node | null, keepWorldPosition = false): void {
    if (parent === this.#parent) return;
    if (parent?.isChildOf(this)) throw new Error(`Node "${this.name}" cannot hang under itself`);
    const worldPosition = keepWorldPosition ? this.worldPosition : null;
    this.#link(this.isValid ? parent : null);
    if (worldPosition) this.setWorldPosition(worldPosition);
    this.refreshActivity();
  }

  addChild(child: Node): void {
    child.setParent(this);
  }

  insertChild(child: Node, index: number): void {
    child.setParent(this);
    child.setSiblingIndex(index);
  }

  removeChild(child: Node): void {
    if (child.#parent === this) child.setParent(null);
  }

  removeFromParent(): void {
    this.setParent(null);
  }

  destroyAllChildren(): void {
    for (const child of [...this.#children]) child.destroy();
  }

  getSiblingIndex(): number {
    return this.#parent ? this.#parent.#children.indexOf(this) : 0;
  }

  /** A negative index means last. */
  setSiblingIndex(index: number): void {
    if (!this.#parent) return;
    const siblings = this.#parent.#children;
    siblings.splice(siblings.indexOf(this), 1);
    siblings.splice(index < 0 ? siblings.length : index, 0, this);
  }

  /** Stable. By insertion, because from one frame to the next few children change places. */
  sortChildren(compare: (a: Node, b: Node) => number): void {
    const children = this.#children;
    for (let sorted = 1; sorted < children.length; sorted++) {
      const child = children[sorted];
      let place = sorted;
      for (; place > 0 && compare(children[place - 1], child) > 0; place--) children[place] = children[place - 1];
      children[place] = child;
    }
  }

  /** True for the node itself, too. */
  isChildOf(ancestor: Node | null): boolean {
    return this === ancestor || (this.#parent?.isChildOf(ancestor) ?? false);
  }

  getChildByName(name: string): Node | null {
    return this.#children.find(child => child.name === name) ?? null;
  }

  /** Names joined by "/"; the empty path is the node itself. */
  getChildByPath(path: string): Node | null {
    const names = path.split('/').filter(name => name !== '');
    return names.reduce<Node | null>((node, name) => node?.getChildByName(name) ?? null, this);
  }

  /** The first of that name, depth first. */
  findDescendant(name: string): Node | null {
    for (const child of this.#children) {
      const found = child.name === name ? child : child.findDescendant(name);
      if (found) return found;
    }
    return null;
  }

  /** Visits the node and then all below it. */
  walk(visit: (node: Node) => void): void {
    visit(this);
    for (const child of this.#children) child.walk(visit);
  }

  get components(): readonly Component[] {
    return this.#components;
  }

  addComponent<Kind extends Component>(kind: ComponentClass<Kind>): Kind {
    const component = new kind();
    component.bindToNode(this);
    this.#components = [...this.#components, component];
    component.loadOnce();
    component.followNode();
    return component;
  }

  getComponent<Kind extends Component>(kind: ComponentKind<Kind>): Kind | null {
    for (const component of this.#components) {
      if (component instanceof kind) return component;
    }
    return null;
  }

  getComponents<Kind extends Component>(kind: ComponentKind<Kind>): Kind[] {
    return this.#components.filter((component): component is Kind => component instanceof kind);
  }

  /** Depth first, beginning with the node itself. */
  getComponentInChildren<Kind extends Component>(kind: ComponentKind<Kind>): Kind | null {
    let found = this.getComponent(kind);
    for (const child of this.#children) found ??= child.getComponentInChildren(kind);
    return found;
  }

  getComponentsInChildren<Kind extends Component>(kind: ComponentKind<Kind>): Kind[] {
    const found: Kind[] = [];
    this.walk(node => found.push(...node.getComponents(kind)));
    return found;
  }

  /** For a component that is being destroyed. */
  forgetComponent(component: Component): void {
    this.#components = this.#components.filter(other => other !== component);
  }

  /** Tells the node's listeners and then, if the event bubbles, those of its ancestors. */
  dispatchEvent<Type extends keyof NodeEvents>(type: Type, ...values: NodeEvents[Type] & [NodeEvent]): void {
    const event: NodeEvent = values[0];
    for (let node: Node | null = this; node; node = node.#parent) {
      event.currentTarget = node;
      node.emit<Type>(type, ...values);
      if (!event.bubbles || event.propagationStopped) return;
    }
  }

  /** Ends the node, its children and its components, at once. */
  destroy(): void {
    if (this.#life !== 'alive') return;
    this.#life = 'ending';
    this.refreshActivity();
    this.owner?.handleNodeDestroyed();
    this.emit('destroyed', this);
    this.destroyAllChildren();
    for (const component of this.#components) component.destroy();
    this.#link(null);
    this.#life = 'destroyed';
    this.removeAllListeners();
  }

  /** Whether the place where the node hangs is part of the running scene. */
  protected hangsInScene(): boolean {
    return this.#parent ? this.#parent.#activeInHierarchy : false;
  }

  /** A whole branch wakes together: all of it has loaded before any of it is enabled. */
  protected refreshActivity(): void {
    if (this.#shouldBeActive() === this.#activeInHierarchy) return;
    const affected: Component[] = [];
    this.#spreadActivity(affected);
    for (const component of affected) component.loadOnce();
    for (const component of affected) component.followNode();
  }

  #shouldBeActive(): boolean {
    return this.#active && this.#life === 'alive' && this.hangsInScene();
  }

  #spreadActivity(affected: Component[]): void {
    if (this.#shouldBeActive() === this.#activeInHierarchy) return;
    this.#activeInHierarchy = !this.#activeInHierarchy;
    affected.push(...this.#components);
    for (const child of this.#children) child.#spreadActivity(affected);
  }

  #link(parent: Node | null): void {
    if (this.#parent) this.#parent.#children.splice(this.getSiblingIndex(), 1);
    this.#parent = parent;
    if (!parent) return;
    parent.#children.push(this);
    if (this.#behindParent) parent.hadChildBehind = true;
    if (this.#zIndex !== 0) scheduler.sortLater(parent);
  }
}
