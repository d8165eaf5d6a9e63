/*
 * Forwards the component callbacks of a node to functions that can be set and exchanged from
 * outside. The engine calls the overridden methods, and each looks up its hook at that moment, so
 * a change counts from the next call on. A hook that is unset or null is skipped.
 */
import { Component } from '@/engine/Component';
import { Node } from '@/engine/Node';

type Hook = (() => void) | null;
type FrameHook = ((dt: number) => void) | null;

/** Hands a node's life cycle to something that is no component itself. */
export class CCLifeCycleMonitor extends Component {
  fOnLoad?: Hook;
  fStart?: Hook;
  fUpdate?: FrameHook;
  fLateUpdate?: FrameHook;
  fOnDestroy?: Hook;
  fOnEnable?: Hook;
  fOnDisable?: Hook;

  /** Watches a node from a new child of it. Destroying that child ends the watch and leaves the node alone. */
  static attachBelow(parent: Node, hooks: { fOnLoad?: Hook; fOnDestroy?: Hook }): Node {
    const child = new Node('monitor');
    // The hooks are filled in before the child joins its parent, so whatever life cycle call
    // follows from joining finds them in place.
    Object.assign(child.addComponent(CCLifeCycleMonitor), hooks);
    parent.addChild(child);
    return child;
  }

  /**
   * Only stores the callback: one that is set after `onLoad` has run is not called for it. Null
   * takes it away again.
   */
  setOnLoadCallback(callback: Hook): void {
    this.fOnLoad = callback;
  }

  setStartCallback(callback: Hook): void {
    this.fStart = callback;
  }

  setUpdateCallback(callback: FrameHook): void {
    this.fUpdate = callback;
  }

  setLateUpdateCallback(callback: FrameHook): void {
    this.fLateUpdate = callback;
  }

  setOnDestroyCallback(callback: Hook): void {
    this.fOnDestroy = callback;
  }

  setOnEnableCallback(callback: Hook): void {
    this.fOnEnable = callback;
  }

  setOnDisableCallback(callback: Hook): void {
    this.fOnDisable = callback;
  }

  override onLoad(): void {
    this.fOnLoad?.();
  }

  override start(): void {
    this.fStart?.();
  }

  override update(dt: number): void {
    this.fUpdate?.(dt);
  }

  override lateUpdate(dt: number): void {
    this.fLateUpdate?.(dt);
  }

  override onDestroy(): void {
    this.fOnDestroy?.();
  }

  override onEnable(): void {
    this.fOnEnable?.();
  }

  override onDisable(): void {
    this.fOnDisable?.();
  }
}
