/*
 * Follows drops from the battle's bag to the settlement and its doubling by ticket, ad or guide.
 * Some tests fight a real stage, others open the settlement directly with made-up drops. Originals
 * and doubles are told apart by mgrItems: the settlement does not grant the drops it is given, so
 * goods that arrive there come from the doubling. The rest checks who may pause or end a battle,
 * and when a loser is told of the way back.
 */
import { expect, test } from 'vitest';
import { GAME_MODE, ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { GUIDE_ID } from '@/config/ids/guides';
import { ChannelManager } from '@/platform/ChannelManager';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrItems } from '@/systems/mgrItems';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { UiRoot } from '@/toolkit/components/UiRoot';
import { GuideManager } from '@/ui/guide/GuideManager';
import { ViewManager } from '@/ui/ViewManager';
import { reach } from '../../../tools/headless/findObjects';
import type { Game } from '../../../tools/headless/Game';
import { battleOn, startPlayer } from './openScreen';

const SWORD = 'equip_WEAPON_1_2';
const COIN = '2';
const TICKET = ITEM_ID.SECRET_DOUBLE_TICKET;

/**
 * Opens a won realm's result without a battle. Three coins are the default, so a balance of 3
 * afterwards means exactly one doubling.
 */
const settleRealm = (game: Game, accumulateDropItems = [{ itemId: COIN, amount: 3 }]) =>
  game.open('PanelGameSettlement', { accumulateDropItems, bWin: true, gameMode: GAME_MODE.SECRET_REALM });

test('the bag lists only equipment and holds the battle; leaving asks first and grants nothing', async () => {
  const { game } = await startPlayer();
  mgrGameStage.startStage();
  const { battle } = await battleOn(game);
  // Coins are no equipment, so the bag still shows its empty state.
  battle.accumulateDropItems.push({ itemId: COIN, amount: 50 });
  await game.tap('CC_buttonBag');
  expect([battle.bPause, game.isShown('CC_nodeNoneReward')]).toEqual([true, true]);
  await game.tap('cc_buttonBack');
  // The second button stays in the battle and lifts the pause; the first, used further down,
  // leaves it.
  await game.tap('cc_button2');
  expect(battle.bPause).toBe(false);

  // With false the piece is not yet owned, so after leaving the amount must be 0. The ticket test
  // below omits it, and there the piece counts.
  battle.accumulateDropItems.push({ itemId: SWORD, amount: 1, param: mgrEquipment.addEquipment(SWORD, false) });
  await game.tap('CC_buttonBag');
  expect(game.panel('PanelGameBag').listItems.numItems).toBe(1);
  await game.tap('cc_buttonBack');
  await game.tap('cc_button1');
  expect([game.panels[0], mgrItems.getItemAmount(SWORD)]).toEqual(['PanelMain', 0]);
  expect(game.errors).toEqual([]);
});

test('a battle that ends behind the bag stays ended, and its settlement leads to the main screen', async () => {
  const { game } = await startPlayer();
  mgrGameStage.startStage();
  const { panel, battle } = await battleOn(game);
  await game.tap('CC_buttonBag');
  // Death and both handlers follow with no frame between them, the moment at which closing or
  // reopening the bag could set the ended battle going again.
  battle.roleDie();
  game.panel('PanelGameBag').onClickButtonContinue();
  panel.onClickButtonBag();
  await game.until(() => game.panels.includes('PanelGameSettlement'));
  await game.rest();
  expect([battle.bPause, game.panels]).toEqual([true, ['PanelGame', 'PanelGameSettlement']]);
  // A defeat offers no doubling.
  expect([game.isShown('CC_nodeLose'), game.isShown('CC_buttonDouble')]).toEqual([true, false]);
  await game.tap('CC_buttonOk');
  await game.until(() => game.panels[0] === 'PanelMain', 1);
});

test('nobody fights on behind the question of the back key', async () => {
  const { game } = await startPlayer();
  mgrGameStage.startStage();
  const { battle } = await battleOn(game);
  ChannelManager.onClickBack();
  await game.rest();
  // Battle time must stand still for the two seconds that follow and go on from this very value
  // once the question is answered.
  const asked = battle._curTime_;
  game.step(2);
  expect(battle._curTime_).toBe(asked);
  await game.tap('cc_button1');
  game.step(2);
  expect(battle._curTime_).toBeCloseTo(asked + 2, 0);
});

test('a ticket doubles the drops: new pieces, goods summed up, and a worn relic of the same quality', async () => {
  const { game } = await startPlayer({ items: { [TICKET]: 2, [COIN]: 0 } });
  const drops = [
    { itemId: SWORD, amount: 1, param: mgrEquipment.addEquipment(SWORD) },
    { itemId: COIN, amount: 3 },
    { itemId: 'relic_CORE_3', amount: 1, param: mgrRelic.addRelic('relic_CORE_3') },
    { itemId: COIN, amount: 2 },
  ];
  const settlement = await settleRealm(game, drops);
  await game.tap('CC_buttonDouble');
  // Doubles are appended behind the four drops. The coins, dropped as 3 and 2, come back as one
  // entry of 5.
  const [sword, coins, relic, ...rest] = settlement.context.accumulateDropItems.slice(drops.length);
  expect([sword.itemId, coins, rest]).toEqual([SWORD, { itemId: COIN, amount: 5 }, []]);
  // The doubled sword is a piece of its own, not a second entry for the same one.
  expect(sword.param?.uuid).not.toBe(drops[0].param?.uuid);
  expect(db.get_from_relic_db(relic.itemId)?.quality).toBe(db.get_from_relic_db('relic_CORE_3')?.quality);
  // The relic is doubled by one of equal quality but of another type.
  expect(db.get_from_relic_db(relic.itemId)?.type).not.toBe('CORE');
  // One of two tickets is spent. The 5 coins are the doubles alone, while the swords are the
  // dropped piece and its double.
  expect([TICKET, COIN, SWORD, relic.itemId].map(itemId => mgrItems.getItemAmount(itemId))).toEqual([1, 5, 2, 1]);
  // Four drops and three doubles.
  expect([settlement.listItems.numItems, game.isShown('CC_buttonDouble')]).toEqual([7, false]);
  expect(game.errors).toEqual([]);
});

test('without a ticket an ad doubles, but only a watched one', async () => {
  const { game, ads } = await startPlayer({ items: { [TICKET]: 0, [COIN]: 0 } });
  const settlement = await settleRealm(game);
  expect(settlement.controllerBtnState.selectedPage).toBe('ad');
  ads.bWatched = false;
  await game.tap('CC_buttonDouble');
  // A failed ad leaves the button in place, so the same result can be doubled on the second try.
  await game.until(() => game.texts().includes('触发广告失败'));
  ads.bWatched = true;
  await game.tap('CC_buttonDouble');
  await game.until(() => !game.isShown('CC_buttonDouble'));
  expect(mgrItems.getItemAmount(COIN)).toBe(3);
});

test('the guide pays for the first doubling', async () => {
  const { game } = await startPlayer({ stage: 2, guides: true, items: { [TICKET]: 1, [COIN]: 0 } });
  await settleRealm(game);
  for (const button of ['CC_buttonDouble', 'CC_buttonOk']) {
    // The guide needs a moment to start on each button.
    game.step(1);
    expect(GuideManager.getRunnungGuideId()).toBe(GUIDE_ID.DOUBLE_LOOT);
    await game.tap(button);
  }
  // The ticket is still there although the coins were doubled.
  expect([TICKET, COIN].map(itemId => mgrItems.getItemAmount(itemId))).toEqual([1, 3]);
  expect(GuideManager.isGuideCompleted(GUIDE_ID.DOUBLE_LOOT)).toBe(true);
});

test.each([
  ['a ticket', { items: { [TICKET]: 1 } }],
  ['an ad', { items: { [TICKET]: 0 } }],
  ['the guide', { stage: 2, guides: true }],
])('%s is not spent on doubling nothing, and serves the next result', async (_name, options) => {
  const { game } = await startPlayer(options);
  // With no drops there is nothing to double: the button stays away and the guide does not start,
  // so whatever would have paid is kept for the second settlement.
  await settleRealm(game, []);
  expect([game.isShown('CC_buttonDouble'), GuideManager.hasGuideRunning()]).toEqual([false, false]);
  await game.tap('CC_buttonOk');
  await game.until(() => game.panels[0] === 'PanelMain');
  // Clears the main screen away, so that the second result opens on its own.
  ViewManager.closeAllPanels(true);
  game.step(0.1);
  await settleRealm(game);
  game.step(1);
  await game.tap('CC_buttonDouble');
  await game.until(() => !game.isShown('CC_buttonDouble'));
});

test('a realm that is entered from a settlement keeps its battle screen', async () => {
  const { game } = await startPlayer();
  await settleRealm(game);
  mgrSecretRealm.tryTriggerSecretRealm(5);
  mgrSecretRealm.startStage();
  await battleOn(game);
  game.step(1);
  // The settlement has to go without taking the new battle's screen with it.
  expect(game.panels).toEqual(['PanelGame']);
  expect(game.texts('CC_labelWave')[0]).toMatch(/^ 第1\/\d+波$/);
});

// Told from the second defeat in a row on the same stage. Losing 12, 11, 12 is no row, and the win
// on 12 starts the count afresh, so of the last three defeats the second and third are told.
test('who loses a stage again in a row hears each time that he can go back, also when he comes again between', async () => {
  const { game } = await startPlayer({ stage: 12 });
  const hasHeard: boolean[] = [];
  const fight = async (stageId: number, bWin = false) => {
    mgrGameStage.endStage(bWin, 0, [], 8, stageId, []);
    await game.rest();
    hasHeard.push(game.texts('PanelGameSettlement').join().includes('先回前面的关卡'));
    // Restarting after each fight shows that the count is kept in the save.
    await game.restart();
  };
  for (const stageId of [12, 11, 12]) await fight(stageId);
  await fight(12, true);
  for (const stageId of [12, 12, 12]) await fight(stageId);
  expect(hasHeard).toEqual([false, false, false, false, false, true, true]);
  expect(game.errors).toEqual([]);
});

test('the word after a further defeat is there before 确定 can be tapped', async () => {
  const { game } = await startPlayer();
  const context = { accumulateDropItems: [], bWin: false, gameMode: GAME_MODE.MAIN, bTellOfWayBack: true };
  // Opened without waiting, so that the test can catch the first moment at which the button takes
  // a tap.
  ViewManager.openPanel('PanelGameSettlement', context);
  await game.until(() => game.isShown('CC_buttonOk'));
  // Being shown is not enough: the button counts once the input processor would accept a tap on
  // it, and by then the word must be fully opaque.
  await game.until(() => UiRoot.inst.inputProcessor.isAwaited(reach('CC_buttonOk')));
  expect(game.find('wayBack').alpha).toBe(1);
});
