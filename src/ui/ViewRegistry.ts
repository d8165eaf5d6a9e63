/*
 * Keeps one table of classes for each kind of view (scene, panel, custom and prefab) and makes
 * views from three of them. Classes enter under their VIEW_NAME and must be registered before a
 * view is made by name. The create methods look the class up and construct it with the context as
 * its only argument; an unknown name gives a warning and null instead of an exception. Scene
 * classes are only stored here, for the subclass to use when it enters a scene.
 */
import { log } from '@/foundation/log';
import type { PrefabBase } from './scene/PrefabBase';
import type { SceneBase } from './scene/SceneBase';
import { ViewEvents } from './ViewEvents';
import type { FguiView } from './view/FguiViewBase';
import type { PanelBase } from './view/PanelBase';
import type { CustomNamed, PanelNamed, WithContext } from './viewTypes';

/**
 * The constructor's parameter is typed never, so a class with any type of context fits. In return,
 * a direct call can pass no context, which is why construct goes through Reflect.
 */
export interface ViewClass<View> {
  readonly VIEW_NAME: string;
  new (context?: never): View;
}

/** The side of the view manager that knows the view classes by name and makes views of them. */
export class ViewRegistry extends ViewEvents {
  /**
   * The four tables are separate, so one name may stand for a view in each of them. Within a
   * table, a later class with the same name replaces the earlier one.
   */
  protected static readonly sceneName_2_sceneViewClass = new Map<string, ViewClass<SceneBase>>();
  protected static readonly viewName_2_panelViewClass = new Map<string, ViewClass<PanelBase>>();
  protected static readonly viewName_2_customViewClass = new Map<string, ViewClass<FguiView>>();
  protected static readonly prefabName_2_prefabViewClass = new Map<string, ViewClass<PrefabBase>>();

  static registerSceneViewClass(viewClass: ViewClass<SceneBase>): void {
    this.sceneName_2_sceneViewClass.set(viewClass.VIEW_NAME, viewClass);
  }

  static registerPanelViewClass(viewClass: ViewClass<PanelBase>): void {
    this.viewName_2_panelViewClass.set(viewClass.VIEW_NAME, viewClass);
  }

  static registerCustomViewClass(viewClass: ViewClass<FguiView>): void {
    this.viewName_2_customViewClass.set(viewClass.VIEW_NAME, viewClass);
  }

  static registerPrefabViewClass(viewClass: ViewClass<PrefabBase>): void {
    this.prefabName_2_prefabViewClass.set(viewClass.VIEW_NAME, viewClass);
  }

  static isSceneViewName(name: string): boolean {
    return this.sceneName_2_sceneViewClass.has(name);
  }

  static isPanelViewName(name: string): boolean {
    return this.viewName_2_panelViewClass.has(name);
  }

  static isCustomViewName(name: string): boolean {
    return this.viewName_2_customViewClass.has(name);
  }

  static isPrefabViewName(name: string): boolean {
    return this.prefabName_2_prefabViewClass.has(name);
  }

  /**
   * Goes by the name alone: a class counts if its VIEW_NAME is registered, even when another class
   * is registered under it.
   */
  static isPrefabViewClass(viewClass: object): boolean {
    return 'VIEW_NAME' in viewClass && this.isPrefabViewName(String(viewClass.VIEW_NAME));
  }

  static getPrefabViewClass(name: string): ViewClass<PrefabBase> | null {
    return this.prefabName_2_prefabViewClass.get(name) ?? null;
  }

  /** A panel that is on no layer yet. */
  static createPanel<Name extends string>(viewName: Name, ...context: WithContext<Name>): PanelNamed<Name> | null;
  static createPanel(viewName: string, context?: object | null): unknown {
    // Nothing is added to a layer here; pass the panel to openPanel to show it.
    return this.makePanel('createPanel', viewName, context);
  }

  static createCustom<Name extends string>(viewName: Name, ...context: WithContext<Name>): CustomNamed<Name> | null;
  static createCustom(viewName: string, context?: object | null): unknown {
    const viewClass = this.viewName_2_customViewClass.get(viewName);
    if (viewClass) return construct(viewClass, context);
    log.warn('ViewManager.createCustom view class not found!', viewName);
    return null;
  }

  static createPrefab(viewName: string, context?: object | null): PrefabBase | null {
    const viewClass = this.getPrefabViewClass(viewName);
    if (viewClass) return construct(viewClass, context);
    log.warn('ViewManager.createPrefab viewClass not found!', viewName);
    return null;
  }

  /**
   * Shared by createPanel and openPanel; the operation only tells the two apart in the warning.
   */
  protected static makePanel(operation: string, viewName: string, context?: object | null): PanelBase | null {
    const viewClass = this.viewName_2_panelViewClass.get(viewName);
    if (viewClass) return construct(viewClass, context);
    log.warn(`ViewManager.${operation} panelClass not found! viewName=[%s] context=[%s]`, viewName, describe(context));
    return null;
  }
}

/** The context's type was checked where the view was named. */
function construct<View>(viewClass: ViewClass<View>, context?: object | null): View {
  // A context left out arrives in the constructor as undefined.
  return Reflect.construct(viewClass, [context]);
}

function describe(context?: object | null): string {
  // Used only for the warning, which must not throw itself. A missing context gives {}, and one
  // that cannot be turned into JSON is reduced to its keys, such as {view,itemId}.
  try {
    return JSON.stringify(context ?? {});
  } catch {
    // It refers to itself, as any context does that holds a view or a node.
    return `{${Object.keys(context ?? {}).join()}}`;
  }
}
