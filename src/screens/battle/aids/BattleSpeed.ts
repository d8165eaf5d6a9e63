import { battleDebug } from '@/battle/stage/battleDebug';
import { Panels } from '@/config/Panels';
import {
  FOREVER_UPPER_SPEED_LEVEL2_AD_COUNT,
  FOREVER_UPPER_SPEED_LEVEL3_AD_COUNT,
  GAME_SPEED_TYPE,
  mgrGame,
} from '@/systems/mgrGame';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { Aid } from './Aid';

const FIRST_STAGE_WITH_SPEED = 2;

/** By level: its factor, and the ads after which it is owned for good. */
const LEVELS: Record<GAME_SPEED_TYPE, { factor: number; ads: () => number }> = {
  1: { factor: 1, ads: () => 0 },
  2: { factor: 1.5, ads: () => FOREVER_UPPER_SPEED_LEVEL2_AD_COUNT },
  3: { factor: 2, ads: () => FOREVER_UPPER_SPEED_LEVEL3_AD_COUNT },
};

const isOwned = (level: GAME_SPEED_TYPE) => mgrGame.getGameSpeedAdCount() >= LEVELS[level].ads();

/** The control that steps through the battle's speeds. */
export class BattleSpeed extends Aid {
  private gameSpeedType = GAME_SPEED_TYPE.level1;
  /** By level: the bought seconds that are left. */
  private readonly restGameSpeedTime: Record<GAME_SPEED_TYPE, number> = { 1: 0, 2: 0, 3: 0 };

  load(): void {
    this.restGameSpeedTime[GAME_SPEED_TYPE.level2] = mgrGame.getGameSpeedTimeLevel2();
    this.restGameSpeedTime[GAME_SPEED_TYPE.level3] = mgrGame.getGameSpeedTimeLevel3();
    this.gameSpeedType = mgrGame.getGameSpeedType();
    this.panel.buttonGameSpeed.visible = mgrGameStage.curStage >= FIRST_STAGE_WITH_SPEED;
  }

  save(): void {
    mgrGame.setGameSpeedTimeLevel2(this.restGameSpeedTime[GAME_SPEED_TYPE.level2]);
    mgrGame.setGameSpeedTimeLevel3(this.restGameSpeedTime[GAME_SPEED_TYPE.level3]);
    mgrGame.setGameSpeedType(this.gameSpeedType);
  }

  /** A speed is offered only to a player who owns the one below it. */
  change(): void {
    const current = this.gameSpeedType;
    const next: GAME_SPEED_TYPE = current + 1;
    if (current === GAME_SPEED_TYPE.level3 || !isOwned(current)) this.gameSpeedType = GAME_SPEED_TYPE.level1;
    else if (this.canUse(next)) this.gameSpeedType = next;
    else this.offer(Panels.PanelGameSpeed, bWatched => this.onAnswer(next, bWatched));
    this.update(0);
  }

  update(seconds: number): void {
    const { panel } = this;
    if (panel.buttonGameSpeed.visible) this.useUp(seconds);
    const level = this.gameSpeedType;
    if (panel.gameController) panel.gameController.timeScale = battleDebug.gameTimeScale || LEVELS[level].factor;

    panel.nodeDefaultSpeed.visible = level === GAME_SPEED_TYPE.level1;
    panel.nodeUpperSpeedOneFive.visible = level === GAME_SPEED_TYPE.level2;
    panel.nodeUpperSpeedTwo.visible = level === GAME_SPEED_TYPE.level3;
    panel.nodeGameSpeedCountdown.visible = !isOwned(level);
    this.countdown.show(panel.labelGameSpeedCountdown, this.restGameSpeedTime[level]);
  }

  private canUse(level: GAME_SPEED_TYPE): boolean {
    return isOwned(level) || this.restGameSpeedTime[level] > 0;
  }

  /** A speed whose time has run out gives way to the next lower one. */
  private useUp(seconds: number): void {
    const level = this.gameSpeedType;
    if (!isOwned(level)) this.restGameSpeedTime[level] = Math.max(0, this.restGameSpeedTime[level] - seconds);
    while (!this.canUse(this.gameSpeedType)) this.gameSpeedType -= 1;
  }

  private onAnswer(offered: GAME_SPEED_TYPE, bWatched: boolean): void {
    this.gameSpeedType = bWatched ? offered : GAME_SPEED_TYPE.level1;
    if (!bWatched) return;
    this.restGameSpeedTime[offered] = mgrGame.getGameSpeedTimeLevel2();
    // At once, or a page that is closed during the battle would lose it.
    if (offered === GAME_SPEED_TYPE.level3) mgrGame.setGameSpeedTimeLevel3(this.restGameSpeedTime[offered]);
  }
}
