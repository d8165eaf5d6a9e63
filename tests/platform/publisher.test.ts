import { describe, expect, test } from 'vitest';
import { CopManager } from '@/config/CopManager';
import { Storage } from '@/foundation/Storage';
import { basics } from '@/host/basics';
import { type Feature, Host } from '@/host/Host';
import { publishMiddleware, STAND_IN } from '@/platform/bridge/TavoSdkMiddleware';
import { ChannelManager } from '@/platform/ChannelManager';
import { accountResults } from '@/platform/results/accountResults';
import { adResults } from '@/platform/results/adResults';
import { hostNotices } from '@/platform/results/hostNotices';
import { socialResults } from '@/platform/results/socialResults';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { mgrGame } from '@/systems/mgrGame';
import { mgrRole } from '@/systems/mgrRole';
import { prepareGame, startGame } from '../../tools/headless/startGame';
import { openPage as openMainPage } from '../screens/mainPages';

const LEVEL_9 = JSON.stringify({
  MAIN: { mgrRole: { level: 9 }, mgrGameStage: { stageRevengeCount: 1 } },
  __version__: 1,
});

/** A page in which our host stands in, and a publisher's host that attaches when the test says so. */
function openPage({ delay = 0, answers = {} }: { delay?: number; answers?: Record<string, object | undefined> } = {}) {
  const game = prepareGame();
  const { globals, clock } = game.world;
  const ours = new Host(publishMiddleware(globals, STAND_IN), [
    basics(() => clock.now()),
    { channelInfo: { uuid: 'ours', isShareEnabled: true } },
  ]);
  ours.install();

  // `answers` is spread last, so a test replaces a reply by its path, and undefined there makes
  // the host silent for that command.
  const replies: Record<string, object | undefined> = {
    '/c/getBaseChannelInfo': { channelName: 'portal', isSupportUserCloudStorage: true },
    '/c/getUserCloudStorage': { code: 1, data: LEVEL_9 },
    ...answers,
  };
  // Asks for the published middleware each time, because `replace` puts a different object in its
  // place and a kept reference would speak to the old one.
  const tell = (cmd: string, data: object) => publishMiddleware(globals).onResponse(JSON.stringify({ cmd, data }));
  const heard: string[] = [];
  // A class keeps its methods on the prototype, so an instance set by `replace` has no own
  // members. Code that looked for own keys would miss them.
  class Publisher {
    initTavosdk(): void {
      heard.push('init');
      tell('/c/channelInfoResult', { uuid: 'theirs' });
    }
    request(text: string): void {
      const { cmd } = JSON.parse(text);
      const reply = replies[cmd];
      heard.push(cmd);
      // Even with a delay of 0 the reply comes from a timer, after `request` has returned.
      // Commands without a reply are noted in `heard` and stay open.
      if (reply) clock.setTimeout(() => tell(`${cmd}Result`, reply), delay);
    }
  }
  // Neither method uses `this`, so both can be taken off the class and copied onto another object.
  const { initTavosdk, request } = Publisher.prototype;
  // Keeps the published object and overwrites its members, while `replace` swaps the whole object:
  // the game has to notice either.
  const fillIn = (members: object = { initTavosdk, request }) => Object.assign(publishMiddleware(globals), members);
  const replace = () => Object.assign(globals, { TavoSdkMiddleware: new Publisher() });
  const inits = () => heard.filter(line => line === 'init').length;
  return { game, ours, heard, inits, tell, fillIn, replace, initTavosdk, request };
}

const recordAt = (level: number) => JSON.stringify({ MAIN: { mgrRole: { level } }, __version__: 1 });

/**
 * A guest of that level taps 存档 and logs in to an account with that save, which the host pushes so many milliseconds
 * later, or never. Answers the level on the phone and the one in the cloud.
 */
async function logInToSave(level: number, saved: string, pushDelay?: number): Promise<[number, number]> {
  let cloud = '';
  const logIn = () => {
    cloud = saved;
    // `game` is assigned further down, so this may run only once `startGame` has returned; the
    // login that leads here comes from a tap.
    const push = () => game.host?.tell('/c/coverLocalStorage', { data: saved });
    // 0 is falsy and needs its own branch: it pushes the copy before the login is answered.
    // Undefined matches neither branch, so nothing is pushed.
    if (pushDelay) game.world.clock.setTimeout(push, pushDelay);
    else if (pushDelay === 0) push();
    return { code: 1 };
  };
  const commands: Feature['commands'] = {
    '/c/userLogin': logIn,
    // Some back ends write an empty text for each field that they don't fill.
    '/c/getUserCloudStorage': () => ({ code: 1, data: cloud, userData: '' }),
    '/c/setUserCloudStorage': ({ data }) => {
      cloud = `${data}`;
      return { code: 1 };
    },
  };
  const host = [{ baseInfo: { isSupportUserCloudStorage: true }, commands }];
  const game = await startGame({ record: { mgrRole: { level } }, host });
  await openMainPage(game, 'ROLE');
  await game.tap('CC_buttonManualUpload');
  await game.tap('PanelPrompt/cc_button2');
  game.step(1);
  // The cloud text is parsed without a guard, so a run that began with an empty save and uploaded
  // nothing fails here instead of passing unnoticed.
  return [mgrRole.getLevel(), JSON.parse(cloud).MAIN.mgrRole.level];
}

describe("a publisher's host", () => {
  test.each([
    ['fillIn', 'before the launch'],
    ['replace', 'before the launch'],
    ['fillIn', 'when the managers have loaded'],
    ['replace', 'when the managers have loaded'],
  ] as const)('that attaches by %s %s is the only host, and is initialised once', async (attach, moment) => {
    const page = openPage();
    const { game } = page;
    if (moment === 'before the launch') page[attach]();
    await game.launch();
    if (moment !== 'before the launch') {
      // Waits for a certain log entry instead of a time, so that the publisher attaches in the
      // middle of loading.
      await game.until(() => game.world.logs.some(({ text }) => text.includes('announce')));
      page[attach]();
      await game.until(page.inits);
      expect(page.ours.signal.aborted).toBe(true);
    }
    page.ours.tell('/c/channelInfoResult', { uuid: 'ours, late' });
    await game.finishLoading();

    expect([page.inits(), mgrRole.getLevel(), mgrGame.getUserId(), game.errors]).toEqual([1, 9, 'theirs', []]);
    expect(ChannelManager.channelInfo.isShareEnabled).toBe(false);
  });

  test('may bring its members one by one', async () => {
    const { game, fillIn, inits, initTavosdk, request } = openPage();
    fillIn({ request });
    await game.restart();
    // `request` was there before loading, which sets this apart from the next test, where both
    // members come afterwards and are ignored.
    fillIn({ initTavosdk });
    game.step(1);
    expect([inits(), mgrGame.getUserId()]).toEqual([1, 'theirs']);
  });

  test('that comes after the loading screen is left alone, and the log says so once', async () => {
    const { game, heard, fillIn, request } = openPage();
    await game.restart();
    fillIn();
    game.step(1);
    // Sends a command after the late arrival. `heard` stays empty if it doesn't reach the
    // publisher, whose own `request` must still be in place.
    SdkBridgeTavoSDKV7.checkTimeChange();

    expect([heard, mgrGame.getUserId(), publishMiddleware(game.world.globals).request]).toEqual([[], 'ours', request]);
    expect(game.warnings.filter(text => text.includes('after the game had loaded'))).toHaveLength(1);
  });

  // Every reply takes the same delay, the base information included. The wait ends somewhere
  // between 2900 and 4000 ms; past it the player starts at level 1.
  test.each([
    [200, 9],
    [2900, 9],
    [4000, 1],
  ])('that answers after %i ms has a player of level %i', async (delay, level) => {
    const { game, fillIn } = openPage({ delay });
    fillIn();
    await game.restart();
    expect(mgrRole.getLevel()).toBe(level);
  });

  // A late copy is still taken when it arrives, hence 9. An object in place of the text, or a code
  // that doesn't turn into a number, leaves level 1.
  test.each([
    ['comes too late for the loading screen', { delay: 4000 }, 9],
    ['is an object', { answers: { '/c/getUserCloudStorage': { code: 1, data: {} } } }, 1],
    [
      'has an object for its code',
      { answers: { '/c/getUserCloudStorage': { code: { valueOf: 1 }, data: LEVEL_9 } } },
      1,
    ],
  ])('whose cloud copy %s starts the game, and 存档 uploads nothing over it', async (_, behaviour, level) => {
    const { game, heard, fillIn, tell } = openPage(behaviour);
    fillIn();
    await game.restart();
    game.step(5);
    // The login has to be handled, in the step that follows, before the upload is asked for. Then
    // the refusal can't be put down to a guest's account.
    tell('/c/userLoginResult', { code: 1 });
    game.step();
    Storage.manualUpload();
    game.step(5);
    expect(mgrRole.getLevel()).toBe(level);
    expect(heard).not.toContain('/c/setUserCloudStorage');
  });

  test.each([
    ['before the answer to the login', 0],
    ['after it', 100],
    ['never', undefined],
  ])('lets nobody who logs in for 存档 lose progress, when it pushes the copy %s', async (_, pushDelay) => {
    // The higher level wins on both sides whichever one holds it: 3 against 90, 90 against 3, and
    // 90 against an empty cloud all end as 90 and 90.
    for (const [level, saved] of [
      [3, recordAt(90)],
      [90, recordAt(3)],
      [90, ''],
    ] as const) {
      expect(await logInToSave(level, saved, pushDelay)).toEqual([90, 90]);
    }
  });

  test('may send an object for any field and any switch', async () => {
    const { game, fillIn, tell } = openPage();
    fillIn();
    await game.restart();
    // The paths come from the handler tables themselves, so a handler added to one of them is
    // covered without a change here.
    const paths = Object.keys({ ...accountResults(), ...adResults(), ...socialResults(), ...hostNotices() });
    const fields = `msg data userData advId type rewardType actualShowCount serverTime clipboardData userId uuid appName
      gameName licenceInfo lifeCycle copInfo customerServiceInfo state result num action subscribeId rewardId status`;

    // The first and third turn into text that contains 'object'. The second has no callable
    // `toString` or `valueOf`, so turning it into text or a number throws.
    for (const junk of [{}, { toString: 1, valueOf: 1 }, [{}]]) {
      const data = Object.fromEntries(fields.split(/\s+/).map(field => [field, junk]));
      const nested = { userInfo: { nickName: junk }, jumpInfo: [{ index: junk }], rewards: [[junk, junk]] };
      for (const code of [1, 0, junk]) for (const path of paths) tell(path, { ...data, ...nested, code });
      const switches = Object.keys(CopManager.getActiveCops()).filter(id => /^[bis]_/.test(id));
      tell('/c/channelInfoResult', { copInfo: JSON.stringify(Object.fromEntries(switches.map(id => [id, junk]))) });
      // Junk that was stored without complaint may come out only when it is drawn, so a panel is
      // opened before the texts are searched.
      await game.open('PanelSetting');

      expect([mgrGame.getUserId(), game.errors.filter(text => text.includes('Error'))]).toEqual(['theirs', []]);
      expect(game.texts().join()).not.toContain('object');
    }
  });
});
