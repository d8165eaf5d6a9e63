/*
 * Builds view bases out of toolkit controls by running each through `asFguiView` and adding a
 * trace to its life cycle steps. The label, combo box and progress bar bases are used as they
 * come, while the button base also forwards its clicks to the view manager. Loading and binding
 * stay in the inherited code.
 */
import { log } from '@/foundation/log';
import { GLabel } from '@/toolkit/components/GLabel';
import { GProgressBar } from '@/toolkit/components/GProgressBar';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComboBox } from '@/toolkit/components/UiComboBox';
import type { UiComponent } from '@/toolkit/components/UiComponent';
import { ViewManager } from '@/ui/ViewManager';
import { asFguiView, FguiViewBase, type PackageView } from './FguiViewBase';
import type { IView } from './IView';

// The bases of widgets that are a label, a button, a combo box or a progress bar. They never release their package.

function asControlView<Base extends UiComponent>(
  base: new () => Base,
  viewType: string,
): new <Context extends object = object>(
  context?: Context,
) => Base & IView<Context> & PackageView;
function asControlView(base: new () => UiComponent, viewType: string): unknown {
  // The flag is read at each step, so tracing can be switched on while views are alive.
  const trace = (step: string, detail: unknown) => {
    if (FguiViewBase.DEBUG) log.warn(`${viewType}.${step}`, detail);
  };

  return class extends asFguiView(base) {
    override readonly viewType = viewType;

    constructor(context?: object) {
      super(context);
      trace('constructor', context);
    }

    /**
     * Traced before the base call, because with no preload queue and a package already present
     * that call can run straight through to `onResourceLoaded`; tracing afterwards would reverse
     * the log.
     */
    override onLoad(): void {
      trace('onLoad', this.viewName);
      super.onLoad();
    }

    override onResourceLoaded(): void {
      trace('onResourceLoaded', this.viewName);
      super.onResourceLoaded();
    }

    override onDestroy(): void {
      trace('onDestroy', this.viewName);
      super.onDestroy();
    }
  };
}

export const CustomLabelBase = asControlView(GLabel, 'CustomLabelBase');
export const CustomComboBoxBase = asControlView(UiComboBox, 'CustomComboBoxBase');
export const CustomProgressBarBase = asControlView(GProgressBar, 'CustomProgressBarBase');

/** Reports a click on itself as a view event without a variable. */
export class CustomButtonBase<Context extends object = object> extends asControlView(
  UiButton,
  'CustomButtonBase',
)<Context> {
  /**
   * The click listener is added only after loading, so an override in a subclass has to call this
   * one or its clicks go unreported.
   */
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.onClick(() => ViewManager.onButtonClick(this, ''));
  }
}
