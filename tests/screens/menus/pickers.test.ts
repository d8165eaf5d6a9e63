/*
 * Drives three dialogs in a headless game: a pop-up list, a dialog that adds items by id and
 * count, and a text editor. The tests start a game of their own, open one panel, then tap and type
 * as a player would. They judge by what reaches the outside: the panels still open, the texts on
 * screen, the amount held by `mgrItems`, or the values handed to a callback. Strings such as
 * `CC_listItems/0` are paths to a node, with a number picking a child by its index.
 */
import { describe, expect, test } from 'vitest';
import { Color } from '@/engine/math/Color';
import { PanelLabelEdit } from '@/screens/modes/debug/pickers/PanelLabelEdit';
import { mgrItems } from '@/systems/mgrItems';
import { startGame } from '../../../tools/headless/startGame';
import { sees } from '../taps';
import { Clipboard } from './helpers';

describe('a pop-up list', () => {
  // The corners fit one size of list. In the last row 720 - 356 = 364 and 1280 - 798 = 482 remain
  // to the far edges; in the middle row the list starts 400 - 218 = 182 left of the location, half
  // of 364. Near an edge it is pushed back inside.
  test.each([
    { location: { x: 0, y: 0 }, corner: [0, 0] },
    { location: { x: 400, y: 500 }, corner: [218, 403.6] },
    { location: { x: 720, y: 1280 }, corner: [356, 798] },
  ])('lies wholly on the screen when opened at $location', async ({ location, corner }) => {
    const game = await startGame();
    const picker = await game.open('PanelPicker', { title: '品质', location, datas: [] });
    expect([picker.x, picker.y]).toEqual(corner);
    await game.tapAt({ x: 700, y: 20 });
    expect(game.panels).toEqual([]);
  });

  test('marks the selected entry, and the small one has closed when any entry runs', async () => {
    const game = await startGame();
    // The callback records which panels are open at the moment it runs. The expected `[[]]`
    // therefore says two things: it ran once, and the list had already gone by then. Closing after
    // the callback would give `[['PanelPicker']]`.
    const openWhenRun: string[][] = [];
    const entry = { name: '史诗', bSelect: true, bBanClose: true, callback: () => openWhenRun.push(game.panels) };
    await game.open('PanelPicker', { title: '品质', location: { x: 0, y: 0 }, datas: [entry] });
    expect(game.find('CC_listItems/0/CC_labelName')).toHaveProperty('color', Color.GREEN);
    await game.tap('CC_listItems/0');
    expect(openWhenRun).toEqual([[]]);
    expect(game.errors).toEqual([]);
  });
});

describe('the add-item dialog', () => {
  // The id 'constructor' is a property that plain objects inherit, so a lookup that trusts
  // inherited keys would take it for an item. Counts are read from their leading number: ' 12abc'
  // adds 12 to the 100 coins, and '-5' is accepted and leaves 95, while 0 is refused.
  test.each([
    ['', '5', '尚未输入物品id', 100],
    ['constructor', '5', '没有这个物品', 100],
    ['2', 'abc', '请输入数量', 100],
    ['2', '0', '请输入数量', 100],
    ['2', ' 12abc', '已添加金币x12', 112],
    ['2', '-5', '已添加金币x-5', 95],
  ])('answers the id "%s" and the count "%s" with %s', async (itemId, count, tip, coins) => {
    const game = await startGame({ items: { 2: 100 } });
    await game.open('PanelPickerAddItem');
    await game.type('CC_labelEditItemId', itemId);
    await game.type('CC_labelEditCount', count);
    await game.tap('cc_buttonSure');
    await sees(game, tip);
    expect(mgrItems.getItemAmount('2')).toBe(coins);
    expect(game.errors).toEqual([]);
  });

  test('takes the id of the row that is tapped', async () => {
    const game = await startGame();
    const dialog = await game.open('PanelPickerAddItem');
    await game.tap('CC_list/1');
    expect(dialog.labelEditItemId.text).toBe('2');
  });
});

describe('the text-edit dialog', () => {
  // `results` receives the text when the edit is confirmed, so an empty list means that the edit
  // was given up.
  async function edit() {
    const clipboard = new Clipboard();
    const game = await startGame({ host: [clipboard] });
    const results: string[] = [];
    PanelLabelEdit.open(text => results.push(text), '云起');
    await game.rest();
    return { game, clipboard, results };
  }

  // In the first row the line break sits inside the typed text, in the second the return key
  // follows it. Both give '少侠' without the initial '云起', so typing replaces that text, and the
  // characters after the break still count.
  test.each([
    ['少\n侠', false],
    ['少侠', true],
  ])('has the keyboard at once, and a line break ends the edit of %j', async (typed, pressReturn) => {
    const { game, results } = await edit();
    game.world.typeText(typed, pressReturn);
    expect([results, game.panels]).toEqual([['少侠'], []]);
  });

  test('copies and pastes through the host', async () => {
    const { game, clipboard, results } = await edit();
    await game.tap('CC_buttonCopy');
    // After the copy the clipboard holds '云起'. Adding to it here means that '云起少侠' can only come
    // out if both the copy and the paste went through the host.
    clipboard.text += '少侠';
    await game.tap('CC_buttonPaste');
    game.step(0.1);
    await game.tap('CC_buttonInput');
    expect(results).toEqual(['云起少侠']);
    expect(game.errors).toEqual([]);
  });

  test('is given up by a tap beside it', async () => {
    const { game, results } = await edit();
    await game.tapAt({ x: 20, y: 20 });
    expect([results, game.panels]).toEqual([[], []]);
  });
});
