/*
 * Builds, over a given base class, an abstract class with what views share, and reports their
 * opening and closing to ViewManager. The named values live on the view itself, because its
 * monitor takes the view as container: storing under a key also sets the field of that name. A
 * concrete view supplies the loading. fillContext stands apart and completes a context from
 * defaults.
 */
import { ViewManager } from '@/ui/ViewManager';
import { viewNameOf } from './defineView';
import type { BindingConfig, IView } from './IView';
import { SyncMonitor, type ValueCallback, type WantedValue } from './SyncMonitor';

/** Gives a toolkit component or an engine node what all views share: a name, a context, named values and reports. */
export function asView<Base extends object>(
  base: new () => Base,
): new <Context extends object = object>(
  context?: Context,
) => Base & IView<Context>;
export function asView(base: new () => object): unknown {
  abstract class View extends base implements IView {
    abstract readonly viewType: string;
    /**
     * Runs inside the constructor, before a subclass has set its own fields, so an override of
     * _getResourceName must not read those.
     */
    readonly viewName = viewNameOf(this._getResourceName());
    context: object;
    bCallerValid = false;
    private readonly _monitor = new SyncMonitor(this);

    constructor(context?: object) {
      super();
      this.context = context ?? {};
    }

    abstract onLoad(): void;
    abstract isResourceLoaded(): boolean;
    abstract waitResourceLoaded(callback: () => void): void;

    _getResourceName(): string {
      return '';
    }

    _getResourceBindingConfig(): BindingConfig {
      return {};
    }

    isTriggerOpenEventWhenResourceLoaded(): boolean {
      return true;
    }

    onResourceLoaded(): void {
      if (this.isTriggerOpenEventWhenResourceLoaded()) ViewManager.onViewOpen(this);
    }

    update(_dt: number): void {}

    onDestroy(): void {
      // Cleared before the report, so that code run by onViewClose already finds the view invalid.
      this.bCallerValid = false;
      ViewManager.onViewClose(this);
    }

    registerAsyncValue(key: string, value: unknown): void {
      this._monitor.registerAsyncValue(key, value);
    }

    unregisterAsyncValue(key: string): void {
      this._monitor.unregisterAsyncValue(key);
    }

    getCurrentAsyncValue(key: string): unknown {
      return this._monitor.getCurrentAsyncValue(key);
    }

    monitorAsyncValue(key: string, wanted: WantedValue, callback: ValueCallback): void {
      this._monitor.monitorAsyncValue(key, wanted, callback);
    }

    monitorAsyncValueExists(key: string, callback: ValueCallback): void {
      this._monitor.monitorAsyncValueExists(key, callback);
    }

    monitorAsyncValueValid(key: string, callback: ValueCallback): void {
      this._monitor.monitorAsyncValueValid(key, callback);
    }
  }
  return View;
}

/** Fills the keys that a context lacks. What the opener gave wins. */
export function fillContext(context: object, defaults: object): void {
  for (const [key, value] of Object.entries(defaults)) {
    // Null counts as lacking, but 0, false and '' count as given: { level: 0, name: null } with
    // defaults { level: 5, name: 'a' } becomes { level: 0, name: 'a' }.
    if (Reflect.get(context, key) == null) Reflect.set(context, key, value);
  }
}
