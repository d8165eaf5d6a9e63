import { BaseMsg } from '@/foundation/BaseMsg';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { upperLayers } from '@/foundation/upperLayers';

/** What a registry holds: a manager's class. Managers have no instances. */
export type ManagerClass = typeof ManagerBase;

/** The life cycle that the framework's and the game's managers share. Each family brings its own registry. */
export class ManagerBase {
  static readonly LOG_LEVEL_WARN = 1;
  static readonly LOG_LEVEL_ERROR = 2;
  static readonly bCallerValid = true;
  /** The registry. The order of registration is the order of loading. */
  static readonly _managerInstances: ManagerClass[];
  static bEnabled = true;
  /** A manager that the framework can't do without refuses to be switched off. */
  protected static readonly bRequired: boolean = false;
  private static _bNetworkResponseRegistered = false;

  static init(): void {
    this.bEnabled = true;
    this._bNetworkResponseRegistered = false;
    if (!this._managerInstances.includes(this)) this._managerInstances.push(this);
  }

  /** Empties the registry, for a new launch in the same process. */
  static clearRegistry(): void {
    this._managerInstances.length = 0;
  }

  static setEnabled(enabled: boolean): void {
    if (this.bRequired && !enabled) {
      log.warn('%s为tavoframework必备模块，无法禁用！', this.name);
      return;
    }
    this.bEnabled = enabled;
  }

  /** Runs every `onLoad` of the registry, then every `onStart`. One that throws doesn't stop the others. */
  static loadAllManagers(): void {
    this.forEachEnabled('Manager.loadAllManager has error', manager => manager.onLoad());
    this.forEachEnabled('Manager.onStart has error', manager => manager.onStart());
  }

  /** May use what the managers registered earlier have loaded. Runs again when the save record is replaced. */
  static onLoad(): void {
    MsgHandler.registerListeners(this, { [BaseMsg.RECORD_RESET]: this.loadRecord });
    if (this._bNetworkResponseRegistered) return;
    this._bNetworkResponseRegistered = true;
    this.onRegisterNetworkResponseListeners();
  }

  /** May use what any manager of the registry has loaded. */
  static onStart(): void {}

  static loadRecord(): void {}

  static saveRecord(): void {}

  static onRegisterNetworkResponseListeners(): void {}

  static isMsgCallerValid(): boolean {
    return true;
  }

  /** Runs the self-check of every enabled manager, and tells whether all passed. */
  static inspectionAllManagers(): boolean {
    let passed = true;
    const finished = this.forEachEnabled('Manager.inspectionAllManagers has error', manager => {
      if (manager._runInspection()) return;
      log.error('Manager:[%s]自检未通过！', manager.name);
      passed = false;
    });
    return passed && finished;
  }

  static _runInspection(): boolean {
    return true;
  }

  /** Checks that a table exists with the rule and the field types that the manager expects. */
  static _inspectionDb(tableName: string, rule: string, fieldTypes: Readonly<Record<string, string>> = {}): boolean {
    const table = upperLayers().findTable(tableName);
    if (!table) {
      log.error('[警告]%s自检未通过：配置表[%s]未找到!', this.name, tableName);
      return false;
    }
    let passed = table.rule === rule;
    if (!passed) {
      const pattern = '[警告]%s自检未通过：配置表[%s]，当前规则为[%s]，值类型不符合预期[%s]。';
      log.warn(pattern, this.name, tableName, table.rule, rule);
    }
    for (const [field, expected] of Object.entries(fieldTypes)) {
      const actual = table.fieldName_2_type[field];
      if (actual === expected) continue;
      const pattern = '[警告]%s自检未通过：配置表[%s]，字段[%s]当前类型为[%s]，值类型不符合预期[%s]。';
      log.warn(pattern, this.name, tableName, field, actual, expected);
      passed = false;
    }
    return passed;
  }

  /** Checks that views are registered. A missing one at `LOG_LEVEL_WARN` only warns. */
  static _inspectionView(levels: Readonly<Record<string, number>>): boolean {
    let passed = true;
    for (const [viewName, level] of Object.entries(levels)) {
      if (upperLayers().hasView(viewName)) continue;
      if (level === this.LOG_LEVEL_WARN) {
        log.warn('[警告]%s自检发现异常：viewName[%s]对应的View未找到！。', this.name, viewName);
      } else {
        log.warn('[警告]%s自检未通过：viewName[%s]对应的View未找到！。', this.name, viewName);
        passed = false;
      }
    }
    return passed;
  }

  /** The guard of a public operation: true, with a warning, while the manager is switched off. */
  protected static warnIfDisabled(): boolean {
    if (this.bEnabled) return false;
    log.warn('%s模块被禁用，无法使用！如需使用，请配置%s.setEnabled(true)。', this.name, this.name);
    return true;
  }

  /** Tells whether every step ended without an exception. */
  private static forEachEnabled(failureText: string, step: (manager: ManagerClass) => void): boolean {
    let finished = true;
    for (const manager of this._managerInstances) {
      try {
        if (manager.bEnabled) step(manager);
      } catch (error) {
        log.error(failureText, error);
        finished = false;
      }
    }
    return finished;
  }
}
