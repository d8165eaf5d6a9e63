// The page's side of the touch test: a panel with one thing for each kind of touch.
import { UiButton } from '@/toolkit/components/UiButton';
import { UiList } from '@/toolkit/components/UiList';
import type { GEvent } from '@/toolkit/input/GEvent';
import { GGraph } from '@/toolkit/objects/GGraph';
import { GTextInput } from '@/toolkit/text/GTextInput';
import { UiPackage } from '@/toolkit/UiPackage';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';
import { button } from '../../../content/ui/kit/buttons';
import { frame } from '../../../content/ui/kit/frames';
import { graph, list, panel, text, widget } from '../../../content/ui/kit/objects';
import { inputField } from '../../../content/ui/kit/widgets';
import { textsOf } from '../../../tools/headless/findObjects';
import { step, until } from '../../../tools/shot/scene';

const components = {
  Row: widget({ kind: 'label', size: [500, 50] }, [text('title', '')]),
  TouchPanel: panel({ size: [600, 1000] }, [
    frame(),
    button('CC_buttonOk', '确定', { at: [50, 50] }),
    graph('CC_buttonShape', { at: [400, 50], size: 100, color: '#3CC8AA' }),
    graph('CC_handle', { at: [50, 200], size: 80, color: '#EE4B35' }),
    inputField('CC_input', { at: [50, 320], width: 500 }),
    list('CC_list', { at: [50, 440], size: [500, 500], item: 'ui://touches/Row' }),
  ]),
};

const heard: string[] = [];

/**
 * Has one part for each kind of touch and writes what reaches it to `heard`. Its parts are read
 * without their `CC_` prefix, so `CC_handle` is `this.handle`.
 */
class TouchPanel extends defineView(PanelBase, 'ui://touches/TouchPanel', () => ({
  CC_buttonOk: UiButton,
  CC_buttonShape: GGraph,
  CC_handle: GGraph,
  CC_input: GTextInput,
  CC_list: UiList,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    FguiTools.registerTouchHandler(this.handle, event => {
      // The handle follows the finger by the distance of each event. Moves leave no note,
      // otherwise a single drag would fill the list; the other events are noted as a click or by
      // their name.
      this.handle.x += event._deltaX;
      if (!event.bMove) heard.push(event.bClicked ? 'handle clicked' : `handle ${event.name}`);
    });
    this.list.setVirtual();
    // A row shows its own index, so the texts on view tell how far the list is scrolled.
    this.list.itemRenderer = (index, row) => {
      row.text = `${index}`;
    };
    // Set after the renderer, which has to be there when rows are filled.
    this.list.numItems = 1000;
    this.list.onClickItem(index => heard.push(`row ${index}`));
  }

  onClickButtonOk(event: GEvent): void {
    heard.push(`ok ${event.clickCount}`);
  }

  onClickButtonShape(): void {
    heard.push('shape');
  }
}

/**
 * Set by `open`. `state` reads it unchecked, so `open` has to come first.
 */
let view: TouchPanel;

export async function open(): Promise<void> {
  await until(() => ViewManager.bInited && !ViewManager.isPanelOpening('PanelLoading'));
  await step(0.5);
  ViewManager.closeAllPanels(true);
  // The package is added before the panel is made and opened, since the panel's address points
  // into it.
  UiPackage.add({ name: 'touches', components, dependencies: [] });
  view = new TouchPanel();
  ViewManager.openPanel(view);
  await step(0.5);
}

export { spotOf } from './service';

/**
 * Hands over the notes and empties the list, so each call tells what came since the last.
 */
export const takeHeard = () => heard.splice(0);

export const state = () => ({
  shapeScale: view.buttonShape.scaleX,
  handleX: view.handle.x,
  typed: view.input.text,
  rows: textsOf(view.list).map(Number),
});
