import type { Actor } from '@/battle/actor/Actor';
import type { Point } from '@/battle/actor/Point';
import type { FightScreen, MarkSlot } from '@/battle/fight/FightBattle';
import type { UiComponent } from '@/toolkit/components/UiComponent';

/** What a battle asks of the screen that it is played on. */
export interface BattleScreen extends FightScreen {
  /** Once in every running frame, with the battle speed in `dt`. */
  updateUi(dt: number): void;
  /** Before the result is shown. */
  onBattleEnd(): void;
  getMarks(): readonly MarkSlot[];
  /** The layer of the damage numbers. */
  getHurtValueRoot(): UiComponent;
  addExp(actor: Actor, value: number): void;
  /** Flies one of the first three rune stones to the mark bar, and grants it there. */
  flyRuneUnlockByIdx(onDone: () => void, runeIdx: number, screenPos: Point): void;
}
