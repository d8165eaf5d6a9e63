/*
 * Checks what the channel's modules pay, by measuring how much of an item comes in while a test
 * taps or a host's answer arrives. The games run at a sample host, often with one command
 * silenced, so that the test can tell its answer early, late or twice. Many tests restart the game
 * or skip a day between two measurements, since what has been paid or is still owed must outlive
 * the running game. The second group covers what a trigger opens, the third the dialogs for
 * following, subscribing, gift codes, invitations and daily starts.
 */
import { describe, expect, onTestFinished, test } from 'vitest';
import { ChannelModuleLaunchReward, LAUNCH_REWARD_TYPE } from '@/channel/modules/ChannelModuleLaunchReward';
import { jumpTo } from '@/channel/promotions/Promotion';
import { ITEM_ID } from '@/config/Const';
import { CHANNEL_MODULE_DB_ID } from '@/config/ids/rows';
import { type Command, FAILURE, type Fields, SUCCESS } from '@/host/Host';
import { SdkLink } from '@/platform/bridge/SdkLink';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { mgrBaseTask } from '@/systems/mgrBaseTask';
import { mgrStartReward } from '@/systems/mgrStartReward';
import type { Game } from '../../tools/headless/Game';
import { startGame } from '../../tools/headless/startGame';
import { sampleChannel } from '../../tools/shot/sampleChannel';
import { SHADE, sees, takeItems } from '../screens/taps';
import { clearScreen, DAY_MS, FAVORITE_COINS, gainOf, OWNER, sent, showSlot, startAtPublisher } from './publisher';
import { SCREENS, VETERAN, visit } from './screens';

const ENTRY = 'CustomChannelSlot/CC_button';
const COUPON = ITEM_ID.EQUIPMENT_PROTECTED_ITEM;
/** What most hosts answer for any game that was tried. */
const PAYMENT = { code: SUCCESS, rewards: [[2, 200]] };

/** Taps one after another, for as long as there is something to tap. A number waits that many seconds. */
async function tapThrough(game: Game, steps: readonly (string | number)[]): Promise<void> {
  // Stops at the first path that is not shown and leaves out the rest, so a visit to a module that
  // is already used up ends quietly and brings 0. Each step that was done is followed by 0.1
  // seconds, in which an answer can arrive and the next button appear.
  for (const step of steps) {
    if (typeof step === 'number') game.step(step);
    else if (game.isShown(step)) await game.tap(step);
    else return;
    game.step(0.1);
  }
}

async function nextDay(game: Game, days = 1): Promise<void> {
  game.step(0.1);
  game.world.clock.skip(days * DAY_MS);
  await game.restart();
}

/**
 * One row for the test of a module. Where fields are left out, the test taps the slot by the
 * module's id, counts coins and expects a payment of 0.
 */
interface ModuleCase {
  moduleId: CHANNEL_MODULE_DB_ID;
  screen?: keyof typeof SCREENS;
  /** What a visit sends to the host. */
  command?: string;
  /** The taps, where there are more than one on the slot. */
  steps?: (string | number)[];
  itemId?: string;
  /** What each visit of the first day brings. After that only a daily reward pays. */
  pays?: number[];
  isDaily?: boolean;
}

/**
 * An empty list of steps stands for a module that needs no tap. Several amounts in pays are uses
 * in a row on one day: link_share brings 200 three times and then nothing. A row without a command
 * is checked by its text on the screen instead.
 */
const MODULES: ModuleCase[] = [
  { moduleId: 'link_share', screen: 'result', command: 'openShare', pays: [200, 200, 200, 0], isDaily: true },
  {
    moduleId: 'video_recorder',
    screen: 'result',
    command: 'shareGameVideo',
    steps: ['CC_buttonStart', 4, 'CC_buttonStop', 'CC_buttonShare'],
    pays: [200, 0],
    isDaily: true,
  },
  {
    moduleId: 'shortcut',
    screen: 'settings',
    command: 'installShortcut',
    steps: ['shortcut', 'CC_buttonInstall'],
    pays: [1000, 0],
  },
  {
    moduleId: 'launch_reward',
    screen: 'stages',
    command: 'navigateLaunchRewardScene',
    steps: ['launch_reward', 'CC_buttonGo', 'CC_buttonReward'],
    pays: [100, 0],
  },
  {
    moduleId: 'jump_game_reward',
    screen: 'energy',
    command: 'jumpOtherGame',
    steps: ['jump_game_reward', 'CC_list/0'],
    pays: [200, 0],
  },
  {
    moduleId: 'follow',
    screen: 'shop',
    command: 'followOfficialAccount',
    steps: ['CC_buttonBack', 'CC_buttonFollow'],
    pays: [2000, 0],
  },
  { moduleId: 'subscribe', screen: 'shop', command: 'addSubscribe', itemId: COUPON, pays: [2, 0] },
  { moduleId: 'subscribe2', screen: 'news', command: 'addSubscribe', pays: [500, 0] },
  { moduleId: 'favorite', command: 'addGameToMyFavorite', steps: [] },
  { moduleId: 'channel_more_game_list', screen: 'camp', command: 'showChannelMoreGame' },
  { moduleId: 'more_game_box', screen: 'camp', command: 'openChannelMoreGameBox' },
  { moduleId: 'tavo_more_game', screen: 'camp', command: 'openTavoMoreGame' },
  { moduleId: 'leisure', screen: 'settings', command: 'jumpLeisureSubject' },
  { moduleId: 'privacy_policy', screen: 'settings', command: 'openAdvancedSetting' },
  { moduleId: 'jump_game_single', screen: 'energy', command: 'jumpOtherGame' },
  { moduleId: 'jump_game_list', screen: 'energy', command: 'jumpOtherGame', steps: ['CC_listHorizontal/2'] },
  { moduleId: 'channel_more_game_single', screen: 'shop', command: 'showChannelMoreGame', steps: [] },
  { moduleId: 'game_club', screen: 'settings', command: 'wxShowGameClubButton', steps: [] },
  { moduleId: 'grid_ad', screen: 'melee', command: 'openGridAd', steps: [] },
  { moduleId: 'recommendation', screen: 'duel', command: 'openRecommendation', steps: [] },
  { moduleId: 'style_ad', screen: 'loot', command: 'openAdv', steps: [] },
  { moduleId: '4399_logo', screen: 'stages', steps: [] },
];

describe('each module pays by its own rule', () => {
  test('none is missing here', () => {
    // Both lists are sorted and compared whole, so a new module without a row fails here, and so
    // does a row that stands twice.
    expect(MODULES.map(({ moduleId }) => moduleId).sort()).toEqual(Object.values(CHANNEL_MODULE_DB_ID).sort());
  });

  test.each(MODULES)(
    '$moduleId, from its place in the game',
    async ({ moduleId, screen, command, steps = [moduleId], itemId, pays = [0], isDaily }) => {
      const game = await startGame({ ...VETERAN, host: [sampleChannel()] });
      const use = () =>
        gainOf(
          game,
          async () => {
            if (screen) await visit(game, SCREENS[screen]);
            await tapThrough(game, steps);
          },
          itemId,
        );

      const [first, ...later] = pays;
      expect(await use()).toBe(first);
      // This has to come before the later visits, which may send the command again and would raise
      // the count above one.
      expect(command ? sent(game, command).length : game.texts(moduleId).length).toBe(1);
      for (const amount of later) expect(await use()).toBe(amount);
      // With link_share the amounts are 200, 200, 200 and 0, then 0 after a restart and 200 on the
      // next day. A module that pays once, such as shortcut with 1000 and 0, still brings 0 on the
      // next day. Modules that pay nothing have nothing to carry over.
      if (first > 0) {
        await game.restart();
        expect(await use()).toBe(0);
        await nextDay(game);
        expect(await use()).toBe(isDaily ? first : 0);
      }
      expect(game.errors).toEqual([]);
    },
  );

  test('a favourite whose row has a reward pays it on every success', async () => {
    const game = await startAtPublisher({ triggered: ['favorite'] });
    // The trigger asks for the favourite when the owner opens, and showSlot opens the owner anew,
    // so two calls give two successes of 70 coins.
    const ask = () => gainOf(game, () => showSlot(game, 'favorite'));
    expect([await ask(), await ask()]).toEqual([FAVORITE_COINS, FAVORITE_COINS]);
    await game.restart();
    expect((await showSlot(game, 'favorite')).disableReason).toBe('已添加过');
  });

  test('a daily side-bar reward comes back with the next day, for a new start from the side bar', async () => {
    ChannelModuleLaunchReward.changeRewardType(LAUNCH_REWARD_TYPE.EVERY_DAY);
    // The reward's type is set on the class and not on a game, so it would reach into the tests
    // that follow. onTestFinished puts it back even when an expectation fails.
    onTestFinished(() => ChannelModuleLaunchReward.changeRewardType(LAUNCH_REWARD_TYPE.ONCE));
    const game = await startAtPublisher();
    const claim = (steps = [ENTRY, 'CC_buttonGo', 'CC_buttonReward']) =>
      gainOf(game, () => showSlot(game, 'launch_reward').then(() => tapThrough(game, steps)));

    expect([await claim(), await claim()]).toEqual([100, 0]);
    await game.restart();
    expect(await claim()).toBe(0);
    await nextDay(game);
    // The new day is not enough: a claim that leaves out the tap on CC_buttonGo brings 0. With
    // that tap it brings 100, and one more claim on the same day brings 0.
    expect([await claim([ENTRY, 'CC_buttonReward']), await claim(), await claim()]).toEqual([0, 100, 0]);
  });

  test.each([
    'shareResult',
    'appShareResult',
    'installShortcutResult',
    'addGameToMyFavoriteResult',
    'shareGameVideoResult',
    'jumpOtherGameRewardResult',
    'followOfficialAccountResult',
    'addSubscribeResult',
  ])('a failed %s pays nothing, a successful one does', async result => {
    const game = await startAtPublisher();
    const answer = (code: number) =>
      gainOf(game, () => game.host?.tell(`/c/${result}`, { code, subscribeId: 2, type: 1, rewards: [[2, 5]] }));
    expect(await answer(FAILURE)).toBe(0);
    expect(await answer(SUCCESS)).toBeGreaterThan(0);
  });

  test.each<[string, string, Fields, number, string?]>([
    ['addSubscribe', 'addSubscribeResult', { subscribeId: 1 }, 2, COUPON],
    ['addGameToMyFavorite', 'addGameToMyFavoriteResult', {}, FAVORITE_COINS],
    ['jumpOtherGame', 'jumpOtherGameRewardResult', { rewards: [[2, 200]] }, 200],
    ['useCdkey', 'useCdkey', { data: [{ goodsid: 2, count: 88 }] }, 88],
  ])('%s pays once, however often it is asked and answered, and whenever the game starts anew', async (...row) => {
    const [command, result, answer, amount, itemId] = row;
    const game = await startAtPublisher({ except: { commands: { [`/c/${command}`]: () => undefined } } });
    const ask = () => SdkLink.sendMsgToSdk({ cmd: `/c/${command}`, data: answer });
    const hear = () => gainOf(game, () => game.host?.tell(`/c/${result}`, { code: SUCCESS, ...answer }), itemId);
    ask();
    ask();
    // Two requests for the same thing leave one payment open: the first answer pays, the second
    // finds nothing. An answer after the restart finds nothing either, until ask opens a payment
    // again. That one outlives the next restart and pays once.
    expect([await hear(), await hear()]).toEqual([amount, 0]);
    await game.restart();
    expect(await hear()).toBe(0);
    ask();
    game.step(0.1);
    await game.restart();
    expect([await hear(), await hear()]).toEqual([amount, 0]);
  });

  test('a share pays whoever started it and however late the host says so, three times a day', async () => {
    const game = await startAtPublisher();
    const hear = () => gainOf(game, () => game.host?.tell('/c/shareResult', { code: SUCCESS }));
    // No request goes out here, and the answers pay all the same. The limit of three counts across
    // the restart: two before it, one after it, then 0 until the next day.
    expect([await hear(), await hear()]).toEqual([200, 200]);
    await game.restart();
    expect([await hear(), await hear()]).toEqual([200, 0]);
    await nextDay(game);
    expect(await hear()).toBe(200);
  });

  test('each game that the player tries pays, though the host does so only later, and repeats itself', async () => {
    const game = await startAtPublisher({ except: { commands: { '/c/jumpOtherGame': () => undefined } } });
    const hear = () => gainOf(game, () => game.host?.tell('/c/jumpOtherGameRewardResult', PAYMENT));
    await game.open('PanelJumpGameReward');
    // Rows 0, 1 and 2 are three games, the second tap on row 1 adds none, and the jump to index 0
    // makes a fourth. So four answers pay 200, two before the restart and two after it, and the
    // fifth brings 0.
    for (const row of [0, 1, 1, 2]) await game.tap(`CC_list/${row}`);
    // Some hosts count their games from 0.
    jumpTo(0, 'reward');
    expect([await hear(), await hear()]).toEqual([200, 200]);
    await game.restart();
    expect([await hear(), await hear(), await hear()]).toEqual([200, 200, 0]);
  });

  // These taps must not open a payment: a jump of type 'single', a game that was paid already, and
  // one that the host's list marks with bReceived.
  test.each<[string, (game: Game) => unknown]>([
    ['a plain icon', () => SdkLink.sendMsgToSdk({ cmd: '/c/jumpOtherGame', data: { gameIndex: 2, type: 'single' } })],
    ['the game that has paid', () => jumpTo(1, 'reward')],
    [
      'a game that the host lists as received',
      game => {
        const jumpInfo = [{ index: 2, bReceived: true }];
        game.host?.tell('/c/openJumpResult', { code: SUCCESS, type: 'reward', jumpInfo });
        game.step(0.1);
        jumpTo(2, 'reward');
      },
    ],
  ])("a repeated answer pays nothing after a tap on %s, and another game's pays", async (_, tap) => {
    const game = await startAtPublisher({ except: { commands: { '/c/jumpOtherGame': () => undefined } } });
    const hear = () => gainOf(game, () => game.host?.tell('/c/jumpOtherGameRewardResult', PAYMENT));
    jumpTo(1, 'reward');
    expect(await hear()).toBe(200);
    await tap(game);
    expect(await hear()).toBe(0);
    jumpTo(3, 'reward');
    expect([await hear(), await hear()]).toEqual([200, 0]);
  });

  test('an answer that names its game pays for that one only, and one without a reward for none', async () => {
    const game = await startAtPublisher({ except: { commands: { '/c/jumpOtherGame': () => undefined } } });
    const hear = (answer: Fields) =>
      gainOf(game, () => game.host?.tell('/c/jumpOtherGameRewardResult', { ...PAYMENT, ...answer }));
    jumpTo(1, 'reward');
    jumpTo(2, 'reward');
    expect([await hear({ gameIndex: 1 }), await hear({ gameIndex: 1 })]).toEqual([200, 0]);
    // Game 2 is still open after both answers for game 1. The answer with an empty list pays 0
    // without using that up, so the one that names game 2 brings its 200.
    expect([await hear({ rewards: [] }), await hear({ gameIndex: 2 })]).toEqual([0, 200]);
  });

  test('a game that the host offers again on another day pays again', async () => {
    const game = await startAtPublisher({ except: { commands: { '/c/jumpOtherGame': () => undefined } } });
    const hear = () => gainOf(game, () => game.host?.tell('/c/jumpOtherGameRewardResult', PAYMENT));
    // Both rounds use game 1, so the second shows that the earlier payment does not block it. In
    // each round the request is made on one day and answered on the next, after a restart.
    for (const _ of [1, 2]) {
      jumpTo(1, 'reward');
      await nextDay(game);
      // Yesterday's answer comes late, and does not stand in the way of today's.
      expect([await hear(), await hear()]).toEqual([200, 0]);
    }
  });

  // Each row has the list after the payment and the one of a later offer. In the first, game 1
  // vanishes from the list and then returns; in the second its bReceived goes from true to false.
  test.each([
    ['that numbers the games left by their place', [], [{ index: 1 }]],
    ['whose day turns at another hour', [{ index: 1, bReceived: true }], [{ index: 1, bReceived: false }]],
  ])('a game that a host %s offers again pays again on the same day, once', async (_, afterPayment, later) => {
    const before = [{ index: 1 }, { index: 2 }];
    let jumpInfo: Fields[] = before;
    // A function, since jumpInfo changes during the test and an answer to openJump has to carry
    // the list of that moment.
    const list = () => ({ code: SUCCESS, type: 'reward', jumpInfo });
    const openJump: Command = ({ type }) => ({ ...list(), type });
    const commands = { '/c/jumpOtherGame': () => undefined, '/c/openJump': openJump };
    const game = await startAtPublisher({ except: { commands } });
    const hear = () => gainOf(game, () => game.host?.tell('/c/jumpOtherGameRewardResult', PAYMENT));
    await game.open('PanelJumpGameReward');
    await game.tap('CC_list/0');
    jumpInfo = afterPayment;
    expect(await hear()).toBe(200);

    // The list from before comes late, after an icon has asked for its game, and offers what has paid.
    SdkBridgeTavoSDKV7.openJump(null, 'single', 1);
    game.step(0.1);
    // This stale list shows game 1 without bReceived, as if it were offered anew. It must not undo
    // the payment, so the tap that follows brings 0.
    game.host?.tell('/c/openJumpResult', { ...list(), jumpInfo: before });
    game.step(0.1);
    jumpTo(1, 'reward');
    expect(await hear()).toBe(0);

    jumpInfo = later;
    await clearScreen(game);
    await game.open('PanelJumpGameReward');
    await game.tap('CC_list/0');
    expect([await hear(), await hear()]).toEqual([200, 0]);
  });

  test('a game pays again on the next day when the host tells the new list unasked', async () => {
    const jumpInfo = [{ index: 1, bReceived: true }];
    const list = { code: SUCCESS, type: 'reward', jumpInfo };
    const commands = { '/c/jumpOtherGame': () => undefined, '/c/openJump': () => list };
    const game = await startAtPublisher({ except: { commands } });
    const hear = () => gainOf(game, () => game.host?.tell('/c/jumpOtherGameRewardResult', PAYMENT));
    jumpTo(1, 'reward');
    expect(await hear()).toBe(200);
    await clearScreen(game);
    await game.open('PanelJumpGameReward');

    // Here the day changes while the game runs and the panel stays open: no restart and no new
    // opening, just the list that the host tells. Game 1 is no longer marked with bReceived in it,
    // so the tap opens a new payment.
    game.world.clock.skip(DAY_MS);
    game.host?.tell('/c/openJumpResult', { ...list, jumpInfo: [{ index: 1 }] });
    game.step(0.1);
    await game.tap('CC_list/0');
    expect([await hear(), await hear()]).toEqual([200, 0]);
  });

  test('a game that was tried before a reset pays nothing more into the new record', async () => {
    const commands = { '/c/jumpOtherGame': () => undefined };
    await startAtPublisher({ except: { commands } });
    jumpTo(1, 'reward');
    // A second start in the same test gives a new game with a new record. If the jump to game 1
    // were carried into it, the second answer would bring another 200.
    const game = await startAtPublisher({ except: { commands } });
    const hear = () => gainOf(game, () => game.host?.tell('/c/jumpOtherGameRewardResult', PAYMENT));
    jumpTo(2, 'reward');
    expect([await hear(), await hear()]).toEqual([200, 0]);
  });

  test.each([
    ['has yet to pay', '7-1', [200, 0]],
    ['has paid', '', [0, 0]],
  ])('a tried game that %s by an older record goes on so', async (_, request, gains) => {
    // The record is given in its older form, with a string under the result's command. No game is
    // tried in this run, so whatever is paid comes from that record.
    const PaidRequests = { '/c/jumpOtherGameRewardResult': request };
    const game = await startAtPublisher({ record: { PaidRequests } });
    const hear = () => gainOf(game, () => game.host?.tell('/c/jumpOtherGameRewardResult', PAYMENT));
    expect([await hear(), await hear()]).toEqual(gains);
  });

  test('a subscription counts until six in the evening of the next day, for its own module only', async () => {
    const game = await startAtPublisher({ now: new Date(2025, 6, 7, 9).getTime() });
    await showSlot(game, 'subscribe');
    expect(await gainOf(game, () => game.tap(ENTRY), COUPON)).toBe(2);
    expect((await showSlot(game, 'subscribe2')).visible).toBe(true);

    // One minute before six on the day after, the slot still refuses. The 61 seconds then pass six
    // o'clock while the slot is on the screen, and it has to come back without being opened anew.
    game.world.clock.setDate(new Date(2025, 6, 8, 17, 59).getTime());
    const slot = await showSlot(game, 'subscribe');
    expect(slot.disableReason).toBe('已订阅');
    game.step(61);
    expect(slot.visible).toBe(true);
  });

  test('a subscription that was made on a date a year ahead can be renewed once the date is right', async () => {
    const now = new Date(2025, 6, 7, 9).getTime();
    // The subscription is made with the clock 365 days ahead. When the clock goes back, the
    // subscription lies far in the future, and the game must not take it for a valid one, or the
    // slot would stay disabled for about a year.
    const game = await startAtPublisher({ now: now + 365 * 86_400_000 });
    await showSlot(game, 'subscribe');
    expect(await gainOf(game, () => game.tap(ENTRY), COUPON)).toBe(2);
    game.world.clock.setDate(now);
    expect((await showSlot(game, 'subscribe')).disableReason).toBeFalsy();
  });

  test('an older record keeps the side-bar reward taken', async () => {
    // The older record has an empty entry for the module, and that counts as a reward that was
    // taken. The side-bar start that is told next does not open the reward again.
    const game = await startAtPublisher({ record: { ChannelModuleLaunchReward: {} } });
    game.host?.tell('/c/launchRewardResult');
    expect((await showSlot(game, 'launch_reward')).disableReason).toBe('已添领取奖励');
  });

  test('a jump pays only known items in whole positive amounts', async () => {
    const game = await startAtPublisher();
    // Just the first pair counts, with the item's id as a number. The others fail by a negative
    // amount, a fraction, an unknown item and a value that is no pair, and they do not spoil the
    // good one: the gain is 7, not -93 or 0.
    const rewards = [[2, 7], ['2', -100], ['2', 0.5], ['nothing', 3], 'coins'];
    expect(await gainOf(game, () => game.host?.tell('/c/jumpOtherGameRewardResult', { code: SUCCESS, rewards }))).toBe(
      7,
    );
  });

  test("each game of the host's own list pays once", async () => {
    const game = await startAtPublisher();
    const tried = (appName: string) =>
      gainOf(game, () => game.host?.tell('/c/onChannelMoreGameRewardResult', { code: SUCCESS, appName }));
    // Games are told apart by appName here. The second 'snail' brings 0, and so does an answer
    // with an empty name. After the restart 'snail' is still known as paid, while 'fish' brings
    // its 100.
    expect([await tried('snail'), await tried('snail'), await tried('')]).toEqual([100, 0, 0]);
    await game.restart();
    expect([await tried('snail'), await tried('fish')]).toEqual([0, 100]);
  });
});

describe('a trigger', () => {
  test.each([
    { moduleId: 'follow', panel: 'PanelFollow', afterReload: true },
    { moduleId: 'subscribe2', panel: 'PanelSubscribe2', afterReload: true },
    { moduleId: 'shortcut', panel: 'PanelShortcut', afterReload: false },
  ])('opens $panel once a day', async ({ moduleId, panel, afterReload }) => {
    const game = await startAtPublisher({ triggered: [moduleId] });
    // Opening the owner fires the trigger. clearScreen comes first, so that a panel left from the
    // last call is not counted and the owner really opens again.
    const pops = async () => {
      await clearScreen(game);
      await game.open(OWNER);
      return game.panels.includes(panel);
    };
    expect([await pops(), await pops()]).toEqual([true, false]);
    // Anything that saves takes the module's record along.
    mgrBaseTask.saveRecord();
    await game.restart();
    // After a restart on the same day the panels for following and subscribing come again, but the
    // one for the shortcut stays away. The skip of a day then works without a restart, for each of
    // the three.
    expect(await pops()).toBe(afterReload);
    game.world.clock.skip(DAY_MS);
    expect(await pops()).toBe(true);
  });

  test("leaves the asking to a host's own prompt, and opens the chat group", async () => {
    const except = { commands: { '/c/getShortcutState': () => ({ state: 1, bHasPrompt: true }) } };
    const game = await startAtPublisher({ triggered: ['shortcut', 'chat'], except });
    await game.open(OWNER);
    expect(game.panels).not.toContain('PanelShortcut');
    expect([...sent(game, 'installShortcut'), ...sent(game, 'joinQqGroup')]).toEqual([
      { userData: '{}' },
      { index: 1, userData: '' },
    ]);
  });
});

describe('the panels', () => {
  test('somebody who follows already takes his reward by the button', async () => {
    const except = { commands: { '/c/getFollowOfficialAccountState': () => ({ code: SUCCESS, type: 1, state: 1 }) } };
    const game = await startAtPublisher({ except });
    await game.open('PanelFollow');
    expect(game.texts()).toContain('领取奖励');
    expect(game.texts('CC_labeContent')[0]).toMatch(/^成功关注可获得以下奖励：\n\[金币\]\*2000、\[.+\]\*2$/);
    expect(await gainOf(game, () => game.tap('CC_buttonFollow'))).toBe(2000);
    expect(game.texts('CC_buttonFollow')).toEqual(['已领取']);
  });

  test('the offer to subscribe stays through a failure and a tap beside it, and goes when it has paid', async () => {
    // The codes are used up in order, so the first tap on the subscribe button fails and the
    // second succeeds. Cancelling beforehand must not send anything, or it would take the failure
    // away from the first tap.
    const codes = [FAILURE, SUCCESS];
    const addSubscribe: Command = ({ subscribeId }) => ({ code: codes.shift(), subscribeId, msg: '不允许' });
    const game = await startAtPublisher({ except: { commands: { '/c/addSubscribe': addSubscribe } } });
    await game.open('PanelSubscribe2');
    await game.tap('CC_buttonCancel');
    expect([game.panels, sent(game, 'addSubscribe')]).toEqual([[], []]);

    await game.open('PanelSubscribe2');
    expect(game.texts('CC_labeContent')).toEqual(['成功订阅可获得以下奖励：\n[金币]*500']);
    await game.tapAt(SHADE);
    expect(await gainOf(game, () => game.tap('CC_buttonSubscribe'))).toBe(0);
    await sees(game, '订阅失败:不允许');
    expect(await gainOf(game, () => game.tap('CC_buttonSubscribe'))).toBe(500);
    expect(sent(game, 'addSubscribe')).toEqual([{ subscribeId: 2 }, { subscribeId: 2 }]);
    expect(game.panels).not.toContain('PanelSubscribe2');
  });

  test('the feed subscription pays ten coupons for good', async () => {
    const game = await startAtPublisher();
    await game.open('PanelSubscribe');
    const subscribe = () => tapThrough(game, ['CC_buttonSubscribe', 'CC_buttonObtain']);
    expect(await gainOf(game, subscribe, COUPON)).toBe(10);
    await game.restart();
    expect((await game.open('PanelSubscribe')).stateCtrl.selectedPage).toBe('obtained');
  });

  test('a gift code that is empty or wrong leaves the panel open, a right one pays', async () => {
    const useCdkey = ({ cdkStr }: Record<string, unknown>) => ({
      code: cdkStr === 'GIFT' ? SUCCESS : FAILURE,
      data: [{ goodsid: 2, count: 88 }],
    });
    const game = await startAtPublisher({ except: { commands: { '/c/useCdkey': useCdkey } } });
    const panel = await game.open('PanelCdk');
    await game.tap('CC_buttonSure');
    await sees(game, '请输入兑换码');
    await game.type('CC_inputText', 'WRONG');
    await game.tap('CC_buttonSure');
    await sees(game, '兑换码无效!');
    panel.inputText.text = 'GIFT';
    expect(await gainOf(game, () => game.tap('CC_buttonSure'))).toBe(88);
    expect(sent(game, 'useCdkey')).toMatchObject([{ cdkStr: 'WRONG' }, { userId: 'player', cdkStr: 'GIFT' }]);
    expect(game.panels).not.toContain('PanelCdk');
  });

  /** The gift codes' dialog at a host that answers when the test does. */
  async function openSlowCdk() {
    // A request leaves its resolve function here in the order of sending, so answers[0] answers
    // the first code and the length tells how many went out.
    const answers: ((answer: Fields) => void)[] = [];
    const useCdkey = () => new Promise<Fields>(resolve => answers.push(resolve));
    const game = await startAtPublisher({ except: { commands: { '/c/useCdkey': useCdkey } } });
    return { game, answers, panel: await game.open('PanelCdk') };
  }

  test('a gift code goes out once until it is answered, however often the button is tapped', async () => {
    const { game, answers } = await openSlowCdk();
    await game.type('CC_inputText', 'GIFT');
    await game.tap('CC_buttonSure');
    await game.tap('CC_buttonSure');
    expect(answers).toHaveLength(1);
    answers[0]({ code: FAILURE });
    await sees(game, '兑换码无效!');
    await game.tap('CC_buttonSure');
    expect(answers).toHaveLength(2);
  });

  test('a gift code whose answer was lost is sent again as the same request, a used one as another', async () => {
    const answers: Fields[] = [
      { code: FAILURE, bLost: true },
      { code: SUCCESS, data: [{ goodsid: 2, count: 88 }] },
    ];
    // The host gives the lost answer first, then the success, and refuses from the third request
    // on. It sends cdkStr back, so the answer names the code it belongs to.
    const useCdkey: Command = ({ cdkStr }) => ({ cdkStr, ...(answers.shift() ?? { code: FAILURE }) });
    const game = await startAtPublisher({ except: { commands: { '/c/useCdkey': useCdkey } } });
    const use = async () => {
      await clearScreen(game);
      await game.open('PanelCdk');
      await game.type('CC_inputText', 'GIFT');
      return gainOf(game, () => game.tap('CC_buttonSure'));
    };
    expect(await use()).toBe(0);
    await sees(game, '网络不稳定，请稍后再试！');
    await game.restart();
    expect([await use(), await use()]).toEqual([88, 0]);
    // The first two requests must share their requestId, though a restart lies between them, so
    // that the host can take them for one. The third comes after the payment and needs a new one.
    // The late answer below repeats the used id and brings 0.
    const [lost, repeated, another] = sent(game, 'useCdkey').map(data => data?.requestId);
    expect([lost, another]).toEqual([repeated, expect.not.stringMatching(`${repeated}`)]);

    const late = { cdkStr: 'GIFT', requestId: repeated, code: SUCCESS, data: [{ goodsid: 2, count: 88 }] };
    expect(await gainOf(game, () => game.host?.tell('/c/useCdkey', late))).toBe(0);
  });

  test('a repeated answer pays nothing after a used gift code was tried again', async () => {
    const game = await startAtPublisher({ except: { commands: { '/c/useCdkey': () => undefined } } });
    const answer = { cdkStr: 'GIFT', code: SUCCESS, data: [{ goodsid: 2, count: 88 }] };
    const use = () => {
      SdkBridgeTavoSDKV7.useCdk('player', 'GIFT');
      // The answer has no requestId, so the game has just the code to go by. The second useCdk
      // asks for 'GIFT' again, but that code has paid already, so its answer brings 0.
      return gainOf(game, () => game.host?.tell('/c/useCdkey', answer));
    };
    expect([await use(), await use()]).toEqual([88, 0]);
  });

  test('a second gift code waits for the first, is told so, and keeps its dialog', async () => {
    const { game, panel, answers } = await openSlowCdk();
    panel.inputText.text = 'ONE';
    await game.tap('CC_buttonSure');
    panel.inputText.text = 'TWO';
    await game.tap('CC_buttonSure');
    await sees(game, '上一个兑换码还在核对，请稍候');
    // This answers 'ONE' while the field reads 'TWO', so the success is told but the dialog stays.
    // After the next tap 'TWO' is sent and accepted, and now the dialog closes.
    answers[0]({ code: SUCCESS });
    await sees(game, '兑换成功!');
    expect(game.panels).toEqual(['PanelCdk']);
    await game.tap('CC_buttonSure');
    answers[1]({ code: SUCCESS });
    await game.until(() => game.panels.length === 0);
    expect(sent(game, 'useCdkey')).toMatchObject([{ cdkStr: 'ONE' }, { cdkStr: 'TWO' }]);
  });

  test('a gift code that is accepted late leaves the dialog that was opened anew for the next one', async () => {
    const { game, answers } = await openSlowCdk();
    await game.type('CC_inputText', 'GIFT');
    await game.tap('CC_buttonSure');
    await game.tap('CC_buttonClose');
    await game.open('PanelCdk');
    answers[0]({ code: SUCCESS });
    await sees(game, '兑换成功!');
    // The second of waiting gives a late closing the time to happen, so a panel that is found
    // afterwards has really stayed.
    game.step(1);
    expect(game.panels).toEqual(['PanelCdk']);
  });

  test('a gift code whose answer finds another record than the one that asked pays into that', async () => {
    const game = await startAtPublisher({ except: { commands: { '/c/useCdkey': () => new Promise(() => {}) } } });
    await game.open('PanelCdk');
    await game.type('CC_inputText', 'GIFT');
    await game.tap('CC_buttonSure');
    const [request] = sent(game, 'useCdkey');
    const copy = JSON.stringify({ MAIN: { mgrRole: { level: 99 } }, __version__: 1 });
    // The record is replaced while the request is still open. The answer repeats the fields of the
    // request and pays 88 into the new record, though that one never asked; when it comes again it
    // brings 0.
    game.host?.tell('/c/coverLocalStorage', { data: copy });
    game.step(0.1);
    const answer = { ...request, code: SUCCESS, data: [{ goodsid: 2, count: 88 }] };
    const hear = () => gainOf(game, () => game.host?.tell('/c/useCdkey', answer));
    expect([await hear(), await hear()]).toEqual([88, 0]);
  });

  test("invitations count by the host's total, and each row pays once", async () => {
    const game = await startAtPublisher();
    await game.open('PanelInviteReward');
    expect(await gainOf(game, () => game.tap('CC_listItems/0/CC_buttonInvite'))).toBe(200);
    await takeItems(game);
    game.host?.tell('/c/queryShareResult', { code: SUCCESS, result: 3 });
    await sees(game, '3/5');
    expect(await gainOf(game, () => game.tap('CC_listItems/1/CC_buttonObtain'))).toBe(1000);

    await game.restart();
    await game.open('PanelInviteReward');
    expect(game.texts('CC_listItems/0')).toContain('3/3');
    expect(await gainOf(game, () => game.tap('CC_listItems/0/CC_buttonObatined'))).toBe(0);
    expect(game.isShown('CC_listItems/1/CC_buttonObtain')).toBe(true);
    expect(game.errors).toEqual([]);
  });

  test('a locked invite row shows no state of the row that was there before', async () => {
    const game = await startAtPublisher();
    mgrBaseTask.commitData('MSG_SHARE_SUCCESS_AMOUNT', 20);
    await game.open('PanelInviteReward');
    // The state changes while the panel is open, so the list is drawn again over rows that showed
    // something else. Row 4 has to show its button to invite, whatever stood there before.
    mgrBaseTask.setBaseTaskState('invite_1', 1);
    game.step(0.3);
    expect(game.isShown('CC_listItems/4/CC_buttonInvite')).toBe(true);
  });

  test('each day with a start from the side bar opens one more reward', async () => {
    const game = await startAtPublisher();
    const open = async () => {
      game.step(0.1);
      mgrStartReward.openStartRewardPanel();
      await game.rest();
      return game.panels.at(-1);
    };
    expect(await open()).toBe('PanelWeiXinStartReward');
    game.host?.tell('/c/launchRewardResult');
    expect(await open()).toBe('PanelWeiXinStartLogin');
    expect(await gainOf(game, () => game.tap('CC_listReward/0/CC_buttonReceive'))).toBe(500);
    expect(
      ['0/CC_nodeReceived', '1/CC_nodeNoReward', 'CC_buttonReceive'].map(path => game.isShown(`CC_listReward/${path}`)),
    ).toEqual([true, true, false]);

    // The new day and a start that is told on it come together here, while the panel stays open.
    // Row 1, which had no reward a moment ago, can now be received.
    game.world.clock.skip(86_400_000);
    game.host?.tell('/c/launchRewardResult');
    game.step(0.1);
    expect(game.isShown('CC_listReward/1/CC_buttonReceive')).toBe(true);
  });
});
