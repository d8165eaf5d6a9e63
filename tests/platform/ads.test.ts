/*
 * Checks the ads from both ends: the commands that reach the host, read from `game.requests`, and
 * what the game makes of the host's answers. In the first half a test plays the host's part and
 * decides when an ad ends and whether it was watched. The second half opens and closes panels and
 * compares the open and close commands that follow. Answers, delays and cooldowns take effect as
 * the game is stepped, so the length of each step matters.
 */
import { describe, expect, test } from 'vitest';
import { GAME_MODE } from '@/config/Const';
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import type { PanelRow } from '@/config/tables/platform';
import { rewardedAds } from '@/host/rewardedAds';
import { AdManager } from '@/platform/AdManager';
import { watchAd } from '@/screens/watchAd';
import { mgrItems } from '@/systems/mgrItems';
import { mgrShop } from '@/systems/mgrShop';
import { UiRoot } from '@/toolkit/components/UiRoot';
import { ViewManager } from '@/ui/ViewManager';
import { TABLES } from '../../content/tables/database';
import type { Game } from '../../tools/headless/Game';
import { startGame } from '../../tools/headless/startGame';
import { SHADE } from '../screens/taps';
import { present } from '../systems/startManagers';
import { withTables } from '../withTables';

const PAYS_COINS = 'reward_start_secondary_game';
const LIMITED = 'reward_energy_coupen';

async function startWithAds() {
  // Holds the callbacks of the ads that are playing. `end` takes the last one out, so it ends
  // once, and does nothing when no ad is playing.
  const playing: ((isWatched: boolean) => void)[] = [];
  const game = await startGame({ host: [rewardedAds(onEnd => playing.push(onEnd))] });
  const outcomes: boolean[] = [];
  const open = (adEventId: string) => AdManager.openAdEvent(adEventId, null, false, isPaid => outcomes.push(isPaid));
  const end = (isWatched: boolean) => {
    playing.pop()?.(isWatched);
    // The short step lets the host's answer reach the game before the test looks at the outcome.
    game.step(0.05);
  };
  return { game, outcomes, open, end };
}

test('a watched ad pays once, however often the host says so; one that is closed early pays nothing', async () => {
  const { game, outcomes, open, end } = await startWithAds();
  open(PAYS_COINS);
  end(false);
  open(PAYS_COINS);
  end(true);
  // Repeats the host's answer to the last ad with the same `userData`. It has been paid already,
  // so neither a third outcome nor more coins may follow.
  const { userData } = game.requests.findLast(request => request.cmd === '/c/openAdv')?.data ?? {};
  game.host?.tell('/c/rewardAdvResult', { code: 1, userData });
  game.step(0.05);

  expect(outcomes).toEqual([false, true]);
  expect(mgrItems.getItemAmount('2')).toBe(200);
});

test('an ad that the host cannot open fails at once', async () => {
  const { game, outcomes, open } = await startWithAds();
  open(PAYS_COINS);
  // The first ad is still playing, so this one can't be opened. Its failure is the single outcome;
  // the first has none yet.
  open(PAYS_COINS);
  game.step(0.05);
  expect(outcomes).toEqual([false]);
});

test('a second tap asks for no second ad, until the host has had its time to answer', async () => {
  // This host takes the command and never answers, which leaves both requests pending.
  const game = await startGame({ host: [{ commands: { '/c/openAdv': () => undefined } }] });
  const tapBoth = () => {
    watchAd(AD_EVENT_DB_ID.reward_free_level_up, () => {});
    mgrShop.buyShop('gift_shop5');
    return game.requests.filter(({ cmd }) => cmd === '/c/openAdv').length;
  };
  // `requests` keeps growing, so the same count twice means that the second pair of taps sent
  // nothing. After 15 seconds without an answer both may ask again, which makes four.
  expect([tapBoth(), tapBoth()]).toEqual([2, 2]);
  game.step(15);
  expect(tapBoth()).toBe(4);
});

test('a second tap on what closed an ad presses nothing that lay under it', async () => {
  const { game, open, end } = await startWithAds();
  const settings = await game.open('PanelSetting');
  open(PAYS_COINS);
  end(false);
  // Comes right after the ad has ended, as the second half of a double tap would, and must not
  // reach the shade. Half a second later the same touch closes the panel.
  game.touch(SHADE);
  expect(settings.bClosing).toBe(false);
  game.step(0.5);
  game.touch(SHADE);
  expect(settings.bClosing).toBe(true);
});

test('the cooldown starts with the request, and the count ends the offers', async () => {
  const { game, outcomes, open, end } = await startWithAds();
  for (let view = 0; view < 3; view++) {
    expect(AdManager.checkCanOpen(LIMITED)).toBe(true);
    open(LIMITED);
    // The full 60 seconds are left while the ad still plays, so the cooldown runs from the request
    // and not from the end.
    expect(AdManager.getRemainCd(LIMITED)).toBe(60);
    end(true);
    expect(AdManager.checkCanOpen(LIMITED)).toBe(false);
    game.step(60);
  }
  // The three views are used up. The cooldown is over, but this request starts no ad, `end` finds
  // nothing to end, and the outcomes stay at three.
  open(LIMITED);
  end(true);
  expect(outcomes).toEqual([true, true, true]);

  // One that was asked for before may still end.
  watchAd(LIMITED, () => {});
  end(true);
  expect(AdManager.getRemainCount(LIMITED)).toBe(0);
});

test('a cooldown ends when the device date is set back to before it', async () => {
  const { game, open } = await startWithAds();
  open(LIMITED);
  // Sets the date back by an hour, so the cooldown now seems to begin in the future. Without a
  // check for that, 3660 seconds would remain instead of 60.
  game.world.clock.setDate(game.world.clock.now() - 3_600_000);
  expect(AdManager.getRemainCd(LIMITED)).toBe(0);
});

describe('the ads of panels', () => {
  const switches = { a_trigger_ad_ratios: 100, a_deamon_ad_ratios: 100 };
  const RESULT = { accumulateDropItems: [], bWin: true, gameMode: GAME_MODE.MAIN };

  /** What the host was asked for in that time, and since the last look. */
  function adCommands(game: Game, seconds = 0.1): string[] {
    // `splice(0)` empties the list, so each look begins afresh. '/c/openAdv' with the type
    // 'banner' becomes 'openAdv banner'; commands that don't end in 'Adv' are left out.
    game.step(seconds);
    const asked = game.requests.splice(0).filter(({ cmd }) => cmd.endsWith('Adv'));
    return asked.map(({ cmd, data }) => `${cmd.slice('/c/'.length)} ${data?.type}`);
  }

  /** The settings have a custom ad beside their banner, which the gift code's panel lets through. */
  function startWithCustomAd(): Promise<Game> {
    const { panel_db, ad_event_db } = TABLES;
    // Copies the row before changing it, since `TABLES` is shared and a change in place would
    // reach other tests.
    const changed = (viewName: string, fields: Partial<PanelRow>) => ({
      [viewName]: { ...panel_db[viewName], ...fields },
    });
    const readFile = withTables({
      ad_event_db: { ...ad_event_db, custom: { ...ad_event_db.deamon_PanelSetting, id: 'custom', advId: '4001' } },
      panel_db: {
        ...panel_db,
        ...changed('PanelSetting', { customAdMode: 1, customAdEventId: 'custom' }),
        ...changed('PanelCdk', { customAdMode: -1 }),
      },
    });
    return startGame({ switches, readFile });
  }

  test('a standing ad follows the topmost panel that has an opinion on it', async () => {
    const game = await startGame({ switches });
    await game.open('PanelSetting');
    expect(adCommands(game)).toEqual(['openAdv banner']);

    // This dialog has no say about standing ads, so the banner of the settings below stays and no
    // command is sent.
    const seeThrough = await game.open('PanelGetItemDialog', { items: [{ itemId: '2', amount: 1 }] });
    expect(adCommands(game)).toEqual([]);
    seeThrough.close(true);

    const covering = await game.open('PanelEnergy');
    expect(adCommands(game)).toEqual(['closeAdv banner']);
    covering.close(true);
    expect(adCommands(game)).toEqual(['openAdv banner']);
  });

  test('a custom ad follows its own modes, beside the standing ad', async () => {
    const game = await startWithCustomAd();
    const settings = await game.open('PanelSetting');
    expect(adCommands(game)).toEqual(['openAdv banner', 'openAdv custom']);
    // The two kinds are decided apart: this panel ends the banner but passes the custom ad through
    // with its mode of -1.
    await game.open('PanelCdk');
    expect(adCommands(game)).toEqual(['closeAdv banner']);
    const covering = await game.open('PanelEnergy');
    expect(adCommands(game)).toEqual(['closeAdv custom']);
    // The gift code's panel is on top again, so the custom ad returns and the banner doesn't.
    covering.close(true);
    expect(adCommands(game)).toEqual(['openAdv custom']);
    // The settings close beneath a panel that is still open. They were the one that asked for the
    // custom ad, so it ends with them.
    settings.close(true);
    expect(adCommands(game)).toEqual(['closeAdv custom']);
  });

  test('a trigger ad opens with its panel, is never closed, and waits out its cooldown', async () => {
    const game = await startGame({ switches });
    // The wait comes after the panel has closed and counts towards the next call. The second
    // result opens about 170 seconds after the first ad, too early; the third comes at about 180
    // and gets its ad.
    const showResult = async (thenWait: number) => {
      (await game.open('PanelGameSettlement', RESULT)).close(true);
      return adCommands(game, thenWait);
    };
    expect([await showResult(170), await showResult(10), await showResult(1)]).toEqual([
      ['openAdv inter'],
      [],
      ['openAdv inter'],
    ]);
  });

  test('a delayed standing ad opens when its time is up, and never when its panel has gone before', async () => {
    const game = await startGame({ switches });
    const openSlowly = async () => {
      // Creates the panel apart from opening it, so that the delay of two seconds is in place
      // before the ad is planned.
      const panel = present(ViewManager.createPanel('PanelSetting'));
      panel.getDeamonAdDealy = () => 2;
      ViewManager.openPanel(panel);
      await game.rest();
      return panel;
    };
    const staying = await openSlowly();
    expect([adCommands(game, 1.5), adCommands(game, 0.6)]).toEqual([[], ['openAdv banner']]);
    staying.close(true);
    expect(adCommands(game)).toEqual(['closeAdv banner']);

    // Closed before its two seconds are over. The close command is sent all the same, but in five
    // seconds no ad opens.
    (await openSlowly()).close(true);
    expect(adCommands(game, 5)).toEqual(['closeAdv banner']);
  });

  test.each([
    ['setTriggerEnabled', ['openAdv banner', 'openAdv custom']],
    ['setbDeamonEnabled', ['openAdv inter', 'openAdv custom']],
    ['setbCustomAdEnabled', ['openAdv inter', 'openAdv banner']],
  ] as const)('%s turns its own kind off', async (turn, others) => {
    const game = await startWithCustomAd();
    AdManager[turn](false);
    // The settlement panel brings the trigger ad, and the settings bring the banner and the custom
    // ad. With one kind off, exactly the other two must be asked for.
    await game.open('PanelGameSettlement', RESULT);
    await game.open('PanelSetting');
    expect(adCommands(game)).toEqual(others);
  });

  test('the label of a standing ad goes with it', async () => {
    const game = await startGame({ switches });
    const settings = await game.open('PanelSetting');
    const context = { adEventId: 'deamon_PanelSetting', ownerViewName: 'PanelSetting' };
    const label = present(ViewManager.createCustom('CustomDeamonAdDebugArea', context));
    // Handing the label to `panelAds` ties it to the standing ad, so closing the settings disposes
    // of it as well.
    AdManager.panelAds.deamonDebugAreaView = UiRoot.inst.addChild(label);
    game.step(0.5);
    expect(game.texts(label)).toEqual(['守护广告：[deamon_PanelSetting]\n所属面板：[PanelSetting]']);
    settings.close(true);
    game.step(0.1);
    expect(label.isDisposed).toBe(true);
  });
});
