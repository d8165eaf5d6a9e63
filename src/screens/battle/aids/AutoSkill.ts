/*
 * Keeps the switch for automatic casting, spends its bought time while it is on and draws its
 * button. The choice is read from `mgrGame` when the battle is set up and written back when it
 * ends. In between, each `update` makes sure that it stays on only while the aid is owned or has
 * time left.
 */
import { GAME_MODE } from '@/config/Const';
import { Panels } from '@/config/Panels';
import { FOREVER_AUTO_SKILL_AD_COUNT, mgrGame } from '@/systems/mgrGame';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { Aid } from './Aid';

const isOwned = () => mgrGame.getAutoSkillAdCount() >= FOREVER_AUTO_SKILL_AD_COUNT;

/** The switch that lets the mark board tap by itself. */
export class AutoSkill extends Aid {
  bAutoSkill = false;
  private readonly startShowAutoStageId = 3;

  load(): void {
    const { buttonAdAuto, context } = this.panel;
    // Training shows the button at any stage; elsewhere it takes stage 3. The arena hides it in
    // any case, and a hidden button also means that the aid starts switched off.
    const bReached = context.gameMode === GAME_MODE.TRAINING || mgrGameStage.curStage >= this.startShowAutoStageId;
    buttonAdAuto.visible = bReached && context.gameMode !== GAME_MODE.PVP;
    this.bAutoSkill = buttonAdAuto.visible && mgrGame.isOpenAutoSkill();
  }

  save(): void {
    mgrGame.setOpenAutoSkill(this.bAutoSkill);
  }

  toggle(): void {
    if (this.canUse()) this.bAutoSkill = !this.bAutoSkill;
    else {
      // Runs only when the dialog is answered, so the redraw below still shows the old state.
      // Declining leaves the aid off.
      this.offer(Panels.PanelGameAutoSkill, bWatched => {
        this.bAutoSkill = bWatched;
      });
    }
    this.update(0);
  }

  update(seconds: number): void {
    const { controllerAuto, nodeAutoSkillCountdown, labelRestAutoTime } = this.panel;
    if (this.bAutoSkill && !isOwned()) mgrGame.useAutoSkillTime(seconds);
    // Checked after the time has been spent, so the frame that uses up the last of it already
    // switches the aid off and shows the 'ad' page.
    this.bAutoSkill &&= this.canUse();

    controllerAuto.selectedPage = this.bAutoSkill ? 'open' : this.canUse() ? 'close' : 'ad';
    nodeAutoSkillCountdown.visible = this.bAutoSkill && !isOwned();
    this.countdown.show(labelRestAutoTime, mgrGame.getRestAutoSkillTime());
  }

  private canUse(): boolean {
    return isOwned() || mgrGame.getRestAutoSkillTime() > 0;
  }
}
