/*
 * Checks what moves a player forward: stages, secret realms, energy, unlocks, guides, tasks, mail
 * and daily offers. Tests start the shared managers from a prepared record, often made by atStage,
 * report a finished battle or send a message, and read the state back. Time passes through
 * game.skip for long waits and through world.advance or world.step for loads and answers in
 * flight. A restart between action and check proves that a result was saved and not just kept in
 * memory.
 */
import { describe, expect, test, vi } from 'vitest';
import { GAME_MODE, ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { GUIDE_ID } from '@/config/ids/guides';
import type { BaseTaskRow } from '@/config/tables/progress';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import { BaseMsg } from '@/foundation/BaseMsg';
import { buildSettings } from '@/foundation/buildSettings';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { TimeVersion } from '@/foundation/record/TimeVersion';
import { Storage } from '@/foundation/Storage';
import { ChannelManager } from '@/platform/ChannelManager';
import { mgrAnnouncement } from '@/systems/mgrAnnouncement';
import { E_BASE_TASK_STATE, mgrBaseTask } from '@/systems/mgrBaseTask';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGame } from '@/systems/mgrGame';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import { mgrPostbox } from '@/systems/mgrPostbox';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { mgrStartReward } from '@/systems/mgrStartReward';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import { amountOf, DAY, HOUR, listenTo, present, startManagers } from './startManagers';

const atStage = (curStageId: number) => ({ mgrGameStage: { curStageId, curSelectStageId: curStageId } });

describe('main stages', () => {
  test('a win passes the stage, commits its score and surely opens a realm', () => {
    const game = startManagers({ record: atStage(12) });
    mgrGameStage.endStage(true, 0, [], 95.5, 12, []);
    expect([mgrGameStage.curStage, mgrGameStage.getSelectStage()]).toEqual([13, 13]);
    // The score puts the stage first and the time second: 13 * 10000 - 95.5 = 129904.5. A later
    // stage outweighs the time, and a faster win ranks higher on the same stage.
    expect(game.sent('/c/reportUserInfoInRank')[0]).toMatchObject({ rankId: '2', userInfo: { score: '129904.5' } });
    expect(mgrSecretRealm.getSecretRealm()?.stageId).toBe(12);
  });

  test('a loss pays, spends energy and counts limited chests, but passes nothing', () => {
    const game = startManagers({ record: atStage(12) });
    // Carries an amount of 9 together with the param of a single piece. It must arrive as one
    // piece, while the 9 of item 2 arrive in full.
    const sword = {
      itemId: 'equip_WEAPON_1_1',
      amount: 9,
      param: mgrEquipment.addEquipment('equip_WEAPON_1_1', false),
    };
    const [, sideChest] = Object.keys(present(db.getMap_from_stage_box_db(12)));
    mgrGameStage.endStage(false, 30, [sword, { itemId: '2', amount: 9 }], 8, 12, ['road', sideChest]);
    expect(game.sent('/c/reportUserInfoInRank')).toEqual([]);
    // Everything below is read after a restart, so the pay, the spent energy and the chest count
    // must all have been saved. The 'road' chest stays at 0 because it is not a limited one.
    game.restart();
    expect([amountOf('6'), amountOf(sword.itemId), amountOf('2'), mgrGameStage.getTodayUsedEnergy()]).toEqual([
      30, 1, 9, 8,
    ]);
    expect(['road', sideChest].map(boxId => mgrGameStage.getBoxOpenedCount(12, boxId))).toEqual([0, 1]);
    expect([mgrGameStage.curStage, mgrSecretRealm.getSecretRealm()]).toEqual([12, null]);
  });

  test('the road can be won to its end, where it stops', () => {
    const game = startManagers();
    const last = Object.keys(db.get_stage_db()).length;
    // Runs one battle more than there are stages, so the last stage is won twice; the stage number
    // must not move past it.
    for (let battle = 0; battle <= last; battle++) mgrGameStage.endStage(true, 1, [], 5, mgrGameStage.curStage, []);
    game.restart();
    expect([mgrGameStage.curStage, mgrGameStage.isStageRecordFirstDrop(last)]).toEqual([last, true]);
  });

  test('only the first win of the last stage surely opens a realm', () => {
    const last = Object.keys(db.get_stage_db()).length;
    const { world } = startManagers({ record: atStage(last) });
    // With this roll chance opens no realm, so the realm seen after the first win can come only
    // from the sure rule. The record is cleared before each win to keep the first realm from being
    // counted twice.
    vi.spyOn(world, 'random').mockReturnValue(0.999);
    const winOpensRealm = () => {
      mgrSecretRealm.curSecretRealmInfo = null;
      mgrGameStage.endStage(true, 0, [], 95, last, []);
      return mgrSecretRealm.getSecretRealm() !== null;
    };
    expect([winOpensRealm(), winOpensRealm()]).toEqual([true, false]);
  });

  test('energy is cut at its bounds and comes back at five', () => {
    const game = startManagers();
    // The use is cut to 5400, as giving 600 back leaves 4800. The two skips then land shortly
    // before and shortly after five o'clock, and only the second one resets the use.
    mgrGameStage.addEnergyUse(9000);
    game.skip(16.9 * HOUR);
    expect(mgrGameStage.isHaveEnergy()).toBe(false);
    mgrGameStage.addEnergyUse(-600);
    expect(mgrGameStage.getTodayUsedEnergy()).toBe(4800);
    game.skip(0.2 * HOUR);
    expect(mgrGameStage.getTodayUsedEnergy()).toBe(0);
  });

  test('the first stage drops each scripted piece once', () => {
    startManagers();
    const drops = [1, 2, 3].map(() => mgrGameStage.getNextDropEquipment()?.[0]);
    expect(drops).toEqual(['equip_WEAPON_1_1', 'equip_TOP_1_1', undefined]);
  });

  test('a stage without a row counts as a failed load', () => {
    // The row is removed after the player has been placed on that stage, so the start finds no
    // data and must answer through its second callback, without any time passing.
    startManagers({ record: atStage(5), editTables: () => Reflect.deleteProperty(db.get_stage_db(), 5) });
    const onFailed = vi.fn();
    mgrGameStage.startStage(null, onFailed);
    expect(onFailed).toHaveBeenCalledOnce();
  });

  test('a second start during the load does nothing, and a failed load lets the next one through', () => {
    const game = startManagers();
    const failures = () => game.errors().filter(text => text.startsWith('地图json加载失败!')).length;
    mgrGameStage.startStage();
    // Comes while the first load is still running and is ignored, hence one failure and not two.
    // Once that load has failed, the same call gets through, fails by itself and leaves all 5
    // tickets.
    mgrPVP.startStage(mgrPVP.randomOneRankItemByRankId(1));
    game.world.advance(0.5);
    expect(failures()).toBe(1);
    mgrPVP.startStage(mgrPVP.randomOneRankItemByRankId(1));
    game.world.advance(0.5);
    expect([failures(), amountOf(ITEM_ID.PVP_CHALLENGE_ITEM)]).toEqual([2, 5]);
  });
});

test('a secret realm blocks others while it is open, outlives a restart and is played once', () => {
  const game = startManagers();
  expect([3001, 2001].map(template => mgrSecretRealm.tryTriggerSecretRealm(1, template))).toEqual([true, undefined]);
  game.restart();
  expect(mgrSecretRealm.getSecretRealm()).toMatchObject({ templateId: 3001, factor: 1 });
  // After its duration the realm no longer counts as open, but passing false still returns it. A
  // battle that outlasts the realm can therefore still end, pay its loot and clear it.
  game.skip(mgrSecretRealm.baseConfig.duration);
  expect([mgrSecretRealm.getSecretRealm(), mgrSecretRealm.getSecretRealm(false)?.templateId]).toEqual([null, 3001]);
  mgrSecretRealm.endStage(false, [{ itemId: '11', amount: 4 }], GAME_MODE.SECRET_REALM);
  expect([amountOf('11'), mgrSecretRealm.getSecretRealm(false)]).toEqual([4, null]);
});

test('the third stage opens no realm in the way of the relic guide, and the fourth opens the tower', () => {
  startManagers({ record: atStage(3) });
  const realmAfter = (stageId: number) => {
    mgrGameStage.endStage(true, 0, [], 60, stageId, []);
    const realm = mgrSecretRealm.getSecretRealm();
    return realm && db.get_from_instance_template_db(realm.templateId)?.type;
  };
  // The order matters: the win on stage 3 moves the player to stage 4, where the next win is
  // counted.
  expect([realmAfter(3), realmAfter(4)]).toEqual([null, 'TRIAL_TOWER']);
});

test('each kind of battle opens once its map has loaded, and only a duel costs a ticket', () => {
  // Reads the built map files, so that the loads succeed here.
  const game = startManagers({ readFile: readBuiltFile });
  const opened = vi.spyOn(ViewManager, 'openPanel');
  mgrSecretRealm.tryTriggerSecretRealm(1, 1001);
  const starts = [
    () => mgrGameStage.startStage(),
    () => mgrSecretRealm.startStage(),
    () => mgrPVP.startStage(mgrPVP.randomOneRankItemByRankId(1)),
  ];
  for (const start of starts) {
    const battles = opened.mock.calls.length;
    // Started twice in a row; the second call falls into the load of the first and must not open
    // another panel. The loop then steps until a panel opens, or gives up after 600 frames.
    start();
    start();
    for (let frame = 0; frame < 600 && opened.mock.calls.length === battles; frame++) game.world.step();
  }
  const modes = [GAME_MODE.MAIN, GAME_MODE.SECRET_REALM, GAME_MODE.PVP];
  // The whole list of calls is compared, so an extra panel would fail the test as well as a
  // missing one.
  expect(opened.mock.calls).toMatchObject(modes.map(gameMode => ['PanelGame', { gameMode, stageId: 1 }]));
  expect(amountOf(ITEM_ID.PVP_CHALLENGE_ITEM)).toBe(4);
  opened.mockRestore();
});

test('guides end with the third stage, and the feed is offered once a day', () => {
  const commands = {
    '/c/checkChannelFeedSubscribeStatus': () => ({ code: 1, status: 0 }),
    '/c/requestChannelFeedSubscribe': () => ({ code: 0 }),
  };
  const channelInfo = { isSupportChannelFeedSubscribe: true };
  const game = startManagers({ record: atStage(3), host: { commands, channelInfo } });
  expect(mgrGame.isCanTrigerGuide(GUIDE_ID.CORE_RELIC)).toBe(true);
  mgrGameStage.endStage(true, 0, [], 60, 3, []);
  expect([mgrGame.isCanTrigerGuide(GUIDE_ID.CORE_RELIC), mgrSecretRealm.getSecretRealm()]).toEqual([false, null]);

  // The waits add up, so the tries come after 0, 1 and 25 hours. The middle one falls on the same
  // day and sends nothing, which leaves two requests.
  for (const wait of [0, HOUR, DAY]) {
    game.skip(wait);
    mgrGame.tryRequestChannelFeedSubscribe();
    game.world.advance(0.5);
  }
  expect(game.sent('/c/requestChannelFeedSubscribe')).toHaveLength(2);
});

test('the host tells the id after a login, and the nickname once', () => {
  let userId = '';
  const commands = {
    '/c/getChannelUserId': () => ({ code: 1, userId }),
    '/c/getUserInfoMsg': () => ({ code: 1, userInfo: { nickName: '云起' } }),
  };
  const game = startManagers({ host: { commands, switches: { b_close_rank: 'false' } } });
  expect([mgrGame.getUserId(), mgrGame.nickName]).toEqual([ChannelManager.channelInfo.uuid, '']);

  // The host's answer reads this variable when it is called, so the new id is what the game gets
  // once the login message makes it ask again.
  userId = 'known';
  MsgHandler.sendMsg(BaseMsg.SDK_USER_LOGIN_RESULT, { bSuccessful: true });
  mgrGame.tryRequestUserInfo();
  mgrGame.tryRequestUserInfo();
  game.world.advance(0.5);
  expect([mgrGame.getUserId(), mgrGame.nickName, game.sent('/c/getUserInfoMsg').length]).toEqual(['known', '云起', 1]);
});

test('unlocks are shown one at a time, and one whose system is untouched is shown again', () => {
  const game = startManagers({ record: atStage(7) });
  // Goes through one whole showing: start the next one, note which it is, and end it. Without the
  // end the following call could not move on.
  const showNext = () => {
    mgrPlayMethod.tryPlayUnlockPlayMethod();
    const method = mgrPlayMethod.curUnlockPlayMethod();
    mgrPlayMethod.endUnlockPlayMethod();
    return method;
  };
  expect(mgrPlayMethod.isPlayMethodUnlocked('RUNE')).toBe(false);
  // Five calls for four unlocks, so the final null proves that the queue is empty. After the
  // restart GEMSTONE comes up again, because nothing has been done with it in the meantime.
  expect(Array.from({ length: 5 }, showNext)).toEqual(['RUNE', 'RELIC', 'CLOSET', 'GEMSTONE', null]);
  game.restart();
  expect([mgrPlayMethod.isPlayMethodUnlocked('RUNE'), showNext()]).toEqual([true, 'GEMSTONE']);
});

test('launch days count once a date, and each reward is paid once', () => {
  const game = startManagers({ host: { switches: { b_show_start_reward: 'true' } } });
  // The messages come at 0 hours, 1 hour and about 3 days later, on two different dates. That
  // counts as two launch days: the skipped dates add nothing, so day 3 stays closed.
  for (const wait of [0, HOUR, 3 * DAY]) {
    game.skip(wait);
    MsgHandler.sendMsg(BaseMsg.SDK_LAUNCH_REWARD_RESULT);
  }
  expect([2, 3].map(day => mgrStartReward.isCanReceiveReward(day))).toEqual([true, false]);
  mgrStartReward.receivedStartReward(1);
  mgrStartReward.receivedStartReward(1);
  expect(amountOf('2')).toBe(500);
});

test.each([
  [1, false],
  [5, true],
])('a hero of level %d meets a new announcement once: shown %s', (level, bShown) => {
  const game = startManagers({ record: { mgrRole: { level } } });
  // The question also writes the record, even when the answer is no. That is why a hero of level 1
  // is not shown the announcement after the restart either.
  expect(mgrAnnouncement.canPopAnnouncement()).toBe(bShown);
  // Which other versions may take over his record.
  const { time } = TimeVersion;
  expect(Storage.getData('mgrAnnouncement')).toMatchObject({ gameVersion: time, commitTime: time });
  game.restart();
  expect(mgrAnnouncement.canPopAnnouncement()).toBe(false);
});

test('a game whose commit is not known leaves no time by which others would refuse its record', () => {
  // The record starts with a commitTime, so the test proves that an old one is removed and not
  // merely that none is added.
  startManagers({ record: { mgrAnnouncement: { commitTime: TimeVersion.time } } });
  const isCommitKnown = vi.spyOn(buildSettings, 'isCommitKnown', 'get').mockReturnValue(false);
  mgrAnnouncement.canPopAnnouncement();
  // Restored before the check, so that a failing expectation does not leave the getter mocked for
  // later tests.
  isCommitKnown.mockRestore();
  expect(JSON.stringify(Storage.getData('mgrAnnouncement'))).not.toContain('commitTime');
});

describe('tasks', () => {
  const addTask = (id: string, symbol: BaseTaskRow['symbol'], exeValue = 0, bDefaultUnlock = false) => {
    db.get_base_task_db()[id] = { id, exeMsg: 'EVENT', param: '', symbol, exeValue, bDefaultUnlock };
  };

  // Accumulated progress stops at its target, so a fourth 1 stays at 3. The CONTINUE form falls to
  // 0 on a 0, and GREATOREQUAL follows the latest value until it is finished. DAY_CONTINUE counts
  // days in a row: another event on the same day changes nothing, and a gap of two days starts
  // again at 1.
  test.each([
    ['ACCUMULATE', 3, [1, 1, 1, 1], [1, 2, 3, 3]],
    ['CONTINUE_ACCUMULATE', 3, [2, 0, 1, 2], [2, 0, 1, 3]],
    ['GREATOREQUAL', 5, [3, 2, 5, 1], [3, 2, 5, 5]],
    ['LESS', 10, [10, 9], [0, 1]],
    ['DAY_CONTINUE', 3, [1, 0, 1, 2, 1, 1], [1, 1, 2, 1, 2, 3]],
  ] as const)('%s %d: the values %j give the progress %j, across restarts', (symbol, target, values, progress) => {
    const game = startManagers({ editTables: () => addTask('task', symbol, target, true) });
    const seen = values.map(value => {
      // The value doubles as the number of days that pass before it is sent, which is what the
      // DAY_CONTINUE row tests.
      mgrGameTimer.trySkipTime(value * DAY);
      mgrBaseTask.commitData('EVENT', value);
      game.world.advance(0.1);
      game.restart();
      return mgrBaseTask.getBaseTaskProgress('task')[0];
    });
    expect(seen).toEqual(progress);
    expect(mgrBaseTask.getBaseTaskState('task')).toBe(E_BASE_TASK_STATE.Finished);
  });

  // The columns are the links between steps, the saved open steps and the open steps expected
  // after loading. A has been rewarded in each case. C waits while B, which also leads to it, is
  // unrewarded. An unknown step sends the chain to its last one, and in the loop B, C, B the walk
  // stops at C instead of running forever.
  test.each<[string, Record<string, string[]>, string[], string[]]>([
    ['opens what follows a rewarded step', { A: ['B', 'C'], B: [], C: [] }, ['A'], ['B', 'C', 'A']],
    ['waits for every step before', { A: ['C'], B: ['C'], C: [] }, ['A'], ['A']],
    ['goes to the end when a step is gone', { A: ['B'], B: ['C'], C: [] }, ['gone'], ['C']],
    ['gets out of a loop', { A: ['B'], B: ['C'], C: ['B'] }, ['gone'], ['C']],
  ])('a saved chain %s', (_, steps, saved, open) => {
    const game = startManagers({
      record: {
        mgrBaseTask: { rewardedBaseTaskIds: ['A'] },
        mgrTask: { taskInfos: { chain: { executingTaskIds: saved, taskStartTime: 0 } } },
      },
      editTables: () => {
        for (const [id, nextIds] of Object.entries(steps)) {
          addTask(id, 'NONE');
          const texts = { name: id, desc: '', seriesId: 'chain', seriesName: '' };
          db.get_logic_task_db()[id] = { ...texts, id, finishBaseTaskId: id, nextIds, rewardItems: [] };
        }
      },
    });
    // The chain is loaded a second time, so the repaired list must itself be stable.
    game.restart();
    expect(Storage.getData('mgrTask')).toMatchObject({ taskInfos: { chain: { executingTaskIds: open } } });
  });
});

describe('the mailbox', () => {
  // The uid doubles as the time of reading, so a higher uid means a mail that was read later.
  const mail = (uid: number, itemId: string, more = {}) => ({
    uid,
    base: { items: [{ itemId, amount: 5 }] },
    lookTime: uid,
    ...more,
  });
  const withMails = (mails: { uid: number }[]) =>
    startManagers({
      record: { mgrPostbox: { allPostInfos: Object.fromEntries(mails.map(post => [post.uid, post])) } },
    });

  test('gives attachments once, forgets unknown ones and spares starred mail', () => {
    withMails([mail(1, '2'), mail(2, 'gone'), mail(3, '2', { bStar: true })]);
    const [tips, taken] = [vi.spyOn(mgrTip, 'showMsgTip'), listenTo(MESSAGE.MSG_POST_TAKED)];
    mgrPostbox.takeAllPost();
    // Finds nothing left to take and shows the single tip. So the mail with the unknown item has
    // been settled too, although it paid nothing: the 10 are 5 each from mails 1 and 3.
    mgrPostbox.takeAllPost();
    mgrPostbox.deleteAllPost();
    expect([amountOf('2'), taken.length, tips.mock.calls]).toEqual([10, 2, [['暂无可领取的邮件！']]]);
    expect([mgrPostbox.getPostUuids(), mgrPostbox.getPostUuids(true)]).toEqual([[], [3]]);
  });

  test('keeps the hundred that were read last', () => {
    // Mail 1 is the one read longest ago and the only one not yet taken. Taking it makes it the
    // latest, so the limit of a hundred drops mail 2 and the list begins with 1 and 3.
    withMails(Array.from({ length: 101 }, (_, index) => mail(index + 1, '2', { bTaked: index > 0 })));
    mgrPostbox.doTakePost(1);
    expect(mgrPostbox.getPostUuids().slice(0, 2)).toEqual([1, 3]);
  });
});
