import { gatherCombo } from '@/battle/fight/marks/combos';
import type { Role } from '@/battle/fight/roles/Role';
import type { GameController } from '@/battle/stage/GameController';
import { Tools } from '@/foundation/Tools';

/** The battle seconds between two of his glances at the screen. */
const REFLEX = 0.8;

/** Plays as an attentive beginner does: he takes any branch of a fork, and taps marks when there is a fight. */
export class SimplePlayer {
  private nextGlance = 0;

  constructor(private readonly battle: GameController) {}

  /** Once a frame. */
  play(): void {
    const { role, road, _curTime_, bPause } = this.battle;
    if (!role || bPause || _curTime_ < this.nextGlance) return;

    this.nextGlance = _curTime_ + REFLEX;
    if (road?.bWaitingSelectPath) road.selectPath(Tools.random(0, 1));
    const mark = markToTap(role);
    if (mark !== undefined) role.markSystem?.doClickMark(mark);
  }
}

/** A lone mark is worth waiting with, unless the board is full or he is badly hurt. */
export function markToTap({ markSystem, bFighting, hp, HP }: Role): number | undefined {
  if (!markSystem || !bFighting) return undefined;

  const marks = markSystem.curMarks;
  const ready = marks.filter(mark => mark.bWaitingClick);
  const best = ready.map(mark => gatherCombo(marks, mark.markIdx)).sort((a, b) => b.length - a.length)[0];
  const openSlots = 2 * markSystem.getMarkTypeNum() - 1;
  return best && (best.length > 1 || ready.length >= openSlots || hp <= HP / 2) ? best[0] : undefined;
}
