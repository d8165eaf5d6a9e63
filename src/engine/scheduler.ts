import type { Component } from './Component';
import type { Node } from './Node';
import { world } from './world';

type Hook = 'onLoad' | 'onEnable' | 'start' | 'onDisable' | 'onDestroy';

/** One broken component must not stop the others. */
export function runHook(component: Component, hook: Hook): void {
  runMethod(component, component[hook], 0);
}

function runMethod(component: Component, method: ((seconds: number) => void) | undefined, seconds: number): void {
  try {
    method?.call(component, seconds);
  } catch (error) {
    world.reportError(error);
  }
}

/** Knows which components run, in the order in which they were enabled, and what is left to do before drawing. */
class Scheduler {
  private readonly waiting = new Set<Component>();
  private readonly updating = new Set<Component>();
  private readonly lateUpdating = new Set<Component>();
  private readonly unsorted = new Set<Node>();

  add(component: Component): void {
    if (component.start || component.update || component.lateUpdate) this.waiting.add(component);
  }

  remove(component: Component): void {
    this.waiting.delete(component);
    this.updating.delete(component);
    this.lateUpdating.delete(component);
  }

  /** Starts all that was enabled since the last call, and what that enables in turn. */
  start(): void {
    for (const component of this.waiting) {
      this.waiting.delete(component);
      if (component.update) this.updating.add(component);
      if (component.lateUpdate) this.lateUpdating.add(component);
      if (component.start) component.startOnce();
    }
  }

  update(seconds: number): void {
    for (const component of this.updating) runMethod(component, component.update, seconds);
  }

  lateUpdate(seconds: number): void {
    for (const component of this.lateUpdating) runMethod(component, component.lateUpdate, seconds);
  }

  /** However many children change their `zIndex`, their parent is sorted once a frame. */
  sortLater(parent: Node): void {
    this.unsorted.add(parent);
  }

  sort(): void {
    for (const parent of this.unsorted) {
      this.unsorted.delete(parent);
      parent.sortChildren(byZIndex);
    }
  }

  reset(): void {
    for (const set of [this.waiting, this.updating, this.lateUpdating, this.unsorted]) set.clear();
  }
}

const byZIndex = (a: Node, b: Node) => a.drawOrder - b.drawOrder;

export const scheduler = new Scheduler();
