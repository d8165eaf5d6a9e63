/*
 * Turns game happenings into flat lists of texts and hands them to the host bridge. Most event
 * methods go through post, which adds the guide flag at the end, and then through postMegadata,
 * the one place that sends. onLoad restores the keys of events already reported once and listens
 * to view messages, whose table rows supply the ids to report. In development mode on Windows, the
 * events are also counted for logAllData.
 */
import { db } from '@/config/db';
import { BaseMsg } from '@/foundation/BaseMsg';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { Global } from '@/foundation/Global';
import { withDefaults } from '@/foundation/helpers/data';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Manager } from '@/foundation/managers/Manager';
import { Tools } from '@/foundation/Tools';
import { SdkBridgeTavoSDKV7 } from './SdkBridgeTavoSDKV7';

type Value = string | number;
type Optional = Value | null | undefined;

/** A list of texts: the kind of event, its values, and whether a guide was running. */
export type MegadataEvent = string[];

const RECORD_KEY = 'StatisticalManager';
/**
 * Serves as a default argument, so it is evaluated anew for each call that leaves the guide flag
 * out.
 */
const isInGuide = () => FrameworkAdapter.GuideManager_hasGuideRunning();

/** Reports analytics events to the host, and by itself how long panels stay open and which buttons are clicked. */
export class StatisticalManager extends Manager {
  protected static override readonly bRequired = true;
  static bDebug = false;
  private static onceEventIdLog = new Set<string>();
  private static counts = new Map<string, number>();

  static override init(): void {
    super.init();
    // The once-only keys are not touched here; loadRecord replaces them during onLoad.
    this.counts.clear();
  }

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    MsgHandler.registerListeners(this, {
      [BaseMsg.VIEW_MANAGER_VIEW_OPEN]: ({ viewName }) => {
        // Panels without a row are not timed. Opening and closing read the same
        // durationStatisticId, so both events carry one id.
        const row = db.get_from_panel_db(viewName, true);
        if (row) this.onStageStart(row.durationStatisticId);
      },
      [BaseMsg.VIEW_MANAGER_VIEW_CLOSE]: ({ viewName }) => {
        const row = db.get_from_panel_db(viewName, true);
        if (row) this.onStageEnd(row.durationStatisticId);
      },
      [BaseMsg.VIEW_MANAGER_BUTTON_CLICK]: ({ viewName, buttonVarName }) => {
        const row = db.get_from_panel_button_click_statistic_db(viewName, buttonVarName, true);
        if (row) this.commonEvent(row.statisticId);
      },
    });
  }

  static override loadRecord(): void {
    const record = withDefaults(FrameworkAdapter.RecordManager_getData(RECORD_KEY), { onceEventIdLog: {} });
    // Only the keys matter. A record without this field gives an empty set, and every once-only
    // event may be sent again.
    this.onceEventIdLog = new Set(Object.keys(record.onceEventIdLog));
  }

  static override saveRecord(): void {
    // A Set has no JSON form of its own, so its keys are saved as an object: '7' and '7_2' become
    // { '7': 1, '7_2': 1 }.
    const onceEventIdLog = Object.fromEntries([...this.onceEventIdLog].map(key => [key, 1]));
    FrameworkAdapter.RecordManager_setData(RECORD_KEY, { onceEventIdLog });
  }

  static onStageStart(id: Value, value?: Optional, guide = isInGuide()): void {
    // onStageStart(12) outside a guide sends ['levelStart', '12', '0', '0']; the last entry is the
    // guide flag.
    this.post(['levelStart', id, value ?? 0], guide);
  }

  static onStageEnd(id: Value, result: Value = 0, detail?: Optional, guide = isInGuide()): void {
    // The five fixed zeros hold their places, so the guide flag lands in the tenth and last
    // position.
    this.post(['levelComplete', id, result, detail ?? 0, 0, 0, 0, 0, 0], guide);
  }

  static onAddItemAmount(itemId: Value, amount: number, reason: Value, guide = isInGuide()): void {
    // The 1 marks a gain and the 0 in onSubItemAmount a loss; amount is passed on with whatever
    // sign it has.
    this.post(['coinChange', itemId, 1, amount, reason], guide);
  }

  static onSubItemAmount(itemId: Value, amount: number, reason: Value, guide = isInGuide()): void {
    this.post(['coinChange', itemId, 0, amount, reason], guide);
  }

  static onItemBought(itemId: Value, count: number, price = 0, guide = isInGuide()): void {
    // The sign of count is dropped: -3 is reported as 3.
    this.post(['itemBuy', itemId, Math.abs(count), price], guide);
  }

  static onBuyAction(reason: Value, statisticsId: Value, kind: Value, guide = isInGuide()): void {
    this.post(['buyAction', reason, statisticsId, kind], guide);
  }

  static commonEvent(id: Value, value1?: Optional, value2?: Optional, guide = isInGuide()): void {
    this.post(['commonEvent', id, value1 ?? '', value2 ?? ''], guide);
  }

  static commonEventOnce(id: Value, guide = isInGuide()): void {
    // markOnce has to stay in the condition, since it also stores the key. It saves before the
    // event is sent, and 7 and '7' share one key.
    if (this.markOnce(`${id}`)) this.commonEvent(id, null, null, guide);
  }

  static commonEventStateOnce(id: Value, state: Value, guide = isInGuide()): void {
    // Counts once for each pair: id 7 with states 1 and 2 sends two events, and a second call with
    // state 1 sends none.
    if (this.markOnce(`${id}_${state}`)) this.commonEvent(id, state, null, guide);
  }

  static commonEventBugReport(first: string, second: string, third: string): void {
    // Bypasses post, so no guide flag is added and the list ends with the third text.
    this.postMegadata(['commonEvent', '99999', '0', '0', '0', first, second, third]);
  }

  /** `point` is 1 when an ad's button shows and 2 when the ad is opened. */
  static videoPointEvent(advId: Value, point: number, guide = isInGuide()): void {
    this.post(['videoPointEvent', advId, point], guide);
  }

  static postMegadata(event: MegadataEvent): void {
    if (this.bDebug) log.log('StatisticalManager:postMegadata(data)', event);
    if (Global.B_DEV_MODE && Tools.isPlatformWindows()) {
      // Equal events share one counter, and the guide flag is part of the key: commonEvent(7)
      // outside a guide counts under 'commonEvent-7---0'.
      const key = event.join('-');
      this.counts.set(key, (this.counts.get(key) ?? 0) + 1);
    }
    SdkBridgeTavoSDKV7.postMegadata(event);
  }

  static logAllData(): void {
    log.log('--- statistics start ---');
    // Keys are sorted as text, so an event with id 10 is listed before the same event with id 9.
    for (const key of [...this.counts.keys()].sort()) log.log('[%s] [%d]', key, this.counts.get(key));
    log.log('--- statistics end ---');
  }

  static override _runInspection(): boolean {
    const fields = { viewName: 'S', buttonVarName: 'S', statisticId: 'I' };
    return this._inspectionDb('panel_button_click_statistic_db', 'mm', fields);
  }

  private static post(values: Value[], guide: boolean): void {
    this.postMegadata([...values.map(String), guide ? '1' : '0']);
  }

  /** Tells whether this is the first time. */
  private static markOnce(key: string): boolean {
    if (this.onceEventIdLog.has(key)) return false;
    this.onceEventIdLog.add(key);
    // Saved at once, so that the mark is in the record before the caller sends the event.
    this.saveRecord();
    return true;
  }
}
