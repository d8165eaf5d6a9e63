import type { ValueCallback, WantedValue } from './SyncMonitor';

/** The class of a bound member: a toolkit object, a controller, a transition, a node or a component. */
export type MemberKind = abstract new (...args: never[]) => object;

/** By its name in the resource: the kind of a member, with the name of its click handler where that is unusual. */
export type BindingConfig = Record<string, MemberKind | readonly [kind: MemberKind, handler?: string]>;

/** What every view offers, whether it is made from a UI package or from engine nodes. */
export interface IView<Context extends object = object> {
  readonly viewName: string;
  /** The base from which the view derives, such as "PanelBase". */
  readonly viewType: string;
  /** What the view was opened with. */
  context: Context;
  /** The bus and the view events forget a view once this is false. */
  bCallerValid: boolean;

  _getResourceName(): string;
  _getResourceBindingConfig(): BindingConfig;
  isTriggerOpenEventWhenResourceLoaded(): boolean;

  /** The view has entered the live scene. */
  onLoad(): void;
  /** The members are bound. An override calls the base first. */
  onResourceLoaded(): void;
  /** Runs every frame once the resource is loaded. */
  update(dt: number): void;
  onDestroy(): void;

  isResourceLoaded(): boolean;
  waitResourceLoaded(callback: () => void): void;

  registerAsyncValue(key: string, value: unknown): void;
  unregisterAsyncValue(key: string): void;
  getCurrentAsyncValue(key: string): unknown;
  monitorAsyncValue(key: string, wanted: WantedValue, callback: ValueCallback): void;
  monitorAsyncValueExists(key: string, callback: ValueCallback): void;
  monitorAsyncValueValid(key: string, callback: ValueCallback): void;
}
