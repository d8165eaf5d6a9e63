import { RECORD_VERSION_VALUE, type SaveRecord } from '@/contract/saveRecord';
import { world } from '@/engine/world';
import { BaseMsg } from './BaseMsg';
import { Global } from './Global';
import { createMap, type DataMap, deepClone, getObjSize, isMap, isPresent } from './helpers/data';
import { MsgHandler } from './MsgHandler';
import { CloudSave } from './record/CloudSave';
import { LossNotice } from './record/LossNotice';
import { PageGuard } from './record/PageGuard';
import { emptySaveRecord } from './record/SaveRecord';
import { RecordWriter, readStoredRecord } from './record/storedRecord';
import { Timer } from './Timer';

export { UPLOAD_STATE } from './record/CloudSave';

const WRITE_PERIOD = 1 / 30;
/** The one entry whose every change is written without a request. */
const GUIDE_KEY = 'guide';

/** Owns the one save record: all progress, as one JSON object under one key of local storage. */
export class Storage {
  static readonly RECORD_VERSION_VALUE = RECORD_VERSION_VALUE;
  static readonly bCallerValid = true;
  static RECORD_DATA_KEY = '';
  /** Only `replaceRecord` puts another in its place. */
  static record: SaveRecord = emptySaveRecord();
  /** Grows with every change of the record, so that a watcher can tell by a glance that nothing has happened. */
  static changeCount = 0;
  /** A write was requested and has not succeeded yet. */
  static bNeedFlush = false;
  /** The exchange with the host's cloud save. */
  static cloud: CloudSave;
  static lossNotice: LossNotice;
  private static writer: RecordWriter;
  private static page: PageGuard;

  static init(): void {
    Storage.record = emptySaveRecord();
    Storage.bNeedFlush = false;
    Storage.writer = new RecordWriter();
    Storage.setDataKeyInStorage(Global.RECORD_DATA_KEY);
    Storage.cloud = new CloudSave(Storage);
    Storage.page = new PageGuard(Storage.RECORD_DATA_KEY, Storage.flush);
    Storage.lossNotice = new LossNotice(Storage.RECORD_DATA_KEY);
    Storage._readRecord();
    Timer.callLoop(WRITE_PERIOD, Storage.flush, true);
    MsgHandler.registerListeners(Storage, {
      [BaseMsg.SDK_GET_USER_CLOUD_STORAGE_REAULT]: answer =>
        Storage.page.confirmLatest() && Storage.cloud.onCloudCopy(answer),
      [BaseMsg.SDK_SET_USER_CLOUD_STORAGE_REAULT]: answer => Storage.cloud.setUserCloudStorageResult(answer),
      [BaseMsg.SDK_USER_LOGIN_RESULT]: answer => Storage.cloud.onMsgSdkUserLoginResult(answer),
      [BaseMsg.SDK_COVER_LOCAL_STORAGE_RESULT]: push => Storage.cloud.onSdkCoverLocalStorage(push),
    });
  }

  static setDataKeyInStorage(key: string): void {
    Storage.RECORD_DATA_KEY = key;
  }

  /** The stored value itself, not a copy. Its type is the one that the key's owner stores. */
  static getData<Value = unknown>(key: string): Value | undefined;
  static getData(key: string): unknown {
    return Storage.record.MAIN[key] ?? undefined;
  }

  /** Changes the record in memory. The caller asks for the write. */
  static setData(key: string, value: unknown): void {
    Storage.record.MAIN[key] = value;
    Storage.changeCount += 1;
    if (key === GUIDE_KEY) Storage.requestFlush();
  }

  /** Any number of requests before the next tick give one write. */
  static requestFlush(): void {
    Storage.bNeedFlush = true;
  }

  /** Makes a requested write now. After a failure the request stands, so the next tick tries again. */
  static flush(): void {
    if (Storage.bNeedFlush && Storage.write()) Storage.bNeedFlush = false;
  }

  /** Writes whether or not that was requested, and tells whether it succeeded. */
  static write(): boolean {
    return Storage.page.confirmLatest() && Storage.writer.write(Storage.RECORD_DATA_KEY, Storage.record);
  }

  /** Leaves a copy of the record in local storage, unless it holds nothing. */
  static backUpRecord(): void {
    if (getObjSize(Storage.record.MAIN) === 0 || !Storage.page.confirmLatest()) return;
    Storage.writer.backUpBeforeWrite(Storage.RECORD_DATA_KEY, JSON.stringify(Storage.record));
  }

  /** Backs the record up and puts another in its place. No manager loads again. */
  static replaceRecord(record: SaveRecord): void {
    Storage.backUpRecord();
    Storage.record = record;
    Storage.changeCount += 1;
    Storage.requestFlush();
  }

  static resetRecord(): void {
    Storage.startRecord(emptySaveRecord());
  }

  /** Leaves a record of a version that no build accepts, so the next launch starts a new one. */
  static deleteRecord(): void {
    Storage.startRecord(emptySaveRecord(RECORD_VERSION_VALUE + 1_000_000));
  }

  /** Keeps a copy of all entries in a named slot. */
  static recordStorage(slot: string): void {
    Storage.record[slot] = deepClone(Storage.record.MAIN);
    Storage.requestFlush();
  }

  static getStorage(slot: string): DataMap {
    const entries = Object.hasOwn(Storage.record, slot) && Storage.record[slot];
    return isMap(entries) ? entries : createMap();
  }

  /** Replaces all entries by a slot's. No manager loads again. */
  static loadStorage(slot: string): void {
    Storage.replaceRecord({ ...Storage.record, MAIN: deepClone(Storage.getStorage(slot)) });
  }

  static manualUpload(): void {
    if (Storage.page.confirmLatest()) Storage.cloud.manualUpload();
  }

  /** Chooses between the cloud's copy and the local record. `next` runs exactly once, whatever the choice. */
  static receiveCloudRecord(text: string | undefined, next: () => void): void {
    Storage.cloud.choose(text, next);
  }

  static checkIfOutSize(): boolean {
    return false;
  }

  private static _readRecord(): void {
    const isIntact = ({ MAIN }: DataMap) => !isPresent(MAIN) || isMap(MAIN);
    const wasStored = Boolean(world.storage.getItem(Storage.RECORD_DATA_KEY));
    const stored = readStoredRecord(Storage.RECORD_DATA_KEY, RECORD_VERSION_VALUE, isIntact);
    if (!stored) {
      if (wasStored) Storage.lossNotice.raise();
      Storage.resetRecord();
      return;
    }
    const MAIN = isMap(stored.MAIN) ? stored.MAIN : createMap();
    Storage.record = { ...stored, MAIN, __version__: RECORD_VERSION_VALUE };
  }

  private static startRecord(record: SaveRecord): void {
    Storage.replaceRecord(record);
    MsgHandler.sendMsg(BaseMsg.RECORD_RESET);
  }
}
