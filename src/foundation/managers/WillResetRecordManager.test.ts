/*
 * Exercises the save record from end to end through a small manager, `mgrPurse`. A test launches
 * the foundation, changes the purse's entry, then replaces, resets, exports or imports the record,
 * and looks at both `Storage` and what reached `game.stored`. Stored changes are only asked to be
 * written, so a test lets game time pass with `game.advance` before it looks at `game.stored`. The
 * remaining tests cover the loading order of managers and the framework's own record.
 */
import { expect, test } from 'vitest';
import { MsgHandler } from '@/foundation/MsgHandler';
import { RecordManager } from '@/foundation/record/RecordManager';
import { packRecordText, unpackRecordText } from '@/foundation/record/recordExport';
import { Storage } from '@/foundation/Storage';
import { launchFoundation } from '@/foundation/testing/launchFoundation';
import { GameManager } from './GameManager';
import { Manager } from './Manager';
import { WillResetRecordManager } from './WillResetRecordManager';

class mgrPurse extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrPurse';
  static saved = { gold: 0, owner: '' };

  static override onLoad(): void {
    // Must run, since it gives the manager a new empty `record`. Otherwise fields written before a
    // reset or an import would be merged into the next write.
    super.onLoad();
    this.loadRecord();
  }

  static override loadRecord(): void {
    this.saved = this.readRecord({ gold: 10, owner: '无名' });
  }

  /**
   * Stores `gold` as the new amount and adds nothing: after `earn(25)` the entry holds 25, not 35.
   * `saved` keeps its old value until the next load.
   */
  static earn(gold: number): void {
    this.writeRecord({ ...this.saved, gold });
  }
}

/**
 * A map that is passed in stands for what an earlier run stored.
 */
function launchWithPurse(storage?: Map<string, string>) {
  const launch = launchFoundation({ storage });
  mgrPurse.init();
  GameManager.loadAllManagers();
  return launch;
}

test('all enabled managers load before any starts, and one that throws stops no other', () => {
  const { logged } = launchFoundation();
  const calls: string[] = [];
  for (const name of ['A', 'B', 'C']) {
    // Each pass makes a class of its own, so the three register as separate managers.
    class Step extends Manager {
      static override onLoad(): void {
        calls.push(`load ${name}`);
        // Thrown after the call is noted, so `load A` still shows in the list.
        if (name === 'A') throw new Error('broken');
      }
      static override onStart(): void {
        calls.push(`start ${name}`);
      }
    }
    Step.init();
    Step.setEnabled(name !== 'B');
  }
  // The steps extend `Manager` directly, so loading the game managers does not reach them.
  GameManager.loadAllManagers();
  expect(calls).toEqual([]);

  Manager.loadAllManagers();
  // B is disabled and neither loads nor starts. A starts although its load threw.
  expect(calls).toEqual(['load A', 'load C', 'start A', 'start C']);
  expect(logged('Manager.loadAllManager has error')).toHaveLength(1);
});

test('an entry outlasts a restart, and a field of the wrong kind falls back alone', () => {
  const { game } = launchWithPurse();
  mgrPurse.earn(25);
  game.advance(0.1);
  launchWithPurse(game.stored);
  expect(mgrPurse.saved.gold).toBe(25);

  // The text in `gold` does not match the number in the defaults, so it becomes 10, while `owner`
  // is a text and stays. The import loads the managers again, which refreshes `saved`.
  WillResetRecordManager.importRecord2('{"MAIN":{"mgrPurse":{"gold":"many","owner":"阿青"}},"__version__":1}');
  expect(mgrPurse.saved).toEqual({ gold: 10, owner: '阿青' });
});

test('a reset empties the managers and the guide, and keeps what is no progress', () => {
  launchWithPurse();
  mgrPurse.earn(25);
  Storage.setData('guide', { done: 3 });
  Storage.setData('music_volume', 0.5);
  // Clears by key: the purse through its `RECORD_KEY`, the guide through its own reset.
  // `music_volume` is the key of no registered manager, so it is left.
  WillResetRecordManager.resetAllRecord();

  expect([mgrPurse.saved.gold, Storage.getData('guide'), Storage.getData('music_volume')]).toEqual([
    10,
    undefined,
    0.5,
  ]);
});

test('an exported record is imported whole, and written', () => {
  launchWithPurse();
  expect(WillResetRecordManager.exportRecord()).toMatch(/^H8KLCAAAAAAAAAPCq1bD/);
  mgrPurse.earn(25);
  const exported = WillResetRecordManager.exportRecord();

  // Starts from a stored record without entries, so the 25 below can only come from the import.
  const { game, asked } = launchWithPurse(new Map([['vesqora', '{"MAIN":{},"__version__":1}']]));
  WillResetRecordManager.importRecord(exported);
  game.advance(0.1);

  expect(mgrPurse.saved).toEqual({ gold: 25, owner: '无名' });
  expect(asked).toEqual(['main screen']);
  expect(game.stored.get('vesqora')).toContain('"gold":25');
});

test('an import of anything but a save record throws and loses nothing', () => {
  launchWithPurse();
  mgrPurse.earn(25);
  const exported = WillResetRecordManager.exportRecord();

  // These fail on the way through the packed form, the last because it is cut short.
  for (const text of ['', 'nonsense', exported.slice(0, 40)])
    expect(() => WillResetRecordManager.importRecord(text)).toThrow();
  // In turn: broken JSON, JSON that is no object, a list in place of the entries, and another
  // version.
  for (const json of ['{"MAIN"', '7', '{"MAIN":[],"__version__":1}', '{"MAIN":{},"__version__":2}']) {
    expect(() => WillResetRecordManager.importRecord2(json)).toThrow();
  }
  expect(WillResetRecordManager.exportRecord()).toBe(exported);
});

test('an export with one changed character is refused, unless the record is still the same', () => {
  launchWithPurse();
  mgrPurse.earn(1234567);
  const exported = WillResetRecordManager.exportRecord();
  const json = JSON.stringify(Storage.record);
  const outcomeOf = (text: string) => {
    try {
      return unpackRecordText(text);
    } catch {
      return 'refused';
    }
  };
  // Puts each of three characters at each position. Where the character was there already, the
  // text is unchanged, which gives at least some of the outcomes equal to `json`.
  const changed = [...exported].flatMap((_, at) =>
    [...'Az7'].map(char => exported.slice(0, at) + char + exported.slice(at + 1)),
  );

  // Comparing sets proves that no variant unpacks to a different record without being refused.
  expect(new Set(changed.map(outcomeOf))).toEqual(new Set(['refused', json]));
  // A text that lost its `=` padding and gained a line break must still unpack to the same
  // content.
  for (const gold of [1, 22, 333, 4444]) {
    expect(unpackRecordText(`${packRecordText(`${gold}`).replaceAll('=', '')}\n`)).toBe(`${gold}`);
  }
});

/**
 * A valid record without an entry for the purse, so `"gold":25` must vanish from the main key once
 * this takes over.
 */
const RICH_HERO = '{"MAIN":{"mgrRole":{"level":9}},"__version__":1}';

test.each<[string, () => void]>([
  ['a reset of the managers', () => WillResetRecordManager.resetAllRecord()],
  ['a new record', () => Storage.resetRecord()],
  ['a deletion', () => Storage.deleteRecord()],
  ['a slot', () => Storage.loadStorage('none')],
  ['an import', () => WillResetRecordManager.importRecord2(RICH_HERO)],
  ['a download', () => Storage.receiveCloudRecord(RICH_HERO, () => {})],
  ['a push', () => MsgHandler.sendMsg('SDK_COVER_LOCAL_STORAGE_RESULT', { data: RICH_HERO })],
])('%s leaves a backup of the record, with what was not written yet', (_, replace) => {
  const { game } = launchWithPurse();
  mgrPurse.earn(25);
  // Taken from memory, since the 25 has not been written at this point. A backup made from the
  // stored text would miss it.
  const before = JSON.stringify(Storage.record);
  replace();
  game.advance(0.1);

  expect(game.stored.get('vesqora')).not.toContain('"gold":25');
  expect(game.stored.get('vesqora_backup')).toBe(before);
});

test('the three latest backups are kept, and an empty record pushes none out', () => {
  const { game } = launchWithPurse();
  for (const gold of [1, 2, 3, 4]) {
    mgrPurse.earn(gold);
    Storage.resetRecord();
    // The second reset meets a record that is already empty. If it made a backup too, the empty
    // ones would crowd out the real ones.
    Storage.resetRecord();
  }
  const backups = [...game.stored].filter(([key]) => key.includes('backup')).sort();
  // Sorted by key, the newest comes first. Four backups were made, so the one with 1 is gone.
  expect(backups.map(([, text]) => JSON.parse(text).MAIN.mgrPurse.gold)).toEqual([4, 3, 2]);
});

test("the framework's own record counts its changes, and only warns while it is switched off", () => {
  const { game, logged } = launchFoundation();
  RecordManager.init();
  Manager.loadAllManagers();
  RecordManager.setData('a', 1);
  RecordManager.setEnabled(false);
  RecordManager.setData('b', 2);
  game.advance(0.2);

  expect(RecordManager.getData('a')).toBeNull();
  // One warning is for setting `b`, the other for getting `a`.
  expect(logged('RecordManager模块被禁用，无法使用！如需使用，请配置RecordManager.setEnabled(true)。')).toHaveLength(2);
  // `__age__` is 1 because the refused change to `b` was not counted.
  expect(game.stored.get(RecordManager.RECORD_DATA_KEY)).toBe('{"__age__":1,"__version__":2,"a":1}');
});
