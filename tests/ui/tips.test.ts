/*
 * Checks what the player sees of tips, prompts, the picker, item dialogs, badges, fight power and
 * flying icons, by stepping a headless game and reading its texts, panels and nodes. Two managers
 * are under test: `mgrTip`, which works as soon as the game has loaded, and `TipManager`, which
 * stays silent until it is switched on. A new game starts before each test, so queues and panels
 * of one test don't reach the next.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { ITEM_ID } from '@/config/Const';
import { Node } from '@/engine/Node';
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { UiPackage } from '@/toolkit/UiPackage';
import { FguiViewLayer } from '@/ui/FguiViewLayer';
import { mgrTip } from '@/ui/tips/mgrTip';
import type { PanelPrompt } from '@/ui/tips/PanelPrompt';
import { TipManager } from '@/ui/tips/TipManager';
import { ViewManager } from '@/ui/ViewManager';
import { CustomPanelBase } from '@/ui/view/CustomPanelBase';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';
import { panel } from '../../content/ui/kit/objects';
import type { Game } from '../../tools/headless/Game';
import { prepareGame, startGame } from '../../tools/headless/startGame';
import { present } from '../systems/startManagers';
import { addTestViews, open, TestDialog } from './fixtures';

let game: Game;

beforeEach(async () => {
  game = await startGame();
});

describe('message tips', () => {
  test('they show one a second, without empty ones and those that were already waiting, and go by themselves', () => {
    for (const text of ['甲', '', '甲', '乙', '乙']) mgrTip.showMsgTip(text);
    // The looks fall at 0.5, 1.5, 2.5, 3.5 and 4.5 s. The second 甲 is taken because the first was
    // already showing and no longer waiting; the second 乙 is dropped because its twin still
    // waited. A tip outlives the second until the next one, so two can be seen together.
    const seen = [0.5, 1, 1, 1, 1].map(seconds => {
      game.step(seconds);
      return game.texts().join('');
    });
    expect(seen).toEqual(['甲', '甲甲', '甲乙', '乙', '']);
  });

  test('they and the band of fight power take their places anew when the window changes', () => {
    const places = () => ['CustomMsgTip', 'CustomFightPowerChange'].map(name => game.find(name).localToGlobal());
    const show = () => {
      mgrTip.showMsgTip('甲');
      mgrTip.showFightPower(1, 2);
      game.step(0.1);
    };
    show();
    game.resize(1600, 1280);
    // Read right after the resize, while the old tip and band still show. The 3 s that follow let
    // them go, so that the second reading finds new ones, laid out for the new window and just as
    // old.
    const moved = places();
    game.step(3);
    show();
    expect(moved).toEqual(places());
  });

  test('none hides what has opened since it was asked for', async () => {
    const bottomOf = (text: string) => {
      const plate = game.find('CustomMsgTip/cc_spriteBg');
      // Also makes sure that no second tip shows, since `find` could otherwise measure the wrong
      // plate.
      expect(game.texts('CustomMsgTip')).toEqual([text]);
      return plate.localToGlobal(0, plate.height).y;
    };
    for (const text of ['甲', '乙']) mgrTip.showMsgTip(text);
    game.step(0.2);
    const middle = bottomOf('甲');
    const dialog = present(mgrTip.alertPrompt('', '问', '是'));
    await game.rest();
    const top = dialog.localToGlobal().y;
    // y grows downwards: the tip first reached below the dialog's top edge, and has moved above it
    // now that the dialog is open.
    expect([middle > top, bottomOf('甲') < top]).toEqual([true, true]);

    mgrTip.showMsgTip('丙');
    await game.until(() => game.texts('CustomMsgTip').includes('乙'));
    // This one was asked for before the dialog opened but shows after it, so it too must keep
    // clear. The next, asked for with the dialog already there, may take the middle again.
    expect(bottomOf('乙')).toBeLessThan(top);
    game.step();
    expect(game.texts()).not.toContain('甲');
    await game.until(() => game.texts('CustomMsgTip').includes('丙'));
    // Gives the tip the same age as the first had when `middle` was measured.
    game.step(0.2);
    expect(bottomOf('丙')).toBeCloseTo(middle);
  });

  test('one that is asked for before the managers load shows afterwards', async () => {
    // Loading waits for a host's first answer, and so is not over in its first frame.
    game = prepareGame({ host: [] });
    await game.launch();
    mgrTip.showMsgTip('早');
    expect(game.texts()).not.toContain('早');
    await game.until(() => game.texts().includes('早'));
  });

  test("the framework's own manager shows nothing while it is switched off", () => {
    TipManager.showMsgTip('甲');
    // Callers get null instead of a prompt, so they must not count on one.
    expect(TipManager.alertPrompt2('', '乙', '是', '否')).toBeNull();
    expect(game.texts()).toEqual([]);
  });
});

describe("the framework's own manager, switched on", () => {
  // Runs after the outer `beforeEach`, and so switches the manager on in the game just started.
  beforeEach(() => {
    TipManager.setEnabled(true);
    TipManager.onLoad();
  });

  test('shows tips 0.3 s apart, from the bus too, and passes its self-check', () => {
    TipManager.showMsgTip('甲');
    for (const text of ['乙', '乙']) MsgHandler.sendMsg(BaseMsg.SHOW_MSG_TIP, text);
    // The looks fall at 0.25, 0.35, 0.75 and 3.75 s. 乙 is there at 0.35 s but not at 0.25 s, and a
    // second 乙 would have shown by 0.75 s had it not been dropped.
    const seen = [0.25, 0.1, 0.4, 3].map(seconds => {
      game.step(seconds);
      return game.texts().join('');
    });
    expect([seen, TipManager._runInspection()]).toEqual([['甲', '甲乙', '甲乙', ''], true]);
  });

  // The last column names the button that carries 是: the first when it is the only answer,
  // otherwise the second. Texts come first in the arguments, then one callback for each answer in
  // the same order, then the options.
  test.each<[string, (onYes: () => void) => PanelPrompt | null, string]>([
    ['one answer', onYes => TipManager.alertPrompt('题', '问', '是', onYes, { tone: 'red' }), 'cc_button1'],
    ['two', onYes => TipManager.alertPrompt2('题', '问', '否', '是', null, onYes, { tone: 'red' }), 'cc_button2'],
    [
      'three',
      onYes => TipManager.alertPrompt3('题', '问', '否', '是', '略', null, onYes, null, { tone: 'red' }),
      'cc_button2',
    ],
  ])('opens a prompt with %s', async (_, ask, yes) => {
    const onYes = vi.fn();
    expect(ask(onYes)?.context).toMatchObject({ title: '题', content: '问', tone: 'red' });
    await game.rest();
    expect(game.texts(yes)).toEqual(['是']);
    await game.tap(yes);
    // One tap calls back once and closes the prompt.
    expect([onYes.mock.calls.length, game.panels]).toEqual([1, []]);
  });

  test.each([
    [false, []],
    [true, ['PanelPicker']],
  ])('opens the picker at once and reports the pick; told to keep it open: %s', async (bKeepOpen, panels) => {
    const onPicked = vi.fn();
    TipManager.showPicker('颜色', ['红', '绿'], onPicked, bKeepOpen);
    // Read without a single step in between: the picker has its texts and is past its opening as
    // soon as the call returns.
    expect([game.texts(), game.panel('PanelPicker').bOpening]).toEqual([['颜色', '红', '绿'], false]);
    await game.tap('CC_listItems/1');
    // The pick is reported as a row counted from 0, with its text.
    expect([onPicked.mock.calls, game.panels, game.errors]).toEqual([[[1, '绿']], panels, []]);
  });
});

describe('prompts', () => {
  test('only a button closes one, unless its callback answers true', async () => {
    mgrTip.alertPrompt2('提示', '是否退出？', '退出', '继续', null, () => true);
    await game.rest();
    // A tap beside the prompt must leave it open, unlike the shade of an ordinary dialog.
    await game.tapAt({ x: 10, y: 10 });
    // Its callback answers true, so the prompt stays. The other button has no callback at all, and
    // closes it below.
    await game.tap('cc_button2');
    expect(game.texts()).toEqual(['是否退出？', '退出', '继续']);
    expect(CustomPanelBase.isOpen('通用提示')).toBe(true);

    await game.tap('cc_button1');
    expect([game.panels, CustomPanelBase.B_HAVE_VIEWS, game.errors]).toEqual([[], false, []]);
  });

  test('a single button stands in the middle, and a long text keeps it on the screen', async () => {
    const prompt = mgrTip.alertPrompt('', '很长的话。'.repeat(400), '确定');
    await game.rest();
    const button = game.find('cc_button1');
    // 360 is the middle of a screen 720 wide.
    expect(button.localToGlobal(button.width / 2).x).toBeCloseTo(360);
    // 2000 characters make the prompt grow, yet its top must not be pushed off the screen.
    expect(prompt?.y).toBeGreaterThan(100);
    await game.tap(button);
  });
});

test('what is granted in one moment shows in one dialog, and later grants wait for it', async () => {
  class GotItems extends defineView(PanelBase, 'ui://rewards/PanelGetItemDialog') {}
  // An empty panel stands in for the real rewards package, as only the context handed to the
  // dialog matters here.
  UiPackage.add({ name: 'rewards', components: { PanelGetItemDialog: panel({}, []) }, dependencies: [] });
  GotItems.letPackageNotAutoRelease('fgui/rewards');
  ViewManager.registerPanelViewClass(GotItems);
  let closings = 0;
  MsgHandler.registerListeners({ bCallerValid: true }, { MSG_GOT_ITEM_PANEL_CLOSE: () => closings++ });
  const shown = () => ViewManager.findPanel(GotItems).map(dialog => dialog.context);

  mgrTip.addGotItemTip(ITEM_ID.COIN, 10);
  mgrTip.addGotItemTip(ITEM_ID.COIN, 5);
  // The level makes this a different item, so it gets an entry of its own: 10 and 5 add up to 15,
  // and this 1 stays apart.
  mgrTip.addGotItemTip(ITEM_ID.COIN, 1, { level: 2 });
  game.step(0.1);
  mgrTip.addGotItemTips([{ itemId: 'unknown', amount: 1 }]);
  const diamonds = { itemId: ITEM_ID.DIAMOND, amount: 3 };
  mgrTip.addGotItemTips([diamonds]);
  mgrTip.addGotItemTip(ITEM_ID.DIAMOND, 2);
  // The dialog that is already open doesn't take in the later grants.
  expect(shown()).toMatchObject([{ items: [{ amount: 15 }, { amount: 1 }] }]);

  ViewManager.closePanel(GotItems);
  // Two messages have come though only one dialog was closed and the next one already stands open.
  expect(closings).toBe(2);
  expect(shown()).toMatchObject([{ items: [{ itemId: ITEM_ID.DIAMOND, amount: 5 }] }]);
  // The waiting 3 and 2 were added up to 5 without writing into the object that the caller passed
  // in.
  expect(diamonds.amount).toBe(3);
});

test('a target has one red badge, which stays where it was first put and lets taps through', async () => {
  addTestViews();
  const dialog = open(new TestDialog());
  await game.rest();
  // A count of 0 shows no badge, but the place given here is kept: below, y is 20 and not the 0 of
  // the second call.
  mgrTip.addRedPoint(dialog.buttonOk, 0, -136, 20);
  expect(game.isShown('CustomRedPoint')).toBe(false);

  mgrTip.addRedPoint(dialog.buttonOk, 1, 0, 0);
  expect(game.find('CustomRedPoint')).toMatchObject({ x: 104, y: 20 });
  await game.tap('CC_buttonOk');
  expect(dialog.calls).toContain('ok');
});

// The plus sign needs a real gain: an unchanged power reads "-0". The count is over within 1.1 s,
// and the band is gone a second later.
test.each([
  [1000, 1200, '+200'],
  [1000, 1000, '-0'],
])('the fight power counts from %i to %i beside %s', (cur, next, change) => {
  mgrTip.showFightPower(cur, next);
  expect(game.texts()).toEqual(['战力', `${cur}`, change]);
  game.step(1.1);
  expect(game.texts()).toEqual(['战力', `${next}`, change]);
  game.step(1);
  expect(game.texts()).toEqual([]);
});

test('changes of fight power that come soon after one another are told as one', () => {
  mgrTip.showFightPower(100, 130);
  game.step(0.5);
  mgrTip.showFightPower(130, 131);
  // The second change is merged into the band still showing: it counts from the first start, 100,
  // and tells 30 + 1.
  expect(game.texts()).toEqual(['战力', '100', '+31']);
});

test('a ghost is gone after half a second, and of a node only the copy', () => {
  addTestViews();
  const { buttonOk, container } = open(new TestDialog());
  const star = new Node('star');
  container.addChild(star);
  const stars = () => container.children.filter(node => node.name === 'star');
  mgrTip.playNodeGhost(star);
  mgrTip.playFguiGhost(buttonOk);
  // The node's ghost is a second star beside the untouched one, whereas the button itself is
  // enlarged. After 0.6 s it is disposed, so a caller must not use an object again once it has
  // been handed to `playFguiGhost`.
  expect([stars().map(node => node.scaleX), buttonOk.scaleX]).toEqual([[1, 2.5], 2.5]);
  game.step(0.6);
  expect([stars().length, star.isValid, buttonOk.isDisposed]).toEqual([1, true, true]);
});

test('at most ten icons fly, and all return to their pool', () => {
  const layer = ViewManager.getLayerRoot(FguiViewLayer.tip)?.node;
  // Without a layer this yields undefined, which fails the checks below instead of passing for 0.
  const flying = () => layer?.children.filter(node => node.name === 'coinFly').length;
  for (const launch of [mgrTip.boomItemFlyTo, mgrTip.boomJumpItemFlyTo]) {
    // `call` gives the method its manager back, which it lost when it was put into the array. 30
    // icons are asked for, and 10 fly.
    launch.call(mgrTip, 'art/items/item-coin', 30, { x: 100, y: 900 }, { x: 600, y: 40 });
    game.step(0.2);
    expect(flying()).toBe(10);
    game.step(2);
    expect(flying()).toBe(0);
  }
  expect(game.errors).toEqual([]);
});
