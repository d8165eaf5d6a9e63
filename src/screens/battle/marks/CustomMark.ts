/*
 * Runs one charging slot: the time passed to `tryUpdate` fills a charge, a full charge draws a
 * mark from the role's mark system, and the slot then waits. A tap is only handed on to that
 * system; `eliminate` is what empties the slot, either with a burst in place or with a flight to
 * the tapped slot. `init` has to come before `initRes` and `tryUpdate`, since both do nothing
 * without a role. The rest after use is measured on the role's clock, while flights and bursts run
 * on tweens.
 */
import type { MarkSlot } from '@/battle/fight/FightBattle';
import { ROUNDING } from '@/battle/fight/IntervalTimer';
import type { Role } from '@/battle/fight/roles/Role';
import { db } from '@/config/db';
import { GUIDE_ID } from '@/config/ids/guides';
import type { MARK_TYPE } from '@/config/kinds';
import { tween } from '@/engine/tween/Tween';
import { mgrSound } from '@/foundation/mgrSound';
import { GProgressBar } from '@/toolkit/components/GProgressBar';
import { UiMovieClip } from '@/toolkit/components/UiMovieClip';
import { Transition } from '@/toolkit/motion/Transition';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { GuideManager } from '@/ui/guide/GuideManager';
import { FguiTools } from '@/ui/touch/FguiTools';
import type { FguiTouchEvent } from '@/ui/touch/FguiTouchEvent';
import { ViewManager } from '@/ui/ViewManager';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { MarkEffects } from './MarkEffects';
import { CustomYinJiAttack, CustomYinJiDefence, CustomYinJiHp, type MarkIcon } from './markIcons';

const MIDDLE_SLOT = 2;
/** In this frame of the unlock the stone bursts. */
const BURST_FRAME = 15;
const FINISH_SECONDS = 1;
const FLIGHT_SECONDS = 0.3;
const BURST_SECONDS = 0.3;
/** How long a slot stays empty after its mark has arrived at another. */
const REST_SECONDS = 0.9;
const PRESSED_SCALE = 0.92;

const READY_SOUNDS: Record<MARK_TYPE, string> = {
  ATTACK: 'mark_ready_attack',
  DEFENCE: 'mark_ready_defence',
  HP: 'mark_ready_recover',
};

/** A place in which a mark charges and waits for a tap. What the tap does is for the hero's board to say. */
export class CustomMark
  extends defineView(CustomComponentBase, 'ui://game/CustomMark', () => ({
    CC_effLoader: UiLoader,
    CC_markAttack: CustomYinJiAttack,
    CC_markDefence: CustomYinJiDefence,
    CC_markHp: CustomYinJiHp,
    CC_progressBarCd: GProgressBar,
    cc_danzhen: UiImage,
    cc_xunhuan: UiMovieClip,
    cc_chongnengwancheng: UiMovieClip,
    cc_effUnlock: UiMovieClip,
    cc_stone: UiImage,
    cc_skillType: UiLoader,
    cc_jiesuo: Transition,
  }))
  implements MarkSlot
{
  readonly generateDuration = 6.4;
  markIdx = -1;
  /**
   * Seconds charged so far. If the pool gives no mark, this grows past `generateDuration` and the
   * slot asks again at each update.
   */
  passedTime = 0;
  bWaitingClick = false;
  /**
   * Keeps the last kind after the mark is used up, because the effects still need it then.
   * `bWaitingClick` tells whether a mark is really there.
   */
  type: MARK_TYPE | null = null;

  private role: Role | null = null;
  /** A time on the battle's clock. */
  private combineEnd = -Infinity;
  private bLocked = false;
  private readonly markShowEff = new MarkEffects();
  private readonly markBoomEff = new MarkEffects();
  private readonly combineFlyEff = new MarkEffects();

  /** Its mark is being used up, or it rests after that. */
  get bInCombineSkill(): boolean {
    return this.battleTime < this.combineEnd - ROUNDING;
  }

  get bLock(): boolean {
    return this.bLocked;
  }

  /**
   * Stone and progress bar change places here, so a lock must be changed through this setter and
   * not through the field.
   */
  set bLock(bLock: boolean) {
    this.bLocked = bLock;
    this.progressBarCd.visible = !bLock;
    this.stone.visible = bLock;
  }

  private get battleTime(): number {
    return this.role?.lastUpdateTime ?? 0;
  }

  private get yinJis(): Record<MARK_TYPE, MarkIcon> {
    return { ATTACK: this.markAttack, DEFENCE: this.markDefence, HP: this.markHp };
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.takesTouchesAtOnce = true;
    FguiTools.registerTouchHandler(this, event => this.onTouch(event));
  }

  /** Each kind of mark that the hero knows opens the bar further, from the middle outwards. */
  @requireResourceLoaded
  init(role: Role, markIdx: number): void {
    this.role = role;
    this.markIdx = markIdx;
    // With two known kinds, slots 1, 2 and 3 lie at distances 1, 0 and 1 and are open, while slots
    // 0 and 4 lie at 2 and stay locked. Without a mark system the count is 0, which locks every
    // slot.
    this.bLock = Math.abs(markIdx - MIDDLE_SLOT) >= (role.markSystem?.getMarkTypeNum() ?? 0);
  }

  @requireResourceLoaded
  initRes(): void {
    for (const kind of this.role?.markSystem?.curMarkTypes ?? []) {
      const row = db.get_from_mark_db(kind);
      if (!row || !this.parent) continue;
      this.markShowEff.load(kind, row.skillPrefab, this.effLoader.node);
      this.markBoomEff.load(kind, row.skillPrefab2, this.effLoader.node);
      // Hung on the parent's container and not inside the slot, because this effect travels from
      // one slot to another.
      this.combineFlyEff.load(kind, row.combineFlyEff, this.parent.container);
    }
  }

  tryUpdate(dt: number): void {
    if (this.bLock || this.bInCombineSkill || !this.role) return;
    if (this.bWaitingClick) {
      this.progressBarCd.visible = false;
      return;
    }
    this.passedTime += dt;
    if (this.passedTime >= this.generateDuration) this.showMark(this.role.markSystem?.getMarkFromPool(this.markIdx));
    // On the update that completes the charge this still shows the bar; the waiting branch above
    // hides it on the next one.
    this.showCharge();
  }

  /**
   * `count` is the size of the combo and `tapped` the slot that collects it. The other slots send
   * their marks there, and `onDone` runs on arrival; for the tapped slot it runs with the burst.
   */
  eliminate(count: number, tapped: MarkSlot, onDone?: () => void): void {
    this.passedTime = 0;
    this.bWaitingClick = false;
    this.progressBarCd.visible = false;
    // The flight needs the position of a real slot view, so any other kind of `MarkSlot` falls
    // through to the burst in place.
    if (tapped instanceof CustomMark && tapped !== this) {
      this.flyTo(tapped, onDone);
      return;
    }

    const burst = () => {
      this.playCombine();
      onDone?.();
    };
    mgrSound.playSound(count > 1 ? `combo_${count}` : 'xiaochu');
    if (count > 1) ViewManager.triggerViewEvent(this, null, 'combo');
    // The tapped slot rests 0.3 s when alone and 0.6 s in a combo, which covers the flight of the
    // others before its own burst.
    this.endCombineAfter(count > 1 ? FLIGHT_SECONDS + BURST_SECONDS : BURST_SECONDS);
    // The tapped mark of a combo stays in its place until the others arrive.
    if (count === 1) burst();
    else this.afterFlight(burst);
  }

  /** `onBurst` comes in the middle, when the stone breaks. At the end the slot holds a mark. */
  playUnlock(onBurst?: () => void): void {
    const { effUnlock } = this;
    effUnlock.visible = true;
    effUnlock.playFrames(0, BURST_FRAME, 1, () => {
      onBurst?.();
      // Clearing the lock hides the stone at the burst frame. From here `tryUpdate` may already
      // charge the slot while the rest of the clip plays.
      this.bLock = false;
      mgrSound.playSound('shield_break');
      effUnlock.playFrames(BURST_FRAME, -1, 1, () => this.finishUnlock());
    });
  }

  private finishUnlock(): void {
    this.effUnlock.visible = false;
    // A full charge with a step of zero makes `tryUpdate` draw a mark at once, so a freed slot
    // need not charge for 6.4 seconds first.
    this.passedTime = this.generateDuration;
    this.tryUpdate(0);
    if (this.role && !GuideManager.isGuideCompleted(GUIDE_ID.MARKS)) this.role.controller.bWaitStartGuide140 = true;
  }

  private onTouch(event: FguiTouchEvent): void {
    if (!event.bMove) this.setScale(event.bBegin ? PRESSED_SCALE : 1);
    // An index of -1 means that `init` has not run; such a tap only changes the scale.
    if (!event.bClicked || this.markIdx < 0) return;
    this.role?.markSystem?.doClickMark(this.markIdx);
    ViewManager.triggerViewEvent(this, null, 'doClickMark');
  }

  private showCharge(): void {
    const { progressBarCd, danzhen, xunhuan, chongnengwancheng: finish } = this;
    const charge = Math.min(this.passedTime / this.generateDuration, 1);
    // At 4.8 s of 6.4 the charge is 0.75 with 1.6 s left, so `xunhuan` shows. At 5.9 s, with 0.5 s
    // left, `finish` replaces it and stands at half of its frames.
    const secondsLeft = this.generateDuration - this.passedTime;
    progressBarCd.visible = true;
    progressBarCd.alpha = charge;
    danzhen.visible = secondsLeft > 0;
    danzhen.alpha = charge;
    danzhen.fillAmount = charge;
    xunhuan.visible = secondsLeft > FINISH_SECONDS;
    xunhuan.alpha = charge;
    finish.visible = secondsLeft > 0 && secondsLeft <= FINISH_SECONDS;
    // It keeps step with the charge, at any speed and through a pause.
    if (finish.visible) finish.frame = (1 - secondsLeft / FINISH_SECONDS) * finish.frameCount;
  }

  private showMark(kind: MARK_TYPE | null | undefined): void {
    if (!kind) return;
    this.type = kind;
    this.bWaitingClick = true;
    this.yinJis[kind].visible = true;
    this.yinJis[kind].playChongFinish();
    mgrSound.playSound(READY_SOUNDS[kind]);
  }

  private hideMark(): void {
    if (this.type) this.yinJis[this.type].visible = false;
  }

  private flyTo(tapped: CustomMark, onArrived?: () => void): void {
    this.hideMark();
    const loose = this.combineFlyEff.play(this.type);
    if (loose) {
      loose.setPosition(this.node.position);
      loose.scaleX = tapped.x > this.x ? 1 : -1;
      // Only x is tweened, so the effect keeps the height of its starting slot. It is switched off
      // and not destroyed, because `MarkEffects` plays the same node again next time.
      tween(loose).to(FLIGHT_SECONDS, { x: tapped.node.x }, { easing: 'quadIn' }).set({ active: false }).start();
    }
    // The delay runs on the slot and not on the effect, so arrival is reported even if the effect
    // hasn't loaded.
    this.afterFlight(() => onArrived?.());
    this.endCombineAfter(FLIGHT_SECONDS + REST_SECONDS);
  }

  private playCombine(): void {
    this.hideMark();
    this.markShowEff.play(this.type);
    this.markBoomEff.play(this.type);
  }

  private endCombineAfter(seconds: number): void {
    // A mark that flies off at battle time 10 gives 10 + 0.3 + 0.9 = 11.2, and the slot gains no
    // charge until then.
    this.combineEnd = this.battleTime + seconds;
  }

  private afterFlight(act: () => void): void {
    tween<CustomMark>(this).delay(FLIGHT_SECONDS).call(act).start();
  }
}
