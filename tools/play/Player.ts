import { UiObject } from '@/toolkit/objects/UiObject';
import { fight, settle } from './habits/battle';
import { visitCamp } from './habits/camp';
import { tendGemstones } from './habits/gemstones';
import { takeGain, tendHero } from './habits/hero';
import { tendPets } from './habits/pets';
import { tendRelics } from './habits/relics';
import { type RoadMemory, setOut } from './habits/road';
import { tendRunes } from './habits/runes';
import { MANNERS, type Manner } from './manners';
import { type Gesture, type Habit, leave, tapAt, WAIT } from './moves';
import { guidedSpot, spotOf, topPanel } from './sight';

/** These come unasked. He puts them away and goes on with what he was doing. */
const NOTICES = ['PanelGetItemDialog', 'PanelMergeSuccess', 'PanelPrompt'];
/** These have nothing to tap. */
const SHOWS = ['PanelLoading', 'PanelStartPlot'];
/** How often he looks for a target that isn't there before he gives up his plan. */
const PATIENCE = 8;
/** The rounds between two looks at what carries no badge. */
const ERRAND_ROUNDS = 8;

/** Watches no ads. He knows the game by its screens, and only touches them. */
export class Player {
  private habit: Iterator<Gesture, void> | undefined;
  private readonly road: RoadMemory = { practiceLeft: 0, stepsBack: 1, powerAtDefeat: 0 };
  private rounds = 0;

  constructor(private readonly manner: Manner = MANNERS.steady) {}

  nextGesture(): Gesture {
    const panel = topPanel();
    if (!panel?.isResourceLoaded() || panel.bOpening || panel.bClosing) return WAIT;
    if (NOTICES.includes(panel.viewName)) return leave();

    const guided = guidedSpot();
    if (guided || panel.viewName === 'PanelUnlockNewPlayMethod') {
      this.lookAnew();
      return guided ? tapAt(guided) : leave();
    }

    this.habit ??= patiently(this.habitFor(panel.viewName));
    const { done, value } = this.habit.next();
    if (done) this.lookAnew();
    return done ? WAIT : value;
  }

  /** Drops his plan, since somebody else has changed the screen. */
  lookAnew(): void {
    this.habit = undefined;
  }

  private *habitFor(panelName: string): Habit {
    if (panelName === 'PanelMain') yield* this.round();
    else if (panelName === 'PanelGame') yield* fight(this.manner);
    else if (panelName === 'PanelGameSettlement') yield* settle(this.road, this.manner);
    else if (panelName === 'PanelRoleLevelUp') yield* takeGain(this.manner);
    else if (!SHOWS.includes(panelName)) yield leave();
  }

  /** From one battle to the next. */
  private *round(): Habit {
    const hasErrands = this.rounds++ % ERRAND_ROUNDS === 0;
    yield* tendHero(this.manner);
    yield* tendGemstones(hasErrands);
    if (hasErrands) yield* tendPets();
    yield* tendRunes();
    yield* tendRelics(hasErrands);
    yield* visitCamp(hasErrands);
    yield* setOut(this.road);
  }
}

const isTarget = (move: unknown) => typeof move === 'string' || move instanceof UiObject;

/** Turns a habit's targets into taps. It ends early at a target that does not come within reach. */
function* patiently(habit: Habit): Generator<Gesture, void, undefined> {
  for (const move of habit) {
    if (!isTarget(move)) {
      yield move;
      continue;
    }
    for (let tries = 0; tries < PATIENCE && !spotOf(move); tries++) yield WAIT;
    const spot = spotOf(move);
    if (!spot) return;
    yield tapAt(spot);
  }
}
