import { CCLifeCycleMonitor } from '@/foundation/CCLifeCycleMonitor';
import { log } from '@/foundation/log';
import type { TaskManager } from '@/foundation/tasks/TaskManager';
import { UiComponent } from '@/toolkit/components/UiComponent';
import type { PackageItem } from '@/toolkit/PackageItem';
import { UiPackage } from '@/toolkit/UiPackage';
import { answerNodeSearches } from '@/ui/address/answerNodeSearches';
import { asView, fillContext } from './asView';
import { bindMembers } from './bindMembers';
import type { IView } from './IView';
import { PackageReferences } from './PackageReferences';

export enum ConstructType {
  unknown,
  /** The toolkit built the view as a part of another component. */
  fgui,
  /** Code made the view, which then loads its own package. */
  script,
}

/** What a view made from a UI package offers beyond every view. */
export interface PackageView {
  constructorType: ConstructType;
  /** A queue to run before the package is loaded; `onPreloadRes` fills it. */
  createPreloadTaskManager(): TaskManager | null;
  onPreloadRes(tasks: TaskManager): void;
  /** A queue to run between the binding and `onResourceLoaded`. */
  createCustomLoadTaskManager(): TaskManager | null;
  startCustomLoad(callback: () => void): void;
  /** The package could not be loaded. By default the view is bound all the same, without members. */
  onResourceFailed(): void;
  stopAllTransitions(): void;
}

export type FguiView = UiComponent & IView & PackageView;

/** Turns a kind of toolkit component into a view that loads its package and binds its members. */
export function asFguiView<Base extends UiComponent>(
  base: new () => Base,
): new <Context extends object = object>(
  context?: Context,
) => Base & IView<Context> & PackageView;
export function asFguiView(base: new () => UiComponent): unknown {
  return class extends asView(base) implements PackageView {
    constructorType = ConstructType.unknown;
    private readonly lifeCycle = this.container.addComponent(CCLifeCycleMonitor);

    constructor(context?: object) {
      super(context);
      this.name = this.viewName;
      this.bCallerValid = true;
      this.lifeCycle.setOnLoadCallback(() => this.onLoad());
      answerNodeSearches(this);
    }

    override onLoad(): void {
      if (this.constructorType !== ConstructType.unknown) return;
      this.constructorType = ConstructType.script;

      const preload = this.createPreloadTaskManager();
      if (preload) this.onPreloadRes(preload);
      this.runQueue(preload, () => this.constructFromUrl(this._getResourceName()));
    }

    override constructFromResource(): void {
      super.constructFromResource();
      if (this.constructorType === ConstructType.unknown) this.constructorType = ConstructType.fgui;
      this._bindNodeResource();
    }

    override isResourceLoaded(): boolean {
      return this.getCurrentAsyncValue('bResourceLoaded') === true;
    }

    override waitResourceLoaded(callback: () => void): void {
      this.monitorAsyncValueExists('bResourceLoaded', () => callback());
    }

    createPreloadTaskManager(): TaskManager | null {
      return null;
    }

    onPreloadRes(_tasks: TaskManager): void {}

    createCustomLoadTaskManager(): TaskManager | null {
      return null;
    }

    startCustomLoad(callback: () => void): void {
      this.runQueue(this.createCustomLoadTaskManager(), callback);
    }

    onResourceFailed(): void {
      this._bindNodeResource();
    }

    stopAllTransitions(): void {
      for (const transition of this.transitions) transition.stop();
    }

    private runQueue(tasks: TaskManager | null, then: () => void): void {
      if (!tasks) {
        then();
        return;
      }
      tasks.start(() => {
        if (this.bCallerValid) then();
      });
    }

    private constructFromUrl(url: string): void {
      const packageName = /^ui:\/\/(\S+)\//.exec(url)?.[1];
      if (UiPackage.getItemByUrl(url)) this.attach(url);
      else if (packageName) UiPackage.load(packageName, error => this.attach(url, error));
      else this.attach(url, 'pkgName not found!');
    }

    private attach(url: string, error?: unknown): void {
      if (!this.bCallerValid) return;

      const item = UiPackage.getItemByUrl(url);
      if (!item) {
        log.warn('FguiViewBase.constructFromUrl loadPackage error:', error ?? url);
        this.onResourceFailed();
        return;
      }
      this.packageItem = item;
      this.constructFromResource();
    }

    private _bindNodeResource(): void {
      FguiViewBase.addPackageReference(this.packageItem);
      this.readUserData();
      bindMembers(this);
      this.startCustomLoad(() => this.finishLoading());
    }

    /** A view that is placed inside a package gets its context from the layout. */
    private readUserData(): void {
      const text = this.data || this.userData;
      if (!text || typeof text !== 'string') return;
      try {
        fillContext(this.context, JSON.parse(text));
      } catch (error) {
        log.log('FguiViewBase._bindNodeResource 从baseUserData加载context出错：', this.viewName, error);
      }
    }

    private finishLoading(): void {
      try {
        this.onResourceLoaded();
      } catch (error) {
        log.error('FguiViewBase call view.onResourceLoaded has exception', error);
      }
      this.registerAsyncValue('bResourceLoaded', true);
      this.lifeCycle.setUpdateCallback(dt => this.update(dt));
    }
  };
}

/** The base of panels and widgets. A view holds its package, and those that it depends on, for as long as it lives. */
export class FguiViewBase<Context extends object = object> extends asFguiView(UiComponent)<Context> {
  static readonly ConstructType = ConstructType;
  /** Traces the life of label, button, combo box and progress bar views. */
  static DEBUG = false;
  static autoReleaseGUIPackage = false;
  private static references = new PackageReferences();

  override readonly viewType: string = 'FguiViewBase';

  /** From now on a package is released with its last view, unless its path is one of these. */
  static openGUIPackageAutoRelease(keptPaths: readonly string[]): void {
    FguiViewBase.autoReleaseGUIPackage = true;
    FguiViewBase.references = new PackageReferences();
    for (const path of keptPaths) FguiViewBase.letPackageNotAutoRelease(path);
  }

  static letPackageNotAutoRelease(path: string, isKept = true): void {
    if (isKept) FguiViewBase.references.keptPaths.add(path);
    else FguiViewBase.references.keptPaths.delete(path);
  }

  static addPackageReference(item?: PackageItem | null): void {
    if (item && FguiViewBase.autoReleaseGUIPackage) FguiViewBase.references.add(item);
  }

  static remPackageReference(item?: PackageItem | null): void {
    if (item && FguiViewBase.autoReleaseGUIPackage) FguiViewBase.references.remove(item);
  }

  override onDestroy(): void {
    super.onDestroy();
    FguiViewBase.remPackageReference(this.packageItem);
  }
}
