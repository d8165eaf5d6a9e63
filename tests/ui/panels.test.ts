/*
 * Opens small test dialogs and screens in a fresh game and checks what a panel promises from
 * binding to closing, along with the way the screen is fitted and scenes are changed. Most tests
 * drive the game as a player would, by taps and resizes, and several then read a list of calls
 * whose order is the point. `open` hands back a test panel that can be used at once, but its
 * transition may still run, so a test waits with `game.rest()` before a tap that has to reach a
 * dialog.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { Panels } from '@/config/Panels';
import { Camera } from '@/engine/Camera';
import { director } from '@/engine/director';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { ResolutionAdapterMode } from '@/foundation/GlobalBase';
import { MsgHandler } from '@/foundation/MsgHandler';
import { UiPackage } from '@/toolkit/UiPackage';
import { SceneEmpty } from '@/ui/scene/plainScenes';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import { CustomButtonBase } from '@/ui/view/CustomLabelBase';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';
import { widget } from '../../content/ui/kit/objects';
import type { Game } from '../../tools/headless/Game';
import { startGame } from '../../tools/headless/startGame';
import { addTestViews, open, TestDialog, TestScreen } from './fixtures';

let game: Game;

beforeEach(async () => {
  game = await startGame();
  addTestViews();
});

describe('binding', () => {
  test('a later name wins, and a widget keeps its own members and gets its context from the layout', () => {
    const dialog = open(new TestDialog());
    expect(dialog.labelName.text).toBe('later');
    expect(dialog.cell.labelName.text).toBe('of the cell');
    expect(dialog.cell.context).toEqual({ tone: 'red' });
    expect(dialog.state.selectedPage).toBe('first');
    expect(game.errors).toEqual([]);
  });

  test('held calls run in order after the view has loaded, and none once it is gone', () => {
    const dialog = new TestDialog();
    dialog.note('held before');
    // `close(true)` is finished when it returns, with no transition to wait for, so the next
    // `note` already finds the view gone.
    open(dialog).close(true);
    dialog.note('too late');
    expect(dialog.calls).toEqual(['loaded', 'held before', 'held inside']);
  });

  test('a click is reported before its handler; a button sounds after it, anything else on the press', async () => {
    const dialog = open(new TestDialog());
    await game.rest();
    const { calls } = dialog;
    // Emptied in place: `calls` is the array the dialog writes to, so the sounds and reports added
    // below mix with its own entries in true order.
    calls.length = 0;
    ViewManager.setButtonClickSoundHandler(() => calls.push('sound'));
    MsgHandler.registerListeners(dialog, { VIEW_MANAGER_BUTTON_CLICK: click => calls.push(click.buttonVarName) });

    await game.tap('CC_buttonOk');
    await game.tap('cc_buttonArea');
    // The first three entries belong to the button: report, handler, sound. For the area the sound
    // comes at the press, ahead of report and handler.
    expect(calls).toEqual(['buttonOk', 'ok', 'sound', 'sound', 'buttonArea', 'area']);
  });

  test('clicks faster than the interval are ignored', async () => {
    const dialog = open(new TestDialog());
    dialog.buttonOk.clickInterval = 1;
    await game.rest();
    // The taps fall at about 0, 0.5 and 1.1. The second is too early; the third counts because the
    // interval runs from the last accepted click, not from the ignored one 0.6 before.
    for (const pause of [0.5, 0.6, 0]) {
      await game.tap('CC_buttonOk');
      game.step(pause);
    }
    expect(dialog.calls.filter(call => call === 'ok')).toHaveLength(2);
  });

  test('a button view reports a click on itself, without a variable', async () => {
    class TestButton extends defineView(CustomButtonBase, 'ui://buttons/TestButton') {}
    const components = { TestButton: widget({ kind: 'button', size: 100, opaque: true }, []) };
    UiPackage.add({ name: 'buttons', components, dependencies: [] });
    let clicks = 0;
    // The address ends in `click` right after the view's name, with no field between, because the
    // button itself is the view.
    ViewManager.registerViewEvent('event://TestButton/click', () => clicks++);
    await game.tap(open(new TestScreen()).addChild(new TestButton()));
    expect([clicks, game.errors]).toEqual([1, []]);
  });

  test('a package goes with its last view', () => {
    addTestViews({ isKept: false });
    const [first, second] = [open(new TestDialog()), open(new TestDialog())];
    first.close(true);
    expect(UiPackage.isLoaded('test')).toBe(true);
    second.close(true);
    expect([UiPackage.isLoaded('test'), UiPackage.isLoaded('load'), UiPackage.isLoaded('base')]).toEqual([
      false,
      false,
      true,
    ]);
  });
});

describe('addresses', () => {
  test('they lead through fields and lists of the view whose context matches', () => {
    open(new TestDialog({ itemId: 2 }));
    const dialog = open(new TestDialog({ itemId: 3 }));
    // `itemId=3` is text in the address and a number in the context, and the two must still match.
    const find = (path: string) => ViewManager.findNode(`view://TestDialog?itemId=3${path}`);
    expect(find('')).toBe(dialog.node);
    expect(find('/cell/labelName')).toBe(dialog.cell.labelName.node);
    expect(find('/list/2')).toBe(dialog.list.children[2].node);
    // An index past the end, an unknown field and a path without a name each give null.
    expect([find('/list/3'), find('/nothing/more'), find('/')]).toEqual([null, null, null]);
    expect(ViewManager.findAllMatchNodes('view://TestDialog')).toHaveLength(2);
  });

  test('handlers run the latest first, and end with their caller', () => {
    const heard: string[] = [];
    const caller = { bCallerValid: true };
    ViewManager.registerViewEvent('event://TestDialog/open', () => heard.push('plain'));
    // The later handler runs first: owned, plain. Once the caller is invalid the second opening
    // adds plain alone, and after unregistering the third adds nothing.
    ViewManager.registerViewEvent('event://TestDialog/open', () => heard.push('owned'), caller);
    open(new TestDialog());
    caller.bCallerValid = false;
    open(new TestDialog());
    ViewManager.unregisterViewEvent('event://TestDialog/open');
    open(new TestDialog());
    expect(heard).toEqual(['owned', 'plain', 'plain']);
  });
});

describe('opening and closing', () => {
  test('a tap on the shadow closes a dialog after its transition: the callback once, then the report', async () => {
    const order: string[] = [];
    const dialog = open(new TestDialog()).onClose(() => order.push('callback'));
    ViewManager.registerViewEvent('event://TestDialog/close', () => order.push('report'));
    await game.rest();
    expect([dialog.x, dialog.y]).toEqual([60, 440]);

    // Inside the dialog, whose corner is at (60, 440), a tap leaves it open; (5, 5) below lies
    // outside and hits the shadow.
    await game.tapAt({ x: 360, y: 480 });
    expect(dialog.bClosing).toBe(false);
    game.world.tap({ x: 5, y: 5 });
    dialog.close();
    expect([dialog.bClosing, order]).toEqual([true, []]);
    await game.rest();
    expect(order).toEqual(['callback', 'report']);
  });

  test('a second finger clicks nothing on a panel that has begun to close', async () => {
    const dialog = open(new TestDialog());
    await game.rest();
    const { x, y } = FguiTools.getGlobalBoundingBox(dialog.buttonOk).center;
    // Boxes measure y from the top and raw touches from the bottom, hence `1280 - y`. Finger 1
    // presses before the other tap closes the dialog and lifts after it.
    game.world.touch('start', { x, y: 1280 - y }, 1);
    game.world.tap({ x: 5, y: 5 });
    game.world.touch('end', { x, y: 1280 - y }, 1);
    expect([dialog.bClosing, dialog.calls.includes('ok')]).toEqual([true, false]);
  });

  test('a covering panel hides those below for as long as it is open, and a hidden one can still close', async () => {
    const [kept, closed] = [open(new TestDialog()), open(new TestDialog())];
    const cover = open(new TestScreen());
    expect([kept.visible, cover.visible]).toEqual([false, true]);
    await expect(game.tap('CC_buttonOk')).rejects.toThrow('hidden');

    closed.close();
    await game.rest();
    cover.close();
    expect([closed.isDisposed, kept.visible]).toEqual([true, true]);
    await game.tap('CC_buttonOk');
  });

  test('a panel that is closed while its package loads closes as soon as it can', async () => {
    const context = { id: 1, stepIndex: 0, maskType: 0, guideType: 0, ndoeUrls: [] };
    const panel = ViewManager.openPanel(Panels.PanelGuide, context);
    panel?.close();
    // The panel still counts as open, since the close is carried out only after loading.
    expect([panel?.isResourceLoaded(), game.panels]).toEqual([false, ['PanelGuide']]);
    await game.rest();
    expect(game.panels).toEqual([]);
  });

  test('a panel takes every touch while its package loads', async () => {
    const below = open(new TestDialog());
    await game.rest();
    const { center } = FguiTools.getGlobalBoundingBox(below.buttonOk);
    const panel = ViewManager.openPanel(Panels.PanelSetting);
    game.touch(center);
    expect([panel?.isResourceLoaded(), below.calls.includes('ok')]).toEqual([false, false]);
  });

  // The first address names a package that does not exist, the second none at all. `onClose` has
  // to run in both cases, or whoever waits for the panel would wait for good.
  test.each(['ui://lost/PanelLost', 'PanelLost'])('a panel at %s cannot load, and closes', async address => {
    class PanelLost extends defineView(PanelBase, address) {}
    let isClosed = false;
    open(new PanelLost()).onClose(() => {
      isClosed = true;
    });
    await game.rest();
    expect([isClosed, game.panels]).toEqual([true, []]);
    expect(game.errors.join()).toContain('loadPackage error');
  });

  test('an unknown name is only a warning, even with a context that refers to itself', () => {
    const context: Record<string, unknown> = {};
    // `JSON.stringify` throws on such a cycle, so building the warning must not depend on it
    // succeeding.
    context.self = context;
    expect(ViewManager.createPanel('PanelNone', context)).toBeNull();
    expect(game.warnings.at(-1)).toContain('viewName=[PanelNone]');
  });
});

describe('the screen', () => {
  // Each row gives the screen in pixels, then the design area and the full area in design units.
  // At 1080 × 2640 the factor is 720 / 1080, so the full height is 1760, while the design area
  // ends at 1680.
  test.each([
    [1080, 1920, [720, 1280, 720, 1280]],
    [1080, 2400, [720, 1600, 720, 1600]],
    [1080, 2520, [720, 1680, 720, 1680]],
    [1080, 2640, [720, 1680, 720, 1760]],
    [1200, 1920, [800, 1280, 800, 1280]],
    [1536, 2048, [960, 1280, 960, 1280]],
    [2400, 1920, [960, 1280, 1600, 1280]],
  ])('at %i × %i panels fill the design area, and touches reach them', async (pixelsWide, pixelsHigh, sizes) => {
    // Opened first, since a covering panel would hide a dialog that is already there.
    const cover = open(new TestScreen());
    const dialog = open(new TestDialog());
    game.resize(pixelsWide, pixelsHigh);
    await game.rest();
    const [width, height, fullWidth, fullHeight] = sizes;
    expect([ViewManager.width, ViewManager.height, ViewManager.fullWidth, ViewManager.fullHeight]).toEqual(sizes);
    const area = { x: (fullWidth - width) / 2, y: (fullHeight - height) / 2, width, height };
    expect(FguiTools.getGlobalBoundingBox(cover)).toMatchObject(area);
    expect(game.isShown('SCREEN_EDGE')).toBe(fullWidth > width || fullHeight > height);

    await game.tap('CC_buttonOk');
    expect(dialog.calls).toContain('ok');
  });

  test('the edge fills what is left over, and goes when the area may extend', () => {
    game.resize(1080, 2640);
    const boxOf = (name: string) => FguiTools.getGlobalBoundingBox(game.find(name));
    // 1760 − 1680 leaves 80, split into 40 above and 40 below, the lower strip starting at 1720.
    // Sideways, (1600 − 960) / 2 gives 320, and the right strip starts at 320 + 960.
    expect(boxOf('cc_nodeTop')).toMatchObject({ y: 0, width: 720, height: 40 });
    expect(boxOf('cc_nodeBottom')).toMatchObject({ y: 1720, height: 40 });
    game.resize(2400, 1920);
    expect(boxOf('cc_nodeRight')).toMatchObject({ x: 1280, width: 320, height: 1280 });

    ViewManager.setResulationAdapterMode(ResolutionAdapterMode.extension);
    expect([ViewManager.width, game.isShown('SCREEN_EDGE')]).toEqual([1600, false]);
  });

  test('a full panel keeps inside the safe area, also when the layout of another throws', () => {
    const [broken, cover] = [open(new TestDialog()), open(new TestScreen())];
    // Throws from one panel's layout only; the other must still be laid out in the same pass.
    broken.adapterResolution = () => {
      throw new Error('no room');
    };
    // From 80 to 1250 leaves a height of 1170; the width stays 720 although the area reaches to
    // 900.
    FrameworkAdapter.getSafeAreaRect = () => ({ x: 0, y: 80, xMax: 900, yMax: 1250 });
    ViewManager.updateResulation();
    expect([cover.y, cover.width, cover.height]).toEqual([80, 720, 1170]);
    expect(game.errors.join()).toContain('no room');
  });
});

describe('scenes', () => {
  test('panels outlast a change of scene, and a scene view closes with its scene', async () => {
    const dialog = open(new TestDialog());
    const first = new SceneEmpty();
    ViewManager.enterScene(first);
    await game.until(() => first.isResourceLoaded());
    expect(ViewManager.findNode('view://SceneEmpty')).toBe(first);

    ViewManager.enterScene('SceneDevtest');
    await game.until(() => director.scene.name === 'SceneDevtest');
    // A single camera shows that the one of the scene just left went with it.
    expect([first.bCallerValid, Camera.all.length]).toEqual([false, 1]);
    await game.rest();
    await game.tap('CC_buttonOk');
    expect(dialog.calls).toContain('ok');
  });

  test('a refused scene is reported, and leaves the transitions as they were', () => {
    const dialog = open(new TestDialog());
    let reported: Error | null = null;
    ViewManager.enterScene('SceneNone', error => {
      reported = error;
    });
    // Nothing is awaited here: the callback must have received the error before `enterScene`
    // returned.
    expect(reported).toBeInstanceOf(Error);
    expect(dialog.getTransition('in')?.options).toBe(0);
  });
});
