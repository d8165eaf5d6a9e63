/*
 * Shows the clock, the living and the leader of a match and passes the player's skills on to it.
 * It reaches the match only through messages and the static data of mgrSecondaryGame. A loop
 * refreshes the clock each second, while the leader changes when a hero's record does. Every
 * update moves the cooldown masks and turns a change of the time stop into a pause or resume
 * message.
 */
import { SOUND_ID } from '@/config/Const';
import { log } from '@/foundation/log';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrSound } from '@/foundation/mgrSound';
import { Timer } from '@/foundation/Timer';
import { mgrSecondaryGame } from '@/sidegame/mgrSecondaryGame';
import { HERO_COUNT, matchConfig } from '@/sidegame/rules';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';
import { leaveSideGame } from './doors';
import { SkillButton } from './SkillButton';

/** From here on the clock jumps with each second. */
const LAST_SECONDS = 10;

/** The HUD of the side game. The match begins when it has loaded. */
export class PanelSecondaryGame extends defineView(PanelBase, 'ui://secondaryGame/PanelSecondaryGame', () => ({
  CC_buttonBack: UiButton,
  CC_buttonHeavyAtk: UiButton,
  CC_buttonSprint: UiButton,
  CC_comTop1Info: UiComponent,
  CC_labelLiveInfo: UiText,
  CC_labelRemainTime: UiText,
  CC_labelTop1Name: UiText,
  CC_labelTop1AtkVal: UiText,
})) {
  /**
   * Both buttons are undefined until the panel has loaded, which is why update and the click
   * handlers use optional calls.
   */
  private heavyAtk?: SkillButton;
  private sprint?: SkillButton;
  /**
   * The state last announced, so that each change is sent once.
   */
  private bHeld = false;

  override isShadowEnabled(): boolean {
    return false;
  }

  override isScreenSized(): boolean {
    return true;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { heavyAtkCd, sprintCd } = matchConfig();
    this.heavyAtk = new SkillButton(this.buttonHeavyAtk, heavyAtkCd);
    this.sprint = new SkillButton(this.buttonSprint, sprintCd);
    mgrSound.playMusic(SOUND_ID.game01_bgm);
    MsgHandler.sendMsg(MESSAGE.GAME_BEGIN);
    MsgHandler.registerListeners(this, { [MESSAGE.GAME_REFRESH_HERO_INFO]: this.showLeader });
    // Fills the labels at once instead of leaving that to the loop.
    this.showProgress();
    Timer.callLoop(1, () => this.showProgress(), this.node);
  }

  override update(dt: number): void {
    super.update(dt);
    this.heavyAtk?.update();
    this.sprint?.update();
    // When a prompt stops the time, bHeld is still false, so hold(true) sends GAME_PAUSE. In later
    // frames the two agree and nothing is sent until the time runs again.
    if (this.bHeld !== mgrGameTimer.isTimeStop()) this.hold(!this.bHeld);
  }

  onClickButtonHeavyAtk(): void {
    // tryUse also starts the cooldown, so call it once per click. A click during the cooldown
    // sends nothing.
    if (this.heavyAtk?.tryUse()) MsgHandler.sendMsg(MESSAGE.GAME_HEAVY_ATK);
  }

  onClickButtonSprint(): void {
    if (!this.sprint?.tryUse()) return;
    MsgHandler.sendMsg(MESSAGE.GAME_SPRINT);
    mgrSound.playSound(SOUND_ID.game01_speed_up);
  }

  onClickButtonBack(): void {
    log.log('PanelSecondaryGame.onClickButtonBack');
    leaveSideGame();
  }

  /** The match waits behind a prompt, such as the back key's. */
  private hold(bHeld: boolean): void {
    this.bHeld = bHeld;
    MsgHandler.sendMsg(bHeld ? MESSAGE.GAME_PAUSE : MESSAGE.GAME_RESUME);
  }

  private showProgress(): void {
    // Counts down: with gameSecond at 172 the label shows 8 seconds.
    const seconds = mgrSecondaryGame.MAX_GAME_TIME - mgrSecondaryGame.gameSecond;
    const text = `${seconds}秒`;
    // Compares with the text still on the label, so this must come before the label is
    // overwritten. Otherwise the transition would never play.
    if (seconds <= LAST_SECONDS && text !== this.labelRemainTime.text) this.playTransition('tick');
    this.labelRemainTime.text = text;
    this.showAliveCount();
  }

  private showAliveCount(): void {
    this.labelLiveInfo.text = `当前存活玩家：${mgrSecondaryGame.getAliveHeroCount()}/${HERO_COUNT}`;
  }

  private showLeader(): void {
    // refreshHeroInfo sends its message only after replacing a record, so there is a first entry
    // to take.
    const [leader] = mgrSecondaryGame.getStandings();
    this.labelTop1Name.text = leader.name;
    this.labelTop1AtkVal.text = String(leader.totalAtkVal);
    this.comTop1Info.visible = true;
    this.showAliveCount();
  }
}
