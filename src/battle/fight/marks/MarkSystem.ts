/*
 * Runs the mark board of one hero: slots charge, a tap gathers neighbouring marks into a combo,
 * and kind and length decide which skill comes of it. Until init has fetched the slots, tryUpdate
 * does nothing. A combo goes from doClickMark to generateMarkEff, and from there straight to
 * triggerSkillByIdx or into a queue that tryUpdate works off from the front. Automatic play taps
 * through the same path, while PvP feeds ready-made combos in through triggerSkill. The gauge of
 * the final skill runs beside all this and is spent in tryFinalSkill.
 */
import { GAME_MODE } from '@/config/Const';
import { db } from '@/config/db';
import type { TreasureData, Worn } from '@/config/ItemData';
import { GUIDE_ID } from '@/config/ids/guides';
import { ENTRY_ID } from '@/config/ids/rows';
import { MARK_TYPE } from '@/config/kinds';
import { FINAL_SKILL_ID, MAX_COMBO, type MarkEffect, type MarkSkills } from '@/config/markTypes';
import { Prefab } from '@/engine/resources/assets';
import { CTools } from '@/foundation/CTools';
import { log } from '@/foundation/log';
import { Tools } from '@/foundation/Tools';
import { TaskManager } from '@/foundation/tasks/TaskManager';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { GuideManager } from '@/ui/guide/GuideManager';
import type { FightBattle, MarkSlot } from '../FightBattle';
import type { Role } from '../roles/Role';
import { DASH_REACH } from '../skills/figures';
import { SkillPetKeYin } from '../skills/pet/SkillPetKeYin';
import { gatherCombo, startOfLongestRun } from './combos';

/** The mark board: it turns the player's taps into the hero's skills, and keeps the gauge of his final skill. */
export class MarkSystem {
  /** One kind for each worn rune stone, in slot order. */
  curMarkTypes: MARK_TYPE[] = [];
  curMarks: readonly MarkSlot[] = [];
  /**
   * Looked up by kind, then by combo length. A combo without an entry here triggers nothing.
   */
  private curSkills: MarkSkills = {};
  /** Attack combos that wait for an enemy, and any others that wait for the hero to rise. */
  private readonly willMarkEffs: MarkEffect[] = [];
  /**
   * Keyed by slot index. A repeated init leaves the bags as they are, so a new stone's kind
   * reaches a slot when its bag is next refilled.
   */
  private readonly markPool = new Map<number, MARK_TYPE[]>();
  /** While a combo's marks fly together. */
  private bInEliminate = false;

  private readonly finalSkillPowerNeedPower = 50;
  private finalSkillPower = 0;

  private readonly autoIntervalRange = [0.6, 1.2];
  /**
   * Starts at 0, so the first automatic tap comes as soon as the hero fights.
   */
  private autoInterval = 0;
  private autoPassTime = 0;

  private readonly triggerPvpSkillDuration = 3;
  private triggerPvpSkillPassTime = 0;
  private pvpSkillPool: (readonly [kindIndex: number, level: number])[] = [];

  constructor(
    readonly controller: FightBattle,
    readonly role: Role,
  ) {}

  /** Runs again whenever the hero finds a rune stone. */
  init(wornStones: Worn<TreasureData>): void {
    // The kinds must be set before loadMarkEffects, which goes through them to find its prefabs.
    this.curMarkTypes = mgrTreasure.getTreasureMarkTypes(wornStones);
    this.setCurSkills(mgrTreasure.getCurSkills(wornStones));
    this.curMarks = this.controller.getMarks();
    for (const [index, mark] of this.curMarks.entries()) mark.init(this.role, index);
    this.loadMarkEffects();
  }

  setCurSkills(skills: MarkSkills): void {
    this.curSkills = skills;
  }

  getMarkTypeNum(): number {
    return this.curMarkTypes.length;
  }

  /** Each slot draws from a bag of its own, so that no kind stays away for long. */
  getMarkFromPool(markIdx: number): MARK_TYPE | null {
    const bag = this.markPool.get(markIdx) ?? [];
    if (bag.length === 0) {
      // Worn kinds with 3 and 2 in their rows make a bag of 5. A kind worn twice goes in twice,
      // and one without a row adds nothing.
      for (const kind of this.curMarkTypes) bag.push(...Array(db.get_from_mark_pool_db(kind)?.num ?? 0).fill(kind));
      this.markPool.set(markIdx, bag);
    }
    return CTools.extractOne(bag);
  }

  tryUpdate(dt: number): void {
    if (this.curMarks.length === 0 || this.controller.bEnded) return;

    // This comes before the check below, so the slots charge on, or the arena timer runs on, while
    // the hero is down.
    if (this.controller.MODE === GAME_MODE.PVP) this.updatePvp(dt);
    else this.chargeMarks(dt * (1 + this.role.MARK_SPEED));
    // Whatever he did now would be spent on a corpse.
    if (this.role.bToBeRaised) return;

    this.tryFinalSkill();
    if (this.willMarkEffs.length > 0) {
      // Leaving here also holds back the automatic tap. A queue that merely lacks an enemy does
      // not.
      if (this.role.bSkillingAttack) return;
      this.tryQueuedAttack();
    }
    this.tryAutoClick(dt);
  }

  doClickMark(markIdx: number): void {
    const tapped: MarkSlot | undefined = this.curMarks[markIdx];
    if (this.role.bToBeRaised || this.controller.bEnded) return;
    if (this.bInEliminate || this.controller.bBanClickMark || this.controller.bWaitStartGuide140) return;
    if (!tapped?.bWaitingClick || !tapped.type) return;

    const combo = gatherCombo(this.curMarks, markIdx);
    // Built before any slot is eliminated, so it keeps the kind that was tapped.
    const effect = { type: tapped.type, num: combo.length };
    if (combo.length === 1) {
      tapped.eliminate(1, tapped);
      this.generateMarkEff(effect);
      return;
    }
    // Read at the tap, because the guide may have moved on by the time the marks have met.
    const guideId = Number(GuideManager.getRunnungGuideId());
    const onMet = () => this.finishCombo(effect, guideId);
    // Set before the loop, so that the callback clears it and not the other way round.
    this.bInEliminate = true;
    // One mark alone carries the callback, the last one gathered, so that the combo pays out once.
    // A tap on slot 2 that gathers 2, 1, 3 eliminates 3, 2, 1, and slot 3 carries it.
    for (const index of combo.toSorted((a, b) => b - a)) {
      this.curMarks[index].eliminate(combo.length, tapped, index === combo.at(-1) ? onMet : undefined);
    }
  }

  /** Acts as if a combo had been tapped, of the kind of one of the worn stones. */
  triggerSkill(kindIndex: number, level: number): void {
    // An index beyond the worn stones gives undefined, and nothing happens.
    const type: MARK_TYPE | undefined = this.curMarkTypes[kindIndex];
    if (type) this.generateMarkEff({ type, num: level });
  }

  getFinalSkillPower(): number {
    return this.finalSkillPower;
  }

  getFinalSkillNeedPower(): number {
    return this.finalSkillPowerNeedPower;
  }

  isFinalSkillCanUse(): boolean {
    return this.finalSkillPower >= this.finalSkillPowerNeedPower;
  }

  /** Power that is offered during the rage is lost. */
  addFinalSkillPower(power: number): void {
    if (this.role.isInSoulAttach()) return;

    // At 48 of 50, a power of 4 with a RAMPAGE_SPEED of 0.5 counts as 6, and the cap leaves 50.
    const gained = power * (1 + this.role.RAMPAGE_SPEED);
    this.finalSkillPower = Math.min(this.finalSkillPower + gained, this.finalSkillPowerNeedPower);
    log.log('大招充能', power, ' 当前', this.finalSkillPower);
  }

  useFinalSkillPower(): boolean {
    if (!this.isFinalSkillCanUse()) return false;

    // The gauge is capped at the price, so this leaves 0.
    this.finalSkillPower -= this.finalSkillPowerNeedPower;
    return true;
  }

  _fullFinalSkillPower(): void {
    if (!this.role.isInSoulAttach()) this.finalSkillPower = this.finalSkillPowerNeedPower;
  }

  /** The end of the rage echoes in the pet. */
  tryTriggerHuiXiang(): void {
    this.role.pet?.triggerSkill(ENTRY_ID.SKILL_PET_HUI_XIANG);
  }

  private loadMarkEffects(): void {
    const loading = new TaskManager('markEffLoading', true);
    for (const kind of this.curMarkTypes) {
      const row = db.get_from_mark_db(kind);
      for (const path of row ? [row.skillPrefab, row.skillPrefab2, row.combineFlyEff] : []) {
        loading.addResource(path, Prefab);
      }
    }
    loading.start(() => {
      // The hero may be gone by the time the loading ends.
      if (!this.role.bCallerValid) return;
      for (const mark of this.curMarks) mark.initRes();
    });
  }

  private chargeMarks(dt: number): void {
    for (const mark of this.curMarks) mark.tryUpdate(dt);
  }

  /** In the guides a full combo gets a banner, and does not wait for an enemy. */
  private finishCombo(effect: MarkEffect, guideId: number): void {
    // Opens the board to taps again.
    this.bInEliminate = false;
    const { panel } = this.controller;
    const bFull = effect.num === MAX_COMBO;
    if (bFull && effect.type === MARK_TYPE.DEFENCE && guideId === GUIDE_ID.DEFENCE_COMBO)
      panel.playDefenceSkillBanner();
    if (bFull && effect.type === MARK_TYPE.ATTACK && guideId === GUIDE_ID.ATTACK_COMBO) {
      panel.playAttackSkillBanner();
      this.triggerSkillByIdx(effect);
    } else {
      // A full defence combo comes here as well, after its banner.
      this.generateMarkEff(effect);
    }
  }

  private generateMarkEff(effect: MarkEffect): void {
    // An attack is queued even with an enemy close by; tryQueuedAttack decides when it starts.
    if (effect.type === MARK_TYPE.ATTACK || this.role.bToBeRaised) this.willMarkEffs.push(effect);
    else this.triggerSkillByIdx(effect);
  }

  /** A whirlwind needs no enemy. The others wait for one, and keep those behind them waiting. */
  private tryQueuedAttack(): void {
    const [effect] = this.willMarkEffs;
    // A combo of two reaches further by the length of its dash.
    const reach = this.role.RANGE + (effect.num === 2 ? DASH_REACH : 0);
    const bNeedsEnemy = effect.type === MARK_TYPE.ATTACK && effect.num < MAX_COMBO;
    if (bNeedsEnemy && !this.role.findNearestEnemy(reach)) return;

    // Taken off before it is triggered, so an effect without a skill row cannot block the queue.
    this.willMarkEffs.shift();
    this.triggerSkillByIdx(effect);
  }

  private triggerSkillByIdx({ type, num }: MarkEffect): void {
    const engraving = this.role.pet?.getEntryObj(ENTRY_ID.SKILL_PET_KE_YIN);
    const bRaised = engraving instanceof SkillPetKeYin && engraving.useCount();
    // An engraving that grants its use lifts a combo by one step, from 1 to 2 for example; a full
    // combo stays at MAX_COMBO.
    const skill = this.curSkills[type]?.[Math.min(bRaised ? num + 1 : num, MAX_COMBO)];
    const row = skill && db.get_from_skill_db(skill.skillId, skill.lv);
    if (!row) return;

    this.role.triggerSkill(row.entryId);
    this.controller.panel.triggerSkillName(this.role, row.nameIcon);
  }

  private tryFinalSkill(): void {
    // The power is asked for last because asking spends it; a hero who is busy keeps his full
    // gauge.
    if (this.role.isInSoulAttach() || this.role.bSkillingAttack || !this.useFinalSkillPower()) return;

    const row = db.get_from_skill_db(FINAL_SKILL_ID, 1);
    if (row) this.role.triggerSkill(row.entryId);
  }

  private tryAutoClick(dt: number): void {
    if (!this.controller.panel.bAutoSkill) return;

    this.autoPassTime += dt;
    // The time runs on while the hero is not fighting, so a tap may be due at once when he starts
    // again.
    if (this.autoPassTime < this.autoInterval || !this.role.bFighting) return;

    const [shortest, longest] = this.autoIntervalRange;
    // Drawn in hundredths: 87 gives an interval of 0.87.
    this.autoInterval = Tools.random(shortest * 100, longest * 100) / 100;
    this.autoPassTime = 0;
    this.autoClick();
  }

  private autoClick(): void {
    // With no mark waiting this is slot 0, and doClickMark turns it down.
    const markIdx = startOfLongestRun(this.curMarks);
    log.log('doClickMark:', markIdx, Tools.time());
    this.doClickMark(markIdx);
  }

  /** In the arena no slot charges: skills fire by themselves. */
  private updatePvp(dt: number): void {
    this.triggerPvpSkillPassTime += dt;
    if (this.triggerPvpSkillPassTime < this.triggerPvpSkillDuration) return;

    this.triggerPvpSkillPassTime = 0;
    const drawn = this.getPvpSkillFromPool();
    if (!drawn) return;

    log.log('触发', drawn);
    this.triggerSkill(...drawn);
  }

  private getPvpSkillFromPool() {
    if (this.pvpSkillPool.length === 0) {
      // A copy, because shuffling and shifting would otherwise use up the configured list. Each
      // configured skill comes once before the pool is filled again; without a configuration the
      // pool stays empty.
      this.pvpSkillPool = [...(this.controller.pvpSkillPoolConfig?.skills ?? [])];
      Tools.shuffle(this.pvpSkillPool);
    }
    return this.pvpSkillPool.shift();
  }
}
