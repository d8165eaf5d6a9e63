/*
 * Holds a flat map of values in memory and copies it to local storage from a timer. `onLoad` takes
 * over the stored record or starts a new one; after that, changes only raise `bNeedFlush`, and the
 * next tick writes the whole map. All state is static and set back by `init`, which therefore has
 * to run before a custom key is set and before `onLoad`.
 */
import { BaseMsg } from '@/foundation/BaseMsg';
import { createMap, type DataMap } from '@/foundation/helpers/data';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Manager } from '@/foundation/managers/Manager';
import { Timer } from '@/foundation/Timer';
import { RecordWriter, readStoredRecord } from './storedRecord';

const DEFAULT_DATA_KEY = 'framework_record';
const WRITE_PERIOD = 0.1;

/** The framework's own flat save record. This game switches it off and keeps everything in `Storage`. */
export class RecordManager extends Manager {
  static readonly RECORD_VERSION_VALUE = 2;
  static RECORD_DATA_KEY = DEFAULT_DATA_KEY;
  static record: DataMap = {};
  static bNeedFlush = false;
  private static _bDebugBanWrite = false;
  private static writeTimer?: Timer;

  static override init(): void {
    super.init();
    this.RECORD_DATA_KEY = DEFAULT_DATA_KEY;
    this.record = createMap();
    this.bNeedFlush = false;
    this._bDebugBanWrite = false;
    this.writeTimer = undefined;
  }

  static override onLoad(): void {
    super.onLoad();
    const stored = readStoredRecord(this.RECORD_DATA_KEY, this.RECORD_VERSION_VALUE);
    if (stored) this.record = stored;
    else this.resetRecord();

    const writer = new RecordWriter();
    const flush = () => {
      // The flag falls only after a successful write, so a failed one is tried again on the next
      // tick.
      if (this.bNeedFlush && writer.write(this.RECORD_DATA_KEY, this.record)) this.bNeedFlush = false;
    };
    // A repeated `onLoad` keeps the first timer. Its `flush` looks up the key and the record at
    // each tick, so it also writes a record that was replaced since.
    this.writeTimer ??= Timer.callLoop(WRITE_PERIOD, flush, true);
  }

  /**
   * Has to be called before `onLoad` to decide what is read; later it only changes where writes
   * go.
   */
  static setDataKeyInStorage(key: string): void {
    this.RECORD_DATA_KEY = key;
  }

  static getData<Value = unknown>(key: string): Value | null | undefined;
  static getData(key: string): unknown {
    return this.warnIfDisabled() ? null : this.record[key];
  }

  static setData(key: string, value: unknown): void {
    if (this.warnIfDisabled()) return;
    this.record[key] = value;
    this.record.__age__ = Number(this.record.__age__ ?? 0) + 1;
    this._requestFlush();
  }

  static resetRecord(): void {
    this.startRecord(this.RECORD_VERSION_VALUE);
  }

  /** Leaves a record of a version that no build accepts, so the next launch starts a new one. */
  static deleteRecord(): void {
    this.startRecord(this.RECORD_VERSION_VALUE + 1_000_000);
  }

  static _requestFlush(): void {
    // A request made during the ban is dropped, not postponed: the change stays in memory until a
    // later request gets it written.
    if (!this._bDebugBanWrite) this.bNeedFlush = true;
  }

  static _setDebugBanWrite(banned: boolean): void {
    this._bDebugBanWrite = banned;
  }

  private static startRecord(version: number): void {
    if (this.warnIfDisabled()) return;
    this.record = Object.assign(createMap(), { __age__: 0, __version__: version });
    this._requestFlush();
    MsgHandler.sendMsg(BaseMsg.RECORD_RESET);
  }
}
