/*
 * Writes the battle screen's captions from the state of the battle. The start method runs once and
 * sets what stays fixed: the stage name, the revenge count or the boss sign's pulse. The update
 * method then polls the battle and passes numbers through NumberLabel, which touches a text only
 * when its rounded number changes. That same answer triggers the ticking of the last seconds.
 */
import type { GameController } from '@/battle/stage/GameController';
import type { RealmWaves } from '@/battle/stage/RealmWaves';
import { GAME_MODE } from '@/config/Const';
import { db } from '@/config/db';
import { tween } from '@/engine/tween/Tween';
import { mgrSound } from '@/foundation/mgrSound';
import type { PanelGame } from '@/screens/battle/PanelGame';
import { mgrGameStage } from '@/systems/mgrGameStage';
import type { UiText } from '@/toolkit/text/UiText';
import { NumberLabel } from './NumberLabel';

/** A countdown beats on each of its last seconds. */
const URGENT_SECONDS = 3;
const BOSS_PULSE_SECONDS = 0.3;

/** The battle screen's words and clocks: the stage, the fork, the waves and the arena's time. */
export class Captions {
  private readonly forkTip = new NumberLabel(seconds => `${seconds}秒后自动选择路线`);
  /**
   * Only the wave number is compared, so a change of the total alone doesn't rebuild the text.
   */
  private readonly wave = new NumberLabel(wave => ` 第${wave}/${this.panel.gameController?.waves?.totalWaveNum}波`);
  /**
   * Remembers one number, not one for each label, so it suits a battle in which only one of the
   * two countdowns runs.
   */
  private readonly clock = new NumberLabel();

  constructor(private readonly panel: PanelGame) {}

  /** After the battle's set-up, which must see the count of battles as it stood before this one. */
  start(): void {
    const { panel } = this;
    const { gameMode, stageId } = panel.context;
    if (gameMode !== GAME_MODE.MAIN && gameMode !== GAME_MODE.SECRET_REALM) return;

    panel.labelStageName.text = db.get_from_stage_db(stageId)?.name ?? '';
    if (gameMode === GAME_MODE.MAIN) {
      // Counted before it is read, so the label includes this battle.
      mgrGameStage.addRevengeCount();
      panel.labelRevengeCount.text = String(mgrGameStage.getRevengeCount());
    } else {
      // The pulse runs on whether or not the sign is visible; updateWaves only switches the
      // visibility.
      tween(panel.bossComing)
        .to(BOSS_PULSE_SECONDS, { scaleX: 1.2, scaleY: 1.2 })
        .to(BOSS_PULSE_SECONDS, { scaleX: 1, scaleY: 1 })
        .repeatForever()
        .start();
    }
  }

  update(battle: GameController): void {
    const { labelSelectPathTip, labelPvpCountdown } = this.panel;
    labelSelectPathTip.visible = battle.bWaitingSelectPath;
    if (battle.road?.bWaitingSelectPath) this.forkTip.show(labelSelectPathTip, battle.road.restSelectPathTime);
    if (battle.waves) this.updateWaves(battle.waves, battle.bEnded);
    if (battle.MODE === GAME_MODE.PVP) this.countDown(labelPvpCountdown, battle.restPvpTime);
  }

  private updateWaves(waves: RealmWaves, bEnded: boolean): void {
    const { labelWave, labelCountdown, nodeCountdown, bossComing } = this.panel;
    const seconds = waves.getNextWaveTime();
    this.countDown(labelCountdown, seconds);
    this.wave.show(labelWave, waves.getCurWaveNum());
    labelCountdown.visible = waves.curWaveIdx < waves.totalWaveNum || seconds > 0;
    nodeCountdown.visible = labelCountdown.visible;

    // Wave indexes start at zero: of 5 waves the last has index 4.
    const bLastWave = waves.curWaveIdx === waves.totalWaveNum - 1;
    const bBossComing = !bEnded && bLastWave && waves.isInGenerateWavePre();
    // Compares with the visibility of the previous update, so the sound plays once as the sign
    // appears. It must stay above the assignment.
    if (bBossComing && !bossComing.visible) mgrSound.playSound('boss_enter');
    bossComing.visible = bBossComing;
  }

  private countDown(label: UiText, seconds: number): void {
    // The text is updated first, even when no beat follows. 3.4 shows as 4 without a beat, 2.9
    // shows as 3 and beats, 2.5 is still 3 and stays quiet, and 0 is shown without a beat.
    if (!this.clock.show(label, seconds) || seconds > URGENT_SECONDS || seconds <= 0) return;
    mgrSound.playSound('tick');
    label.setScale(1.4);
    tween(label).to(0.3, { scaleX: 1, scaleY: 1 }, { easing: 'quadOut' }).start();
  }
}
