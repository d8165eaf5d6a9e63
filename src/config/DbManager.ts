import { strToU8 } from 'fflate';
import { Asset, BytesAsset, JsonAsset } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { type Done, toError, world } from '@/engine/world';
import { time } from '@/foundation/helpers/clock';
import { log } from '@/foundation/log';
import { DataBase, type TableJson } from './DataBase';
import { _AutoExportDb_init } from './db';

/** The tables by their keys, and the date of their export under `__export_date`. */
export type DatabaseJson = Record<string, TableJson | string | null>;

const RESOURCE = 'cfg/db';
const PACKED_HEADER = 'zip-json';
const LOAD_FAILED = 'DbManager配置表加载失败！';

/** Loads the configuration database and keeps its tables. All other code reads them through `db`. */
export class DbManager {
  private static readonly dbs = new Map<string, DataBase>();
  private static _exportDateString?: string;

  static get ExportDateString(): string | undefined {
    return DbManager._exportDateString;
  }

  /** A failure goes to `failed`, which may call this again. Without one it is thrown. */
  static loadDb(done?: () => void, failed?: (error: Error) => void): void {
    const startTime = time();
    const finish: Done<DatabaseJson | string> = (error, document) => {
      try {
        if (document === null) throw error;
        DbManager.install(typeof document === 'string' ? JSON.parse(document) : document);
      } catch (thrown) {
        // A damaged copy must not answer the next attempt.
        resources.release(RESOURCE);
        if (!failed) throw thrown;
        failed(toError(thrown));
        return;
      }
      log.log(`DbManager加载配置表耗时：${time() - startTime}`);
      done?.();
    };
    resources.load(RESOURCE, Asset, (_error, asset) => readDocument(asset, finish));
  }

  static reloadDb(done?: () => void, failed?: (error: Error) => void): void {
    resources.release(RESOURCE);
    DbManager.loadDb(done, failed);
  }

  /** Makes a document's tables readable through `db`. */
  static install(document: DatabaseJson): void {
    DbManager.parseDbJson(document);
    _AutoExportDb_init();
  }

  /** Tables of an earlier load stay until one of the same key replaces them. */
  static parseDbJson(document: DatabaseJson): void {
    for (const [key, value] of Object.entries(document)) {
      if (value === null) continue;
      if (typeof value === 'object') DbManager.dbs.set(key, new DataBase(value));
      else if (key === '__export_date') DbManager._exportDateString = value;
    }
  }

  static getDataBase(key: string): DataBase | undefined {
    return DbManager.dbs.get(key);
  }

  static checkHead(bytes: Uint8Array, header: Uint8Array): boolean {
    return header.every((byte, index) => bytes[index] === byte);
  }
}

/** Answers a packed document as its text. */
function readDocument(asset: Asset | null, done: Done<DatabaseJson | string>): void {
  if (!asset) {
    done(new Error(LOAD_FAILED), null);
  } else if (!(asset instanceof BytesAsset)) {
    done(null, asset instanceof JsonAsset ? asset.read<DatabaseJson>() : {});
  } else if (DbManager.checkHead(asset.bytes, strToU8(PACKED_HEADER))) {
    world.files.unpackText(asset.bytes.slice(PACKED_HEADER.length), done);
  } else {
    done(new Error(`${LOAD_FAILED}data.bin出现未知文件头。`), null);
  }
}
