import type { Painter } from './draw/Painter';
import type { Node } from './Node';
import { runHook, scheduler } from './scheduler';

export type ComponentClass<Kind extends Component = Component> = new () => Kind;
export type ComponentKind<Kind extends Component = Component> = abstract new (...values: never[]) => Kind;

/** Behaviour on a node. Make one with `addComponent`. */
export class Component {
  #node: Node | null = null;
  #enabled = true;
  #loaded = false;
  #started = false;
  #running = false;
  #destroyed = false;

  /** Once, when the node first becomes active in the running scene. */
  onLoad?(): void;
  onEnable?(): void;
  /** Once, before the first update. */
  start?(): void;
  update?(seconds: number): void;
  lateUpdate?(seconds: number): void;
  onDisable?(): void;
  /** Only after `onLoad`. */
  onDestroy?(): void;
  /** Draws in the node's space, under its children. Never called where there is no screen. */
  draw?(painter: Painter): void;

  get node(): Node {
    if (!this.#node) throw new Error(`${this.constructor.name} is on no node yet`);
    return this.#node;
  }

  get isValid(): boolean {
    return !this.#destroyed;
  }

  get enabled(): boolean {
    return this.#enabled;
  }

  set enabled(value: boolean) {
    this.#enabled = value;
    this.followNode();
  }

  get enabledInHierarchy(): boolean {
    return this.#running;
  }

  getComponent<Kind extends Component>(kind: ComponentKind<Kind>): Kind | null {
    return this.node.getComponent(kind);
  }

  addComponent<Kind extends Component>(kind: ComponentClass<Kind>): Kind {
    return this.node.addComponent(kind);
  }

  destroy(): void {
    if (this.#destroyed) return;
    this.#destroyed = true;
    this.followNode();
    if (this.#loaded) runHook(this, 'onDestroy');
    this.#node?.forgetComponent(this);
  }

  /** When a node is copied: takes the original's fields. `copyOf` knows the copies of the tree's nodes and components. */
  copyFrom(original: this, copyOf: (value: unknown) => object | undefined): void {
    const translate = (value: unknown) => copyOf(value) ?? value;
    for (const [key, value] of Object.entries(original)) {
      Reflect.set(this, key, Array.isArray(value) ? value.map(translate) : translate(value));
    }
  }

  /** For the node. */
  bindToNode(node: Node): void {
    this.#node = node;
  }

  /** For the node: runs `onLoad` when it is due. */
  loadOnce(): void {
    if (this.#loaded || this.#destroyed || !this.#node?.activeInHierarchy) return;
    this.#loaded = true;
    runHook(this, 'onLoad');
  }

  /** For the scheduler: runs `start` when it is due. */
  startOnce(): void {
    if (this.#started) return;
    this.#started = true;
    runHook(this, 'start');
  }

  /** For the node: runs `onEnable` or `onDisable` when one is due. */
  followNode(): void {
    const running = this.#loaded && this.#enabled && !this.#destroyed && this.node.activeInHierarchy;
    if (running === this.#running) return;
    this.#running = running;
    if (running) scheduler.add(this);
    else scheduler.remove(this);
    runHook(this, running ? 'onEnable' : 'onDisable');
  }
}
