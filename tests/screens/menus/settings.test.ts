/*
 * Checks the settings panel and what is reached from it: volumes, a hidden sequence of taps,
 * copying the player's id, entries behind switches, the reset of the record and the announcements.
 * The tests act on the screen and then read both the shown texts and the managers behind it. Where
 * a value has to be saved, the game is restarted between the change and the check, so that memory
 * alone cannot satisfy it. Answers of the host are supplied through the `host` option or sent with
 * `tell`.
 */
import { describe, expect, test } from 'vitest';
import { db } from '@/config/db';
import { director } from '@/engine/director';
import { mgrSound } from '@/foundation/mgrSound';
import { FAILURE, SUCCESS } from '@/host/Host';
import { CustomAnnouncementItem } from '@/screens/modes/announcements/CustomAnnouncementItem';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrItems } from '@/systems/mgrItems';
import { startGame } from '../../../tools/headless/startGame';
import { sees } from '../taps';
import { Clipboard } from './helpers';

describe('the settings', () => {
  test('set each volume by a drag, however slow, and keep it over a restart', async () => {
    const game = await startGame();
    await game.open('PanelSetting');
    expect(mgrGameTimer.isTimeStop()).toBe(true);
    // The long drag has to end at exactly 0, and the short one, only 12 units, must not be
    // swallowed: it leaves 0.96, shown as 96%.
    game.drag('CC_comMusic/CC_nodeHandle', -400, 0);
    game.drag('CC_comSound/CC_nodeHandle', -12, 0);
    await game.restart();

    await game.open('PanelSetting');
    expect([mgrSound.getMusicVolmue(), mgrSound.getEffectVolume()]).toEqual([0, 0.96]);
    expect([game.texts('CC_comMusic'), game.texts('CC_comSound')]).toEqual([['0%'], ['96%']]);
    await game.tap('CC_buttonClose');
    expect(mgrGameTimer.isTimeStop()).toBe(false);
    expect(game.errors).toEqual([]);
  });

  // A '1' taps the music button and a '2' the sound button. The same sequence opens the menu for a
  // white-listed player and the engine's statistics for another. The third row puts one sound tap
  // before that sequence and gets neither, so a match at the end of a longer series does not
  // count.
  test.each([
    { taps: '12221222', isWhiteUser: true, hasMenu: true, hasStats: false },
    { taps: '12221222', isWhiteUser: false, hasMenu: false, hasStats: true },
    { taps: '212221222', isWhiteUser: true, hasMenu: false, hasStats: false },
  ])('answer the taps $taps, white-listed: $isWhiteUser', async ({ taps, isWhiteUser, hasMenu, hasStats }) => {
    const game = await startGame({ host: [] });
    // `game.host` is optional: without a host the call would be skipped silently, and the first
    // row would fail for want of its white-list answer.
    game.host?.tell('/c/checkDebugWhiteUserResult', { isWhiteUser });
    await game.open('PanelSetting');
    for (const tap of taps) await game.tap(tap === '1' ? 'CC_buttonMusic' : 'CC_buttonSound');
    expect([game.panels.includes('PanelPickerBig'), director.showStats]).toEqual([hasMenu, hasStats]);
  });

  test.each([
    { uuid: 'u-17', code: SUCCESS, hasTip: true },
    { uuid: 'u-17', code: FAILURE, hasTip: false },
  ])('say "copied" only when it is so: id $uuid, code $code', async ({ uuid, code, hasTip }) => {
    const clipboard = Object.assign(new Clipboard(), { code });
    const game = await startGame({ host: [clipboard, { channelInfo: { uuid } }] });
    await game.open('PanelSetting');
    await game.tap('CC_buttonCopy');
    game.step(0.5);
    // The expected label is built from what the clipboard received, so the id that is shown and
    // the id that is copied must be the same.
    expect(game.texts()).toContain(`角色UID:${clipboard.text}`);
    expect(game.texts().includes('角色UID已复制到粘贴板')).toBe(hasTip);
  });

  test('offer no copying while the player has no id', async () => {
    const game = await startGame({ host: [new Clipboard()] });
    await game.open('PanelSetting');
    expect(game.isShown('CC_buttonCopy')).toBe(false);
  });

  test.each([true, false])('show gift codes and the material menu by their switches: %s', async isOn => {
    const game = await startGame({ switches: { b_show_cdk: isOn, b_douyin_material: isOn } });
    await game.open('PanelSetting');
    expect([game.isShown('CC_buttonCdk'), game.isShown('CC_buttonMaterial')]).toEqual([isOn, isOn]);
    // With the switches off there is no button to tap, and the check is merely that the menu's
    // text is absent.
    if (isOn) await game.tap('CC_buttonMaterial');
    expect(game.texts().includes('游戏内')).toBe(isOn);
  });
});

test('only the exact phrase resets the record; the story begins anew and the volumes stay', async () => {
  const game = await startGame({ stage: 9, items: { 2: 500 }, firstScreen: true, host: [] });
  mgrSound.setMusicVomue(0.3);
  await game.open('PanelSetting');
  await game.tap('CC_buttonResetRecord');
  // The trailing space makes the phrase wrong, so the input is compared without trimming, and
  // stage 9 must survive.
  await game.type('CC_labelInput', 'pejz ');
  await game.tap('CC_buttonOk');
  await sees(game, '请输入正确的命令！');
  expect([mgrGameStage.curStage, game.isShown('CC_nodeDefault')]).toEqual([9, false]);
  // `CC_nodeDefault` is hidden as long as the field holds text, even refused text, and returns
  // once the field is empty.
  await game.type('CC_labelInput', '');
  expect(game.isShown('CC_nodeDefault')).toBe(true);

  await game.type('CC_labelInput', 'pejz');
  await game.tap('CC_buttonOk');
  expect(game.panels).toEqual(['PanelStartPlot']);
  // Requests are searched as JSON, so the marker is found at whatever depth it lies. The wait also
  // puts the restart after the reset has been sent.
  await game.until(() => JSON.stringify(game.requests).includes('reset_record'));
  await game.restart();
  expect([mgrGameStage.curStage, mgrItems.getItemAmount('2'), mgrSound.getMusicVolmue()]).toEqual([1, 0, 0.3]);
  expect(game.errors).toEqual([]);
});

test('announcements take the place of the settings, on cards that are as high as their lines', async () => {
  const game = await startGame();
  const line = { desc: '新路开放', fontSize: 21, storke: 0 };
  const lineCounts = [0, 2, 12, 1, 9, 3];
  // Gives six days, from 2026-12-29 down to 2026-12-24, with 0, 2, 12, 1, 9 and 3 lines.
  // `Object.assign` writes them into the table that the panel reads and appends new keys after the
  // existing ones, which is why the last six heights further down belong to these days.
  const older = lineCounts.map((count, day) => [`2026-12-2${9 - day}`, Array.from({ length: count }, () => line)]);
  const dates = Object.keys(Object.assign(db.get_announcement_db(), Object.fromEntries(older)));
  await game.open('PanelSetting');
  await game.tap('CC_buttonAnnouncement');
  expect(game.panels).toEqual(['PanelAnnounceMent']);

  const { listItems, height } = game.panel('PanelAnnounceMent');
  const heights = new Map<string, number>();
  // A card is looked for among the list's children after scrolling to it, since the list need not
  // hold all cards at once. The map keeps the place of a key's first entry, so cards seen
  // repeatedly do not disturb the order compared with `dates`.
  for (const index of dates.keys()) {
    listItems.scrollToView(index);
    const cards = listItems.children.filter(card => card instanceof CustomAnnouncementItem);
    for (const card of cards) heights.set(card.labelTitle.text, card.height);
    // A card starts 14 below the end of the one before. After a card of two lines, 100 + 2 * 33 =
    // 166 high, the next one lies 180 lower. Heights left over from another day's card would show
    // up here as gaps or overlaps.
    expect(cards.slice(1).map(card => card.y)).toEqual(cards.slice(0, -1).map(card => card.y + card.height + 14));
  }
  expect([...heights.keys()]).toEqual(dates);
  expect([...heights.values()].slice(-lineCounts.length)).toEqual(lineCounts.map(count => 100 + count * 33));
  expect(height).toBe(800);
  expect(game.errors).toEqual([]);
});
