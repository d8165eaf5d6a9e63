/*
 * Follows the save record through reading, timed writes, backups, cloud copies and uploads. Each
 * test launches the foundation over a map that plays local storage, then changes the record or
 * plays the host by sending its SDK messages. Changes stay in memory until a requested write runs
 * on a tick or as the page hides, so tests advance the game before they look at the stored text.
 * The cloud rules show in the hero's level, the notices shown and the calls that reached the host.
 */
import { describe, expect, test, vi } from 'vitest';
import { director } from '@/engine/director';
import { buildSettings } from './buildSettings';
import { MsgHandler } from './MsgHandler';
import { GameManager } from './managers/GameManager';
import { WillResetRecordManager } from './managers/WillResetRecordManager';
import { Storage } from './Storage';
import { launchFoundation } from './testing/launchFoundation';

/**
 * Compared as text, so the order of the keys counts: `MAIN` first, then `__version__`.
 */
const EMPTY = '{"MAIN":{},"__version__":1}';
const recordText = (MAIN: object, __version__ = 1) => JSON.stringify({ MAIN, __version__ });
/**
 * Without a version, `mgrAnnouncement` is undefined and JSON.stringify leaves it out: level 5
 * gives `{"MAIN":{"mgrRole":{"level":5}},"__version__":1}`.
 */
const atLevel = (level: number, version?: object) => recordText({ mgrRole: { level }, mgrAnnouncement: version });
const launchWith = (text: string) => launchFoundation({ storage: new Map([['vesqora', text]]) });
const heroLevel = () => Storage.getData<{ level: number }>('mgrRole')?.level;
const logIn = (bSuccessful = true) => MsgHandler.sendMsg('SDK_USER_LOGIN_RESULT', { bSuccessful });
/**
 * `userData` names the question that is being answered. An answer without it still counts for an
 * open question, which `uploadOver` relies on.
 */
const answerCopy = (storage: string, userData?: string) =>
  MsgHandler.sendMsg('SDK_GET_USER_CLOUD_STORAGE_REAULT', { bSuccess: true, storage, userData });
const uploadsIn = (asked: string[]) => asked.filter(call => call.startsWith('upload'));

/** A logged-in player taps 存档, and the host shows what the cloud holds. */
function uploadOver(storage: string): void {
  // The login comes first, because without one the tap leads to a login instead of a question
  // about the copy.
  logIn();
  Storage.manualUpload();
  answerCopy(storage);
}

/** Holds so many characters, keys included, as a browser's storage does. */
class SmallStorage extends Map<string, string> {
  /**
   * Takes no initial entries: Map's constructor would pass them to `set` before `room` has a
   * value, and the limit would not hold for them.
   */
  constructor(private readonly room: number) {
    super();
  }

  override set(key: string, value: string): this {
    // The old value of the same key is not counted, since the new one takes its place.
    const others = [...this].filter(([other]) => other !== key);
    const used = others.reduce((sum, [other, text]) => sum + other.length + text.length, key.length + value.length);
    if (used > this.room) throw new Error('full');
    return super.set(key, value);
  }
}

describe('the stored record', () => {
  test.each([
    ['cut off', '{"MAIN":{"mgrRole":{"le', '存档数据损坏'],
    ['null', 'null', '存档数据损坏'],
    ['a list for its entries', '{"MAIN":[1],"__version__":1}', '存档数据损坏'],
    ['of another version', recordText({ a: 1 }, 2), '存档版本改变'],
  ])('is backed up and replaced when it is %s', (_, text, message) => {
    const { game, logged } = launchWith(text);
    // The launch replaces the record in memory only; the first tick, after 1/30 of a second,
    // writes it.
    game.advance(0.1);

    expect(logged(message)).toHaveLength(1);
    expect(game.stored.get('vesqora')).toBe(EMPTY);
    expect(game.stored.get('vesqora_backup')).toBe(text);
  });

  test('that could not be read is told once, also when the page is closed first', () => {
    const tellings = (storage: Map<string, string>, bPressed: boolean) => {
      const { game, shown, pressButton } = launchFoundation({ storage });
      let continued = 0;
      Storage.lossNotice.tell(() => continued++);
      if (bPressed) pressButton();
      game.advance(0.1);
      return [shown.length, continued];
    };
    // One map serves three launches. The first is closed without a press, so the second tells
    // again, and after the press there the third goes straight on. The damaged text is already
    // replaced by then, so the untold loss has to be remembered in the storage itself.
    const damaged = new Map([['vesqora', '{"MAIN":']]);
    expect([false, true, false].map(bPressed => tellings(damaged, bPressed))).toEqual([
      [1, 0],
      [1, 1],
      [0, 1],
    ]);
    // Nothing was stored here, so nothing was lost and the callback runs at once.
    expect(tellings(new Map(), false)).toEqual([0, 1]);
  });

  test('is moved to its backup where there is no room for a copy', () => {
    const text = recordText({ a: 1 }, 2);
    class FullStorage extends Map<string, string> {
      override set(key: string, value: string): this {
        // The copy fits only once the record has left its own key, so the backup has to be a move.
        if (key === 'vesqora_backup' && this.has('vesqora')) throw new Error('full');
        return super.set(key, value);
      }
    }
    const storage = new FullStorage([['vesqora', text]]);
    launchFoundation({ storage }).game.advance(0.1);

    expect([storage.get('vesqora'), storage.get('vesqora_backup')]).toEqual([EMPTY, text]);
  });

  test('is never deleted for a backup: in a full storage the oldest backup goes first', () => {
    const storage = new SmallStorage(1000);
    const note = (size: number) => 'x'.repeat(size);
    storage.set('vesqora', recordText({ note: note(200) }));
    // The empty suffix is the newest backup and 3 the oldest. Each note has its own length, so the
    // length alone tells which text lies under a key.
    for (const [suffix, size] of Object.entries({ '': 250, 2: 200, 3: 150 }))
      storage.set(`vesqora_backup${suffix}`, note(size));
    const { game, shown } = launchFoundation({ storage });
    const noteIn = (key: string) => storage.get(key)?.match(/x+/)?.[0].length;
    const notes = () => ['vesqora', 'vesqora_backup', 'vesqora_backup2', 'vesqora_backup3'].map(noteIn);

    const grow = (size: number) => {
      Storage.setData('note', note(size));
      Storage.requestFlush();
      game.advance(0.1);
    };
    // JSON adds 36 characters to a note and the key 7, so the record needs 443. With backups of
    // 264, 215 and 165 that makes 1087, over the 1000; without the oldest it is 922.
    grow(400);
    expect(notes()).toEqual([400, 250, 200, undefined]);

    // A backup that has no room beside the record follows once the successor is stored.
    grow(520);
    // The record takes 563 characters and its copy would take 570, too much together even with no
    // other backup. The successor needs only 343, so the copy fits after the next tick, once the
    // backup of 250 has made way.
    Storage.replaceRecord(JSON.parse(recordText({ note: note(300) })));
    expect(notes()).toEqual([520, 250, undefined, undefined]);
    game.advance(0.1);
    expect(notes()).toEqual([300, 520, undefined, undefined]);

    // 843 characters leave no room for the backup of 570, so the last one goes too, without a
    // notice.
    grow(800);
    expect([...notes(), shown]).toEqual([800, undefined, undefined, undefined, []]);
    // More than the whole storage holds: the write fails, the earlier record stays and the player
    // is told.
    grow(2000);
    expect([noteIn('vesqora'), shown.length]).toEqual([800, 1]);
  });

  test('leaves its backups alone in a storage that takes nothing at all', () => {
    const { game } = launchWith(EMPTY);
    game.stored.set('vesqora_backup', 'kept');
    game.storage.setItem = () => {
      throw new Error('closed');
    };
    // An entry is needed, because `backUpRecord` skips an empty record and the reset would then
    // attempt no backup.
    Storage.setData('guide', 1);
    Storage.resetRecord();
    game.advance(0.1);
    expect([game.stored.get('vesqora'), game.stored.get('vesqora_backup')]).toEqual([EMPTY, 'kept']);
  });

  test('may lack its entries, and never answers with inherited members', () => {
    // A missing `MAIN` counts as intact and becomes an empty map; only one of a wrong type is
    // damage.
    launchWith('{"__version__":1}');
    expect(Storage.getData('constructor')).toBeUndefined();

    // JSON.parse makes `__proto__` an ordinary own entry. Copied by plain assignment it would
    // become the prototype, and `gold` would be found through it.
    launchWith('{"MAIN":{"__proto__":{"gold":9},"kept":1},"__version__":1}');
    expect(['gold', '__proto__', 'toString', 'kept'].map(Storage.getData)).toEqual([
      undefined,
      undefined,
      undefined,
      1,
    ]);
  });

  test('is written on request only, but at once for the guide', () => {
    const { game } = launchWith(EMPTY);
    Storage.setData('mgrItems', 1);
    // Some thirty ticks pass without a write, since `setData` requests one for the guide alone.
    game.advance(1);
    expect(game.stored.get('vesqora')).toBe(EMPTY);

    // The write takes the whole record, so the waiting `mgrItems` goes along.
    Storage.setData('guide', 2);
    game.advance(0.05);
    expect(game.stored.get('vesqora')).toBe(recordText({ mgrItems: 1, guide: 2 }));
  });

  test('is written again after a failure, and each run of failures is told once', () => {
    const { game, shown, logged } = launchWith(EMPTY);
    const { setItem } = game.storage;
    // The failing second spans many ticks but gives one notice. The request stands, so the first
    // tick after the repair writes and ends the run; that is why the second round is told again
    // and the counts equal `guide`.
    for (const guide of [1, 2]) {
      game.storage.setItem = () => {
        throw new Error('full');
      };
      Storage.setData('guide', guide);
      game.advance(1);
      game.storage.setItem = setItem;
      game.advance(0.05);

      expect([logged('could not be written').length, shown.length, Storage.bNeedFlush]).toEqual([guide, guide, false]);
      expect(game.stored.get('vesqora')).toBe(recordText({ guide }));
    }
  });

  test('is written when the page is hidden before the next tick', () => {
    const { game } = launchWith(EMPTY);
    Storage.setData('guide', 1);
    // No time is advanced, so the write can only come from the page guard's call of `flush`.
    director.emit('page-hide');

    expect(game.stored.get('vesqora')).toBe(recordText({ guide: 1 }));
  });

  test('is left to a page that opened later, and so is the cloud', () => {
    // One process runs one page, so the later page runs first and what it stored is played in afterwards.
    const later = launchFoundation({ now: 1, storage: new Map([['vesqora', EMPTY]]) }).game.stored;
    const { game, asked } = launchWith(EMPTY);
    const reasons: string[] = [];
    Object.assign(game, { page: { showStop: (reason: string) => reasons.push(reason) } });
    logIn();
    Storage.manualUpload();

    // From here `confirmLatest` fails. The write, the cloud's answer and the second tap all come
    // to nothing, which leaves the one question asked before, and the stop page appears once
    // although several steps run into it.
    for (const [key, value] of later) game.stored.set(key, value);
    Storage.setData('guide', 1);
    answerCopy('');
    Storage.manualUpload();
    game.advance(1);

    expect([game.stored.get('vesqora'), asked]).toEqual([EMPTY, [expect.stringContaining('copy')]]);
    expect(reasons).toEqual([expect.stringContaining('另一个页面')]);
  });
});

describe('a copy from the cloud', () => {
  // The last column is the level that the hero of level 5 ends with. The time under `gameVersion`
  // is accepted here, while the same time under `commitTime` is refused in a later test.
  test.each([
    ['has a higher level', atLevel(6), 6],
    ['comes from this version', atLevel(6, { commitTime: '2025年06月23日-16时11分36秒' }), 6],
    ['comes from a later build of an earlier version', atLevel(6, { gameVersion: '2025年06月23日-16时11分37秒' }), 6],
    ['has the highest level', atLevel(3000), 3000],
    ['is empty', '', 5],
    ['is cut off', '{"MAIN":', 5],
    ['is of another version', recordText({ mgrRole: { level: 9 } }, 2), 5],
  ])('that %s leaves the right record, and 存档 uploads only what this device had', (_, text, level) => {
    launchWith(atLevel(5));
    let continued = 0;
    Storage.receiveCloudRecord(text, () => continued++);
    expect([heroLevel(), continued]).toEqual([level, 1]);

    // A second launch, because the first choice may already have changed the record. A copy that
    // wins replaces the local record and nothing is uploaded; otherwise the local text goes up
    // unchanged.
    const { asked } = launchWith(atLevel(5));
    uploadOver(text);
    expect([heroLevel(), uploadsIn(asked)]).toEqual([level, level === 5 ? [`upload ${atLevel(5)}`] : []]);
  });

  // Equal, lower, fractional, above the highest level of 3000, or no number at all: none of these
  // beats level 5.
  test.each([5, 4, 5.5, 3001, 1e308, '6', {}])('of the level %j leaves a hero of level 5 as he is', level => {
    launchWith(atLevel(5));
    // `fromCloud` marks the copy, so that taking one of the same level would show in the
    // comparison.
    Storage.receiveCloudRecord(recordText({ mgrRole: { level }, fromCloud: true }), () => {});
    expect(JSON.stringify(Storage.record)).toBe(atLevel(5));
  });

  test('that is an empty map passes without a report', () => {
    const { asked, logged } = launchWith(atLevel(5));
    Storage.receiveCloudRecord('{}', () => {});
    expect([heroLevel(), asked]).toEqual([5, []]);
    // The local level, then 0 for a copy that has none.
    expect(logged('使用本地存档：5-0')).toHaveLength(1);
  });

  test.each(['2025年06月23日-16时11分37秒', 'soon'])('of the version %s is refused, and so are uploads', commitTime => {
    const { shown, asked, pressButton } = launchWith(atLevel(5));
    let continued = 0;
    // The callback is held back until the player presses the button, hence 0 first and 1 at the
    // end.
    Storage.receiveCloudRecord(atLevel(9, { commitTime }), () => continued++);
    expect(continued).toBe(0);
    pressButton();
    uploadOver(atLevel(9, { commitTime }));
    pressButton();

    expect([heroLevel(), continued, uploadsIn(asked)]).toEqual([5, 1, []]);
    expect(shown.filter(text => text.includes('游戏版本'))).toHaveLength(2);
  });

  test('of a later version is taken by a game whose own commit is not known', () => {
    launchWith(atLevel(5));
    const isCommitKnown = vi.spyOn(buildSettings, 'isCommitKnown', 'get').mockReturnValue(false);
    Storage.receiveCloudRecord(atLevel(6, { commitTime: '2025年06月23日-16时11分37秒' }), () => {});
    // Restored before the assertion, so that a failed expectation leaves no mock to later tests.
    isCommitKnown.mockRestore();
    expect(heroLevel()).toBe(6);
  });

  test('from before a reset stays away, also one that this device never saw; a later one counts', () => {
    const playedAt = (lastTime: number, level: number) =>
      recordText({ mgrRole: { level }, mgrGameTimer: { lastTime } });
    const { game } = launchWith(playedAt(5000, 28));
    WillResetRecordManager.resetAllRecord();
    // Level 2 makes each copy below the higher one, so level alone would let them all win.
    Storage.setData('mgrRole', { level: 2 });
    game.advance(0.1);

    // Launched again on the same storage, so the moment of the reset must have been saved with the
    // record.
    launchFoundation({ storage: game.stored });
    // A date that only a device told may be wrong.
    const undated = recordText({ mgrRole: { level: 31 }, mgrGameTimer: { lastTime: 9000, bDeviceTime: true } });
    for (const text of [playedAt(5000, 28), playedAt(4000, 29), atLevel(30), undated]) {
      Storage.receiveCloudRecord(text, () => {});
      MsgHandler.sendMsg('SDK_COVER_LOCAL_STORAGE_RESULT', { data: text });
      expect(heroLevel()).toBe(2);
    }
    // One past the 5000 of the reset is enough, while exactly 5000 was refused above.
    Storage.receiveCloudRecord(playedAt(5001, 27), () => {});
    expect(heroLevel()).toBe(27);
  });

  test('that the host pushes shows success only when it was usable', () => {
    const { shown } = launchWith(atLevel(5));
    GameManager.loadAllManagers();
    // Empty, cut off and absent: none of them may claim success.
    for (const data of ['', '{', undefined]) MsgHandler.sendMsg('SDK_COVER_LOCAL_STORAGE_RESULT', { data });
    expect(shown).toEqual([]);

    MsgHandler.sendMsg('SDK_COVER_LOCAL_STORAGE_RESULT', { data: atLevel(7) });
    expect([heroLevel(), shown]).toEqual([7, ['存档加载成功！']]);
  });
});

describe('an upload', () => {
  // The keys of `answers` are the seconds that pass before each login result, counted from the one
  // before. A login after 40 seconds still serves the tap and one after 400 does not; a failed
  // login ends the wish, and a second success uploads nothing more.
  test.each([
    { answers: { 40: true }, uploads: 1 },
    { answers: { 1: true, 400: true }, uploads: 1 },
    { answers: { 1: false, 2: true }, uploads: 0 },
    { answers: { 400: true }, uploads: 0 },
    { answers: { 1: true }, isDeclined: true, uploads: 0 },
  ])('follows the login that it asked for, and no other: %o', ({ answers, isDeclined, uploads }) => {
    const { game, asked, pressButton } = launchFoundation();
    // Some hosts push a copy at each start. Without a login he would have to wait after that.
    GameManager.loadAllManagers();
    MsgHandler.sendMsg('SDK_COVER_LOCAL_STORAGE_RESULT', { data: '{}' });
    Storage.manualUpload();
    pressButton();
    expect(asked).toEqual(['login']);
    // The first login is still under way as he taps again.
    Storage.manualUpload();
    // Left unpressed, the second question withdraws the wish, so even the login already under way
    // uploads nothing.
    if (!isDeclined) pressButton();
    for (const [seconds, bSuccessful] of Object.entries(answers)) {
      game.clock.skip(Number(seconds) * 1000);
      logIn(bSuccessful);
      answerCopy('');
    }
    expect(uploadsIn(asked)).toHaveLength(uploads);
  });

  test('waits 300 seconds after a sent one and 10 after a failed one', () => {
    const { game, shown, asked } = launchFoundation();
    uploadOver('');
    game.clock.skip(200_000);
    Storage.manualUpload();
    // 300 seconds less the 200 that have passed leave 100, shown as 01分40秒.
    expect([uploadsIn(asked), shown.at(-1)]).toEqual([[`upload ${EMPTY}`], '请01分40秒后再尝试']);

    // After this failure 10 seconds are enough, although only 210 of the 300 have gone by.
    MsgHandler.sendMsg('SDK_SET_USER_CLOUD_STORAGE_REAULT', { bSuccess: false, userData: '{"bManual":true}' });
    game.clock.skip(10_001);
    uploadOver('');
    expect(uploadsIn(asked)).toHaveLength(2);
  });

  test('whose call throws counts as failed, and so does one without a look at the copy', () => {
    const uploadCloudSave = () => {
      throw new Error('no host');
    };
    const { game, shown, asked } = launchFoundation({}, { uploadCloudSave });
    uploadOver('');
    expect(asked).toContain('event 99998 3');
    game.clock.skip(10_001);
    Storage.manualUpload();
    // The copy could not be fetched, so nothing may be overwritten; the attempt counts as failed
    // and starts a new wait of 10 seconds.
    MsgHandler.sendMsg('SDK_GET_USER_CLOUD_STORAGE_REAULT', { bSuccess: false, storage: '' });
    Storage.manualUpload();

    const failure = ['上传云存档失败!', '请00分10秒后再尝试'];
    // In order: the call that threw, the copy that did not come, and the tap during the wait.
    expect(shown.slice(1)).toEqual([failure[0], ...failure]);
  });

  test('goes by the answer to its own question, for the account that is logged in, and by none that took a minute', () => {
    const { game, asked } = launchWith(atLevel(5));
    const question = () => asked.at(-1)?.replace('copy ', '');
    const ask = () => {
      // Longer than the longest wait, so that the tap does ask a new question.
      game.clock.skip(301_000);
      Storage.manualUpload();
      return question();
    };
    logIn();
    answerCopy('');
    const first = ask();
    const second = ask();
    // `second` is the open question by now, so an answer to `first` counts for nothing.
    answerCopy('', first);
    game.clock.skip(1000);
    // Another login may mean another account, so an answer to a question from before it must not
    // lead to an upload.
    logIn();
    answerCopy('', second);
    game.clock.skip(61_000);
    answerCopy('', question());
    expect(uploadsIn(asked)).toEqual([]);

    game.clock.skip(11_000);
    Storage.manualUpload();
    const last = question();
    // The first answer settles the question: level 4 is below 5, so the local record goes up. The
    // second finds no open question, and its level 6 is not taken.
    for (const text of [atLevel(4), atLevel(6)]) answerCopy(text, last);
    expect([uploadsIn(asked).length, heroLevel()]).toEqual([1, 5]);
  });

  test('over a higher level from before a reset needs a word from the player, who gives it for that copy alone', () => {
    const { asked, shown, pressButton } = launchWith(recordText({ mgrGameTimer: { lastTime: 5000 } }));
    WillResetRecordManager.resetAllRecord();
    // This copy carries no time, so after a reset it is not taken over. Uploading would still
    // destroy its level 90, which is why the player is asked.
    uploadOver(atLevel(90));
    expect([uploadsIn(asked), shown.at(-1)]).toEqual([[], expect.stringContaining('等级更高')]);
    pressButton();
    // The cloud now holds 91 instead of the 90 that he agreed to lose, so he is asked again. The
    // next press covers 91, and the same copy then lets the upload through.
    answerCopy(atLevel(91));
    expect(uploadsIn(asked)).toEqual([]);
    pressButton();
    answerCopy(atLevel(91));
    expect(uploadsIn(asked)).toHaveLength(1);
  });
});
