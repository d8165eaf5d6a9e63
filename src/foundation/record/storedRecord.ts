import { world } from '@/engine/world';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { type DataMap, isMap, parseJson } from '@/foundation/helpers/data';
import { log } from '@/foundation/log';

/** Added to a record's key, the latest first. There are several, so that a second mishap doesn't push out the first. */
const BACKUP_SUFFIXES = ['_backup', '_backup2', '_backup3'];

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

  backUp(key, text);
  return undefined;
}

/** Keeps a text that is about to be replaced, so that a later build or a person can still rescue it. */
export function backUp(key: string, text: string): void {
  const { storage } = world;
  const keys = BACKUP_SUFFIXES.map(suffix => key + suffix);
  const texts = [...new Set([text, ...keys.flatMap(backupKey => storage.getItem(backupKey) ?? [])])];
  try {
    for (let age = Math.min(texts.length, keys.length) - 1; age >= 0; age--) storage.setItem(keys[age], texts[age]);
  } catch {
    moveToBackup(key, keys, text);
  }
}

/** In a full storage the older backups and the record itself make room. */
function moveToBackup(key: string, backupKeys: string[], text: string): void {
  try {
    for (const taken of [key, ...backupKeys]) world.storage.removeItem(taken);
    world.storage.setItem(backupKeys[0], text);
  } catch (error) {
    log.error('The save record could not be backed up.', error);
  }
}

/** Writes a record to local storage, and reports only the first of a run of failures. */
export class RecordWriter {
  private failing = false;

  /** Tells whether the record is stored now. */
  write(key: string, record: object): boolean {
    try {
      world.storage.setItem(key, JSON.stringify(record));
      this.failing = false;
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
