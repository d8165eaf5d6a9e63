/*
 * Hooks into the phone's frames and compares the game's global state with what it saw before, to
 * note panels, ended guides and ended battles. The findings pile up in public fields for the whole
 * life of the diary, and go to an optional printer as lines of text. The summary of a day is taken
 * when the owner closes that day.
 */
import { GameController } from '@/battle/stage/GameController';
import { GAME_MODE } from '@/config/Const';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrRole } from '@/systems/mgrRole';
import { GuideManager } from '@/ui/guide/GuideManager';
import type { Phone } from './Phone';
import { fightPower, guideStep } from './sight';

export interface BattleEntry {
  mode: GAME_MODE;
  stage: number;
  isWon: boolean;
}

/** Watches a game, and notes what happens in it. */
export class Diary {
  readonly panels = new Set<string>();
  /** The guides that he has completed, in that order. */
  readonly lessons: number[] = [];
  readonly battles: BattleEntry[] = [];
  /** At the end of the last day. */
  standing = { stage: 0, level: 0, power: 0, battles: 0, deaths: 0 };
  /**
   * An ended battle can stay current for many frames. Remembering the object itself keeps it from
   * being noted again in each of them.
   */
  private lastBattle: GameController | null = null;
  private lastGuide: number | null = null;

  constructor(
    private readonly phone: Phone,
    private readonly print?: (line: string) => void,
  ) {
    // The phone has a single slot for this, so a second diary on the same phone would silence the
    // first.
    phone.onFrame = () => this.watch();
  }

  tell(text: string): void {
    // The time is in minutes of play: 90 seconds print as 1.5, padded to six characters to keep
    // the columns straight.
    this.print?.(`${(this.phone.seconds / 60).toFixed(1).padStart(6)}  ${text}`);
  }

  closeDay(day: number): void {
    // Battles and deaths count from the start of the diary, not from the start of this day.
    this.standing = {
      stage: mgrGameStage.curStage,
      level: mgrRole.getLevel(),
      power: fightPower(),
      battles: this.battles.length,
      deaths: this.battles.filter(({ isWon }) => !isWon).length,
    };
    this.tell(`day ${day} ends: ${JSON.stringify(this.standing)}`);
  }

  private watch(): void {
    const { panels } = this.phone.game;
    for (const name of panels) this.panels.add(name);
    // While the game loads, no guide counts as completed yet.
    if (!panels.includes('PanelLoading')) this.watchGuide();
    this.watchBattle();
  }

  private watchGuide(): void {
    // A guide has ended when the running id changes. From none to 3, the 3 is just remembered;
    // from 3 to 5, guide 3 is closed and 5 remembered.
    const guide = GuideManager.getRunnungGuideId();
    if (guide === this.lastGuide) return;
    if (this.lastGuide) this.endGuide(this.lastGuide);
    this.lastGuide = guide;
  }

  private endGuide(guide: number): void {
    const isCompleted = GuideManager.isGuideCompleted(guide);
    if (isCompleted) this.lessons.push(guide);
    this.tell(`guide ${guide} ${isCompleted ? 'completed' : 'broken off'}`);
  }

  private watchBattle(): void {
    const battle = GameController.ins;
    if (!battle?.bEnded || battle === this.lastBattle) return;
    this.lastBattle = battle;
    const { MODE: mode, stageId: stage, bWin, _curTime_ } = battle;
    // Anything but a plain `true` counts as lost, also a result that was never set.
    this.battles.push({ mode, stage, isWon: bWin === true });
    const outcome = `${bWin ? 'won' : 'lost'} in ${Math.round(_curTime_)} s`;
    this.tell(
      `${GAME_MODE[mode]} ${stage} ${outcome}, level ${mgrRole.getLevel()}, power ${fightPower()} ${guideStep()}`,
    );
  }
}
