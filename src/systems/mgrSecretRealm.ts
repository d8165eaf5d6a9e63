import * as v from 'valibot';
import { GAME_MODE } from '@/config/Const';
import { db } from '@/config/db';
import type { ItemData } from '@/config/ItemData';
import { Panels } from '@/config/Panels';
import type { InstanceStageWaveRow, InstanceTemplateRow, SecretRealmBaseConfigRow } from '@/config/tables/stages';
import { finite, ordinal } from '@/contract/shapes';
import { log } from '@/foundation/log';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Storage } from '@/foundation/Storage';
import { Tools } from '@/foundation/Tools';
import { StatisticalManager } from '@/platform/StatisticalManager';
import { REASON } from '@/systems/data/REASON';
import { BattleLoader } from '@/systems/rules/BattleLoader';
import { grantDrops } from '@/systems/rules/costs';
import { pickWeighted } from '@/systems/rules/numbers';
import { atOnce, type Reveal } from '@/systems/rules/results';
import { ViewManager } from '@/ui/ViewManager';
import { mgrGameStage } from './mgrGameStage';
import { mgrGameTimer } from './mgrGameTimer';

/** Far above any that the tables give. */
const HIGHEST_FACTOR = 1000;

const realmSchema = v.object({
  templateId: v.pipe(
    finite,
    v.check(id => db.get_from_instance_template_db(id, true) !== undefined),
  ),
  /** The main stage that opened it, whose monsters it has. */
  stageId: v.pipe(
    ordinal,
    v.check(id => db.get_from_stage_db(id, true) !== undefined),
  ),
  /** On the attack, defence and life of its monsters. */
  factor: v.pipe(finite, v.gtValue(0), v.maxValue(HIGHEST_FACTOR)),
  startTime: finite,
});
const recordSchema = v.object({ curSecretRealmInfo: realmSchema });

export type SecretRealmInfo = v.InferOutput<typeof realmSchema>;

/** The secret realm: a wave battle that opens by chance, stays open for a while and is played once. */
export class mgrSecretRealm extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrSecretRealm';

  /** A realm that has expired stays here until the next one replaces it. */
  static curSecretRealmInfo: SecretRealmInfo | null = null;

  static get baseConfig(): SecretRealmBaseConfigRow {
    return db.get_secret_realm_base_config_db()[1];
  }

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
  }

  static override loadRecord(): void {
    const stored = Storage.getData(this.RECORD_KEY);
    this.curSecretRealmInfo = v.is(recordSchema, stored) ? stored.curSecretRealmInfo : null;
  }

  static override saveRecord(): void {
    this.writeRecord({ curSecretRealmInfo: this.curSecretRealmInfo });
  }

  /** The open realm. A battle that is under way reads it without the check, since it may outlast the realm. */
  static getSecretRealm(bCheckExpiry = true): SecretRealmInfo | null {
    const realm = this.curSecretRealmInfo;
    if (!realm || !bCheckExpiry) return realm;
    return mgrGameTimer.secondsFrom(realm.startTime) > this.baseConfig.duration ? null : realm;
  }

  /** Tells whether a realm opened; nothing while one is still open, which not even a forced template replaces. */
  static tryTriggerSecretRealm(stageId: number, forcedTemplateId?: number): boolean | undefined {
    if (this.getSecretRealm()) return undefined;
    const chance = mgrGameStage.isStagePassed(stageId) ? this.baseConfig.baseRatio : 1;
    log.log('秘境概率:', chance);
    const template = forcedTemplateId ? { templateId: forcedTemplateId, factor: 1 } : drawTemplate(stageId, chance);
    if (!template) return false;

    this.curSecretRealmInfo = { ...template, stageId, startTime: mgrGameTimer.getRealWorldTime() };
    this.saveRecord();
    return true;
  }

  static getStageWaveConfigs(templateId: number): Record<string, InstanceStageWaveRow> {
    return db.getMap_from_instance_stage_wave_db(templateId) ?? {};
  }

  static startStage(onReady?: (() => void) | null): void {
    const template = this.getTemplate();
    if (!template || !this.curSecretRealmInfo) return;

    const { stageId } = this.curSecretRealmInfo;
    BattleLoader.load({ mapUrl: template.mapCfgUrl, stageId }, stageMapJson => {
      onReady?.();
      MsgHandler.sendMsg(MESSAGE.MSG_ENTER_SECRET);
      StatisticalManager.onStageStart(template.statistic);
      ViewManager.closeAllPanels();
      ViewManager.openPanel(Panels.PanelGame, { stageMapJson, stageId, gameMode: GAME_MODE.SECRET_REALM });
    });
  }

  /** Pays out and closes the realm, won or lost. */
  static endStage(bWin: boolean, drops: ItemData[], gameMode: GAME_MODE, reveal: Reveal = atOnce): void {
    grantDrops(drops, REASON.REALM_DROP);
    const template = this.getTemplate();
    if (template) StatisticalManager.onStageEnd(template.statistic, bWin ? 1 : 0);
    this.curSecretRealmInfo = null;
    this.saveRecord();
    const context = { accumulateDropItems: drops, bWin, gameMode };
    reveal(() => ViewManager.openPanel(Panels.PanelGameSettlement, context));
  }

  private static getTemplate(): InstanceTemplateRow | undefined {
    return this.curSecretRealmInfo ? db.get_from_instance_template_db(this.curSecretRealmInfo.templateId) : undefined;
  }
}

function drawTemplate(stageId: number, chance: number): Pick<SecretRealmInfo, 'templateId' | 'factor'> | undefined {
  if (Tools.random() >= chance) return undefined;
  const picked = pickWeighted(db.get_from_stage_db(stageId)?.templateWeights ?? [], ([, weight]) => weight);
  return picked && { templateId: picked[0], factor: picked[2] };
}
