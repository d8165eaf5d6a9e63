import { decompressSync, strFromU8, strToU8 } from 'fflate';
import { Asset, BytesAsset, JsonAsset } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { toError } from '@/engine/world';
import { verifyChecksum } from '@/foundation/helpers/checksum';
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
    resources.load(RESOURCE, Asset, (_error, asset) => {
      try {
        DbManager.install(readDocument(asset));
      } catch (error) {
        // A damaged copy must not answer the next attempt.
        resources.release(RESOURCE);
        if (!failed) throw error;
        failed(toError(error));
        return;
      }
      log.log(`DbManager加载配置表耗时：${time() - startTime}`);
      done?.();
    });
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

function readDocument(asset: Asset | null): DatabaseJson {
  if (!asset) throw new Error(LOAD_FAILED);
  if (asset instanceof JsonAsset) return asset.read<DatabaseJson>();
  if (!(asset instanceof BytesAsset)) return {};

  const header = strToU8(PACKED_HEADER);
  if (!DbManager.checkHead(asset.bytes, header)) throw new Error(`${LOAD_FAILED}data.bin出现未知文件头。`);
  const packed = asset.bytes.subarray(header.length);
  const unpacked = decompressSync(packed);
  verifyChecksum(packed, unpacked);
  return JSON.parse(strFromU8(unpacked));
}
