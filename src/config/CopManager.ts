import { createMap, type DataMap, isArray, isMap, isPresent, plainText } from '@/foundation/helpers/data';
import { log } from '@/foundation/log';
import { Manager } from '@/foundation/managers/Manager';
import { db } from './db';

/** The remote switches: local values from `cop_db`, which the host may override while the game runs. */
export class CopManager extends Manager {
  protected static override readonly bRequired = true;
  /** Absent until the manager has loaded. */
  private static localCops?: DataMap;
  /** The host's last overrides as they came. They can be parsed only once the table is there. */
  private static remoteCops: DataMap = {};
  private static activeCops: DataMap = Object.create(null);

  static override init(): void {
    super.init();
    this.localCops = undefined;
    this.remoteCops = {};
    this.activeCops = createMap();
  }

  static override onLoad(): void {
    super.onLoad();
    const localCops = createMap();
    db.foreach_from_cop_db((_, row) => {
      localCops[row.id] = parseValue(row.type, row.value);
    });
    this.localCops = localCops;
    this.applyOrClear(() => this.remoteCops);
  }

  static override _runInspection(): boolean {
    return this._inspectionDb('cop_db', 'm', { id: 'S', name: 'S', type: 'S', value: 'S' });
  }

  /** Takes the host's overrides as JSON. A text that can't be used leaves the local values alone active. */
  static setRemoteCopStr(text?: string): void {
    this.applyOrClear(() => JSON.parse(text ?? ''));
  }

  /** Replaces all earlier overrides. */
  static setRemoteCops(remoteCops: DataMap): void {
    if (this.localCops) this.activeCops = overlay(this.localCops, remoteCops);
    this.remoteCops = remoteCops;
  }

  static getActiveCops(): Readonly<DataMap> {
    return this.activeCops;
  }

  /** The raw value, or one element of a list. */
  static getValue(copId: string, index?: number): unknown {
    const value = this.activeCops[copId];
    if (index === undefined) {
      if (isArray(value)) log.warn('CopManager.getValue copId=[%s]，value为数组类型，需要传入index参数！', copId);
      return value;
    }
    if (isArray(value)) return value[index];

    log.warn('CopManager.getValue by index, value is not array! 请在cop_db中检查%s是否配置为数组类型：SA', copId);
    return undefined;
  }

  /** Answers the value even when it is no list. */
  static getArrayValue(copId: string): unknown {
    const value = this.activeCops[copId];
    if (!isArray(value)) log.warn('CopManager.getArrayValue copId=[%s]，value不是数组类型！', copId);
    return value;
  }

  static getStringValue(copId: string, index?: number): string {
    return plainText(this.getValue(copId, index));
  }

  static getBooleanValue(copId: string, index?: number): boolean {
    return toBoolean(this.getValue(copId, index));
  }

  static getNumberValue(copId: string, index?: number): number {
    return toNumber(this.getValue(copId, index));
  }

  private static applyOrClear(readOverrides: () => unknown): void {
    try {
      const overrides = readOverrides();
      this.setRemoteCops(isMap(overrides) ? overrides : {});
    } catch (error) {
      log.warn('CopManager.setRemoteCopStr cop字符串解析失败', error);
      this.setRemoteCops({});
    }
  }
}

/** A remote list overwrites the local one element by element; any other value replaces the local one. */
function overlay(localCops: DataMap, remoteCops: DataMap): DataMap {
  const active = createMap();
  for (const [id, value] of Object.entries(localCops)) active[id] = isArray(value) ? [...value] : value;

  for (const [id, received] of Object.entries(remoteCops)) {
    if (!isPresent(received)) continue;
    const row = db.get_from_cop_db(id, true);
    const value = row ? parseValue(row.type, received) : received;
    if (value === undefined || value === '') continue;

    const local = active[id];
    active[id] = isArray(value) && isArray(local) ? [...value, ...local.slice(value.length)] : value;
  }
  return active;
}

function parseValue(type: string, value: unknown): unknown {
  switch (type) {
    case 'I':
      return toNumber(value);
    case 'S':
      return value;
    case 'B':
      return toBoolean(value);
    case 'IA':
      return toPieces(value).map(toNumber);
    case 'SA':
      return toPieces(value);
    case 'BA':
      return toPieces(value).map(toBoolean);
    default:
      log.warn('CopManager._parseValue invalid type found!', type);
      return undefined;
  }
}

function toNumber(value: unknown): number {
  if (typeof value === 'string') return Number.parseFloat(value) || 0;
  return typeof value === 'number' ? value || 0 : 0;
}

function toBoolean(value: unknown): boolean {
  if (typeof value === 'string') return value === '1' || value.toLowerCase() === 'true';
  return value === true || value === 1;
}

function toPieces(value: unknown): string[] {
  if (value === undefined || value === '') return [];
  if (typeof value !== 'string') throw new TypeError('A list switch takes one text with ";" between its elements.');
  return value.split(';');
}
