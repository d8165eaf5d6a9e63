/*
 * Plays through the stage page and the camp page of the main screen: choosing a stage, spending
 * and refilling energy, the leaderboard, secret realms and the places of the camp. Most tests
 * enter through `openPage`, which starts a game, opens the wanted page and waits until it can be
 * used. Leaderboards, ads and the server's clock are imitated by parts given as `host`, and what
 * the game asks of them is counted in `game.requests`. Tests that count requests empty that list
 * first, so that those of the launch do not mix in.
 */
import { describe, expect, test } from 'vitest';
import { GAME_MODE, ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { GUIDE_ID } from '@/config/ids/guides';
import type { MAIN_PAGE } from '@/config/kinds';
import { rewardedAds } from '@/host/rewardedAds';
import { AdManager } from '@/platform/AdManager';
import { CustomStageItem } from '@/screens/modes/stage/CustomStageItem';
import { RANK_TIMEOUT } from '@/systems/arena/rankService';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { UiList } from '@/toolkit/components/UiList';
import { GuideManager } from '@/ui/guide/GuideManager';
import { ViewManager } from '@/ui/ViewManager';
import type { Game } from '../../tools/headless/Game';
import { type GameOptions, startGame } from '../../tools/headless/startGame';
import { sampleBoard, sampleEntry } from '../../tools/shot/sampleBoard';
import { wearAllRuneStones } from '../systems/growHero';
import { follow, sees } from './taps';

const COUPON = ITEM_ID.ENERGY_FILL_COUPEN;
const AD = 'reward_energy_coupen';

/** The main screen on one of its pages, with no unlock left to be announced. */
async function openPage(mianPage: MAIN_PAGE, options: GameOptions = {}): Promise<Game> {
  const game = await startGame({ stage: 8, ...options });
  mgrPlayMethod._debugPlayAllMethod();
  await game.open('PanelMain', { mianPage });
  // The button waited for belongs to the wanted page. A test that tapped before it showed would
  // depend on how fast the page is built.
  await game.until(() => game.isShown(mianPage === 'CAMP' ? 'CC_buttonShop' : 'CC_buttonEnter'));
  return game;
}

/**
 * Searches just the rows that the list holds at this moment. A stage that is not among them ends
 * in an error naming it, which is easier to read than a failed tap on `undefined`.
 */
function rowOf(game: Game, stageId: number): CustomStageItem {
  const list = game.find('CC_listStages');
  const rows = list instanceof UiList ? list.children.filter(cell => cell instanceof CustomStageItem) : [];
  const row = rows.find(cell => cell.stageId === stageId);
  if (!row) throw new Error(`Stage ${stageId} is not in view.`);
  return row;
}

const stageName = (stageId: number) => db.get_from_stage_db(stageId)?.name;
const requestsOf = (game: Game, command: string) => game.requests.filter(({ cmd }) => cmd === command).length;
/** A fetch asks for the list of this period and of the last. */
const fetches = (game: Game) => requestsOf(game, '/c/getUserInfoListByRankId') / 2;
/**
 * Entries with the ranks 1 to `length`, in that order.
 */
const board = (length: number) => Array.from({ length }, (_, index) => sampleEntry(index + 1));
/**
 * An entry whose level of 9999 makes the sweep throw it out of the board.
 */
const cheat = (rank: number) => sampleEntry(rank, { level: 9999 });

describe('the stage page', () => {
  test('opens on the selection, moves it to open stages only, and starts the battle there', async () => {
    const game = await openPage('STAGE');
    // One hour and 30 minutes are 5400 seconds, the full energy of a day. The amounts passed to
    // `addEnergyUse` in these tests are seconds out of that budget.
    expect(game.texts('CC_labelEnergy')).toEqual(['剩余：01小时30分钟']);
    await game.tap(rowOf(game, 9));
    // The progress stands at stage 8, so a tap on 9 must leave the selection where it was.
    expect(mgrGameStage.getSelectStage()).toBe(8);
    await game.tap(rowOf(game, 6));
    expect(game.texts(rowOf(game, 6))).toEqual([stageName(6), '掉落提升']);
    expect(game.texts(rowOf(game, 7))).toEqual([stageName(7)]);
    const isTicked = (stageId: number) => rowOf(game, stageId).getController('bWon')?.selectedPage;
    // Pages of a controller are named by strings, hence 'true' and 'false' in quotes. Stage 7 is
    // behind the player, stage 8 is still to be won.
    expect([isTicked(7), isTicked(8)]).toEqual(['true', 'false']);

    // This leaves 5400 - 5399 = 1 second, and a single second must still be enough to begin a
    // battle.
    mgrGameStage.addEnergyUse(5399);
    await game.tap('CC_buttonEnter');
    await game.until(() => game.panels.join() === 'PanelGame');
    expect([game.panel('PanelGame').context.stageId, game.errors]).toEqual([6, []]);
  });

  test('opens far down the road, and minds a full bag before the energy', async () => {
    const game = await openPage('STAGE', { stage: 500 });
    expect(game.texts('CC_listStages')).toContain(stageName(500));
    // Both obstacles are set up at once, a bag with 120 places taken and no energy left. The tip
    // about the bag then proves which of them is looked at first.
    while (mgrEquipment.getUsedGridAmount() < 120) mgrEquipment.addEquipment('equip_WEAPON_1_1');
    mgrGameStage.addEnergyUse(5400);
    await game.tap('CC_buttonEnter');
    await sees(game, '装备背包已满，请先整理背包');
    expect(game.panels).toEqual(['PanelMain']);
  });

  test('lists the drop rates of the progress and of the next level, each adding up', async () => {
    const game = await openPage('STAGE', { stage: 28 });
    // The selection moves to stage 26, yet the level expected below is that of stage 28: the rates
    // follow the progress, not the selected stage.
    await game.tap(rowOf(game, 26));
    await game.tap('CC_buttonDropDetail');
    const rows = [1, 2, 3, 4, 5, 6].map(place => game.texts(`CC_nodeQ${place}`));
    const level = db.get_from_stage_db(28)?.dropLvl ?? 0;
    expect(game.texts()).toEqual(expect.arrayContaining([`当前等级：${level}`, `下一等级：${level + 1}`]));
    // Column 0 holds the rates of the present level and column 1 those of the next. `parseFloat`
    // reads the number at the front of a text and ignores what follows. A precision of 0 lets the
    // sum miss 100 by less than 0.5, which leaves room for rounding in the six shown rates.
    for (const column of [0, 1]) {
      expect(rows.reduce((sum, row) => sum + Number.parseFloat(row[column]), 0)).toBeCloseTo(100, 0);
    }
    await game.tapAt({ x: 5, y: 5 });
    await game.tap('CC_buttonClose');
    expect([game.panels, game.errors]).toEqual([['PanelMain'], []]);
  });
});

describe('energy', () => {
  test('that has run out is refilled by a coupon, and the page shows it', async () => {
    const game = await openPage('STAGE', { items: { [COUPON]: 1 } });
    // With all 5400 seconds used, the enter button leads to the refill instead of a battle. The
    // one coupon gives back 600 seconds, hence the 10 minutes at the end, and the second tap finds
    // none left.
    mgrGameStage.addEnergyUse(5400);
    await game.tap('CC_buttonEnter');
    await game.tap('CC_buttonUse');
    await game.tap('CC_buttonUse');
    await sees(game, '【疲劳补充券】已用完');
    await game.tap('CC_buttonClose');
    expect([game.texts('CC_labelEnergy'), game.errors]).toEqual([['剩余：00小时10分钟'], []]);
  });

  test('of a new day shows as soon as a slow host has told the time', async () => {
    const now = Date.UTC(2030, 0, 2, 12);
    const lastTime = now - 86_400_000;
    // The record was written a day before `now` with all energy used. `lastTime` is in
    // milliseconds, while the time of the energy record is in seconds, so only the latter is
    // divided by 1000.
    const record = {
      mgrGameTimer: { lastTime },
      mgrGameStage: { todayUsedEnergy: 5400, todayEnergyRecordTime: lastTime / 1000 },
    };
    // The command returns `undefined`, so the game's question about the time stays open. Until the
    // answer is sent by `tell`, yesterday's 5400 seconds still count and the label stays at zero.
    const game = await openPage('STAGE', {
      now,
      record,
      host: [{ commands: { '/c/checkTimeChange': () => undefined } }],
    });
    expect(game.texts('CC_labelEnergy')).toEqual(['剩余：00小时00分钟']);
    game.host?.tell('/c/checkTimeChangeResult', { serverTime: now });
    game.step(0.1);
    expect(game.texts('CC_labelEnergy')).toEqual(['剩余：01小时30分钟']);
  });

  // A coupon gives back 600 seconds, but it is taken only from 900 used seconds on: 899 stays as
  // it is and keeps the coupon, 900 becomes 300. With the material switch on, the coupon is
  // refused even at 5400.
  test.each([
    { used: 899, isMaterial: false, after: [899, 1] },
    { used: 900, isMaterial: false, after: [300, 0] },
    { used: 5400, isMaterial: true, after: [5400, 1] },
  ])('takes a coupon only where it helps: %j', async ({ used, isMaterial, after }) => {
    const now = Date.UTC(2030, 0, 1, 12);
    // The energy record bears today's time; with an older one the new day would wipe the used
    // seconds before the coupon is tried.
    const record = { mgrGameStage: { todayUsedEnergy: used, todayEnergyRecordTime: now / 1000 } };
    const game = await startGame({ now, record, items: { [COUPON]: 1 }, switches: { b_douyin_material: isMaterial } });
    await game.open('PanelEnergy');
    await game.tap('CC_buttonUse');
    expect([mgrGameStage.getTodayUsedEnergy(), mgrItems.getItemAmount(COUPON)]).toEqual(after);
  });

  test('offers a coupon for an ad, cools down, and withdraws the offer with the last view', async () => {
    const game = await startGame({ stage: 8, host: [rewardedAds(end => end(true))] });
    await game.open('PanelEnergy');
    // The amount of coupons equals the number of views so far, so a view that paid twice or not at
    // all fails at once. After the first and second view the button shows a countdown and refuses
    // a tap. The loop is left at the third view, because the card with the button has then gone.
    for (let views = 1; views <= 3; views++) {
      await game.tap('CC_buttonFreeAd');
      await game.until(() => game.panels.includes('PanelGetItemDialog'));
      ViewManager.closePanel('PanelGetItemDialog', true);
      game.step();
      expect(mgrItems.getItemAmount(COUPON)).toBe(views);
      if (views === 3) break;

      expect(game.texts('CC_buttonFreeAd').join('')).toMatch(/^\d\d:\d\d$/);
      await game.tap('CC_buttonFreeAd');
      await sees(game, '冷却中');
      // `getCd` is in seconds and the clock skips milliseconds.
      game.world.clock.skip(AdManager.getCd(AD) * 1000);
    }
    expect([game.isShown('CC_nodeAdCard'), game.errors]).toEqual([false, []]);
  });
});

describe('the stage leaderboard', () => {
  // Opens the leaderboard over the given entries. `own` is the player's own entry; left out, it
  // makes the player unranked. Emptying `requests` just before the tap lets `fetches` count what
  // the board itself asks for.
  async function openBoard(entries: ReturnType<typeof board>, own?: ReturnType<typeof sampleEntry>): Promise<Game> {
    const game = await openPage('STAGE', { host: [sampleBoard(() => entries, own && (() => own))] });
    game.requests.length = 0;
    await game.tap('CC_buttonRank');
    await game.until(() => game.panels.includes('PanelStageRank'));
    await game.rest();
    return game;
  }

  test('needs four entries, and asks once however often it is tapped', async () => {
    // The host part reads this variable when it answers, so assigning a longer board later changes
    // the next answer without a new game.
    let entries = board(3);
    const game = await openPage('STAGE', { host: [sampleBoard(() => entries)] });
    await game.tap('CC_buttonRank');
    await sees(game, '上榜人数不足，请稍后再试');

    entries = board(4);
    game.requests.length = 0;
    // Two raw touches follow each other with nothing awaited between them, so the second arrives
    // while the first fetch is still under way. `world.tap` counts y from the bottom of the 1280
    // high screen, hence the subtraction.
    const { x, y } = game.find('CC_buttonRank').localToGlobal(30, 30);
    game.world.tap({ x, y: 1280 - y });
    game.world.tap({ x, y: 1280 - y });
    await game.until(() => game.isShown('CC_listRank'));
    expect([fetches(game), game.panels]).toEqual([1, ['PanelMain', 'PanelStageRank']]);
    expect(game.texts('CC_nodeRank1')).toEqual(['书里有刀', stageName(60), '63.5万']);
    expect(game.texts('CC_listRank')).toEqual(['4', '山中一少侠', '15.9万', stageName(48)]);
    expect([game.texts('CC_labelMyRank'), game.errors]).toEqual([['我的排名：未上榜'], []]);
  });

  // One host does not answer at all, the other answers without a list. Neither tells how many
  // entries there are, so the tip about too few must not appear. The step goes 2 seconds past the
  // timeout. The second tap has to fetch again, which shows that a failure leaves no lasting
  // "busy" state behind.
  test.each([() => undefined, () => ({ code: 0 })])('says nothing of entries at a host that is %s', async answer => {
    const host = [sampleBoard(() => board(3)), { commands: { '/c/getUserInfoListByRankId': answer } }];
    const game = await openPage('STAGE', { host });
    const tap = async () => {
      game.requests.length = 0;
      await game.tap('CC_buttonRank');
      game.step(RANK_TIMEOUT + 2);
      return [fetches(game), game.panels, game.texts().includes('上榜人数不足，请稍后再试')];
    };
    expect([await tap(), await tap()]).toEqual(Array(2).fill([1, ['PanelMain'], false]));
  });

  // The board is the same in the three rows: four honest entries and two that the sweep removes.
  // Only the player's own rank differs. At 51 the removal may have lifted the player into the
  // list, so a second fetch follows; at 52, or without a rank, the first one stands.
  test.each([
    { ownRank: 51, expected: 2 },
    { ownRank: 52, expected: 1 },
    { ownRank: undefined, expected: 1 },
  ])('is fetched again when the sweep may have moved the player into it: %j', async ({ ownRank, expected }) => {
    const game = await openBoard([...board(4), cheat(5), cheat(6)], ownRank ? sampleEntry(ownRank) : undefined);
    expect(fetches(game)).toBe(expected);
  });

  test('hides the cards that the sweep has emptied, and names no stage for a score of 0', async () => {
    // Two of the four entries are swept away, and the panel opens nevertheless: the minimum of
    // four is counted with them included. Two cards remain filled, so the third must be hidden.
    const game = await openBoard([sampleEntry(1), { ...sampleEntry(2), score: '0' }, cheat(3), cheat(4)]);
    expect([1, 2, 3].map(place => game.isShown(`CC_nodeRank${place}`))).toEqual([true, true, false]);
    expect(game.panel('PanelStageRank').nodeRank2.labelStageName.text).toBe('');
  });

  test('does not open over a battle that began while it was fetched', async () => {
    const game = await openPage('STAGE', { host: [sampleBoard(() => board(4))] });
    const { x, y } = game.find('CC_buttonRank').localToGlobal(30, 30);
    game.world.tap({ x, y: 1280 - y });
    // All panels are closed while the board is still being fetched, as the start of a battle would
    // do.
    ViewManager.closeAllPanels(true);
    // The rejection is the wanted outcome: for 2 seconds no panel may appear, and `until` then
    // gives up with this message.
    await expect(game.until(() => game.panels.length > 0, 2)).rejects.toThrow('in vain');
  });
});

describe('a secret realm', () => {
  test.each([
    [1001, ['符石秘境']],
    [2001, ['试炼之塔']],
    [3001, ['材料秘境', 'x2倍掉落']],
    [4001, ['宠物秘境']],
  ])('%i is shown and entered from the stage page', async (templateId, headings) => {
    const game = await openPage('STAGE');
    // The realm is tied to stage 7, which is why the panel names that stage right after the
    // headings.
    mgrSecretRealm.tryTriggerSecretRealm(7, templateId);
    game.step(0.2);
    await game.tap('CC_buttonSecretRealm');
    expect(game.texts('PanelSecretRealm').slice(0, headings.length + 1)).toEqual([...headings, stageName(7)]);
    await game.tap('PanelSecretRealm/CC_buttonEnter');
    await game.until(() => game.panels.join() === 'PanelGame');
    expect([game.panel('PanelGame').context.gameMode, game.errors]).toEqual([GAME_MODE.SECRET_REALM, []]);
  });

  test('is where the guide to the rune stones ends', async () => {
    const game = await startGame({ stage: 3, guides: true, items: { 11: 100 } });
    // The rune stones are worn before the main screen opens, so that it greets the player with the
    // new play method. Confirming that announcement is what sets the guide going.
    wearAllRuneStones();
    await game.open('PanelMain');
    await game.tap('PanelUnlockNewPlayMethod/CC_buttonOk');
    const targets = [
      'PanelGuide',
      'CC_nodeRuneStoneSlot1/CC_loaderRuneStone',
      'PanelRuneStoneInfoDialog/CC_buttonLevelUp',
      'CC_imageFight',
      'CC_buttonSecretRealm',
      'PanelSecretRealm/CC_buttonEnter',
    ];
    // The place of a target in the list is also the number of the guide's step, so the order of
    // `targets` matters.
    for (const [index, target] of targets.entries()) await follow(game, GUIDE_ID.RUNE_STONES, index, target);
    await game.until(() => game.panels.join() === 'PanelGame');
    expect([GuideManager.isGuideCompleted(GUIDE_ID.RUNE_STONES), game.errors]).toEqual([true, []]);
  });

  test('counts down, then takes its panel and its badge with it', async () => {
    const game = await openPage('STAGE');
    mgrSecretRealm.tryTriggerSecretRealm(7, 1001);
    await game.open('PanelSecretRealm');
    // Jumps to 3 seconds before the end of the realm, so that the last of the countdown can be
    // watched in short waits.
    game.world.clock.skip((mgrSecretRealm.baseConfig.duration - 3) * 1000);
    await game.until(() => game.texts('PanelSecretRealm').includes('00:01'), 3);
    await game.until(() => game.panels.join() === 'PanelMain', 3);
    game.step(0.2);
    // The badge is not removed but shrunk to a scale of 0; the rejected tap below confirms that it
    // cannot be hit any more.
    expect(game.find('CC_nodeSecret').scaleX).toBe(0);
    await expect(game.tap('CC_buttonSecretRealm')).rejects.toThrow();
  });
});

describe('the camp', () => {
  test('tells what a locked place needs, and shuts the arena without rankings', async () => {
    const game = await openPage('CAMP', { stage: 5, switches: { b_close_rank: true } });
    await game.tap('CC_buttonShop');
    await sees(game, mgrPlayMethod.getPlayMethodDesc('SHOP'));
    // A place has a lock or a title. At stage 5 the shop is still locked and the closet is open.
    // The arena shows neither sign, since the switch has shut it altogether.
    const signs = ['lockShop', 'titleShop', 'lockCloset', 'titleCloset', 'lockPvp', 'titlePvp'];
    expect(signs.filter(name => game.isShown(`CC_${name}`))).toEqual(['lockShop', 'titleCloset']);
    expect(game.find('CC_buttonRank')).toMatchObject({ grayed: true, touchable: false });
    expect([game.panels, game.errors]).toEqual([['PanelMain'], []]);
  });

  test('marks the arena while a ticket is held', async () => {
    const items = { [ITEM_ID.PVP_CHALLENGE_ITEM]: 1 };
    const game = await openPage('CAMP', { stage: 30, items, host: [sampleBoard(() => [])] });
    await game.until(() => game.isShown('CC_titlePvp/CustomRedPoint'), 2);
    // Spending the ticket while the page is open must clear the mark, without the page being
    // opened again.
    mgrItems.addItemAmount(ITEM_ID.PVP_CHALLENGE_ITEM, -1);
    await game.until(() => !game.isShown('CC_titlePvp/CustomRedPoint'), 2);
  });

  test('sends the guards to an arena that is short of players', async () => {
    const game = await openPage('CAMP', { stage: 30, host: [sampleBoard(() => board(2))] });
    game.requests.length = 0;
    await game.tap('CC_buttonRank');
    // Two players are too few for an arena, so the game itself reports entries to fill it. At
    // least 50 such reports have to go out within 3 seconds.
    await game.until(() => requestsOf(game, '/c/reportUserInfoInRank') >= 50, 3);
  });

  test.each([
    ['CC_buttonShop', 'PanelShop'],
    ['CC_buttonWardrobe', 'PanelWardrobe'],
    ['CC_buttonWing', 'PanelWing'],
    ['CC_buttonRank', 'PanelPvp'],
  ])('%s leads to %s', async (button, panel) => {
    const game = await openPage('CAMP', { stage: 30, host: [sampleBoard(() => board(2))] });
    await game.tap(button);
    await game.until(() => game.panels.includes(panel), 3);
    expect(game.errors).toEqual([]);
  });

  test.each([
    { guideId: GUIDE_ID.CLOTHES, button: 'CC_buttonWardrobe' },
    { guideId: GUIDE_ID.WINGS, button: 'CC_buttonWing' },
  ])('lets guide $guideId through to its place', async ({ guideId, button }) => {
    const game = await openPage('CAMP', { stage: 30, guides: true });
    GuideManager.tryStartGuide(guideId);
    await game.until(() => game.panels.includes('PanelGuide'));
    await game.rest();
    // The tap in the corner answers the guide's first step, and the button of the place is its
    // second. Steps count from 0, so an index of 2 means that both are done and that the guide did
    // not block the button.
    await game.tapAt({ x: 10, y: 10 });
    game.step(0.5);
    await game.tap(button);
    await game.until(() => GuideManager.getRunningStepIndex() === 2, 3);
  });
});
