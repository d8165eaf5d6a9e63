/*
 * Supplies a small package with a cell, a dialog and a full-screen panel, so that tests of views
 * and guides do not depend on the game's own layouts. The classes bind their members to parts of
 * the layouts by name, and addTestViews has to run before one of them is opened. The dialog writes
 * what happens to it into calls, which tests read back.
 */
import { registerView } from '@/app/_AutoExportView';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiList } from '@/toolkit/components/UiList';
import { Controller } from '@/toolkit/motion/Controller';
import { GGraph } from '@/toolkit/objects/GGraph';
import { UiText } from '@/toolkit/text/UiText';
import { UiPackage } from '@/toolkit/UiPackage';
import { ViewManager } from '@/ui/ViewManager';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { FguiViewBase } from '@/ui/view/FguiViewBase';
import { PanelBase, PanelStype } from '@/ui/view/PanelBase';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { button } from '../../content/ui/kit/buttons';
import { frame } from '../../content/ui/kit/frames';
import { component, dialog, graph, instance, list, panel, text, widget } from '../../content/ui/kit/objects';

export class TestCell extends defineView(CustomComponentBase<{ tone?: string }>, 'ui://test/TestCell', () => ({
  CC_labelName: UiText,
})) {}

/**
 * Parts are reached without their prefix, CC_buttonOk as buttonOk. Its click goes to
 * onClickButtonOk, while cc_buttonArea names its own handler, onArea.
 */
export class TestDialog extends defineView(PanelBase<{ itemId?: number }>, 'ui://test/TestDialog', () => ({
  CC_labelName: UiText,
  CC_cell: TestCell,
  CC_list: UiList,
  CC_state: Controller,
  CC_buttonOk: UiButton,
  cc_buttonArea: [GGraph, 'onArea'],
})) {
  readonly calls: string[] = [];

  override isClickShadowClose(): boolean {
    return true;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Calls a guarded method from inside the loading hook itself, before 'loaded' is noted, so the
    // order in calls tells whether it was held back.
    this.note('held inside');
    this.list.numItems = 3;
    this.calls.push('loaded');
  }

  @requireResourceLoaded
  note(call: string): void {
    this.calls.push(call);
  }

  onClickButtonOk(): void {
    this.calls.push('ok');
  }

  onArea(): void {
    this.calls.push('area');
  }
}

export class TestScreen extends defineView(PanelBase, 'ui://test/TestScreen') {
  override _getPanelStyle(): PanelStype {
    return PanelStype.full;
  }

  override isHideAllBottomPanel(): boolean {
    return true;
  }
}

/**
 * The nested 'earlier' has the same name as the dialog's own 'later' and stands before it, so a
 * search that goes deep first would bind the wrong label.
 */
const components = {
  TestCell: widget({ size: 80 }, [text('CC_labelName', 'of the cell')]),
  TestScreen: panel({}, []),
  TestDialog: dialog({ size: [600, 400], controllers: { CC_state: ['first', 'second'] } }, [
    frame(),
    component('', { size: 10 }, [text('CC_labelName', 'earlier')]),
    text('CC_labelName', 'later', { at: [40, 30] }),
    instance('CC_cell', 'ui://test/TestCell', { at: [460, 40], userData: { tone: 'red' } }),
    list('CC_list', { at: [40, 140], size: [400, 80], item: 'ui://test/TestCell', columns: 5 }),
    graph('cc_buttonArea', { at: [40, 280], size: 80, color: '#3CC8AA' }),
    button('CC_buttonOk', '确定', { right: 40, bottom: 40 }),
  ]),
};

/** Adds the package "test" and its views to the running game. */
export function addTestViews({ isKept = true } = {}): void {
  UiPackage.add({ name: 'test', components, dependencies: [] });
  FguiViewBase.letPackageNotAutoRelease('fgui/test', isKept);
  for (const viewClass of [TestCell, TestDialog, TestScreen]) registerView(viewClass);
}

/**
 * Hands back the same view, so a test can open and keep it in one expression. Callers let the game
 * rest before they use its parts.
 */
export function open<Panel extends PanelBase>(view: Panel): Panel {
  ViewManager.openPanel(view);
  return view;
}
