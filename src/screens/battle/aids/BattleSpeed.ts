/*
 * Holds the chosen speed of a battle, spends the bought time of a speed that isn't owned and sets
 * the battle's `timeScale`. A press goes through `change`, which steps up, falls back to the first
 * level or opens the offer. Every path ends in `update`, which alone applies the level and redraws
 * the control.
 */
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

/** By level: its factor, the ads after which it is owned for good, and the bought seconds that are left. */
const LEVELS: Record<GAME_SPEED_TYPE, { factor: number; ads: () => number; secondsLeft: () => number }> = {
  1: { factor: 1, ads: () => 0, secondsLeft: () => 0 },
  2: {
    factor: 1.5,
    ads: () => FOREVER_UPPER_SPEED_LEVEL2_AD_COUNT,
    // A function, so that each look reads the time as it stands now and not as it was on loading.
    secondsLeft: () => mgrGame.getGameSpeedTimeLevel2(),
  },
  3: {
    factor: 2,
    ads: () => FOREVER_UPPER_SPEED_LEVEL3_AD_COUNT,
    secondsLeft: () => mgrGame.getGameSpeedTimeLevel3(),
  },
};

/**
 * Level 1 asks for 0 ads and so counts as owned from the start. The loop in `useUp` relies on this
 * to come to a stop.
 */
const isOwned = (level: GAME_SPEED_TYPE) => mgrGame.getGameSpeedAdCount() >= LEVELS[level].ads();

/** The control that steps through the battle's speeds. */
export class BattleSpeed extends Aid {
  private gameSpeedType = GAME_SPEED_TYPE.level1;

  load(): void {
    this.gameSpeedType = mgrGame.getGameSpeedType();
    this.panel.buttonGameSpeed.visible = mgrGameStage.curStage >= FIRST_STAGE_WITH_SPEED;
  }

  save(): void {
    mgrGame.setGameSpeedType(this.gameSpeedType);
  }

  /** A speed is offered only to a player who owns the one below it. */
  change(): void {
    const current = this.gameSpeedType;
    const next: GAME_SPEED_TYPE = current + 1;
    // From the top level, or from one that is only running on bought time, the press leads back to
    // level 1. A player on bought 1.5 therefore never gets to 2 directly.
    if (current === GAME_SPEED_TYPE.level3 || !isOwned(current)) this.gameSpeedType = GAME_SPEED_TYPE.level1;
    else if (this.canUse(next)) this.gameSpeedType = next;
    else this.offer(Panels.PanelGameSpeed, bWatched => this.onAnswer(next, bWatched));
    this.update(0);
  }

  update(seconds: number): void {
    const { panel } = this;
    // While the button is hidden, no time is spent and the level isn't lowered.
    if (panel.buttonGameSpeed.visible) this.useUp(seconds);
    const level = this.gameSpeedType;
    // A debug factor of 0 counts as not set, and the level's own factor applies.
    if (panel.gameController) panel.gameController.timeScale = battleDebug.gameTimeScale || LEVELS[level].factor;

    panel.nodeDefaultSpeed.visible = level === GAME_SPEED_TYPE.level1;
    panel.nodeUpperSpeedOneFive.visible = level === GAME_SPEED_TYPE.level2;
    panel.nodeUpperSpeedTwo.visible = level === GAME_SPEED_TYPE.level3;
    panel.nodeGameSpeedCountdown.visible = !isOwned(level);
    this.countdown.show(panel.labelGameSpeedCountdown, LEVELS[level].secondsLeft());
  }

  private canUse(level: GAME_SPEED_TYPE): boolean {
    return isOwned(level) || LEVELS[level].secondsLeft() > 0;
  }

  /** A speed whose time has run out gives way to the next lower one. */
  private useUp(seconds: number): void {
    const level = this.gameSpeedType;
    if (!isOwned(level)) mgrGame.useGameSpeedTime(level, seconds);
    // If time at level 3 runs out, level 2 is tried next and then level 1, which can always be
    // used.
    while (!this.canUse(this.gameSpeedType)) this.gameSpeedType -= 1;
  }

  private onAnswer(offered: GAME_SPEED_TYPE, bWatched: boolean): void {
    this.gameSpeedType = bWatched ? offered : GAME_SPEED_TYPE.level1;
    if (bWatched && offered === GAME_SPEED_TYPE.level3) {
      // The dialog has already stored the bought time under level 2 when this runs, whichever
      // speed was offered. Level 3 has its own clock, so the time is copied there. Level 2 is
      // owned by then and no longer spends any.
      mgrGame.setGameSpeedTimeLevel3(mgrGame.getGameSpeedTimeLevel2());
    }
  }
}
