import type { Component } from '@/engine/Component';
import { director } from '@/engine/director';
import { Node } from '@/engine/Node';
import { CCLifeCycleMonitor } from '@/foundation/CCLifeCycleMonitor';
import { log } from '@/foundation/log';
import { answerNodeSearches } from '@/ui/address/answerNodeSearches';
import { ViewManager } from '@/ui/ViewManager';
import { asView, fillContext } from '@/ui/view/asView';
import { bindingsOf, viewNameOf } from '@/ui/view/defineView';
import type { MemberKind } from '@/ui/view/IView';
import { CCViewContext } from './CCViewContext';

/** The base of views that are made of engine nodes: a scene, a prefab, or nodes built in code. */
export class CCViewBase<Context extends object = object> extends asView(Node)<Context> {
  override readonly viewType: string = 'CCViewBase';
  nodeResource: Node | null = null;

  constructor(context?: Context) {
    super(context);
    this.name = this.viewName;
    const lifeCycle = this.addComponent(CCLifeCycleMonitor);
    lifeCycle.setOnLoadCallback(() => this.onLoad());
    lifeCycle.setUpdateCallback(dt => this.update(dt));
    lifeCycle.setLateUpdateCallback(dt => this.lateUpdate(dt));
  }

  override onLoad(): void {
    this.bCallerValid = true;
    answerNodeSearches(this);
    this._loadResource();
  }

  _loadResource(): void {}

  lateUpdate(_dt: number): void {}

  override isResourceLoaded(): boolean {
    return this.nodeResource?.isValid === true;
  }

  override waitResourceLoaded(callback: () => void): void {
    this.monitorAsyncValueValid('nodeResource', () => callback());
  }

  protected _bindNodeResource(resource: Node): void {
    for (const child of ownChildren(resource)) injectPrefabViews(child);
    const nodes = new Map([[resource.name, resource]]);
    for (const child of ownChildren(resource)) collectNames(child, nodes);

    const defaults = resource.getComponent(CCViewContext);
    if (defaults) {
      const entries = defaults.getPropertyKeys().map(key => [key, Reflect.get(defaults, key)]);
      fillContext(this.context, Object.fromEntries(entries));
    }

    for (const { name, field, kind } of bindingsOf(this)) {
      const node = nodes.get(name);
      if (!node) log.warn('ViewBase._loadResource node not found!', name);
      else
        Reflect.set(this, field, isComponentKind(kind) ? (node.getComponent(kind) ?? node.addComponent(kind)) : node);
    }
    this.adoptResource(resource);
  }

  /** The view lives as long as this node does. */
  protected adoptResource(resource: Node): void {
    resource.once('destroyed', () => this.onDestroy());
    this.nodeResource = resource;
    try {
      this.onResourceLoaded();
    } catch (error) {
      log.error('CCViewBase call view.onResourceLoaded has exception', error);
    }
    this.registerAsyncValue('nodeResource', resource);
  }
}

/** What stays through a change of scene, such as the user interface with its panels, is only a guest in it. */
function ownChildren(resource: Node): Node[] {
  return resource.children.filter(child => !director.isPersistent(child));
}

function isComponentKind(kind: MemberKind): kind is new () => Component {
  return kind !== Node && !(kind.prototype instanceof Node);
}

/** A nested prefab whose name is that of a prefab view gets such a view. */
function injectPrefabViews(node: Node): void {
  if (!node.prefabPath) {
    for (const child of [...node.children]) injectPrefabViews(child);
    return;
  }
  const viewClass = ViewManager.getPrefabViewClass(viewNameOf(node.prefabPath));
  if (viewClass) new viewClass()._injectToNodeResource(node);
}

/** A later name wins. The inside of a nested prefab is not this view's. */
function collectNames(node: Node, nodes: Map<string, Node>): void {
  if (node.name) nodes.set(node.name, node);
  if (node.prefabPath) return;
  for (const child of node.children) collectNames(child, nodes);
}
