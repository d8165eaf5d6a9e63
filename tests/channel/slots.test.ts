/*
 * Checks when slots show, why they hide, what a tap sends to the host, and how overlays and
 * promoted games behave over time. A test typically starts a game with startAtPublisher, puts up a
 * slot with showSlot or placeSlot, and moves the clock with game.step. It then reads the slot, the
 * texts on screen, or the data that sent lists for one command. Some steps sit just before or just
 * after a delay, so their lengths matter.
 */
import { describe, expect, test } from 'vitest';
import { CopManager } from '@/config/CopManager';
import { CHANNEL_MODULE_DB_ID } from '@/config/ids/rows';
import { SUCCESS } from '@/host/Host';
import { ChannelManager } from '@/platform/ChannelManager';
import { UiList } from '@/toolkit/components/UiList';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { sees } from '../screens/taps';
import { OWNER, placeSlot, RATIO, sent, showSlot, startAtPublisher } from './publisher';

/**
 * Kept in the order of CHANNEL_MODULE_DB_ID, as the test compares arrays and not sets.
 */
const WITHOUT_FLAG = ['follow', 'jump_game_list', 'jump_game_reward', 'jump_game_single', 'privacy_policy', 'style_ad'];

const near = (value: number) => expect.closeTo(value, 5);

describe('a slot', () => {
  test('shows for every module where the host has everything, and for none at our own host', async () => {
    for (const isPublisher of [true, false]) {
      const game = await startAtPublisher(isPublisher ? {} : { host: [] });
      for (const moduleId of Object.values(CHANNEL_MODULE_DB_ID)) {
        expect([moduleId, (await showSlot(game, moduleId)).visible]).toEqual([moduleId, isPublisher]);
      }
      expect(game.errors).toEqual([]);
    }
  });

  test('needs its flag even at the ratio 100, unless hosts have no flag for it', async () => {
    // The full ratio rules out a failed roll, so with no host a slot can only be hidden for want
    // of its flag.
    const game = await startAtPublisher({ host: [], switches: { [RATIO]: 100 } });
    const shown = [];
    for (const moduleId of Object.values(CHANNEL_MODULE_DB_ID)) {
      if ((await showSlot(game, moduleId)).visible) shown.push(moduleId);
    }
    expect(shown).toEqual(WITHOUT_FLAG);
  });

  // The two age rows and the two chat rows show the order of the checks: once the flag is there,
  // the next thing missing becomes the reason.
  test.each([
    ['leisure', { channelInfo: { isJumpLeisureEnabled: false } }, '渠道不支持'],
    ['leisure', { switches: { [RATIO]: '0' } }, '概率未通过'],
    ['link_share', { switches: { b_share_enabled: 'false' } }, '渠道不支持'],
    ['unknown', {}, '模块未找到'],
    ['age', {}, '渠道不支持'],
    ['age', { baseInfo: { isShowAgeLevelInfo: true } }, '缺少文本内容'],
    ['chat', {}, 'COP未开启'],
    ['chat', { switches: { b_join_qq_group_enabled: 'true' } }, '后台没有配置QQ群'],
    ['shortcut', { commands: { '/c/getShortcutState': () => ({ state: 2 }) } }, '不可添加'],
    ['video_recorder', { switches: { b_video_recorder_enabled: 'false' } }, '渠道不支持/COP关闭'],
    ['jump_game_single', { commands: { '/c/openJump': () => ({ code: SUCCESS, type: 'single' }) } }, '未配置jumpInfo'],
  ])('of %s hides, and knows why (%#)', async (moduleId, except, reason) => {
    const game = await startAtPublisher({ except });
    const slot = await showSlot(game, moduleId);
    game.step(0.3);
    expect([slot.visible, slot.disableReason]).toEqual([false, reason]);
  });

  test('rolls until it passes, then stays whatever the ratio, and follows the flag', async () => {
    const game = await startAtPublisher({ switches: { [RATIO]: 0 } });
    const slot = await showSlot(game, 'leisure');
    CopManager.setRemoteCops({ [RATIO]: '5' });
    // A failed roll is not final: at ratio 5 a later one passes, after a time that chance decides,
    // hence until and not a fixed step.
    await game.until(() => slot.visible);
    CopManager.setRemoteCops({ [RATIO]: '0' });
    // A slot that still rolled would be hidden after a second at ratio 0.
    game.step(1);
    const view = game.find('CustomChannelSlotUiLeisure');
    expect([view.width, view.height]).toEqual([100, 92]);

    // Unlike the ratio, the flag still counts while the slot shows; losing it hides the slot and
    // disposes its view within a quarter of a second.
    ChannelManager.channelInfo.isJumpLeisureEnabled = false;
    game.step(0.25);
    expect([slot.visible, view.isDisposed]).toEqual([false, true]);
  });

  test('stays and gives its reason during development', async () => {
    const game = await startAtPublisher({ host: [] });
    ChannelManager.DEBUG_VIEW = true;
    expect(game.texts(await showSlot(game, 'shortcut'))).toEqual(['渠道不支持: shortcut']);
    expect(game.texts(await showSlot(game, 'unknown'))).toEqual(['无效: unknown']);
  });

  test('takes another view from its custom data', async () => {
    const game = await startAtPublisher();
    await showSlot(game, 'leisure', JSON.stringify({ slotUiViewName: 'CustomChannelSlotUi4399Logo' }));
    expect(game.texts()).toContain('合作平台');
  });

  // Here undefined means that the command went out without data. The expected list still has one
  // entry, so a command sent twice or not at all fails.
  test.each([
    ['channel_more_game_list', 'showChannelMoreGame', { type: 'table', style: null }],
    ['leisure', 'jumpLeisureSubject', {}],
    ['more_game_box', 'openChannelMoreGameBox', undefined],
    ['privacy_policy', 'openAdvancedSetting', undefined],
    ['tavo_more_game', 'openTavoMoreGame', undefined],
    ['subscribe', 'addSubscribe', { subscribeId: [1] }],
    ['subscribe2', 'addSubscribe', { subscribeId: 2 }],
    ['link_share', 'openShare', { userData: '', commonEventId: '' }],
    ['jump_game_single', 'jumpOtherGame', { gameIndex: 1, type: 'single', userData: '' }],
  ])('of %s sends %s when tapped', async (moduleId, command, data) => {
    const game = await startAtPublisher();
    await showSlot(game, moduleId);
    await game.tap('CustomChannelSlot/CC_button');
    expect(sent(game, command)).toEqual([data]);
  });
});

describe('an overlay', () => {
  // The screen is 720 by 2000 units at two pixels each, so the design area leaves some of it over.
  const frameSize = { width: 1440, height: 4000 };
  const size = { width: near(100 / 720), height: near(100 / 2000) };
  // The slot stands 180 units from the left and 900 from the top: 180 / 720 = 0.25 and 900 / 2000
  // = 0.45. Measured from the bottom, the same height is 1 - 0.45 = 0.55.
  const fromTop = { left: near(0.25), top: near(0.45) };
  const fromBottom = { x: near(0.25), y: near(0.55) };

  // The commands differ in how they give the place: shares from the top, shares from the bottom,
  // or pixels for recommendation, where 0.25 * 1440 = 360 and 0.45 * 4000 = 1800.
  test.each([
    ['channel_more_game_single', 'showChannelMoreGame', 'hideChannelMoreGame', { type: 'single', style: fromTop }],
    [
      'game_club',
      'wxShowGameClubButton',
      'wxHideGameClubButton',
      { buttonKey: 'club', style: { ...fromTop, ...size } },
    ],
    ['grid_ad', 'openGridAd', 'closeGridAd', { userData: { userData: OWNER }, style: fromBottom, type: 'single' }],
    [
      'recommendation',
      'openRecommendation',
      'closeRecommendation',
      { typeId: 0, style: { left: near(360), top: near(1800) } },
    ],
    [
      'style_ad',
      'openAdv',
      'closeAdv',
      { advId: '4001', userData: null, tag: null, layout: { ...fromBottom, ...size } },
    ],
  ])('of %s stands at its slot while the panel is on top', async (moduleId, show, hide, data) => {
    const game = await startAtPublisher({ frameSize });
    const counts = () => [sent(game, show).length, sent(game, hide).length];
    const slot = await placeSlot(game, moduleId, 'club');
    // Moved before the delay ends, so the data must hold the place at the time of sending. Nothing
    // is sent after 0.25 seconds, but 0.35 is enough.
    slot.y -= 100;
    game.step(0.25);
    expect(counts()).toEqual([0, 0]);
    game.step(0.1);
    expect(sent(game, show)).toEqual([data]);

    const cover = await game.open('PanelCdk');
    // The counts are running totals of shows and hides: covering the panel hides the overlay,
    // uncovering shows it again, and closing the owner hides it a second time.
    expect(counts()).toEqual([1, 1]);
    cover.close(true);
    game.step(0.25);
    expect(counts()).toEqual([2, 1]);
    game.panel(OWNER).close(true);
    expect(counts()).toEqual([2, 2]);
  });

  test('follows its slot into another window, once that has its last size', async () => {
    const game = await startAtPublisher({ frameSize });
    const slot = await placeSlot(game, 'grid_ad');
    slot.y -= 100;
    game.step(0.35);
    // No time passes between the two sizes, so only the last may open an overlay. 2560 pixels are
    // 1280 units; the slot stays 100 above the middle, 540 from the top, which leaves 740 below.
    for (const height of [3000, 2560]) game.resize(1440, height);
    game.step(0.35);
    const opened = [fromBottom, { x: near(0.25), y: near(740 / 1280) }].map(style =>
      expect.objectContaining({ style }),
    );
    expect(sent(game, 'openGridAd')).toEqual(opened);
    expect(sent(game, 'closeGridAd')).toHaveLength(1);
  });

  test('never shows when its slot goes during the delay', async () => {
    const game = await startAtPublisher();
    const slot = await placeSlot(game, 'grid_ad');
    game.step(0.25);
    slot.dispose();
    game.step(1);
    // Nothing opens, yet the close command is still sent once.
    expect([sent(game, 'openGridAd').length, sent(game, 'closeGridAd').length]).toEqual([0, 1]);
  });
});

describe('promoted games', () => {
  // The shape of the slot picks the list: wider than high scrolls sideways, while the square one
  // scrolls downwards.
  test.each([
    ['CC_listHorizontal', 300, 100],
    ['CC_listVertical', 100, 100],
  ])('scroll to and fro in %s, and wait for a finger', async (name, width, height) => {
    const game = await startAtPublisher();
    (await placeSlot(game, 'jump_game_list')).setSize(width, height);
    game.step(0.3);
    const list = game.find(name);
    const pane = list instanceof UiList ? list.scrollPane : undefined;
    const share = () => Math.max(pane?.percX ?? 0, pane?.percY ?? 0);
    expect([game.find(`${name}/0`).width, game.find(`${name}/0`).height]).toEqual([80, 80]);
    game.step(5.1);
    expect(share()).toBe(1);
    game.step(1.5);

    await game.tap(list);
    const held = share();
    game.step(0.4);
    // The tap holds the list for at least 0.4 seconds; a second later it has moved again.
    expect([held < 1, share()]).toEqual([true, held]);
    game.step(1);
    expect(share()).toBeLessThan(held);
    expect(sent(game, 'jumpOtherGame')).toMatchObject([{ type: 'list' }]);
  });

  test('leave no empty strip while the host names none', async () => {
    const game = await startAtPublisher({ except: { commands: { '/c/openJump': () => undefined } } });
    await showSlot(game, 'jump_game_list');
    expect(game.isShown('CC_strip')).toBe(false);
    game.host?.tell('/c/openJumpResult', { code: SUCCESS, type: 'list', jumpInfo: [{ index: 1 }] });
    game.step(0.1);
    expect(game.isShown('CC_strip')).toBe(true);
  });

  test('change every 30 seconds, and after a jump', async () => {
    const game = await startAtPublisher();
    await showSlot(game, 'jump_game_single');
    // One request goes out at the start, a second when the clock passes 30 on its way from 29 to
    // 31, and a third after the tap.
    game.step(29);
    expect(sent(game, 'openJump')).toEqual([{ gameIndex: null, type: 'single', count: 1 }]);
    game.step(2);
    await game.tap('CC_jumpGameIcon');
    game.step(0.1);
    expect(sent(game, 'openJump')).toHaveLength(3);
  });

  test('show their first reward or none, and stay when a later list is empty', async () => {
    const game = await startAtPublisher();
    await game.open('PanelJumpGameReward');
    const coins = [2, 30];
    // The first game offers 30 coins, the second starts with a reward of an unknown kind. A single
    // '*30' therefore means that the second shows none and does not fall back to its own coins.
    // The empty list of the second pass must change nothing.
    const promoted = [[coins], [['nothing', 5], coins]].map((rewards, index) => ({ index, rewards }));
    for (const jumpInfo of [promoted, []]) {
      game.host?.tell('/c/openJumpResult', { code: SUCCESS, type: 'reward', jumpInfo });
      game.step(0.1);
      expect(game.texts('CC_list').filter(text => text.startsWith('*'))).toEqual(['*30']);
    }
  });

  test('lead nowhere before the host has answered, and never show a part of the interface', async () => {
    const game = await startAtPublisher({ except: { commands: { '/c/openJump': () => undefined } } });
    await showSlot(game, 'jump_game_single');
    await game.tap('CC_jumpGameIcon');
    await sees(game, '加载中，请稍后');
    expect(sent(game, 'jumpOtherGame')).toEqual([]);

    const jumpInfo = [{ index: 1, url: 'ui://setting/PanelResetRecord' }];
    game.host?.tell('/c/openJumpResult', { code: SUCCESS, type: 'single', jumpInfo });
    game.step(0.1);
    const loader = game.find('CC_loaderIcon');
    // Should the object be no UiLoader, the expression is false and fails as well.
    expect(loader instanceof UiLoader && loader.url).toBe('');
  });
});
