/*
 * Keeps a saved list of modes whose unlock has been shown, and one unsaved field for the unlock on
 * screen. A search over the table picks a mode that is due and opens its panel. Ending the show
 * moves that mode from the field into the list and saves. Loading may take modes off the list
 * again, which closes them until their unlock has been shown once more.
 */
import { db } from '@/config/db';
import { GUIDE_ID } from '@/config/ids/guides';
import { PLAY_METHOD } from '@/config/kinds';
import { Panels } from '@/config/Panels';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { isMaterialMode, isRankClosed } from '@/systems/rules/switches';
import { GuideManager } from '@/ui/guide/GuideManager';
import { ViewManager } from '@/ui/ViewManager';
import { Condition } from './conditions/Condition';
import { mgrGame } from './mgrGame';
import { mgrGemstone } from './mgrGemstone';
import { mgrRelic } from './mgrRelic';

/** When the modes and growth systems open: once their condition holds and their unlock has been shown. */
export class mgrPlayMethod extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrPlayMethod';

  private static played: PLAY_METHOD[] = [];
  /**
   * Not part of the record: an unlock cut short by a restart was never added to `played`, so it
   * becomes due again.
   */
  private static showing: PLAY_METHOD | null = null;

  static override onLoad(): void {
    super.onLoad();
    // Must come before the `forget` calls below, since reading the record replaces the whole list.
    this.loadRecord();
    this.showing = null;
    // An unlock leads into its guide, so it is shown again while that is still to be done.
    if (mgrGame.isCanTrigerGuide(GUIDE_ID.RUNE_STONES)) this.forget(PLAY_METHOD.RUNE);
    const isRelicGuideDue = !GuideManager.isGuideCompleted(GUIDE_ID.CORE_RELIC) && mgrRelic.isFirstCoreWaiting();
    if (mgrGame.isCanTrigerGuide(GUIDE_ID.CORE_RELIC) || isRelicGuideDue) this.forget(PLAY_METHOD.RELIC);
    if (!mgrGemstone.wearedGemstones[1] && mgrGemstone.getGemstones().length === 0) this.forget(PLAY_METHOD.GEMSTONE);
  }

  static override loadRecord(): void {
    this.played = this.readRecord({ playedUnlockPlayMethodIds: [] }).playedUnlockPlayMethodIds;
  }

  static override saveRecord(): void {
    this.writeRecord({ playedUnlockPlayMethodIds: this.played });
  }

  static isPlayMethodUnlocked(method: PLAY_METHOD): boolean {
    const row = db.get_from_play_method_db(method);
    // The condition is asked anew on each call, so a mode whose unlock was shown closes again if
    // its condition stops holding.
    return row !== undefined && this.isPlayed(method) && Condition.tryAnalysisCondition(row.unlockCondition);
  }

  /** What a locked entry says. */
  static getPlayMethodDesc(method: PLAY_METHOD): string {
    return db.get_from_play_method_db(method)?.unlockDesc ?? '';
  }

  /** Shows the first unlock that is due, if any. */
  static tryPlayUnlockPlayMethod(): void {
    // One that was left behind with its screen is over.
    this.showing = null;
    const due = Object.values(db.get_play_method_db()).find(({ id, unlockCondition }) => {
      // While the rankings are closed, PVP is passed over without being marked, so its unlock can
      // still come once they open.
      if (this.isPlayed(id) || (id === PLAY_METHOD.PVP && isRankClosed())) return false;
      return Condition.tryAnalysisCondition(unlockCondition);
    });
    if (due) this.playUnlockNewPlayMethod(due.id);
  }

  static playUnlockNewPlayMethod(method: PLAY_METHOD): void {
    if (this.isPlayed(method)) return;
    this.showing = method;
    ViewManager.openPanel(Panels.PanelUnlockNewPlayMethod, { playMethodId: method });
    this.saveRecord();
  }

  static curUnlockPlayMethod(): PLAY_METHOD | null {
    return this.showing;
  }

  static endUnlockPlayMethod(): void {
    // The check keeps duplicates out, on which `forget` relies, as it removes a single occurrence.
    if (this.showing && !this.isPlayed(this.showing)) this.played.push(this.showing);
    this.showing = null;
    this.saveRecord();
  }

  static _debugPlayAllMethod(): void {
    const methods = Object.values(db.get_play_method_db()).map(row => row.id);
    // Looks at the list itself, because `isPlayed` answers true for every mode in material mode
    // and nothing would be added.
    this.played.push(...methods.filter(method => !this.played.includes(method)));
    MsgHandler.sendMsg(MESSAGE.MSG_UNLOCK_NEW_PALY_METHOD, { playMethodId: PLAY_METHOD.CLOSET });
  }

  private static isPlayed(method: PLAY_METHOD): boolean {
    return this.played.includes(method) || isMaterialMode();
  }

  private static forget(method: PLAY_METHOD): void {
    if (this.played.includes(method)) this.played.splice(this.played.indexOf(method), 1);
  }
}
