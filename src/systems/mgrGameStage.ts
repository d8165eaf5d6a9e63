import * as v from 'valibot';
import { GAME_MODE, ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import type { ItemData } from '@/config/ItemData';
import { GUIDE_ID } from '@/config/ids/guides';
import { Panels } from '@/config/Panels';
import { SCORE_PER_STAGE, STAGE_RANK_ID } from '@/contract/rankings';
import { count } from '@/contract/shapes';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Tools } from '@/foundation/Tools';
import { StatisticalManager } from '@/platform/StatisticalManager';
import { REASON } from '@/systems/data/REASON';
import { dropDamaged, ordinalOrFirst } from '@/systems/data/schemas';
import { BattleLoader, type BattleRequest } from '@/systems/rules/BattleLoader';
import { grantDrops } from '@/systems/rules/costs';
import { DAY_SHIFT } from '@/systems/rules/days';
import { wholeNumber } from '@/systems/rules/numbers';
import { atOnce, type Reveal } from '@/systems/rules/results';
import { isMaterialMode } from '@/systems/rules/switches';
import { ViewManager } from '@/ui/ViewManager';
import { mgrGame } from './mgrGame';
import { mgrGameTimer } from './mgrGameTimer';
import { mgrItems } from './mgrItems';
import { mgrPVP } from './mgrPVP';
import { mgrRank } from './mgrRank';
import { mgrSecretRealm } from './mgrSecretRealm';

/** A day's play time on the main stages, in seconds. */
export const DAILY_MAX_ENERGY = 5400;

const UNLIMITED_CHEST = -1;
/** Whoever passes this stage is reported as having really played. */
const VALID_PLAYER_STAGE = 3;

interface StageRecord {
  curStageId: number;
  curSelectStageId: number;
  todayUsedEnergy: number;
  todayEnergyRecordTime: number;
  firstDropedStageIds: number[];
  /** By stage and chest: how often a limited chest was opened. */
  openedBoxInfo: Partial<Record<string, Partial<Record<string, number>>>>;
  movedCameraStageIds: number[];
  bGotFirstSword: boolean;
  stageRevengeCount: number;
  dropedEquipmentIdx: number[];
  /** Where he lost the last battle, or 0 if he won it. */
  lostStageId: number;
}

const newRecord = (): StageRecord => ({
  curStageId: 1,
  curSelectStageId: 1,
  todayUsedEnergy: 0,
  todayEnergyRecordTime: 0,
  firstDropedStageIds: [],
  openedBoxInfo: {},
  movedCameraStageIds: [],
  bGotFirstSword: false,
  stageRevengeCount: 0,
  dropedEquipmentIdx: [],
  lostStageId: 0,
});

/** The road of main stages: how far the player has come, the start and end of a battle, and the day's energy. */
export class mgrGameStage extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrGameStage';

  private static saved = newRecord();

  /** The highest unlocked stage. All below it are passed. */
  static get curStage(): number {
    return this.saved.curStageId;
  }

  static override init(): void {
    super.init();
    BattleLoader.reset();
  }

  static override onLoad(): void {
    super.onLoad();
    const before = JSON.stringify(this.saved);
    this.loadRecord();
    // A host may have the managers load the same record again.
    if (JSON.stringify(this.saved) !== before) BattleLoader.giveUp();
  }

  static override loadRecord(): void {
    this.saved = this.readRecord(newRecord());
    this.saved.curStageId = ordinalOrFirst(this.saved.curStageId, Object.keys(db.get_stage_db()).length);
    this.saved.curSelectStageId = ordinalOrFirst(this.saved.curSelectStageId, this.saved.curStageId);
    dropDamaged(this.saved.openedBoxInfo, v.record(v.string(), count));
  }

  static override saveRecord(): void {
    this.writeRecord(this.saved);
  }

  static isStageUnlock(stageId: number): boolean {
    return this.curStage >= stageId;
  }

  /** The last stage is passed without another to move on to. */
  static isStagePassed(stageId: number): boolean {
    return this.curStage > stageId || this.isStageRecordFirstDrop(stageId);
  }

  static getSelectStage(): number {
    return this.saved.curSelectStageId;
  }

  static isStageSelected(stageId: number): boolean {
    return this.saved.curSelectStageId === stageId;
  }

  static selectStage(stageId: number): boolean {
    if (stageId < 1 || !this.isStageUnlock(stageId)) return false;
    this.saved.curSelectStageId = stageId;
    this.saveRecord();
    return true;
  }

  /** Loads the selected stage and opens its battle. Energy and room in the bag are the caller's to check. */
  static startStage(onReady?: (() => void) | null, onFailed?: () => void): void {
    const stageId = this.getSelectStage();
    const stage = db.get_from_stage_db(stageId);
    const battle = battleOf(stageId);
    if (!stage || !battle) {
      onFailed?.();
      return;
    }

    BattleLoader.load({ ...battle, onFailed }, stageMapJson => {
      onReady?.();
      ViewManager.closeAllPanels();
      ViewManager.openPanel(Panels.PanelGame, { stageMapJson, stageId, gameMode: GAME_MODE.MAIN });
      StatisticalManager.onStageStart(stage.statistics);
    });
  }

  /** For a screen that leads into a stage. */
  static fetchStageAhead(stageId: number): void {
    const battle = battleOf(stageId);
    if (battle) BattleLoader.fetchAhead(battle);
  }

  /** Settles a battle. A loss pays all the same; it only doesn't pass the stage. */
  static endStage(
    bWin: boolean,
    exp: number,
    drops: ItemData[],
    seconds: number,
    stageId: number,
    boxIds: readonly string[],
    reveal: Reveal = atOnce,
  ): void {
    this.addEnergyUse(seconds);
    mgrItems.addItemAmount(ITEM_ID.EXP, exp);
    MsgHandler.sendMsg(MESSAGE.ROLE_EXP_CHANGED);
    for (const boxId of boxIds) this.addOpenBoxCount(stageId, boxId);
    const stage = db.get_from_stage_db(stageId);
    if (stage) StatisticalManager.onStageEnd(stage.statistics, bWin ? 1 : 0);

    // Before the stage counts as passed, which makes a realm certain after its first win. The core relic's guide opens a
    // realm of its own, which this one would stand in the way of.
    if (!mgrGame.isCanTrigerGuide(GUIDE_ID.CORE_RELIC) && seconds > mgrSecretRealm.baseConfig.needEnergy) {
      mgrSecretRealm.tryTriggerSecretRealm(bWin ? stageId : Math.max(1, stageId - 1));
    }
    if (bWin && stageId === this.curStage) this.passStage(seconds);
    if (bWin && stageId > rankedStage()) commitScore(stageId, seconds);

    const bTellOfWayBack = !bWin && stageId > 1 && stageId === this.saved.lostStageId;
    this.saved.lostStageId = bWin ? 0 : stageId;
    this.saveRecord();

    grantDrops(drops, REASON.STAGE_DROP);
    const context = { accumulateDropItems: drops, bWin, gameMode: GAME_MODE.MAIN, bTellOfWayBack };
    reveal(() => ViewManager.openPanel(Panels.PanelGameSettlement, context));
  }

  static getDaiyMaxEnergy(): number {
    return DAILY_MAX_ENERGY;
  }

  static getTodayUsedEnergy(): number {
    const now = mgrGameTimer.getRealWorldTime();
    if (!Tools.isOneDay(this.saved.todayEnergyRecordTime - DAY_SHIFT, now - DAY_SHIFT)) this.setUsedEnergy(0);
    return this.saved.todayUsedEnergy;
  }

  /** Spends energy, or with negative seconds gives some back. */
  static addEnergyUse(seconds: number): void {
    if (isMaterialMode()) return;
    this.setUsedEnergy(Tools.clamp(this.getTodayUsedEnergy() + seconds, 0, DAILY_MAX_ENERGY));
  }

  static isHaveEnergy(): boolean {
    return this.getTodayUsedEnergy() < DAILY_MAX_ENERGY;
  }

  static getBoxOpenedCount(stageId: number, boxId: string): number {
    return this.saved.openedBoxInfo[stageId]?.[boxId] ?? 0;
  }

  /** The next of the pieces that the first stage is scripted to drop. Each is handed out once. */
  static getNextDropEquipment(): Readonly<[itemId: string, level: number]> | undefined {
    if (this.isStagePassed(1)) return undefined;
    const equipments = db.get_from_equipment_drop_order_db(1)?.equipments ?? [];
    const next = equipments.findIndex((_, index) => !this.saved.dropedEquipmentIdx.includes(index));
    if (next < 0) return undefined;
    this.saved.dropedEquipmentIdx.push(next);
    return equipments[next];
  }

  /** Whether a stage's raised drop chances for its first run are spent. */
  static isStageRecordFirstDrop(stageId: number): boolean {
    return this.saved.firstDropedStageIds.includes(stageId);
  }

  /** How many main-stage battles were ever opened. */
  static getRevengeCount(): number {
    return this.saved.stageRevengeCount;
  }

  static addRevengeCount(): void {
    this.saved.stageRevengeCount += 1;
    this.saveRecord();
  }

  static _debugSetStageId(stageId: number): void {
    this.saved.curStageId = stageId;
  }

  static _debugSetCurStage(stageId: number): void {
    this._debugSetStageId(stageId);
    this.saveRecord();
  }

  private static passStage(seconds: number): void {
    const stageId = this.curStage;
    if (!this.isStageRecordFirstDrop(stageId)) this.saved.firstDropedStageIds.push(stageId);
    if (stageId === VALID_PLAYER_STAGE) StatisticalManager.commonEvent('valid_player_flag1');
    commitScore(stageId, seconds);
    if (db.get_from_stage_db(stageId + 1, true)) {
      this.saved.curStageId = stageId + 1;
      this.saved.curSelectStageId = stageId + 1;
    }
    this.saveRecord();
  }

  private static setUsedEnergy(seconds: number): void {
    this.saved.todayUsedEnergy = seconds;
    this.saved.todayEnergyRecordTime = mgrGameTimer.getRealWorldTime();
    this.saveRecord();
  }

  private static addOpenBoxCount(stageId: number, boxId: string): void {
    const row = db.get_from_stage_box_db(stageId, boxId);
    if (!row || row.dropCount === UNLIMITED_CHEST) return;
    const { openedBoxInfo } = this.saved;
    openedBoxInfo[stageId] = { ...openedBoxInfo[stageId], [boxId]: this.getBoxOpenedCount(stageId, boxId) + 1 };
    this.saveRecord();
  }
}

function battleOf(stageId: number): BattleRequest | undefined {
  const mapModule = db.get_from_stage_module_db(String(db.get_from_stage_db(stageId)?.mapModuleId));
  return mapModule && { mapUrl: mapModule.readPath, stageId, bSprites: true, bOnRoad: true };
}

/** The stage that a score of the stage ranking stands for. */
export function stageOfScore(score: string): number {
  return Math.floor(wholeNumber(score) / SCORE_PER_STAGE);
}

function rankedStage(): number {
  return stageOfScore(mgrRank.getCurSelfInfo(STAGE_RANK_ID)?.score ?? '0');
}

function commitScore(stageId: number, seconds: number): void {
  const score = SCORE_PER_STAGE * stageId + (SCORE_PER_STAGE - Tools.clamp(seconds, 1, SCORE_PER_STAGE));
  mgrRank.tryCommitScore(STAGE_RANK_ID, mgrGame.getUserId(), score, mgrPVP.getRankingInfo());
}
