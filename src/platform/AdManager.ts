import type { ItemPair } from '@/config/Const';
import { CopManager } from '@/config/CopManager';
import { AluManager } from '@/config/conditions/AluManager';
import { db } from '@/config/db';
import type { AdEventRow } from '@/config/tables/platform';
import { BaseMsg } from '@/foundation/BaseMsg';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { secondsSince } from '@/foundation/helpers/clock';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Manager } from '@/foundation/managers/Manager';
import { Tools } from '@/foundation/Tools';
import { UiRoot } from '@/toolkit/components/UiRoot';
import { Appearance } from '@/toolkit/input/Appearance';
import { PanelAds } from './ads/PanelAds';
import { Awaited } from './bridge/Awaited';
import { ItemManager } from './items/ItemManager';
import type { AdResult } from './results/adResults';
import { SdkBridgeTavoSDKV7 } from './SdkBridgeTavoSDKV7';
import { StatisticalManager } from './StatisticalManager';

/** Travels to the host with a request and comes back with its results, beside the caller's own fields. */
export interface AdEventUserData {
  adEventId: string;
  serialNumber: number;
  actualShowCount?: number;
  [callerField: string]: unknown;
}

declare module '@/foundation/MsgHandler' {
  interface Messages {
    AD_MANAGER_REWARD_AD_SUCCESS: AdEventUserData;
  }
}

export type RewardCallback = (bSuccess: boolean, items: ItemPair[], result: AdResult) => void;

/** By the thousand of the ad's id. */
const AD_KINDS = [null, 'video', 'inter', 'banner', 'custom'];

const kindOf = (row: AdEventRow) => row.advType || AD_KINDS[Math.floor(Number(row.advId) / 1000)] || null;
const rowOf = (adEventId: string) => db.get_from_ad_event_db(adEventId, true);
const ratioOf = (row: AdEventRow) =>
  row.ratioCopId ? CopManager.getNumberValue(row.ratioCopId, row.ratioCopIndex) || 0 : 100;
const meetsCondition = (row: AdEventRow) => !row.condition || AluManager.parseLogicExpressions(row.condition);

function passesRatioRoll(row: AdEventRow): boolean {
  const ratio = ratioOf(row);
  return ratio >= 100 || Tools.random(100) <= ratio;
}

/** Opens and closes every ad, always as an ad event: a row with its checks, its cooldown and its rewards. */
export class AdManager extends Manager {
  protected static override readonly bRequired = true;
  /** Logs each step, and opens an ad even when its checks fail. */
  static bDebug = false;
  static panelAds: PanelAds;
  private static bRewardAdDirectSuccess = false;
  private static lastOpenTimes = new Map<string, number>();
  private static AD_EVENT_SERIAL_NUMBER = 0;
  /** The requests that wait for their result, also those without a callback. */
  private static serialNumber_2_fRewardCallback = new Map<number, RewardCallback | undefined>();
  /** By event. */
  private static readonly awaited = new Awaited();
  /** The families, named by their ratio switch, that may open while a guide runs. */
  private static ad_type_open_in_guide = new Set<string>();

  static override init(): void {
    super.init();
    this.panelAds = new PanelAds();
    this.bRewardAdDirectSuccess = false;
    this.lastOpenTimes.clear();
    this.serialNumber_2_fRewardCallback.clear();
    this.awaited.clear();
  }

  static override onLoad(): void {
    super.onLoad();
    this.ad_type_open_in_guide.clear();
    MsgHandler.registerListeners(this, {
      [BaseMsg.SDK_OPEN_ADV_RESULT]: this.onOpenResult,
      [BaseMsg.SDK_REWARD_ADV_RESULT]: this.onRewardResult,
      [BaseMsg.VIEW_MANAGER_VIEW_OPEN]: ({ viewName }) => this.panelAds.onViewOpen(viewName),
      [BaseMsg.VIEW_MANAGER_VIEW_CLOSE]: ({ viewName }) => this.panelAds.onViewClose(viewName),
    });
  }

  /**
   * Rolls the event's ratio. A screen that looks at its button again and again does this once, and then checks without
   * the ratio.
   */
  static passesRatio(adEventId: string): boolean {
    const row = rowOf(adEventId);
    return row !== undefined && passesRatioRoll(row);
  }

  /** Rolls the event's ratio anew at each call, so two calls may disagree. */
  static checkCanOpen(adEventId: string, bIgnoreRatio = false, bIgnoreCd = false): boolean {
    const row = rowOf(adEventId);
    if (!row || !meetsCondition(row)) return false;
    if (!bIgnoreRatio && !passesRatioRoll(row)) return false;
    if (!bIgnoreCd && this.getRemainCd(adEventId) > 0) return false;
    if (this.getRemainCount(adEventId) <= 0) return false;
    if (!FrameworkAdapter.GuideManager_hasGuideRunning() || this.ad_type_open_in_guide.has(row.ratioCopId)) return true;
    this.debugLog(`引导进行中，无法触发广告：${adEventId}`);
    return false;
  }

  /** Whether the event's ad is on its way. Its button can be tapped again until the ad covers the screen. */
  static isAwaited(adEventId: string): boolean {
    return this.awaited.has(adEventId);
  }

  static isEnabled(adEventId: string): boolean {
    return !this._debug_isEnabled(adEventId);
  }

  /** The callback runs once, when the host has answered; never for a request that the checks refuse. */
  static openAdEvent(
    adEventId: string,
    callerData?: object | null,
    bSkipCheck = false,
    fRewardCallback?: RewardCallback | null,
    multitonRewardMsg?: unknown,
  ): void {
    const row = db.get_from_ad_event_db(adEventId);
    if (!row) {
      log.warn('AdManager.openAdEvent adEventData not found! adEventId:', adEventId);
      return;
    }
    if (!bSkipCheck && !this.mayOpen(adEventId)) return;

    const userData: AdEventUserData = { ...callerData, adEventId, serialNumber: this.AD_EVENT_SERIAL_NUMBER++ };
    this.debugLog('AdManager.openAdEvent', userData);
    this.markOpenTime(adEventId);
    this.serialNumber_2_fRewardCallback.set(userData.serialNumber, fRewardCallback ?? undefined);
    this.awaited.start(adEventId);
    StatisticalManager.videoPointEvent(row.advId, 2);

    if (row.id.startsWith('reward_') && (this.bRewardAdDirectSuccess || this.getSkipCount() > 0)) {
      if (!this.bRewardAdDirectSuccess) this.reduceSkipCount();
      this.onRewardResult({ code: 1, msg: 'success', advId: row.advId, userData, actualShowCount: 0 });
      return;
    }
    const [x, y, width, height] = row.layout;
    const layout = row.layout.length >= 4 ? { x, y, width, height } : null;
    SdkBridgeTavoSDKV7.openAdv(row.advId, JSON.stringify(userData), row.advId, layout, multitonRewardMsg, kindOf(row));
  }

  static closeAdEvent(adEventId: string): void {
    const row = rowOf(adEventId);
    if (row) SdkBridgeTavoSDKV7.closeAdv(row.advId, undefined, kindOf(row));
    else log.warn('AdManager.closeAdEvent adEventData not found! adEventId:', adEventId);
  }

  /** A screen tells that it shows a button for this event. */
  static onAdUiShow(adEventId: string): void {
    const row = rowOf(adEventId);
    if (row) StatisticalManager.videoPointEvent(row.advId, 1);
  }

  static getCd(adEventId: string): number {
    const row = rowOf(adEventId);
    return row?.cdCopId ? CopManager.getNumberValue(row.cdCopId, row.cdCopIndex) || 0 : 0;
  }

  static getRemainCd(adEventId: string): number {
    return Math.max(0, this.getCd(adEventId) - secondsSince(this.getLastOpenTime(adEventId)));
  }

  static getLastOpenTime(adEventId: string): number {
    return this.lastOpenTimes.get(rowOf(adEventId)?.cdGroup || adEventId) ?? 0;
  }

  static markOpenTime(adEventId: string): void {
    const row = rowOf(adEventId);
    if (row) this.lastOpenTimes.set(row.cdGroup || adEventId, Tools.time());
  }

  static getRemainCount(adEventId: string): number {
    return FrameworkAdapter.AdManager_getRemainCount(adEventId);
  }

  static reduceRemainCount(adEventId: string): void {
    FrameworkAdapter.AdManager_reduceRemainCount(adEventId);
  }

  static getSkipCount(): number {
    return FrameworkAdapter.AdManager_getSkipCount();
  }

  static reduceSkipCount(): void {
    FrameworkAdapter.AdManager_reduceSkipCount();
  }

  /** Rewarded events then succeed at once, without an ad. */
  static setRewardAdDirectSuccess(isOn: boolean): void {
    this.bRewardAdDirectSuccess = isOn;
  }

  static setRewardAdStateInGuide(isAllowed: boolean): void {
    this.allowInGuide('a_reward_ad_ratios', isAllowed);
  }

  static setTriggerAdStateInGuide(isAllowed: boolean): void {
    this.allowInGuide('a_trigger_ad_ratios', isAllowed);
  }

  static setDeamonAdStateInGuide(isAllowed: boolean): void {
    this.allowInGuide('a_deamon_ad_ratios', isAllowed);
  }

  static setCustomAdStateInGuide(isAllowed: boolean): void {
    this.allowInGuide('a_custom_ad_ratios', isAllowed);
  }

  static setTriggerEnabled(isOn: boolean): void {
    this.panelAds.bTriggerAdEnabled = isOn;
  }

  static setbDeamonEnabled(isOn: boolean): void {
    this.panelAds.deamon.isEnabled = isOn;
  }

  static setbCustomAdEnabled(isOn: boolean): void {
    this.panelAds.custom.isEnabled = isOn;
  }

  static debugLog(text: string, ...values: unknown[]): void {
    if (this.bDebug) log.log(text, ...values);
  }

  /** Why the event may not open now, if anything but its count or a guide stands in the way. */
  static _debug_checkCanOpen(adEventId: string): string | undefined {
    const row = rowOf(adEventId);
    if (!row || !meetsCondition(row)) return this._debug_isEnabled(adEventId);
    if (!passesRatioRoll(row)) return `cop[${row.ratioCopId}-${row.ratioCopIndex}]概率未通过`;
    return this.getRemainCd(adEventId) > 0 ? 'cd中' : undefined;
  }

  /** Why the event can never open, if so. */
  static _debug_isEnabled(adEventId: string): string | undefined {
    const row = rowOf(adEventId);
    if (!row) return `ad_event_db未配置[${adEventId}`;
    if (!meetsCondition(row)) return `condition[${row.condition}]未通过`;
    return ratioOf(row) > 0 ? undefined : `cop[${row.ratioCopId}-${row.ratioCopIndex}]概率为0`;
  }

  static override _runInspection(): boolean {
    const ratio = { ratioCopId: 'S', ratioCopIndex: 'I' };
    const cooldown = { cdCopId: 'S', cdCopIndex: 'I', cdGroup: 'S', cdMode: 'I' };
    const event = { id: 'S', name: 'S', condition: 'S', rewrds: 'SIA', rewardBoxIds: 'SA', layout: 'IA', advId: 'S' };
    const panelAds = { triggerAdMode: 'I', deamonAdMode: 'I', triggerAdEventId: 'S', deamonAdEventId: 'S' };
    const panelLists = { channelTriggerModuleIds: 'SA', channelSlotModuleIds: 'SA', buttonVarNames: 'SA' };
    const panel = { viewName: 'S', panelName: 'S', durationStatisticId: 'I' };
    return [
      this._inspectionDb('ad_event_db', 'm', { ...event, ...cooldown, ...ratio }),
      this._inspectionDb('panel_db', 'm', { ...panel, ...panelAds, ...panelLists }),
      this._inspectionView({ CustomDeamonAdDebugArea: this.LOG_LEVEL_WARN }),
    ].every(Boolean);
  }

  /** In verbose mode a failing check is named, and the ad opens all the same. */
  private static mayOpen(adEventId: string): boolean {
    if (!this.bDebug) return this.checkCanOpen(adEventId);
    const reason = this._debug_checkCanOpen(adEventId);
    if (reason) log.warn('  未通过检测:', reason);
    return true;
  }

  private static allowInGuide(family: string, isAllowed: boolean): void {
    if (isAllowed) this.ad_type_open_in_guide.add(family);
    else this.ad_type_open_in_guide.delete(family);
  }

  private static onOpenResult(result: AdResult): void {
    this.debugLog('AdManager.onOpenResult', result);
    if (result.code === 0) this.endRequest(result)?.(false, [], result);
  }

  private static onRewardResult(result: AdResult): void {
    this.debugLog('AdManager.onRewardResult', result);
    // A second tap on what closed the ad must not press what lay under it.
    UiRoot.inst.appearance = new Appearance();
    const row = rowOf(`${result.userData.adEventId}`);
    const serialNumber = Number(result.userData.serialNumber);
    // A request that has ended is not pending any more, so a repeated result grants nothing.
    if (!row || !this.serialNumber_2_fRewardCallback.has(serialNumber)) return;

    const callback = this.endRequest(result);
    if (result.code !== 1) {
      callback?.(false, [], result);
      return;
    }
    const items = this.grantRewards(row);
    const userData = { ...result.userData, adEventId: row.id, serialNumber, actualShowCount: result.actualShowCount };
    MsgHandler.sendMsg(BaseMsg.AD_MANAGER_REWARD_AD_SUCCESS, userData);
    callback?.(true, items, result);
  }

  private static endRequest({ userData }: AdResult): RewardCallback | undefined {
    const serialNumber = Number(userData.serialNumber);
    const callback = this.serialNumber_2_fRewardCallback.get(serialNumber);
    this.serialNumber_2_fRewardCallback.delete(serialNumber);
    this.awaited.end(`${userData.adEventId}`);
    return callback;
  }

  private static grantRewards(row: AdEventRow): ItemPair[] {
    const boxed = row.rewardBoxIds.length > 0 ? FrameworkAdapter.ItemManager_openItemBoxs(row.rewardBoxIds) : [];
    const items = ItemManager.combineItems(row.rewrds, boxed);
    FrameworkAdapter.ItemManager_addItems(items, 1, FrameworkAdapter.ITEM_CHANGE_REASON_AD);
    FrameworkAdapter.TipManager_addGotItemTips(items);
    this.reduceRemainCount(row.id);
    return items;
  }
}
