import { world } from '@/engine/world';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { type DataMap, isMap, parseJson } from '@/foundation/helpers/data';
import { log } from '@/foundation/log';

/** Added to a record's key, the latest first. There are several, so that a second mishap doesn't push out the first. */
const BACKUP_SUFFIXES = ['_backup', '_backup2', '_backup3'];

const backupKeysOf = (key: string) => BACKUP_SUFFIXES.map(suffix => key + suffix);

/** The record under a key of local storage, or undefined when the caller has to start a new one. */
export function readStoredRecord(
  key: string,
  version: number,
  isIntact: (record: DataMap) => boolean = () => true,
): DataMap | undefined {
  const text = world.storage.getItem(key);
  if (!text) {
    log.log('RecordManager._readRecord 存档未找到！重置存档！');
    return undefined;
  }
  const record = parseJson(text);
  if (!isMap(record) || !isIntact(record)) log.log('RecordManager._readRecord 存档数据损坏！重置存档！');
  else if (record.__version__ !== version) log.log('RecordManager._readRecord 存档版本改变！重置存档！');
  else return record;

  if (backUp(key, text)) return undefined;
  // Nobody can play on with this text, so it may make room for its own backup.
  world.storage.removeItem(key);
  if (!backUp(key, text)) log.error('The save record could not be backed up.');
  return undefined;
}

/**
 * Keeps a text that is about to be replaced, so that a later build or a person can still rescue it. In a full storage
 * there are fewer backups. False when there is no room for this one.
 */
export function backUp(key: string, text: string): boolean {
  const keys = backupKeysOf(key);
  const texts = [...new Set([text, ...keys.flatMap(backupKey => world.storage.getItem(backupKey) ?? [])])];
  let isKept = false;
  for (let age = Math.min(texts.length, keys.length) - 1; age >= 0; age--) {
    try {
      storeAtCostOf(keys.slice(age + 1), keys[age], texts[age]);
      isKept = true;
    } catch {
      isKept = false;
    }
  }
  return isKept;
}

/** Stores a text. In a full storage backups make room for it, the oldest first. Throws when that doesn't suffice. */
function storeAtCostOf(backupKeys: readonly string[], key: string, text: string): void {
  const { storage } = world;
  try {
    storage.setItem(key, text);
  } catch (error) {
    const oldest = backupKeys.findLast(backupKey => storage.getItem(backupKey));
    if (!oldest) throw error;
    const backup = storage.getItem(oldest) ?? '';
    // Where not even an empty text is taken, the storage is closed rather than full, and its backups stay.
    storage.setItem(oldest, '');
    storage.removeItem(oldest);
    try {
      storeAtCostOf(backupKeys, key, text);
    } catch (failure) {
      storage.setItem(oldest, backup);
      throw failure;
    }
  }
}

/** Writes a record to local storage, and reports only the first of a run of failures. */
export class RecordWriter {
  private failing = false;
  /** What had no room beside the record that it was. */
  private owedBackup = '';

  /** Backs up what the next write replaces. In a full storage that follows the write, since it must not cost the record. */
  backUpBeforeWrite(key: string, text: string): void {
    if (!backUp(key, text)) this.owedBackup = text;
  }

  /** Tells whether the record is stored now. */
  write(key: string, record: object): boolean {
    try {
      storeAtCostOf(backupKeysOf(key), key, JSON.stringify(record));
      this.failing = false;
      if (this.owedBackup) backUp(key, this.owedBackup);
      this.owedBackup = '';
    } catch (error) {
      if (!this.failing) {
        log.error('The save record could not be written.', error);
        FrameworkAdapter.TipManager_showMsgTip('无法保存进度：存储空间已满或被禁用');
      }
      this.failing = true;
    }
    return !this.failing;
  }
}
