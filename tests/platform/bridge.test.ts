/*
 * Plays the native app around a headless game and checks both directions of the text protocol
 * between them. Commands leave the game as JSON text through the controller and pile up in `sent`;
 * results go back as Base64 of JSON through a global callback. A result waits until the game is
 * next stepped, so a test uses `tell`, which steps, or `say`, which doesn't. Effects are read from
 * the managers, or from messages gathered by a listener that must be registered beforehand.
 */
import { describe, expect, test } from 'vitest';
import { CopManager } from '@/config/CopManager';
import { BaseMsg } from '@/foundation/BaseMsg';
import { type MessageKey, MsgHandler } from '@/foundation/MsgHandler';
import { ChannelManager } from '@/platform/ChannelManager';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { StatisticalManager } from '@/platform/StatisticalManager';
import { mgrItems } from '@/systems/mgrItems';
import { ViewManager } from '@/ui/ViewManager';
import { startGame } from '../../tools/headless/startGame';

const APPS = {
  android: { entry: 'sendMsgToSdk', callback: 'JAVACALLBACK' },
  ios: { entry: 'sendMsgToSdk:', callback: 'OCCALLBACK' },
};

/** The game inside a native app that notes what it is sent and answers only what the test makes it. */
async function startApp(os: keyof typeof APPS = 'android') {
  const sent: { cmd: string; data?: { userData?: string } }[] = [];
  const controller = {
    // The key is the entry name of the chosen system, so a game that calls the other system's name
    // finds nothing here. `push` returns the new length, which makes the answers '1', '2' and so
    // on, as text.
    [APPS[os].entry]: (text: string) => `${sent.push(JSON.parse(text))}`,
    setCallFuncName: () => '',
  };
  const globals: Record<string, unknown> = { TavoNativeController: controller };
  const game = await startGame({ globals, platform: { isNative: true, isBrowser: false, os } });
  // The callback isn't among the globals passed in: the game has to put it on this same object
  // while it starts, hence the lookup at the moment of the call.
  const call = (text: string) => (globals[APPS[os].callback] as (text: string) => void)(text);
  const say = (text: string) => call(Buffer.from(text).toString('base64'));
  // Without `data` the command goes alone, since JSON.stringify drops undefined members, whereas
  // null is sent as null. The step gives the game a frame in which to handle what was queued.
  const tell = (cmd: string, data?: unknown) => {
    say(JSON.stringify({ cmd, data }));
    game.step(0.05);
  };
  return { game, sent, call, say, tell };
}

/**
 * Returns the array at once and fills it later, so it must be called before the result is told;
 * nothing sent earlier is caught.
 */
function overhear(key: MessageKey): unknown[] {
  const heard: unknown[] = [];
  MsgHandler.registerListener({ bCallerValid: true }, key, payload => heard.push(payload));
  return heard;
}

describe.each(['android', 'ios'] as const)('on %s', os => {
  test('answers find their callers late, out of order and only once, and never inside the call', async () => {
    const { game, sent, say, tell } = await startApp(os);
    const answers: unknown[] = [];
    for (const rankId of ['1', '2', '3']) {
      SdkBridgeTavoSDKV7.getRankInfo(rankId, null, false, ({ name }) => answers.push([rankId, name]));
    }
    // The three requests are taken from the end because the start may have sent commands too.
    // Their `userData` is the token by which an answer finds its caller. The third request stays
    // unanswered.
    const [first, second] = sent.slice(-3).map(message => message.data?.userData);

    say(JSON.stringify({ cmd: '/c/getRankInfoResult', data: { userData: second, name: '擂台' } }));
    expect(answers).toEqual([]);
    // The second request gets its answer in this step. The first is still open after 30 seconds
    // and must not have been given up.
    game.step(30);
    tell('/c/getRankInfoResult', { userData: first, name: 'late' });
    // The answer before has used up this token, so no caller is left and 'again' must be missing
    // from the list below.
    tell('/c/getRankInfoResult', { userData: first, name: 'again' });
    expect(answers).toEqual([
      ['2', '擂台'],
      ['1', 'late'],
    ]);
  });

  test('nonsense from the host harms nothing, and what follows it is handled', async () => {
    const { game, call, say, tell } = await startApp(os);
    call('%%% not Base64');
    // `say` doesn't step, so these wait together and are handled during the first `tell`.
    // 'constructor' is a name that plain objects inherit: a handler table that is read without
    // checking for own keys would yield a function for it.
    for (const text of ['', 'null', '7', '{"cmd":', '{"cmd":{}}', '{"cmd":"constructor"}', '{"cmd":"/c/new"}'])
      say(text);
    for (const data of [null, 'text', [1], { payInfo: 3, jumpInfo: {}, copInfo: '{' }])
      tell('/c/channelInfoResult', data);
    // One sound result after the bad ones shows that the queue still runs. It also shows that the
    // number 1 counts as true.
    tell('/c/checkDebugWhiteUserResult', { isWhiteUser: 1 });
    expect(ChannelManager.bDebugWhiteUser).toBe(true);
    expect(game.errors).toEqual([]);
  });
});

test("commands keep the protocol's oddities", async () => {
  const { sent } = await startApp();
  // Empties the very array that the controller writes to, so the comparison below starts with the
  // login and not with commands from the start.
  sent.length = 0;
  SdkBridgeTavoSDKV7.userLogin();
  SdkBridgeTavoSDKV7.getChannelUserId();
  SdkBridgeTavoSDKV7.openGrid(10, 20, 'PanelMain');
  SdkBridgeTavoSDKV7.showChannelMoreGame('single', 0.5);
  // The numbers 3 and 1 become the ids '1' to '3' as texts, the form in which the host expects
  // them.
  SdkBridgeTavoSDKV7.getRankRangeList('2', 3, 1);
  SdkBridgeTavoSDKV7.modifyScoreByArrayInRank('1', 'me', -5);
  StatisticalManager.onStageEnd(50001, 1);
  StatisticalManager.commonEventOnce(5);
  // The repeat must send nothing: the expected list holds a single 'commonEvent' entry.
  StatisticalManager.commonEventOnce(5);
  expect(sent).toStrictEqual([
    { cmd: '/c/userLogin' },
    { cmd: '/c/getChannelUserId', data: null },
    { cmd: '/c/openGridAd', data: { userData: { userData: 'PanelMain' }, style: { x: 10, y: 20 }, type: 'single' } },
    { cmd: '/c/showChannelMoreGame', data: { type: 'single', style: null } },
    {
      cmd: '/c/getUserInfoListByRankId',
      data: { rangeIds: ['1', '2', '3'], rankId: '2', isLast: false, userData: null },
    },
    { cmd: '/c/modifyScoreByArray', data: { info: { uids: ['me'], scores: ['-5'], rankid: '1' }, userData: null } },
    { cmd: '/c/postMegadata', data: ['levelComplete', '50001', '1', '0', '0', '0', '0', '0', '0', '0'] },
    { cmd: '/c/postMegadata', data: ['commonEvent', '5', '', '', '0'] },
  ]);
});

// A share code may be text; an advertisement code is read up to the first character that is no
// digit, so '2x' gives 2 and 'abc' gives 0; a recorder code of '1' as text is no success.
// Milliseconds become seconds (500 gives 0.5), and the nickname 'NULL' turns code 1 into 0.
test('each family of results reads its code in its own way', async () => {
  const { tell } = await startApp();
  const cases: [path: string, data: object, key: MessageKey, payload: object][] = [
    ['/c/shareResult', { code: '1' }, BaseMsg.SDK_SHARE_RESULT, { bSuccessful: true }],
    ['/c/openAdvResult', { code: '2x' }, BaseMsg.SDK_OPEN_ADV_RESULT, { code: 2, actualShowCount: 1 }],
    ['/c/rewardAdvResult', { code: 'abc' }, BaseMsg.SDK_REWARD_ADV_RESULT, { code: 0, userData: {} }],
    ['/c/recorderGameVideoResult', { code: 2 }, BaseMsg.SDK_RECORD_GAME_VIDEO_RESULT, { action: 'pause' }],
    ['/c/recorderGameVideoResult', { code: '1' }, BaseMsg.SDK_RECORD_GAME_VIDEO_RESULT, { bSuccessful: false }],
    ['/c/checkTimeChangeResult', { serverTime: 500 }, BaseMsg.SDK_CHECK_TIME_CHANGE_RESULT, { serverTime: 0.5 }],
    [
      '/c/getUserInfoMsgResult',
      { code: 1, userInfo: { nickName: 'NULL' } },
      BaseMsg.SDK_GET_USER_INFO_MSG_RESULT,
      { code: 0 },
    ],
  ];
  for (const [path, data, key, payload] of cases) {
    const heard = overhear(key);
    tell(path, data);
    // The list must hold exactly one message, but that message may have more fields than the case
    // names. The path is passed along to tell the cases apart when one fails.
    expect(heard, path).toMatchObject([payload]);
  }
});

test('a gift code grants only known items in whole positive amounts', async () => {
  const { tell } = await startApp();
  const heard = overhear(BaseMsg.SDK_USE_CDK_SUCCESSFUL);
  // The first id is a number and still has to be found as '2'. The amounts -3 and 0.5 are refused
  // outright, not rounded, which is why the amount of '11' stays 0.
  const gifts = [
    [2, 500],
    ['11', -3],
    ['11', 0.5],
    ['nothing', 1],
    ['constructor', 1],
  ];
  tell('/c/useCdkey', { code: '1', data: gifts.map(([goodsid, count]) => ({ goodsid, count })) });
  expect(heard).toEqual([{ items: [['2', 500]] }]);
  expect([mgrItems.getItemAmount('2'), mgrItems.getItemAmount('11')]).toEqual([500, 0]);
});

// No gifts at all still counts as a success with an empty list, but a code whose gifts are all
// refused sends no message.
test.each<[string, unknown, object[]]>([
  ['an empty list', [], [{ items: [] }]],
  ['no list', undefined, [{ items: [] }]],
  ['only unknown gifts', [{ goodsid: 'nothing', count: 1 }], []],
])('a gift code that brings %s', async (_, data, expected) => {
  const { tell } = await startApp();
  const heard = overhear(BaseMsg.SDK_USE_CDK_SUCCESSFUL);
  tell('/c/useCdkey', { code: 1, data });
  expect(heard).toEqual(expected);
});

test('channel information is merged: what the host leaves out or sends as null stays', async () => {
  const { tell } = await startApp();
  tell('/c/getBaseChannelInfoResult', { channelName: 'abc' });
  // Entry 8 is null and is dropped. Entry 7 is completed: its price 6 becomes the text '6', and
  // the two absent fields become empty texts.
  tell('/c/channelInfoResult', { uuid: 'me', isShareEnabled: true, payInfo: { 7: { price: 6 }, 8: null } });
  expect(ChannelManager.channelInfo.payInfo).toEqual({ 7: { proName: '', price: '6', payCode: '' } });
  // Null keeps the old `uuid` but false replaces true, so the merge has to test for absence and
  // not for falsiness. `copInfo` is JSON inside JSON, and its text 'true' is read as a boolean.
  tell('/c/channelInfoResult', { uuid: null, isShareEnabled: false, copInfo: '{"b_close_rank":"true"}' });
  expect(ChannelManager.channelInfo).toMatchObject({
    uuid: 'me',
    isShareEnabled: false,
    channelName: 'abc',
    isPayEnabled: true,
  });
  expect(ChannelManager.baseChannelInfo.ageLevelMin).toBe('12');
  expect(CopManager.getBooleanValue('b_close_rank')).toBe(true);
});

test('the back key asks before leaving, and takes the question back', async () => {
  const { game, sent, tell } = await startApp();
  const press = async () => {
    game.world.key('MOBILE_BACK');
    await game.rest();
    return game.panels;
  };
  // Before the channel information has come, the key opens nothing; an empty result is enough to
  // change that.
  expect(await press()).toEqual([]);
  tell('/c/channelInfoResult', {});
  expect([await press(), await press(), await press()]).toEqual([['PanelPrompt'], [], ['PanelPrompt']]);
  // Closes the question without the back key. The next press must ask again, so whether it is
  // showing can't be a mere toggle.
  ViewManager.closeAllPanels(true);
  expect(await press()).toEqual(['PanelPrompt']);
  await game.tap('cc_button2');
  expect(sent.map(message => message.cmd)).toContain('/c/exitGame');
});
