// All that a player can do, and the short runs of moves that many screens share.
import type { Point } from '@/engine/math/Vec2';
import type { UiComponent } from '@/toolkit/components/UiComponent';
import { UiList } from '@/toolkit/components/UiList';
import { findObject, type Target } from '../headless/findObjects';
import { cellsOf, type Kind, spotOf, topPanel } from './sight';

export type Gesture =
  { kind: 'tap'; at: Point } | { kind: 'drag'; from: Point; to: Point } | { kind: 'back' } | { kind: 'wait' };

/** What he does on a screen, move by move. To name a target is to tap it. */
export type Habit<Answer = void> = Generator<Gesture | Target, Answer, undefined>;

export const WAIT: Gesture = { kind: 'wait' };

const WAYS_OUT = ['CC_buttonClose', 'CC_buttonNo', 'cc_buttonContinue', 'CC_buttonBack', 'CC_buttonOk', 'cc_button1'];
const BESIDE_THE_DIALOG: Point = { x: 4, y: 4 };
const SCROLL_STEP = 120;

export const tapAt = (at: Point): Gesture => ({ kind: 'tap', at });

/** A tap beside the top panel where that closes it, or else on its way out. */
export function leave(): Gesture {
  const panel = topPanel();
  const buttons = panel?.isClickShadowClose() ? [] : WAYS_OUT;
  const spots = buttons.flatMap(button => spotOf(`${panel?.viewName}/${button}`) ?? []);
  return tapAt(spots[0] ?? BESIDE_THE_DIALOG);
}

export function* tapIfThere(target: Target): Habit<boolean> {
  if (!spotOf(target)) return false;
  yield target;
  return true;
}

export function* waitWhile(isBusy: () => boolean): Habit {
  while (isBusy()) yield WAIT;
}

/** Scrolls down a list until a cell is to his liking, or the list ends. */
export function* search<Cell extends UiComponent>(
  path: string,
  kind: Kind<Cell>,
  isWanted: (cell: Cell) => boolean,
): Habit<Cell | undefined> {
  for (;;) {
    const from = spotOf(path);
    const list = from && findObject(path);
    if (!from || !(list instanceof UiList)) return undefined;

    const cells = cellsOf(list, kind);
    const wanted = cells.find(isWanted);
    const hasMore = list.numItems > 0 && !cells.some(cell => list.indexOfCell(cell) === list.numItems - 1);
    if (wanted || !hasMore) return wanted;

    const before = list.scrollPane?.posY;
    yield { kind: 'drag', from, to: { x: from.x, y: from.y - SCROLL_STEP } };
    yield WAIT;
    if (list.scrollPane?.posY === before) return undefined;
  }
}
