/*
 * Plays the arena and its rankings from the player's side, by taps on a headless game, against the
 * real ladder service or against one that is full or fails. The service and the game each keep
 * their own clock: a test that moves both crosses midnight, and one that moves a single clock
 * makes the two disagree. Entries are put straight on a board to set up a score, and coins,
 * tickets and shown texts tell what the game made of it. Answers need awaited calls to come in, so
 * the order of steps and waits matters.
 */
import { describe, expect, test } from 'vitest';
import { RoleAvatar } from '@/battle/fight/avatars/RoleAvatar';
import { ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Base64 } from '@/foundation/record/Base64';
import { Storage } from '@/foundation/Storage';
import type { Command } from '@/host/Host';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGame } from '@/systems/mgrGame';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrRelic } from '@/systems/mgrRelic';
import { ViewManager } from '@/ui/ViewManager';
import stageRows from '../../../content/tables/stage_db';
import { reach, toScreen } from '../../../tools/headless/findObjects';
import { growToMaximum } from '../../systems/growHero';
import { openPage } from '../mainPages';
import { SHADE, sees, takeItems } from '../taps';
import { duel, enterArena, listOpponents, realService } from './realService';

const TICKET = ITEM_ID.PVP_CHALLENGE_ITEM;
const ARENA_COIN = '31';
const DAY_MS = 86_400_000;
const WEAKLING = { level: 1, power: 12_345 };

/** What the game logs at the error level on any launch with a cloud save. */
const faultsOf = ({ errors }: { errors: string[] }) => errors.filter(text => !text.includes('云存档'));

describe('with the real service', () => {
  test('a newcomer finds guards, wins a duel, and comes back to the arena with his score', async () => {
    const service = await realService();
    const game = await service.play({ items: { [TICKET]: 5 } });
    await enterArena(game);
    // The newcomer isn't ranked, has 1000 points and holds all five tickets; with none to recover,
    // the countdown is hidden.
    expect(game.texts('PanelPvp')).toEqual(expect.arrayContaining(['我的排名: 未上榜', '1000', '5/5', '1200']));
    expect(game.isShown('CC_nodeCountdown')).toBe(false);

    // The winner gains 25 and the guard loses 5, so the arena must then show 1025, and 4 of 5
    // tickets.
    expect(await duel(game)).toEqual(expect.arrayContaining(['我', '（+25）', '竞技场守卫', '（-5）', 'x20']));
    expect(game.panels).toEqual(['PanelMain', 'PanelPvp']);
    await sees(game, '我的排名: 51');
    expect(game.texts('PanelPvp')).toEqual(expect.arrayContaining(['1025', '4/5']));
    // The first ticket spent starts a recovery of twelve hours, of which a few seconds have passed
    // by now.
    expect(game.find('CC_labelCountRecoverTime').text).toMatch(/^11:59:\d\d后恢复$/);

    await duel(game);
    await sees(game, '1050');
    await game.tap('PanelPvp/CC_buttonBack');
    await enterArena(game);
    // The first place is held by a guard, and a guard has no details to show: the tap gives a
    // message and no preview.
    await game.tap('CC_buttonRank1Preview');
    await sees(game, '无法查看守卫信息');
    expect(faultsOf(game)).toEqual([]);
  });

  test('on a short ladder the own rank counts the guards, and a refill leaves one figure on each drum', async () => {
    const service = await realService();
    const game = await service.play();
    await service.board().put(mgrGame.getUserId(), 1195, '', WEAKLING);
    await service.board().put('rival', 1300, Base64.encode('[b]刀[/b]'), WEAKLING);
    await enterArena(game);
    // The arena has been filled once by opening it; this message has it filled again. Figures that
    // weren't removed first would make two in a holder.
    MsgHandler.sendMsg(MESSAGE.MSG_CHANGE_MY_RANK_SCORE);
    game.step(1);

    const arena = game.panel('PanelPvp');
    const figures = [arena.nodeSpineRank1, arena.nodeSpineRank2, arena.nodeSpineRank3].map(
      holder => holder.node.children.filter(child => child instanceof RoleAvatar).length,
    );
    expect(figures).toEqual([1, 1, 1]);
    // The name has eight characters, and the label shows the first seven. The brackets arrive as
    // plain characters.
    expect([arena.labelMyRank.text, arena.labelName1.text]).toEqual(['我的排名: 5', '[b]刀[/b']);
    await game.tap('CC_buttonRankReward');
    // Two players are on the board, so the reward panel counts rank 2, while the arena says 5:
    // three guards stand between 1300 and 1195 points.
    expect(game.panel('PanelPvpSeasonReward').labelMyRank.text).toBe('2');
    expect(game.texts('CC_listRewardItems/0')).toEqual(['x300', 'x3000']);
    // Row 3 covers ranks 4 to 10 and pays half of what row 0 does.
    expect(game.texts('CC_listRewardItems/3')).toEqual(['第4-10名', 'x150', 'x1500']);
  });

  test.each([
    ['comes back', true],
    ['has stayed', false],
  ])(
    'whoever %s in the arena after midnight is paid for the day that he played, and starts anew',
    async (_, leaves) => {
      const service = await realService();
      const game = await service.play();
      // Both clocks jump by a day, so game and service agree on the date. Whoever leaves learns of
      // it on entering; whoever stays must have it noticed by the open panel, hence the wait.
      const nextDay = async () => {
        if (leaves) await game.tap('PanelPvp/CC_buttonBack');
        service.state.now += DAY_MS;
        game.world.clock.skip(DAY_MS);
        if (leaves) await enterArena(game);
        else await sees(game, '我的排名: 未上榜');
      };
      await service.board().put(mgrGame.getUserId(), 1300, '', WEAKLING);
      await enterArena(game);
      await listOpponents(game);
      await game.tapAt(SHADE);

      await nextDay();
      await takeItems(game);
      // The prize is 300 coins for the day before, and the entry is gone from the ladder with it.
      expect([mgrItems.getItemAmount(ARENA_COIN), game.find('CC_labelMyRank').text]).toEqual([300, '我的排名: 未上榜']);
      // A second midnight without an entry must pay nothing more, so the amount stays 300.
      await nextDay();
      expect(mgrItems.getItemAmount(ARENA_COIN)).toBe(300);
    },
  );

  test('whoever fights across midnight finds the prize of the day before when he comes out', async () => {
    const service = await realService();
    const game = await service.play({ items: { [TICKET]: 1 } });
    await service.board().put(mgrGame.getUserId(), 1300, '', WEAKLING);
    await enterArena(game);
    // The callback moves both clocks while the duel is under way, so it begins on one day and ends
    // on the next.
    await duel(game, () => {
      service.state.now += DAY_MS;
      game.world.clock.skip(DAY_MS);
    });
    await takeItems(game);
    // 300 for the day before and 20 for the duel itself.
    expect(mgrItems.getItemAmount(ARENA_COIN)).toBe(320);
  });

  test('the countdown goes to the end of the day at the service, and then the prize is there', async () => {
    const service = await realService();
    let secondsLeft = 90;
    // Passes the question to the real service and replaces one field of the answer. `secondsLeft`
    // is read at each call, so a later change reaches the next answer.
    const tellDay: Command = async data => {
      const { info, ...answer } = await service.post('/c/getRankInfo', data);
      return { ...answer, info: Object.assign({}, info, { secondsLeft }) };
    };
    const game = await service.play({ host: [{ commands: { '/c/getRankInfo': tellDay } }] });
    await service.board().put(mgrGame.getUserId(), 1300, '', WEAKLING);
    await enterArena(game);
    await game.tap('CC_buttonRankReward');
    // The two labels belong to different panels and must both count from the 90 seconds that the
    // host gave.
    for (const label of ['CC_labelLeftTime', 'CC_labelSeasonTimer'])
      expect(game.find(label).text).toMatch(/：1分\d+秒$/);
    await game.tapAt(SHADE);

    // The service is already in the next day, but the game's clock isn't skipped: the game can
    // learn of the new day only when its countdown runs out.
    service.state.now += DAY_MS;
    secondsLeft = 86_400;
    // 60 of the 90 seconds pass, so asking for the prize now would be too early and the amount
    // must still be 0.
    game.step(60);
    expect(mgrItems.getItemAmount(ARENA_COIN)).toBe(0);
    await game.until(() => mgrItems.getItemAmount(ARENA_COIN) === 300, 40);
    // The new answer of 86,400 seconds must have restarted the countdown, which now shows a day or
    // 23 hours.
    expect(game.find('CC_labelLeftTime').text).toMatch(/天|23小时/);
  });

  test('a host whose day never ends is asked now and then, and not every second', async () => {
    const service = await realService();
    let questions = 0;
    const tellDay: Command = async data => {
      questions += 1;
      const answer = await service.post('/c/getRankInfo', data);
      return { ...answer, info: Object.assign({}, answer.info, { secondsLeft: 0 }) };
    };
    const game = await service.play({ host: [{ commands: { '/c/getRankInfo': tellDay } }] });
    await enterArena(game);
    // Questions asked on entering the arena are left out of the count.
    questions = 0;
    for (let second = 0; second < 100; second++) {
      game.step(1);
      // Lets the host's answers come in between the steps. Without it the game would be waiting
      // for its first answer throughout.
      await game.world.settle();
    }
    // Both periods each time: at once, and then every half a minute.
    expect(questions).toBe(8);
  });

  test('a player whose entry went at midnight gets back on the ladder without leaving the arena', async () => {
    const service = await realService();
    const game = await service.play({ items: { [TICKET]: 2 } });
    await service.board().put(mgrGame.getUserId(), 1100, '', WEAKLING);
    await enterArena(game);
    await listOpponents(game);
    await game.tapAt(SHADE);
    // Only the service moves on: it no longer has the entry of 1100 points, while the game still
    // believes in the old day.
    service.state.now += DAY_MS;
    await duel(game);
    await takeItems(game);
    // 1000 and 25 for the win, not 1100 and 25: the duel counts from a fresh entry. The second win
    // must build on it and give 1050.
    await sees(game, '1025');
    await duel(game);
    await sees(game, '1050');
  });

  test.each([
    { rankId: '1', page: 'CAMP', entrance: 'CustomMainCampPage/CC_buttonRank', panel: 'PanelPvp' },
    { rankId: '2', page: 'STAGE', entrance: 'CustomMainStagePage/CC_buttonRank', panel: 'PanelStageRank' },
  ] as const)('$panel shows no cheat whom the service has kept', async ({ rankId, page, entrance, panel }) => {
    const service = await realService();
    const game = await service.play();
    const board = service.board(rankId);
    // Put on the board directly, with a score far above the others, little power and a wing that
    // doesn't exist. The game itself has to leave such an entry out.
    await board.put('cheat', 99_000, Base64.encode('骗子'), { ...WEAKLING, wingId: 'unknown' });
    for (const uid of [mgrGame.getUserId(), 'a', 'b', 'c'])
      await board.put(uid, 20_000, Base64.encode('好人'), WEAKLING);
    await openPage(game, page);
    await game.tap(entrance);
    await game.until(() => game.panels.includes(panel));
    await game.rest();
    // Looks for both names, so an empty list fails as well as one that shows the cheat.
    expect(['好人', '骗子'].filter(name => game.texts(panel).includes(name))).toEqual(['好人']);
  });

  test('a finger that is on a duel fights nobody who has come in under it', async () => {
    const game = await (await realService()).play({ items: { [TICKET]: 1 } });
    await enterArena(game);
    await listOpponents(game);
    const list = game.panel('PanelPvpOpponentList');
    // Kept to compare by identity: a refresh brings a new array, even if it should hold the same
    // opponents.
    const before = list.oppoInfos;
    // The position is worked out before the refresh, since the finger has to go down and up at the
    // same spot while the row beneath it changes.
    const duelButton = toScreen(reach('CC_listOpponents/0/CC_buttonChallenge'));
    await game.tap('CC_buttonRefresh');
    game.world.touch('start', duelButton);
    await game.until(() => list.oppoInfos !== before);
    game.world.touch('end', duelButton);
    game.step(3);
    // The list is still on top and the ticket unspent, so a release counts only for the opponent
    // on whom the finger went down.
    expect([game.panels.at(-1), mgrItems.getItemAmount(TICKET)]).toEqual(['PanelPvpOpponentList', 1]);
  });

  test('a ladder that comes late does not open over the page to which the player has turned', async () => {
    const service = await realService();
    const game = await service.play();
    await openPage(game, 'CAMP');
    game.step(1);
    // No answer comes in while the game is only stepped.
    for (const button of ['CustomMainCampPage/CC_buttonRank', 'PanelMain/CC_imageRole']) {
      game.touch(reach(button));
      game.step(0.5);
    }
    const start = game.world.clock.elapsed();
    // Three seconds of waiting let the answer come in. An absent panel would prove nothing if the
    // answer were still on its way.
    await game.until(() => game.world.clock.elapsed() > start + 3000);
    expect(game.panels).toEqual(['PanelMain']);
  });

  test('the strongest hero that play can reach is taken by both rankings, however long his name is', async () => {
    const service = await realService();
    const game = await service.play();
    growToMaximum();
    mgrGame.nickName = `侠${'😀'.repeat(40)}`;
    // 10 points on top of the initial 1000 give the 1010 that the first board must hold.
    mgrPVP.addRankingScore(10, mgrGame.getUserId());
    mgrGameStage.endStage(true, 0, [], 95.48333333333333, 20, []);
    await game.until(() => game.panels.includes('PanelGameSettlement'));
    await game.rest();

    const entries = [service.board('1'), service.board('2')].map(board => board.entryOf(mgrGame.getUserId()));
    // The name of 41 characters is cut to 16, counted by whole characters: each of these emoji
    // takes two UTF-16 units, and a cut by units could split one.
    const base64Name = Base64.encode(`侠${'😀'.repeat(15)}`);
    expect(await Promise.all(entries)).toMatchObject([
      { score: '1010', base64Name },
      { score: '209904', base64Name },
    ]);
  });

  test('the cloud keeps the record of a hero who has passed every stage and holds one of everything', async () => {
    const service = await realService();
    const stages = Object.keys(stageRows).map(Number);
    // Marks both sides of every stage as opened, which makes the record about as long as the
    // stages can make it.
    const openedBoxInfo = Object.fromEntries(stages.map(stage => [stage, { side1: 1, side2: 1 }]));
    const road = { firstDropedStageIds: stages, movedCameraStageIds: stages, openedBoxInfo };
    await service.play({ stage: stages.length, record: { mgrGameStage: road } });
    growToMaximum();
    for (const itemId of Object.keys(db.get_equipment_db())) mgrEquipment.addEquipment(itemId);
    for (const itemId of Object.keys(db.get_relic_db())) mgrRelic.addRelic(itemId);

    // With room for as much again: gemstones have no bag that fills.
    Storage.recordStorage('again');
    const data = JSON.stringify(Storage.record);
    // The record goes to the service directly, past the game's own upload, so code 1 is the
    // service's word that it accepts this size.
    expect(await service.post('/c/setUserCloudStorage', { data })).toEqual({ code: 1 });
  });

  test('the opponent list refuses a quick refresh and a duel without a ticket, and stays below the shop', async () => {
    const game = await (await realService()).play({ items: { [TICKET]: 0 } });
    await enterArena(game);
    await listOpponents(game);
    await game.tap('CC_buttonRefresh');
    // The first tap refreshes, and the second comes too soon: it is met with the seconds that are
    // left, to one decimal.
    await game.tap('CC_buttonRefresh');
    await game.until(() => game.texts().some(text => /^\d\.\d秒后可刷新！$/.test(text)));
    game.step(1);
    await game.tap('CC_listOpponents/4/CC_buttonChallenge');
    await sees(game, '挑战券不足');

    await game.tap('PanelPvpOpponentList/CC_buttonAdd');
    // Opened from the list, the shop lies on top and the panels below stay. Opened from the arena
    // itself, further down, it takes the arena's place.
    expect(game.panels).toEqual(['PanelMain', 'PanelPvp', 'PanelPvpOpponentList', 'PanelShop']);
    await game.tap('PanelShop/CC_buttonBack');
    await game.tapAt(SHADE);
    await game.tap('PanelPvp/CC_buttonAdd');
    expect(game.panels).toEqual(['PanelMain', 'PanelShop']);
  });
});

describe('without the service', () => {
  test.each(['down', 'full'] as const)('when it is %s, the arena is closed and a stage can be won', async line => {
    const service = await realService();
    // Either the service doesn't answer or it has no place left. Both must be set before the game
    // starts, because the arena's entrance depends on it.
    if (line === 'down') service.state.line = line;
    else await service.admitNobodyElse();
    const game = await service.play();
    await game.open('PanelMain', { mianPage: 'CAMP' });
    await game.until(() => game.isShown('CustomMainCampPage/CC_buttonRank'));
    // The button is shown but can't be touched. Stages don't need the service and must still run
    // to their settlement.
    expect(game.find('CustomMainCampPage/CC_buttonRank').touchable).toBe(false);

    mgrGameStage.startStage();
    await game.until(() => game.panels.includes('PanelGameSettlement'), 300);
    expect(mgrGameStage.curStage).toBe(21);
    expect(game.errors).toEqual([]);
  });

  test.each(['down', 'silent'] as const)('when it goes %s in mid-game, guards fight on and duels pay', async line => {
    const service = await realService();
    const game = await service.play({ items: { [TICKET]: 1 } });
    // Drops the line after the start and before the arena opens, so the game has had its session
    // but gets no ladder.
    service.state.line = line;
    await enterArena(game);
    await duel(game);
    // The 20 coins for the duel are paid by the game itself, and the player comes back to the
    // arena.
    expect([game.panels, mgrItems.getItemAmount(ARENA_COIN)]).toEqual([['PanelMain', 'PanelPvp'], 20]);
    expect(faultsOf(game)).toEqual([]);
  });

  test('a start-up that loses it after the session ends on the local record', async () => {
    const service = await realService();
    const game = await service.play({ items: { [ARENA_COIN]: 77 } });
    // The first start has left a record on the device. The restart must read the 77 coins from it
    // and close the loading screen without waiting for the service forever.
    service.state.line = 'down';
    await game.restart();
    expect([ViewManager.isPanelOpening('PanelLoading'), mgrItems.getItemAmount(ARENA_COIN)]).toEqual([false, 77]);
  });
});
