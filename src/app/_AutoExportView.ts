/*
 * Gathers the view classes of the game's areas into one map and sorts them by base class into
 * scenes, panels and custom views. The map's type also feeds the Views interface, so a class added
 * to an area's list becomes known to the type checker and to the running game together.
 * Initializer starts the registration after the game's managers.
 */
import { actorViews } from '@/battle/actor/views';
import { channelViews } from '@/channel/views';
import { registerComponents } from '@/engine/prefab/componentRegistry';
import { battleViews } from '@/screens/battle/views';
import { growthViews } from '@/screens/growth/views';
import { modeViews } from '@/screens/modes/views';
import { sideGameViews } from '@/sidegame/views';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { ObjectFactory } from '@/toolkit/ObjectFactory';
import { CCViewContext } from '@/ui/scene/CCViewContext';
import { SceneBase } from '@/ui/scene/SceneBase';
import { EmptyComponentFileName } from '@/ui/small/EmptyComponentFileName';
import { test_resolution } from '@/ui/small/test_resolution';
import { ViewManager } from '@/ui/ViewManager';
import type { ViewClass } from '@/ui/ViewRegistry';
import { CustomPanelBase } from '@/ui/view/CustomPanelBase';
import type { FguiView } from '@/ui/view/FguiViewBase';
import { PanelBase } from '@/ui/view/PanelBase';
import { frameworkViews } from '@/ui/views';
import { PanelLoading } from './loading/PanelLoading';
import { SceneMain } from './SceneMain';

/**
 * The resource name is asked of the class itself, as no instance exists when it is registered.
 */
export type RegisteredView = (ViewClass<SceneBase> | ViewClass<FguiView>) & { getResourceName(): string };

/** Every view class of the game by its name. Each area keeps its own list. */
export const allViews = () => ({
  PanelLoading,
  SceneMain,
  ...frameworkViews(),
  ...actorViews(),
  ...battleViews(),
  ...growthViews(),
  ...modeViews(),
  ...sideGameViews(),
  ...channelViews(),
});

/**
 * Merges the keys of allViews into Views. The type comes from the function's result, so no second
 * list has to be kept in step.
 */
declare module '@/ui/viewTypes' {
  interface Views extends ReturnType<typeof allViews> {}
}

export class _AutoExportView {
  /** From now on panels open by name, scenes get their view, and packages build the game's widgets. */
  static registerViewClass(): void {
    CustomPanelBase.clock = mgrGameTimer;
    // Empties what an earlier launch in the same process has left.
    CustomPanelBase.views.clear();
    registerComponents({ CCViewContext, EMPTY_COMPONENT: EmptyComponentFileName, test_resolution });
    // The type argument makes the compiler check that each listed class fits RegisteredView.
    for (const viewClass of Object.values<RegisteredView>(allViews())) registerView(viewClass);
  }
}

/**
 * Whatever is neither a scene nor a panel ends up as a custom view, without complaint. Only these
 * are also tied to their resource address in ObjectFactory.
 */
export function registerView(viewClass: RegisteredView): void {
  const address = viewClass.getResourceName();
  if (derivesFrom(viewClass, SceneBase)) {
    ViewManager.registerSceneViewClass(viewClass);
  } else if (derivesFrom(viewClass, PanelBase)) {
    ViewManager.registerPanelViewClass(viewClass);
  } else {
    ViewManager.registerCustomViewClass(viewClass);
    ObjectFactory.setExtension(address, viewClass);
  }
}

/**
 * Looks along the prototype chain, so a class at any depth below the base counts, but the base
 * itself doesn't: PanelBase passed to registerView would become a custom view.
 */
function derivesFrom<View>(viewClass: ViewClass<unknown>, base: new () => View): viewClass is ViewClass<View> {
  return viewClass.prototype instanceof base;
}
