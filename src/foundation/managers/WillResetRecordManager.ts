import { isSaveRecord } from '@/contract/saveRecord';
import { parseJson, withDefaults } from '@/foundation/helpers/data';
import { log } from '@/foundation/log';
import { packRecordText, unpackRecordText } from '@/foundation/record/recordExport';
import { Storage } from '@/foundation/Storage';
import { upperLayers } from '@/foundation/upperLayers';
import { GameManager } from './GameManager';

/** A game manager with an entry of its own in the save record. Also resets, exports and imports the whole record. */
export class WillResetRecordManager extends GameManager {
  static readonly __willResetManagers__: (typeof WillResetRecordManager)[] = [];
  static __loadManagerCount__ = 0;
  /** What the manager last stored. */
  static record: object = {};

  /** The key of the manager's entry: its class name. */
  static get RECORD_KEY(): string {
    log.error('必须重写该函数!');
    return '';
  }

  static override init(): void {
    super.init();
    const managers = WillResetRecordManager.__willResetManagers__;
    if (managers.includes(this)) log.error('已经注册了!', this.name);
    else managers.push(this);
    this.registerCombineConfig();
    log.log(`mamager初始化个数:${managers.length}`);
  }

  static override clearRegistry(): void {
    super.clearRegistry();
    WillResetRecordManager.__willResetManagers__.length = 0;
    WillResetRecordManager.__loadManagerCount__ = 0;
  }

  /** Where a manager asks for its rows to be merged into the item table, before any manager loads. */
  static registerCombineConfig(): void {}

  static override onLoad(): void {
    super.onLoad();
    this.record = {};
    WillResetRecordManager.__loadManagerCount__ += 1;
    log.log(`mamager加载个数:${WillResetRecordManager.__loadManagerCount__}`);
  }

  /** Starts the game over. The volumes and what the framework and the channel modules stored stay. */
  static resetAllRecord(): void {
    Storage.backUpRecord();
    Storage.cloud.forsakeCopies();
    upperLayers().resetGuide();
    for (const manager of WillResetRecordManager.__willResetManagers__) Storage.setData(manager.RECORD_KEY, null);
    WillResetRecordManager.__loadManagerCount__ = 0;
    loadRecordManagers();
  }

  static reloadAll(): void {
    loadRecordManagers();
    upperLayers().returnToMainScreen();
  }

  /** The whole save record as one line of text. */
  static exportRecord(): string {
    return packRecordText(JSON.stringify(Storage.record));
  }

  /** Takes over an exported text. Throws, and changes nothing, when it holds no save record. */
  static importRecord(exported: string): void {
    WillResetRecordManager.importRecord2(unpackRecordText(exported));
  }

  /** Takes over a record in plain JSON. Throws, and changes nothing, when it is no save record of this version. */
  static importRecord2(json: string): void {
    const record = parseJson(json);
    if (!isSaveRecord(record)) throw new Error('The text is not a save record of this version.');

    Storage.replaceRecord(record);
    upperLayers().reloadGuide();
    WillResetRecordManager.reloadAll();
  }

  /** The stored entry, with the default for each field that is missing, negative or of the wrong kind. */
  protected static readRecord<Fields extends object>(defaults: Fields): Fields {
    return withDefaults(Storage.getData(this.RECORD_KEY), defaults);
  }

  /** Stores the fields as the manager's entry and asks for a write. */
  protected static writeRecord<Fields extends object>(fields: Fields): void {
    Storage.setData(this.RECORD_KEY, Object.assign(this.record, fields));
    Storage.requestFlush();
  }
}

function loadRecordManagers(): void {
  for (const manager of WillResetRecordManager.__willResetManagers__) manager.onLoad();
}
