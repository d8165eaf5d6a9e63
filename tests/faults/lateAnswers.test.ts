import { Hono } from 'hono';
import { expect, test, vi } from 'vitest';
import { jumpTo } from '@/channel/promotions/Promotion';
import { GAME_MODE, ITEM_ID } from '@/config/Const';
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { seededRandom } from '@/engine/math/random';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Storage } from '@/foundation/Storage';
import { rewardedAds } from '@/host/rewardedAds';
import { connectService } from '@/host/service';
import { PaidRequests } from '@/platform/bridge/PaidRequests';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { watchAd } from '@/screens/watchAd';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrItems } from '@/systems/mgrItems';
import { mgrRole } from '@/systems/mgrRole';
import { grantWithTip } from '@/systems/rules/costs';
import { type Database, openDatabase } from '../../server/database';
import { createService } from '../../server/service';
import { builtTables } from '../../tools/builtTables';
import type { Game } from '../../tools/headless/Game';
import { lineTo, localService } from '../../tools/headless/localService';
import { type GameOptions, startGame } from '../../tools/headless/startGame';
import { sampleChannel } from '../../tools/shot/sampleChannel';
import { battleOn } from '../screens/battle/openScreen';
import { openPage, seeUnlocks } from '../screens/mainPages';
import { sees, takeItems } from '../screens/taps';
import { UnsureLine } from './UnsureLine';

const { COIN, DIAMOND, ENERGY_FILL_COUPEN, FREE_LEVEL_UP } = ITEM_ID;

/** By code: its gift. Any sum of them tells which were paid, and how often. */
const GIFTS = { ONE: 1, TEN: 10, HUNDRED: 100 };

/** A game at a publisher's host and the real service. */
async function startAtService(database?: Database): Promise<Game> {
  const giftCodes = Object.fromEntries(Object.entries(GIFTS).map(([code, count]) => [code, { [DIAMOND]: count }]));
  const settings = { switches: {}, giftCodes, debugWhiteList: [], proxies: [] };
  const setup = { database: database ?? (await openDatabase(':memory:')), settings, tables: builtTables() };
  const service = createService({ ...setup, now: Date.now });
  const host = [sampleChannel(), rewardedAds(end => end(true)), await connectService(lineTo(service), Date.now)];
  return startGame({ stage: 20, host, items: { [DIAMOND]: 0, [COIN]: 0, [ENERGY_FILL_COUPEN]: 0 } });
}

test.each([1, 2, 3, 4])(
  'life %i, in which answers come late, twice or never, brings what was earned, and no more',
  async seed => {
    const random = seededRandom(seed);
    const game = await startAtService();
    const redeem = (code: string) => SdkBridgeTavoSDKV7.useCdk('player', code);
    const untried = [1, 2, 3, 4, 5, 6];
    const earned = { shares: 0, games: 0, ads: new Set<unknown>() };
    let sharesToday = 0;
    let requestsBefore = 0;
    const line = new UnsureLine(game, random, (path, { userData }, isRepeated) => {
      if (path === '/c/shareResult' && ++sharesToday <= 3) earned.shares += 1;
      if (path === '/c/jumpOtherGameRewardResult' && !isRepeated) earned.games += 1;
      // A reload forgets the ads that still run.
      const asked = game.requests.findLastIndex(({ data }) => data?.userData === userData);
      if (path === '/c/rewardAdvResult' && asked >= requestsBefore) earned.ads.add(userData);
    });
    const restart = async () => {
      await game.restart();
      requestsBefore = game.requests.length;
    };
    const moves = [
      ...Object.keys(GIFTS).map(code => () => redeem(code)),
      () => SdkBridgeTavoSDKV7.openShare(),
      () => jumpTo(untried.pop(), 'reward'),
      () => watchAd(AD_EVENT_DB_ID.reward_energy_coupen, () => mgrItems.addItemAmount(ENERGY_FILL_COUPEN, 1)),
      restart,
      () => {
        game.world.clock.skip(86_400_000);
        sharesToday = 0;
        return restart();
      },
      () => {
        const { MAIN, __version__ } = structuredClone(Storage.record);
        const pushed = {
          MAIN: { ...MAIN, mgrRole: { ...mgrRole.record, level: mgrRole.getLevel() + 1 } },
          __version__,
        };
        game.host?.tell('/c/coverLocalStorage', { data: JSON.stringify(pushed) });
      },
    ];
    for (let move = 0; move < 50; move++) {
      await moves[Math.floor(moves.length * random())]();
      await line.wait(8 * random());
    }
    await line.wait(20);
    line.isSure = true;
    for (const code of Object.keys(GIFTS)) {
      redeem(code);
      await line.wait(1);
    }
    expect(mgrItems.getItemAmount(DIAMOND)).toBe(111);
    expect(mgrItems.getItemAmount(ENERGY_FILL_COUPEN)).toBe(earned.ads.size);
    // A game's answer doesn't name it. So where one was lost, another that came twice may pay in its place.
    const paidGames = mgrItems.getItemAmount(COIN) / 200 - earned.shares;
    expect(paidGames).toBeGreaterThanOrEqual(earned.games);
    expect(paidGames).toBeLessThanOrEqual(6 - untried.length);
    expect(mgrItems.getItemAmount('1009')).toBeGreaterThanOrEqual(0);
  },
);

test('a reset outlasts an upload that was still on its way', async () => {
  const game = await startAtService();
  const { MAIN, __version__ } = Storage.record;
  const upload = JSON.stringify({ MAIN: { ...MAIN, mgrRole: { level: 28 } }, __version__ });
  WillResetRecordManager.resetAllRecord();
  SdkBridgeTavoSDKV7.requestSetCloudStorage(upload);
  await game.rest();
  await game.restart();
  expect(mgrRole.getLevel()).toBe(1);
});

test('a cloud save that broke off on its way down survives 存档, and comes at the next visit', async () => {
  let breaksOff = true;
  const service = new Hono()
    .use('/c/getUserCloudStorage', async (context, next) => {
      await next();
      if (breaksOff) context.res = new Response((await context.res.arrayBuffer()).slice(0, 50), context.res);
    })
    .route('/', await localService());
  const line = lineTo(service);
  await line('/session', {});
  await line('/c/setUserCloudStorage', { data: JSON.stringify({ MAIN: { mgrRole: { level: 50 } }, __version__: 1 }) });

  const game = await startGame({ host: [await connectService(line, Date.now)] });
  await openPage(game, 'ROLE');
  SdkBridgeTavoSDKV7.userLogin();
  await sees(game, '登录成功');
  await game.tap('CC_buttonManualUpload');
  await sees(game, '上传云存档失败!');

  breaksOff = false;
  await startGame({ host: [await connectService(line, Date.now)] });
  expect(mgrRole.getLevel()).toBe(50);
});

test('a gift code that the service could not note on a full disk is good for another try', async () => {
  const database = await openDatabase(':memory:');
  const game = await startAtService(database);
  const redeem = async () => {
    SdkBridgeTavoSDKV7.useCdk('player', 'TEN');
    await game.until(() => !PaidRequests.isAwaited('/c/useCdkey'));
    return mgrItems.getItemAmount(DIAMOND);
  };
  vi.spyOn(console, 'error').mockImplementationOnce(() => {});
  await database.execute('PRAGMA query_only = 1');
  expect(await redeem()).toBe(0);
  await sees(game, '网络不稳定，请稍后再试！');
  await database.execute('PRAGMA query_only = 0');
  expect([await redeem(), await redeem()]).toEqual([10, 10]);
});

/** A game at a host whose ads last until `endAd`. */
async function startWithSlowAds(options: GameOptions = {}) {
  const ads: ((isWatched: boolean) => void)[] = [];
  const game = await startGame({ stage: 5, host: [rewardedAds(end => ads.push(end))], ...options });
  seeUnlocks();
  const endAd = async () => {
    await game.until(() => ads.length > 0);
    ads.shift()?.(true);
    game.step(0.1);
    await game.rest();
  };
  return { game, endAd };
}

test('a doubling whose ad ends after the result was closed pays, and says so', async () => {
  const { game, endAd } = await startWithSlowAds({ items: { [COIN]: 0, [ITEM_ID.SECRET_DOUBLE_TICKET]: 0 } });
  const accumulateDropItems = [{ itemId: COIN, amount: 3 }];
  await game.open('PanelGameSettlement', { accumulateDropItems, bWin: true, gameMode: GAME_MODE.SECRET_REALM });
  await game.tap('CC_buttonDouble');
  await game.tap('CC_buttonOk');
  await endAd();
  expect(mgrItems.getItemAmount(COIN)).toBe(3);
  await takeItems(game);
});

test('a free level that an ad has paid is a coupon until the player has chosen', async () => {
  const { game, endAd } = await startWithSlowAds({ items: { [FREE_LEVEL_UP]: 0 } });
  await openPage(game, 'ROLE');
  await game.tap('CC_buttonFreeLevelUp');
  await endAd();
  expect(game.panels).toContain('PanelRoleLevelUp');
  await game.restart();
  expect(mgrItems.getItemAmount(FREE_LEVEL_UP)).toBe(1);
});

test('a free level that comes while another is being chosen waits for its turn', async () => {
  const { game, endAd } = await startWithSlowAds({ items: { [FREE_LEVEL_UP]: 0, [ITEM_ID.EXP]: 15 } });
  await openPage(game, 'ROLE');
  await game.tap('CC_buttonFreeLevelUp');
  await game.tap('CC_buttonLevelUp');
  await endAd();
  await takeItems(game);
  await game.tap('CC_buttonAttri1');
  expect([game.panels, mgrRole.getLevel(), mgrItems.getItemAmount(FREE_LEVEL_UP)]).toEqual([['PanelMain'], 2, 1]);
});

test('a late ad opens nothing over a running battle; what it paid shows afterwards', async () => {
  const { game, endAd } = await startWithSlowAds({ items: { [FREE_LEVEL_UP]: 0 } });
  await openPage(game, 'ROLE');
  await game.tap('CC_buttonFreeLevelUp');
  mgrGameStage.startStage();
  const { battle } = await battleOn(game);
  await endAd();
  watchAd(AD_EVENT_DB_ID.reward_energy_coupen, () => grantWithTip(ITEM_ID.ENERGY_FILL_COUPEN, 1));
  await endAd();
  game.step(2);
  expect([game.panels, mgrItems.getItemAmount(FREE_LEVEL_UP), battle.bPause]).toEqual([['PanelGame'], 1, false]);
  battle.roleDie();
  await takeItems(game);
});
